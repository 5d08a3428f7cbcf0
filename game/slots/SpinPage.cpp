/*
 * Carries the spin button from state to state and shows what a spin has won. A press leads to
 * StartFull or StartHalf, a long hold from StartFull to SettingAutoFromFull, and the release from
 * there to Auto, or otherwise back to Idle. The derived page passes on presses, frames and
 * releases, and supplies ShowButton, CountCash and CheckAutoSpin. The win methods read mResult,
 * which must be set before they are called.
 */
#include "game/slots/SpinPage.h"

#include <algorithm>

#include "core/UserData.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "ui/effects/EffectsManager.h"

namespace VX {

SpinPage::SpinPage(engine::Node& node, std::string_view button) : MainWindowBase(node), m_SpinButton(*this, button) {
    // The page that is built last becomes the controller.
    ControllerManager::SlotMachineController = this;
}

// ---- The button ----

void SpinPage::PressButton(bool isAccepted) {
    mTimeSinceButtonPress = 0;
    mButtonState = isAccepted ? SpinButtonState::StartFull : SpinButtonState::StartHalf;
    m_SpinButton.animator->Play(isAccepted ? "spin_press_in" : "spin_press_fail_in");
}

bool SpinPage::IsHeldLong() {
    // A refused press never turns into auto-spin, however long it is held.
    if (mButtonState != SpinButtonState::StartFull) return false;
    // Real time, so a changed time scale doesn't alter how long the button must be held.
    mTimeSinceButtonPress += engine::Time::realDelta;
    return mTimeSinceButtonPress > Global::AutoSpinHoldTime;
}

void SpinPage::PrepareAutoSpin() {
    mButtonState = SpinButtonState::SettingAutoFromFull;
    ShowButton(true);
}

void SpinPage::ReleaseButton() {
    switch (mButtonState) {
        case SpinButtonState::StartFull:
        case SpinButtonState::StartHalf:
            m_SpinButton.animator->Play(mButtonState == SpinButtonState::StartFull ? "spin_press_out"
                                                                                   : "spin_press_fail_out");
            mButtonState = SpinButtonState::Idle;
            return;
        case SpinButtonState::SettingAutoFromFull:
            mButtonState = SpinButtonState::Auto;
            UserData::SetValue("used_autospin", 1);
            return CheckAutoSpin();  // the press may not have spun
        case SpinButtonState::Auto:
            // The press was ignored in this state, so it is the release that ends auto-spin.
            return DeactivateAutoSpin("spin_button");
        case SpinButtonState::Idle:
            return;
    }
}

bool SpinPage::SpinsByItself() const {
    return mButtonState == SpinButtonState::Auto || mButtonState == SpinButtonState::SettingAutoFromFull;
}

void SpinPage::DeactivateAutoSpin(const std::string& /*source*/) {
    // Lets callers switch auto-spin off without asking whether it is on; an idle button plays no
    // animation.
    if (mButtonState == SpinButtonState::Idle) return;
    const bool full = mButtonState == SpinButtonState::StartFull || mButtonState == SpinButtonState::Auto;
    m_SpinButton.animator->Play(full ? "spin_press_out" : "spin_press_fail_out");
    ShowButton(false);
    mButtonState = SpinButtonState::Idle;
}

void SpinPage::UpdateBetView() { m_SuperBetText.staticLabel->SetParameter(Global::betData->CurBet()); }

// ---- What was won ----

void SpinPage::ClearWinText() {
    m_WinTextHolder.animator->Play("winTextHide");
    m_ResultText.text->text.clear();
}

float SpinPage::ShowWinText(const std::string& text) {
    if (mResult->awardtype() == pb::SPIN_AWARD_COIN && mResult->awardvalue() > 0) {
        CountWon(mResult->awardvalue());
        EffectsManager::ActivateSlotCoinsThrowEffect(*mResult, *m_EffectContainer.node, GetBaseOrderId());
    }
    m_WinTextHolder.animator->Play("winTextAnimation");
    // A plain 0 is shown as no text, though the animation still runs and its length is returned.
    m_ResultText.text->text = text == "0" ? "" : text;
    return m_WinTextHolder.animator->Length("winTextAnimation");
}

// Up to what the player has now, whatever came or went since the result did. The coins may have yet to arrive.
void SpinPage::CountWon(int64_t coins) {
    const int64_t now = Global::playerData->Coin;
    // If a result of 1500 includes 500 won, the player had 1000 before. With 1500 now, it counts
    // from 1000 to 1500; with 1000 now, the coins haven't arrived and nothing is counted. With 300
    // now, the start is held at 0 rather than -200.
    if (now != mResult->currentvalue() - coins) CountCash(std::max<int64_t>(now - coins, 0), now);
}

}  // namespace VX
