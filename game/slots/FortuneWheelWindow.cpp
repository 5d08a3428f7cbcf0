/*
 * Runs a spin from the press to the award on a wheel, and keeps the spin count, bet and rival on
 * show. A press or auto-spin starts Spin, which turns the wheel while the result is asked for,
 * stops it at the matching sector and lets ShowWin present the award. SpinComplete then frees the
 * page and may start the next spin. Input needs mSpinning off and mActive on: the first ends with
 * the wheel, the second returns only in SpinComplete. mSuspense spans the whole spin and holds
 * back updates of the count.
 */
#include "game/slots/FortuneWheelWindow.h"

#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "data/popups/FightPopups.h"
#include "data/tables/VillageTables.h"
#include "engine/tween/Tween.h"
#include "game/main/ActivityManager.h"
#include "game/main/Leaving.h"
#include "game/slots/SlotSymbol3.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

COMPONENT(FortuneWheelWindow);

using engine::Call, engine::Routine, engine::Seconds, engine::Time;

void FortuneWheelWindow::SetParameter(const engine::Payload&) {
    // The bar arrives through a callback, so mTopResBar can still be empty, which is why CountCash
    // tests it.
    TopResBar::AddToNew(*m_TopResNode.node, {*this, [this](TopResBar* bar) { mTopResBar = bar; }});
    m_BtnClose.node->SetActive(true);
}

void FortuneWheelWindow::Start() {
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    ShowSpins(Global::playerData->Spins(), false);
    UpdateKingPlayer();
    UpdateBetView();
    m_SpinButton.exButton->onDown += Call<&FortuneWheelWindow::OnSpinBtnPressed>(*this);
    m_SpinButton.exButton->onUp += {*this, [this] { ReleaseButton(); }};
    LeaveBy(*m_BetButton.exButton, "bet_button", [this] { ChangeBet(); });
    LeaveBy(*m_BtnClose.exButton, "close_button", [this] { Close(); });
    EventManager::Listen(EventIds::Event_Update_KingPlayer, Call<&FortuneWheelWindow::KingPlayerLater>(*this));
    EventManager::Listen(EventIds::Event_SpinResume_Notice, Call<&FortuneWheelWindow::UpdateSpins>(*this));
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&FortuneWheelWindow::UpdateSpins>(*this));
    mActive = true;
    ActivityManager::Instance()->Ask4ActivityData();
    SetAutospinFeatureState(true);
}

void FortuneWheelWindow::Close() {
    // The window can't be left this way during a spin or while its award is being shown.
    if (IsFree()) UIManager::ShowWindow(WindowConst::MainWindow);
}

// ---- A spin ----

Routine FortuneWheelWindow::Spin() {
    // Taken before the start animation, so that Ask can tell how long the spin has already run.
    const double started = Time::real;
    ClearWinText();
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    // From here the player data may change before the wheel has shown why. UpdateSpins stays quiet
    // until SpinComplete drops this.
    mSuspense.emplace();
    mSpinning = true;
    co_await m_Wheel.fortuneWheel->StartSpin();
    // The wheel goes on turning by its own routine, so the answer may take as long as it needs.
    co_await m_SpinRequest->Ask(started);
    mResult = m_SpinRequest->Result();
    const bool spinsArrive = mResult->awardtype() == pb::SPIN_AWARD_SPINS;  // once they have been shown
    // The player data already holds the spins just won. With 50 there and 10 won, the page shows
    // 40 until SpinComplete has the full count shown.
    ShowSpins(Global::playerData->Spins() - (spinsArrive ? int(mResult->awardvalue()) : 0), true);
    const auto symbol = SlotSymbol3{m_SpinRequest->Symbols()}.wheelSymbol();
    co_await m_Wheel.fortuneWheel->EndSpin(CfgData::CfgFortuneWheel->Row(int(symbol)).pos());
    // mSpinning has to be off for SpinComplete to do its work, while mActive goes off so that
    // presses are still refused during ShowWin.
    mSpinning = mActive = false;
    co_await engine::Frames(1);
    co_await ShowWin();
}

