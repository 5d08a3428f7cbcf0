/*
 * Shows the player's head, coins and diamonds and keeps them up to date by events. The handlers
 * take no values from their events: they read Global::playerData again, so one handler can serve
 * several events. While Suspense reigns, coins and diamonds keep their old text, and a later
 * update has to bring the new one. Coins change at once unless CountCash runs them up, while
 * diamonds run from the number last shown.
 */
#include "game/main/TopResBar.h"

#include <cmath>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/MainEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/MainPopups.h"
#include "data/popups/ProfilePopups.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "game/main/Leaving.h"
#include "ui/boxes/ToastManager.h"
#include "ui/effects/EffectUtils.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/rewards/Suspense.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/CountCashEffect.h"

namespace VX {

COMPONENT(TopResBar);

bool HasDailyGift() {
    const auto& village = Global::playerData->CivilizationData;
    // The village may still be null, so it is tested before its level is read.
    return village && village->level() >= kSignLevel && Global::playerData->CanSign();
}

// The bar arrives through the callback, perhaps after this has returned, so the caller can't use
// it before then.
void TopResBar::AddToNew(engine::Node& parent, engine::Callback<TopResBar*> onCreated) {
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        "TopResBar", {parent, [&parent, onCreated](std::shared_ptr<const engine::ObjectTemplate> asset) {
                          if (!asset) return onCreated(nullptr);
                          engine::Node& bar = engine::Node::Make(asset->layout, asset->name, parent);
                          Tool::ResetLocalRectTrans(bar);
                          onCreated(bar.Get<TopResBar>());
                      }});
}

void TopResBar::Awake() { Instance = this; }

void TopResBar::OnEnable() { UpdateAll(); }

void TopResBar::Start() {
    LeaveBy(*m_BtnMenu.exButton, "menu_button", [this] { OpenMenu(); });
    LeaveBy(*m_BtnPlayerInfo.exButton, "player_info_button", [] { UIManager::ShowPopup(PopupConst::PlayerInfoPopup); });
    LeaveBy(*m_BtnCoin.exButton, "Shop_Coin", [] { ScrollViewNevigation::DoScrollTo(pb::SHOP_COIN); });
    LeaveBy(*m_BtnDiamond.exButton, "Shop_Diamond", [] { ScrollViewNevigation::DoScrollTo(pb::SHOP_DIAMOND); });

    using engine::Call;
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&TopResBar::UpdateAll>(*this));
    EventManager::Listen(EventIds::Event_Language_Change, Call<&TopResBar::UpdateAll>(*this));
    EventManager::Listen(EventIds::Event_TopResBar_Update_Coin, Call<&TopResBar::UpdateCoin>(*this));
    EventManager::Listen(EventIds::Event_TopResBar_Update_Diamond, Call<&TopResBar::OnDiamonds>(*this));
    EventManager::Listen(EventIds::RefreshNews, Call<&TopResBar::ShowMenuRed>(*this));
    EventManager::Listen(EventIds::RefreshMail, Call<&TopResBar::ShowMenuRed>(*this));
    EventManager::Listen(EventIds::RefreshDailySign, Call<&TopResBar::RefreshDailySign>(*this));
    // The level decides about the daily gift: a village that goes from 14 to 15 may light the dot
    // without any new mail or news.
    EventManager::Listen(EventIds::Event_Building_Upgrade, Call<&TopResBar::ShowMenuRed>(*this));
    EventManager::Listen(EventIds::RefreshHeadIcon, Call<&TopResBar::RefreshHead>(*this));
    // The listeners hear later changes only, so the first state is fetched here.
    RefreshHead();
    ShowMenuRed();
}

void TopResBar::UpdateAll() {
    UpdateCoin();
    UpdateDiamond();
}

void TopResBar::UpdateCoin() {
    if (!Suspense::Reigns()) m_CoinText.text->text = GameUtils::ConvertNumberToString(Global::playerData->Coin);
}

// A frame later, as a draw may begin with the same reply.
void TopResBar::OnDiamonds() { CoroutineRunner::DelayFrameCall(1, engine::Call<&TopResBar::UpdateDiamond>(*this)); }

// Runs to its new value within a second.
void TopResBar::UpdateDiamond() {
    if (Suspense::Reigns()) return;
    const int64_t target = Global::playerData->Diamond;
    const auto show = [this](double value) {
        // Each step of the run is remembered, so a new amount goes on from what the player sees.
        // If 100 was running to 200 and stands at 150 when the target becomes 300, the next run
        // goes from 150 to 300.
        mShownDiamonds = int64_t(std::floor(value));
        m_DiamondText.text->text = GameUtils::ConvertNumberToString(mShownDiamonds);
    };
    // Without this, an earlier run would go on writing its own numbers into the same text.
    engine::Tween::Kill(*m_DiamondText.text);
    // The first amount, while mShownDiamonds is still -1, appears without a run. An equal one is
    // written again at once, as the run just ended may have been on its way elsewhere.
    if (mShownDiamonds < 0 || mShownDiamonds == target) return show(double(target));
    engine::Tween::Value(double(mShownDiamonds), double(target), 1, {*m_DiamondText.text, show});
}

void TopResBar::CountCash(int64_t currentCash, int64_t targetCash) {
    CountCashEffect::StartCountCashEffect(*m_CoinText.text, currentCash, targetCash, true);
    // The coins arrive for a gain only; a count that falls or stays just changes the text.
    if (targetCash > currentCash) EffectUtils::PlayShared(*m_CoinIcon.node, "CoinsArrive");
}

void TopResBar::PlayCoinCollect() {
    engine::Node& original = engine::Need(*m_CoinIcon.node, "Coin_Collect");
    // Plays on a copy, so that bursts may overlap and the original stays for the next one.
    engine::Node& burst = engine::Node::Copy(original, *original.Parent());
    Tool::ResetLocalTrans(burst);
    Tool::FixEffectDepth(original, 1);
    Tool::PlayEffect(burst);
    engine::Node& coins = engine::Need(burst, "Coin_Collect");
    coins.SetActive(true);
    // The coins vanish after a quarter of a second, while the rest of the burst has until 1
    // second, when the whole copy is destroyed.
    CoroutineRunner::DelayCall(0.25f, {coins, [&coins] { coins.SetActive(false); }});
    CoroutineRunner::DelayCall(1, engine::Call<&engine::Node::Destroy>(burst));
}

void TopResBar::OpenMenu() {
    const auto point = [this](bool down) {
        m_ArrowDown.node->SetActive(down);
        m_ArrowUp.node->SetActive(!down);
    };
    point(true);
    // The arrow is turned before the popup is asked for; the callback handed over turns it back.
    UIManager::ShowPopup(PopupConst::ExtendMenuPopup, {*this, [point] { point(false); }});
}

void TopResBar::RefreshHead() { Global::playerData->LoadMyHeadImg(m_PlayerIcon.image); }

void TopResBar::ShowMenuRed() {
    const PlayerData& player = *Global::playerData;
    // One dot stands for three things, so it is worked out from all of them each time. Clearing it
    // when the mail is read would hide a gift that still waits.
    const bool waits = player.GetMailRed() > 0 || player.GetNewNews() > 0 || HasDailyGift();
    engine::Need(*m_BtnMenu.node, "RedNode").SetActive(waits);
}

// At midnight. Whoever has just come is greeted with it.
void TopResBar::RefreshDailySign() {
    ShowMenuRed();
    if (HasDailyGift()) ToastManager::ShowToastWithTextKey("sign_new_text");
}

}  // namespace VX
