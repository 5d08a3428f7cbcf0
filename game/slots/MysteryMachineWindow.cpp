/*
 * Sets up the slot page and keeps its spin counter, bet view and exchange hints up to date. Awake
 * fills the reels and builds the jackpot helper from them, Start puts everything into its resting
 * state and only then connects buttons and events. From there on events lead into the small update
 * methods: ForceUpdateInfo refreshes all the figures, UpdateOwnSpins just the spins, and both end
 * in UpdateSpins, which also renews the exchange animation.
 */
#include "game/slots/MysteryMachineWindow.h"

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "data/Global.h"
#include "data/events/MainEvents.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "data/events/VillageEvents.h"
#include "game/main/ActivityManager.h"
#include "game/slots/SlotSideButtons.h"
#include "ui/effects/EffectUtils.h"

namespace VX {

COMPONENT(MysteryMachineWindow);

using engine::Call;

void MysteryMachineWindow::Awake() {
    for (auto* reel : {&slotBar1, &slotBar2, &slotBar3}) (*reel)->SetUpSymbols(CfgDataEx::barSymbols);
    // The helper's index 0 is slotBar3 and its index 2 is slotBar1, so the first symbol of a
    // result belongs to the third bar. The reels need their cells before the helper paints any.
    mJackpot = std::make_unique<JackpotSpecialEvent>(JackpotSpecialEvent::Reels{&*slotBar3, &*slotBar2, &*slotBar1});
    m_ResultText.text->text.clear();
}

void MysteryMachineWindow::Start() {
    for (engine::Node* effect :
         {m_Energy_Collect.node, m_Fx_Reward_Spin_Movein_down.node, m_Fx_Reward_Shield_Movein_down.node,
          m_Fx_Reward_Movein_Left.node, m_Fx_Reward_Movein_Top.node, m_Button_Push.node})
        Tool::FixEffectDepth(*effect, GetBaseOrderId());
    Global::betData->RevertBetData();
    ResetUI();
    mActive = true;
    ShowButton(false);

    m_SpinButton.exButton->onDown += Call<&MysteryMachineWindow::OnSpinBtnPressed>(*this);
    m_SpinButton.exButton->onUp += Call<&MysteryMachineWindow::OnSpinBtnReleased>(*this);
    m_BetButton.exButton->onClick += Call<&MysteryMachineWindow::OnBetClickHandler>(*this);
    EventManager::Listen(EventIds::Event_SpinResume_Notice, Call<&MysteryMachineWindow::UpdateOwnSpins>(*this));
    EventManager::Listen(EventIds::Event_Civilization_Changed, Call<&MysteryMachineWindow::UpdateOwnSpins>(*this));
    EventManager::Listen(EventIds::Event_Language_Change, Call<&MysteryMachineWindow::ClearWinText>(*this));
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&MysteryMachineWindow::ForceUpdateInfo>(*this));
    EventManager::Listen(EventIds::Event_PlaySpinCollectEffect,
                         Call<&MysteryMachineWindow::PlaySpinCollectEffect>(*this));
    EventManager::Listen(EventIds::Event_Mine_RedDot_Update, Call<&MysteryMachineWindow::UpdateExchangeAnim>(*this));

    ActivityManager::Instance()->Ask4ActivityData();
    SetAutoSpinRemind();
}

void MysteryMachineWindow::MoveIn() {
    m_BetButton.exButton->SetGray(!MayBet());
    onMoveIn();
}

// The time scale belongs to the whole game, so a changed one would outlast the page.
void MysteryMachineWindow::OnDestroy() { CfgData::SetTimeScale(1); }

// Other method names are ignored without a word.
void MysteryMachineWindow::Invoke(const std::string& method, const std::string& argument) {
    if (method == "Skip2OpenQuestUI") node.Get<SlotSideButtons>()->Skip2OpenQuestUI(argument);
}

void MysteryMachineWindow::ResetUI() {
    ForceUpdateInfo();
    // The reels rest at random places, though not on a lucky event, which would look like a win
    // nobody had.
    for (auto* reel : {&slotBar1, &slotBar2, &slotBar3})
        (*reel)->SetSymbolByIndex(
            SlotBarManager::AnyPlaceOf([](SlotSymbol symbol) { return symbol != SlotSymbol::LuckyEvent; }));
}

void MysteryMachineWindow::ForceUpdateInfo() {
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    UpdateOwnSpins();
    UpdateBetView();
}

void MysteryMachineWindow::UpdateOwnSpins() {
    // While the suspense lasts the old figure stays, whichever event asks for the update.
    if (!Suspense::Reigns()) UpdateSpins(Global::playerData->Spins());
}

// With no spins left the slider is full and the energy button can be pressed; with 5 left the
// slider is at 0, the button is off and the text starts with "+5". A negative count is treated
// like none.
void MysteryMachineWindow::UpdateSpins(int count) {
    const bool none = count < 1;
    m_EnergyProgress.slider->SetValue(none ? 1 : 0);
    m_Energy.exButton->SetEnableNoGray(none);
    m_EnergyEff.node->SetActive(none);
    m_SpinNumText.text->text = none ? CfgData::GetText("kuangdong_duihuan")
                                    : fmt::format("+{} {}", count, CfgData::GetText("spin_count_text", count));
    UpdateExchangeAnim();
}

// Invites the player to exchange what the mines made for spins.
void MysteryMachineWindow::UpdateExchangeAnim() {
    const bool exchanges = Global::playerData->GetGoldHoleExchangeNum() > 0;
    // An animation that is stopped midway leaves its node tilted, so both are set upright before
    // it is decided whether they play.
    for (engine::Node* turned : {m_SpinNumText.node, m_ImgSpinExchange.node}) turned->transform.localRotation = {};
    EffectUtils::SetPlaying(*m_ImgSpinExchange.animation, exchanges);
    // The text moves only when the spins don't cover the bet, while the picture moves whenever
    // there is something to exchange.
    EffectUtils::SetPlaying(*m_SpinNumText.animation, exchanges && !CoversBet());
}

void MysteryMachineWindow::PlaySpinCollectEffect() {
    Tool::PlayEffect(*m_Energy_Collect.node);
    m_Energy_Collect.animator->Play("Energy_collect");
}

}  // namespace VX
