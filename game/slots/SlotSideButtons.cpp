/*
 * Runs the buttons beside the reels: what each opens, when it is visible, and the red dots and
 * countdowns on it. Start connects the clicks and events, draws every button but the lottery's
 * from the data at hand and starts TimeChange, which renews the carnival and sale timers each
 * second. The Refresh methods read everything afresh from the player's data, so they can be called
 * in any order and as often as needed. Gift packs have a countdown of their own and a list that
 * OpenGifts builds and ClearGifts takes down.
 */
#include "game/slots/SlotSideButtons.h"

#include <algorithm>

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/MineEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/OfferPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/ShopTables.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "game/main/Leaving.h"
#include "game/slots/MysteryMachineWindow.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/RedDot.h"

namespace VX {

COMPONENT(SlotSideButtons);

using engine::Call;

namespace {

// It returns the label's own string, so assigning to it or clearing it changes what the button
// shows.
std::string& TimeOf(const ExButton& button) { return engine::Need<engine::Text>(button.node, "Text").text; }
void ShowTime(const ExButton& button, int64_t leftMs) { TimeOf(button) = GameUtils::GetTimerString(leftMs, true); }

Record<pb::CarnivalPlan> Carnival() {
    const auto plan = RECORD(Global::playerData->PlayerGift, carnivalplan);
    // A plan whose table row has id 0 is treated as no carnival, so callers may use the row of a
    // plan they get without checking it.
    return plan && CfgData::CfgCarnival->Row(plan->carnivalid()).id() ? plan : nullptr;
}

}  // namespace

void SlotSideButtons::Start() {
    RegisterButtons();
    RegisterEvents();
    // The glows fade out and back for as long as the page lives.
    for (engine::Image* glow : {m_MysteryMineGlow.image, m_ImgCardLight.image})
        engine::Tween::Fade(*glow, 0, 2).SetEase(engine::Tween::InSine).BackAndForth();
    SetGiftData();
    RefreshDailyDeal();
    RefreshCarnival();
    RefreshLotteryRed();
    RefreshQuest();
    RefreshMines();
    StartRoutine(TimeChange());
    auto& page = *node.Get<MysteryMachineWindow>();
    page.onMoveIn += Call<&SlotSideButtons::RefreshLottery>(*this);
    page.onMoveIn += Call<&SlotSideButtons::ClearGifts>(*this);
    // DataOnly fetches the sale for the timer; the click on its button asks with OpenScreen
    // instead.
    NetProxy::ReqMiaoShaQuery(QueryScene::DataOnly);
}

void SlotSideButtons::RegisterButtons() {
    // The popup is captured by value, because the click comes long after this method has returned.
    const auto open = [](auto popup) { return [popup] { UIManager::ShowPopup(popup); }; };
    LeaveBy(*m_BtnCard.exButton, "EnterCard",
            [] { OpenIf(FunctionType::Card, [] { UIManager::ShowPopup(PopupConst::CardsWindow); }); });
    LeaveBy(*m_BtnMysteryMime.exButton, "EnterMysteryMine",
            [] { NetProxy::onPlayerMineQuery(QueryScene::OpenScreen); });
    LeaveBy(*m_ExchangeBtn.exButton, "EnterMysteryMine", &SlotSideButtons::OpenExchange);
    LeaveBy(*m_Energy.exButton, "get_spins", &SlotSideButtons::GetSpins);
    LeaveBy(*m_BtnLottery.exButton, "Lottery_button", &NetProxy::ReqOpenLottery);
    // This click goes to OpenQuests directly, which stops the auto-spin itself, since
    // Skip2OpenQuestUI comes the same way without a click.
    m_BtnQuest.exButton->onClick += Call<&SlotSideButtons::OpenQuests>(*this);
    LeaveBy(*m_BtnDailyDeal.exButton, "open_dailydeal_popup", open(PopupConst::DailyDealPopup));
    LeaveBy(*m_BtnScoreBounty.exButton, "Carnival_button",
            [] { OpenIf(FunctionType::Carnival, [] { UIManager::ShowPopup(PopupConst::CarnivalPopup); }); });
    LeaveBy(*m_BtnMiaoSha.exButton, "EnterMiaoSha",
            [] { OpenIf(FunctionType::GlobalGift, [] { NetProxy::ReqMiaoShaQuery(QueryScene::OpenScreen); }); });
    LeaveBy(*m_BtnGift.exButton, "EnterCard", [this] { OpenGifts(); });
    m_ImgGiftMask.exButton->onClick += Call<&SlotSideButtons::ClearGifts>(*this);
}

void SlotSideButtons::RegisterEvents() {
    EventManager::Listen(EventIds::Event_Quest_RedDot, Call<&SlotSideButtons::RefreshQuest>(*this));
    EventManager::Listen(EventIds::RefreshGift, Call<&SlotSideButtons::SetGiftData>(*this));
    EventManager::Listen(EventIds::RefreshShop, Call<&SlotSideButtons::RefreshDailyDeal>(*this));
    // RefreshCarnival also sets the card and sale buttons, which depend on the opened features,
    // hence the three events that lead to it.
    EventManager::Listen(EventIds::RefreshFunctionOpen, Call<&SlotSideButtons::RefreshCarnival>(*this));
    EventManager::Listen(EventIds::RefreshCarnival, Call<&SlotSideButtons::RefreshCarnival>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&SlotSideButtons::RefreshCarnival>(*this));
    EventManager::Listen(EventIds::Player_LevelUp, Call<&SlotSideButtons::RefreshLottery>(*this));
    EventManager::Listen(EventIds::Lottery_RedDot_Update, Call<&SlotSideButtons::RefreshLotteryRed>(*this));
    EventManager::Listen(EventIds::Event_Mine_RedDot_Update, Call<&SlotSideButtons::RefreshMines>(*this));
}

// A closed feature says at which level it opens.
void SlotSideButtons::OpenIf(int function, void (*open)()) {
    if (FunctionOpenManager::IsOpen(function)) return open();
    ToastManager::ShowUnlockLevel(CfgData::CfgFunctionOpen->Row(function).openLv());
}

void SlotSideButtons::OpenQuests() {
    StopAutoSpin("open_quest");
    SwipeManager::Press(*m_BtnQuest.node, {*this, [] { NetProxy::ReqGetQuestData(); }});
}

void SlotSideButtons::Skip2OpenQuestUI(const std::string& argument) {
    // Any other argument switches the flag off again, and it has to be set before the quest data
    // is asked for.
    Global::questData->Tap2Reward = argument == "Tap2Reward";
    OpenQuests();
}

void SlotSideButtons::OpenExchange() {
    PlayerData& player = *Global::playerData;
    // The exchange is to open by itself when the spins don't exceed the bet or when there is
    // something to exchange. A bet of 3 with 3 spins is enough; with 10 spins and nothing to
    // exchange, only the mines are asked for.
    if (Global::betData->CurBet() >= player.Spins() || player.GetGoldHoleExchangeNum() >= 1)
        player.isAutoOpenExchange = true;
    NetProxy::onPlayerMineQuery(QueryScene::OpenScreen);
}

// From the mines, for a video, or for money.
void SlotSideButtons::GetSpins() {
    // The order matters: what the mines hold comes first, then a video, then the shop.
    if (Global::playerData->GetWaterChangeNum() >= 1) return OpenExchange();
    const auto video = LIST(Global::playerData->mAdsData, advertisements).Find([](const pb::Advertisement& ad) {
        // A video that gives spins counts until its limit: at 4 of 5 it is still offered, at 5 of
        // 5 it isn't.
        return ad.item().id() == pb::BELONG_SPINS && ad.value() < ad.maxvalue();
    });
    if (video && !NetConst::isFestivitiesActivity) return NetProxy::ReqAdvertisementData(QueryScene::OpenScreen);
    ScrollViewNevigation::DoScrollTo(pb::SHOP_SPIN);
}

// ---- What they show ----

void SlotSideButtons::RefreshLottery() {
    // The level is read only if the parameter exists; without it the button stays hidden.
    const bool known = CfgData::CfgGlobalParam->Get(GlobalParam::LotteryLevel);
    m_BtnLottery.node->SetActive(known && Global::playerData->Level >= CfgData::GetParamInt(GlobalParam::LotteryLevel));
}

void SlotSideButtons::RefreshLotteryRed() {
    const auto& lotto = Global::playerData->ShopLotto;
    // The dot counts the draws that are possible now: 5 allowed draws with 2 tickets make 2.
    // Without lottery data it is 0.
    ShowRedDot(*m_BtnLottery.node, lotto ? std::min(lotto->cantickettimes(), lotto->ticket()) : 0);
}

void SlotSideButtons::RefreshQuest() {
    const int count = Global::questData->GetAllQuestRedDotNum();
    ShowRedDot(*m_BtnQuest.node, count);
    if (auto* animation = m_BtnQuest.node->Get<engine::Animation>()) animation->SetEnabled(count > 0);
}

void SlotSideButtons::RefreshMines() {
    engine::Need(*m_BtnMysteryMime.node, "reddot").SetActive(Global::playerData->GetGoldHoleExchangeNum() >= 1);
}

void SlotSideButtons::RefreshDailyDeal() {
    const auto& offers = Global::playerData->ShopDic;
    const auto daily = offers.find(pb::SHOP_DAILY);
    // An offer list that is there but empty hides the button just like a missing one.
    m_BtnDailyDeal.node->SetActive(daily != offers.end() && !daily->second.empty());
}

void SlotSideButtons::RefreshCarnival() {
    const bool cards = FunctionOpenManager::IsOpen(FunctionType::Card);
    const auto carnival = Carnival();
    m_BtnScoreBounty.node->SetActive(carnival && FunctionOpenManager::IsOpen(FunctionType::Carnival));
    m_BtnMiaoSha.node->SetActive(FunctionOpenManager::IsOpen(FunctionType::GlobalGift));
    // A closed card feature leaves its button visible but grey, while the carnival and sale
    // buttons disappear.
    m_BtnCard.exButton->SetGray(!cards);
    m_ImgCardLight.node->SetActive(cards);
    if (carnival) Tool::LoadImage(*m_CarvinalIcon.image, CfgData::CfgCarnival->Row(carnival->carnivalid()).btnIcon());
}

engine::Routine SlotSideButtons::TimeChange() {
    // The wait is in the loop's last part, so the first pass runs at once and the labels don't
    // stay blank for a second.
    for (;; co_await engine::Seconds(1)) {
        if (const auto carnival = Carnival()) {
            ShowTime(*m_BtnScoreBounty.exButton, carnival->leftms());
            ShowRedDot(*m_BtnScoreBounty.node, Global::playerData->GetCarnivalRed());
        }
        const auto& sale = Global::playerData->MiaoSha;
        const bool isOn = sale && sale->leftms() > 0;
        isOn ? ShowTime(*m_BtnMiaoSha.exButton, sale->leftms()) : TimeOf(*m_BtnMiaoSha.exButton).clear();
        // A sale that has run out is asked for again on each pass until newer data replaces it;
        // with no sale data at all nothing is sent from here.
        if (sale && !isOn) NetProxy::ReqMiaoShaQuery(QueryScene::DataOnly);
    }
}

// ---- Gift packs ----

std::vector<Record<pb::Gift>> SlotSideButtons::Gifts() {
    constexpr int kNoSpins = 7;  // is offered when the player has none
    std::vector<Record<pb::Gift>> gifts;
    // The order of the player's data is kept, and SetGiftData takes its countdown from the first
    // pack.
    for (const auto& gift : LIST(Global::playerData->PlayerGift, gifts)) {
        const CfgShopGiftItem& row = CfgData::CfgShopGift->Row(gift->id());
        if (row.giftType() != kNoSpins && CfgData::IsForSale(row.shopId())) gifts.push_back(gift);
    }
    return gifts;
}

void SlotSideButtons::SetGiftData() {
    // An open list would still show the old packs, so it is closed.
    ClearGifts();
    // The old countdown must end before the new one starts, or both would write to the same label
    // in turn.
    mGiftCountdown.Stop();
    const auto gifts = Gifts();
    m_BtnGift.node->SetActive(!gifts.empty());
    // Without packs it starts at 0, which skips the loop and just clears the label.
    mGiftCountdown = StartRoutine(GiftCountdown(gifts.empty() ? 0 : gifts.front()->leftms()));
}

engine::Routine SlotSideButtons::GiftCountdown(int64_t leftMs) {
    for (; leftMs > 0; co_await engine::Seconds(1)) {
        // The second is taken off before the time is shown: 2500 shows as 1500 at once, then 500,
        // then 0, and a second later the label is cleared. The button itself stays until
        // SetGiftData runs again.
        leftMs = std::max<int64_t>(leftMs - 1000, 0);
        ShowTime(*m_BtnGift.exButton, leftMs);
    }
    TimeOf(*m_BtnGift.exButton).clear();
}

void SlotSideButtons::ClearGifts() {
    m_ImgGiftMask.node->SetActive(false);
    // The exchange empties the list first, so no pointer to a destroyed node remains in it.
    for (engine::Node* item : std::exchange(mGiftItems, {})) item->Destroy();
}

void SlotSideButtons::OpenGifts() {
    // A second click would otherwise add the same packs again below the first ones.
    ClearGifts();
    m_ImgGiftMask.node->SetActive(true);
    auto gifts = Gifts();
    // Higher sort values come first, and packs with equal values keep their order. Only this copy
    // is sorted, so the pack that the button counts down need not be the first in the list.
    std::ranges::stable_sort(gifts, std::greater(), [](const Record<pb::Gift>& gift) {
        return CfgData::CfgShop->Row(CfgData::CfgShopGift->Row(gift->id()).shopId()).sortValue();
    });
    for (const auto& gift : gifts) {
        engine::Node& item = engine::Node::Copy(*m_GiftItem.node, *m_Content_L.node);
        item.SetActive(true);
        Tool::ResetLocalTrans(item);
        item.Get<GiftItem>()->SetData(gift);
        mGiftItems.push_back(&item);
    }
    constexpr int kCell = 110, kColumns = 3;
    // The rows are rounded up: 4 packs take 3 columns and 2 rows, which makes a list of 340 by
    // 230, with 10 added each way. A single pack gets 120 by 120.
    const int count = int(gifts.size()), columns = std::min(count, kColumns), rows = (count + kColumns - 1) / kColumns;
    m_ScrollView_L.node->transform.SetSize({float(kCell * columns + 10), float(kCell * rows + 10)});
    // The list is placed at the button each time it opens, wherever the button is by then.
    m_ScrollView_L.node->transform.SetPosition(m_BtnGift.node->transform.Position());
}

}  // namespace VX
