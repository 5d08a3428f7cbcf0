// One spin, from the press to the reels' rest.
#include <algorithm>

#include "core/CMUtils.h"
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "engine/base/Random.h"
#include "game/main/ActivityManager.h"
#include "game/main/GuideStory.h"
#include "game/slots/MysteryMachineWindow.h"
#include "ui/screens/SwipeManager.h"

namespace VX {

using engine::Routine, engine::Seconds, engine::Time;

namespace {

constexpr const char* kStopAnimations[] = {"end_01", "end_02", "end_03", "end_04"};

bool IsMoney(SlotSymbol symbol) { return symbol == SlotSymbol::Coin || symbol == SlotSymbol::GoldSack; }

}  // namespace

void MysteryMachineWindow::StartSpin() { StartRoutine(Spin()); }

// Runs a spin in a fixed order: lock the page, turn the reels while the request is under way, take
// the result, stop the reels, show the award. The press is timed in real time so that Ask can
// count the wait for the server towards the least turning time.
Routine MysteryMachineWindow::Spin() {
    const double pressed = Time::real;
    ClearWinText();
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    // From here IsSpinCompleted is false, until SpinComplete resets this.
    mSuspense.emplace();
    mSpinning = true;
    StartRoutine(TurnOn());
    m_SpinSound->Begin();
    co_await m_SpinRequest->Ask(pressed);
    TakeResult();
    co_await StopReels();
    // Cleared before the award is shown, because SpinComplete returns early while mSpinning is
    // set. mActive stays false until then, so that SpinOnce refuses a press in between.
    mSpinning = mActive = false;
    if (ExplainWin(mResult->awardtype(), *m_WinLine.node))
        co_await engine::Until([] { return !Global::playerData->IsGuiding(); });
    co_await engine::Frames(1);
    LiftSymbols();
    co_await ActivateWinSequence();
}

Routine MysteryMachineWindow::TurnOn() {
    slotBar3->ActivateSpin();
    m_Zhizhen_l->Play();
    co_await Seconds(0.15);
    slotBar2->ActivateSpin();
    m_Zhizhen_r->Play();
    co_await Seconds(0.15);
    slotBar1->ActivateSpin();
}

void MysteryMachineWindow::TakeResult() {
    mResult = m_SpinRequest->Result();
    mSymbols = m_SpinRequest->Symbols();
    int arriving = 0;  // spins that fly to their counter first
    if (mResult->awardtype() == pb::SPIN_AWARD_SPINS) arriving = int(mResult->awardvalue());
    const auto& shields = Global::playerData->SpinShieldData;
    if (mResult->awardtype() == pb::SPIN_AWARD_SHIELD && shields) arriving = shields->backspin();
    // The counter leaves out what has yet to fly in: with 50 spins, 10 of them just won, it shows
    // 40 for now.
    UpdateSpins(Global::playerData->Spins() - arriving);
    mJackpot->AdjustSpinResultsForJackpot(mSymbols);
}

// The third reel shows the first symbol and stops first.
Routine MysteryMachineWindow::StopReels() {
    co_await Seconds(engine::Random::Between(0.0f, 0.3f));
    co_await slotBar3->EndSpin(mJackpot->StopOf(0, mSymbols[0]), kStopAnimations[0]);
    m_Zhizhen_l->Stop();
    co_await slotBar2->EndSpin(mJackpot->StopOf(1, mSymbols[1]), kStopAnimations[0]);
    m_Zhizhen_r->Stop();

    int last = 0;
    if (mSymbols[0] == mSymbols[1] && !IsMoney(mSymbols[0])) {  // three of a kind are drawn out
        const bool same = slotBar2->ResultSymbolIndex() == slotBar3->ResultSymbolIndex();
        // The weights add up to 100. The fourth ending has a weight of 16 if the first two reels
        // rest on the same symbol index, otherwise 4. Without a matching pair, or with a pair of
        // money symbols, the first ending is used.
        last = CMUtils::GetWeightedRandomSelection(same ? std::vector{28, 28, 28, 16} : std::vector{32, 32, 32, 4});
    }
    slotBar1->ShowHope(mSymbols[0] == mSymbols[1]);
    co_await slotBar1->EndSpin(mJackpot->StopOf(2, mSymbols[2]), kStopAnimations[last]);
    slotBar1->ShowHope(false);
}

// Those that have won something.
void MysteryMachineWindow::LiftSymbols() {
    const bool money = mResult->awardtype() == pb::SPIN_AWARD_COIN;
    if (money && mResult->awardvalue() <= 0) return;
    SlotBarManager* const reels[] = {&*slotBar3, &*slotBar2, &*slotBar1};
    // A money award lifts just the coins and sacks; other awards lift all three symbols.
    for (size_t i = 0; i < mSymbols.size(); ++i)
        if (!money || IsMoney(mSymbols[i])) reels[i]->LiftSymbol();
}

// By whatever ends a spin: the page itself, or the screens that its award opened.
void MysteryMachineWindow::SpinComplete() {
    // Makes a second call for the same spin harmless, and keeps a call from ending a spin whose
    // reels still turn.
    if (IsSpinCompleted() || mSpinning) return;
    mSuspense.reset();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    Global::playerData->NoSpinGistCheck();
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    mActive = true;
    const int award = mResult->awardtype();
    if (award == pb::SPIN_AWARD_ATTACK || award == pb::SPIN_AWARD_STEAL || award == pb::SPIN_AWARD_JACKPOT) {
        ActivityManager::Instance()->DoActivityProgress(true);  // and then auto-spin goes on
    } else {
        // Must come after the suspense is reset and swiping enabled, since CheckAutoSpin starts
        // nothing before that.
        CheckAutoSpin();
    }
    EventManager::Broadcast(EventIds::SlotComplete);
}

}  // namespace VX