Routine FortuneWheelWindow::ShowWin() {
    const float shown = ShowWinText(WinText());
    switch (mResult->awardtype()) {
        case pb::SPIN_AWARD_ATTACK:
            co_await Seconds(0.3);
            // Without a target there is nobody to attack, and the spin ends like any other.
            // Otherwise the popup gets SpinComplete as its callback.
            if (!Global::playerData->AttackTarget) break;
            co_return UIManager::ShowPopup(PopupConst::AttackPopup, EnterCivilizationType::Attack,
                                           Call<&FortuneWheelWindow::SpinComplete>(*this));
        case pb::SPIN_AWARD_STEAL:
            co_await Seconds(0.3);
            // Leaves without SpinComplete, so the page stays busy until that is called from
            // elsewhere.
            co_return NetProxy::ReqQueryPlayerCivilizationData();
        case pb::SPIN_AWARD_COIN:
            // A coin win waits a fixed 1.5 seconds. With no coins the wait is what ShowWinText
            // answered.
            co_await Seconds(mResult->awardvalue() > 0 ? 1.5f : shown);
            break;
        default:
            co_await Seconds(shown);
    }
    SpinComplete();
}

std::string FortuneWheelWindow::WinText() const {
    const int64_t value = mResult->awardvalue();
    switch (mResult->awardtype()) {
        case pb::SPIN_AWARD_COIN:
            return GameUtils::ConvertNumberToString(value);
        case pb::SPIN_AWARD_ATTACK:
            return CfgData::GetText("spin_attack_text");
        case pb::SPIN_AWARD_STEAL:
            return CfgData::GetText("spin_raid_text");
        case pb::SPIN_AWARD_SPINS:
            return fmt::format("+{} {}", value, CfgData::GetText("spin_spins_text", value));
        case pb::SPIN_AWARD_SHIELD:
            // A single shield is named without a number; from 2 on the number comes first, with
            // the other text.
            return value < 2 ? CfgData::GetText("spin_shiled_text")
                             : fmt::format("{} {}", value, CfgData::GetText("spin_shileds_text"));
        case pb::SPIN_AWARD_JACKPOT:
            return CfgData::GetText("jackpot_win_text");
        default:
            return CfgData::GetText("spin_unknow_text");
    }
}

void FortuneWheelWindow::CountCash(int64_t from, int64_t to) {
    if (mTopResBar) mTopResBar->CountCash(from, to);
}

void FortuneWheelWindow::SpinComplete() {
    // A second call for the same spin does nothing, nor does one that comes while the wheel turns.
    if (IsSpinCompleted() || mSpinning) return;
    // Must come before the broadcast: UpdateSpins listens to it and would skip the update while
    // the suspense lasts, leaving won spins unshown.
    mSuspense.reset();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    mActive = true;
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    const int award = mResult->awardtype();
    if (award == pb::SPIN_AWARD_ATTACK || award == pb::SPIN_AWARD_STEAL || award == pb::SPIN_AWARD_JACKPOT)
        return ActivityManager::Instance()->DoActivityProgress(true);  // and then auto-spin goes on
    CheckAutoSpin();
}

// ---- The button ----

void FortuneWheelWindow::OnSpinBtnPressed() {
    if (ButtonState() == SpinButtonState::Auto) return;
    // The order matters, since CoversBet may change the bet and must not be asked while a spin is
    // running.
    const bool isFree = IsFree(), spins = isFree && CoversBet();
    // Called for a refused press too, with isFree telling which it was.
    PressButton(isFree);
    if (!spins) return;
    OnSpinButtonClicked();
    SoundManager::PlayFx(SoundConst::SpinPress);
    SpinSlot();
}

void FortuneWheelWindow::Update() {
    // CoversBet stands last because it can change the bet, which must not happen before the button
    // has been held long enough.
    if (mAutoSpinAvailable && IsHeldLong() && CoversBet()) PrepareAutoSpin();
}

void FortuneWheelWindow::SetAutospinFeatureState(bool newState) {
    mAutoSpinAvailable = newState;
    ShowLook(newState ? "autoSpinButtonImage" : "spinButtonImage");
}

void FortuneWheelWindow::ShowLook(const char* look) {
    Tool::LoadImage(*m_ButtonImage.image, node.Setting<std::string>(look));
}

void FortuneWheelWindow::CheckAutoSpin() {
    // Each condition alone only lets the chance pass, and auto-spin stays on. It is switched off
    // only when the spins don't cover the bet.
    if (!SpinsByItself() || !IsFree() || !mAutoSpinAvailable || !IsSpinCompleted()) return;
    if (!CoversBet()) return DeactivateAutoSpin("no_spins");
    OnSpinButtonClicked();
    SpinSlot();
}

// ---- Bets and spins ----

void FortuneWheelWindow::ChangeBet() {
    if (!IsFree()) return;
    Global::betData->NextBet();
    UpdateBetView();
}

// More than a test: when the spins fall short it has the bet changed and redrawn, and still
// answers false. That press or auto-spin is lost, and the player has to start again with the new
// bet.
bool FortuneWheelWindow::CoversBet() {
    if (Global::playerData->Spins() >= Global::betData->CurBet()) return true;
    Global::betData->ChangeMaxBet();
    UpdateBetView();
    return false;
}

void FortuneWheelWindow::UpdateSpins() {
    if (!Suspense::Reigns()) ShowSpins(Global::playerData->Spins(), true);
}

void FortuneWheelWindow::ShowSpins(int count, bool isAnim) {
    const auto& village = Global::playerData->CivilizationData;
    // Without village data the most is 0, so a count of 0 or more never starts CountDown, which
    // reads that data unchecked. With a most of 50, a count of 60 shows 50/50 and +10, and a count
    // of 30 shows 30/50 and the timer.
    const int most = village ? village->maxspin() : 0, filled = std::min(count, most);
    m_SpinMaxText.text->text = fmt::format("{}/{}", filled, most);
    engine::Slider& bar = *m_EnergyProgress.slider;
    // An earlier animation that is still running would pull the bar towards its old count.
    engine::Tween::Kill(bar);
    bar.SetMaxValue(float(most));
    engine::Tween::Value(bar.Value(), filled, isAnim ? 0.6 : 0,
                         {bar, [&bar](double value) { bar.SetValue(float(value)); }});
    // The old countdown has to stop in both cases, or it would write over the +N text within a
    // second or run beside the new one.
    mCountDown.Stop();
    if (count < most) {
        mCountDown = StartRoutine(CountDown());
    } else {
        const int more = count - most;
        m_SpinNumText.text->text = fmt::format("+{} {}", more, CfgData::GetText("spin_count_text", more));
    }
}

// Until there are more spins.
Routine FortuneWheelWindow::CountDown() {
    // Writes before it waits, so the time shows at once. The loop has no end of its own; ShowSpins
    // stops it through mCountDown.
    for (;; co_await Seconds(1))
        m_SpinNumText.text->text =
            GameUtils::GetTimerString(Global::playerData->CivilizationData->spincdtimems(), false);
}

void FortuneWheelWindow::UpdateKingPlayer() {
    const auto& rival = Global::playerData->RichlingData;
    // Without a rival the panel keeps what it showed before.
    if (!rival) return;
    m_NameText.text->text = rival->playername();
    m_SteelNum.text->text = GameUtils::ConvertNumberToString(rival->totalcoin());
}

void FortuneWheelWindow::KingPlayerLater() {
    // The data is read when the second is over, so the panel shows what is current then and not at
    // the event.
    CoroutineRunner::DelayCall(1, Call<&FortuneWheelWindow::UpdateKingPlayer>(*this));
}

}  // namespace VX
