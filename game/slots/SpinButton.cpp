// The spin button with auto-spin, and the bets.
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "game/slots/MysteryMachineWindow.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/SwipeManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

bool MysteryMachineWindow::IsInGuide() {
    constexpr int kGuideEnds = 5;
    // Levels up to 4 count as the guide, 5 and above don't.
    return Global::playerData->GetCiviUpdateLv() < kGuideEnds;
}

bool MysteryMachineWindow::CoversBet() { return Global::playerData->Spins() >= Global::betData->CurBet(); }

// ---- The button ----

void MysteryMachineWindow::OnSpinBtnPressed() {
    // While auto-spin runs, a press changes nothing; the release that follows stops it, in
    // ReleaseButton.
    if (ButtonState() == SpinButtonState::Auto) return;
    mButtonDown = true;
    PressButton(!mSpinning);
    // Pressed during a spin, the button shows the refused look and no spin is asked for.
    if (!mSpinning) SwipeManager::Press(*m_SpinButton.node, engine::Call<&MysteryMachineWindow::SpinOnce>(*this));
}

void MysteryMachineWindow::SpinOnce() {
    if (mSpinning || !mActive) return;  // auto-spin was faster
    // Too few spins by the page's own count, so the server is asked before any reel turns.
    if (!CoversBet()) return void(StartRoutine(SpinIfGranted()));
    StartSpin();
    SoundManager::PlayFx(SoundConst::SpinPress);
}

// The server refuses it, and says why, unless new spins have come of which the page hasn't heard.
engine::Routine MysteryMachineWindow::SpinIfGranted() {
    co_await m_SpinRequest->AskAhead();
    // The result stays with the request, and the Ask of the new spin takes it without sending a
    // second one. mSpinning is tested again because another spin may have begun during the wait.
    if (m_SpinRequest->HasResultAhead() && !mSpinning) StartSpin();
}

void MysteryMachineWindow::Update() {
    // IsHeldLong adds the frame's time as it is asked, so it must be called once a frame and only
    // while the button is down. PrepareAutoSpin then leaves the state it requires, so this passes
    // once per press.
    if (!mButtonDown || !IsHeldLong() || IsInGuide() || !CoversBet()) return;
    Tool::PlayEffect(*m_Button_Push.node);
    PrepareAutoSpin();
}

void MysteryMachineWindow::OnSpinBtnReleased() {
    mButtonDown = false;
    if (IsInGuide()) return m_SpinButton.animator->Play("spin_press_out");
    // Has to come before ReleaseButton, which changes the state tested here and may start the
    // first automatic spin. The speed holds until DeactivateAutoSpin sets it back to 1.
    if (ButtonState() == SpinButtonState::SettingAutoFromFull) CfgData::SetTimeScale(1.3f);
    ReleaseButton();
}

void MysteryMachineWindow::ShowButton(bool stops) {
    m_StopLook.node->SetActive(stops);
    m_AutoLook.node->SetActive(!stops);
    m_TextAutoSpinRemind.staticLabel->textId = stops ? "slot_auto_text" : "slot_hold_text";
    m_TextAutoSpinRemind.staticLabel->SetText();
}

// ---- Auto-spin ----

void MysteryMachineWindow::DeactivateAutoSpin(const std::string& source) {
    CfgData::SetTimeScale(1);
    SpinPage::DeactivateAutoSpin(source);
}

void MysteryMachineWindow::CheckAutoSpin() {
    SetAutoSpinRemind();
    // Called after spins as well as on release, so it starts one only if the last is wholly over
    // and swiping is active. A button still held after the long press counts as auto-spin already.
    if (!SpinsByItself() || !SwipeManager::IsActive() || mSpinning || !IsSpinCompleted()) return;
    CoversBet() ? StartSpin() : DeactivateAutoSpin("no_spins");
}

void MysteryMachineWindow::SetAutoSpinRemind() { m_TextAutoSpinRemind.node->SetActive(!IsInGuide()); }

// ---- Bets ----

bool MysteryMachineWindow::MayBet() {
    return Global::playerData->GetCiviUpdateLv() >= CfgData::GetParamInt(GlobalParam::BetLevel);
}

void MysteryMachineWindow::OnBetClickHandler() {
    // Comes first, so auto-spin ends even if the level is too low to bet.
    DeactivateAutoSpin("bet_button");
    if (!MayBet())
        return ToastManager::ShowToast(
            CfgData::GetText("beilv_kaiqi_tips", CfgData::GetParamInt(GlobalParam::BetLevel)));
    SwipeManager::Press(*m_BetButton.node, {*this, [this] {
                                                Global::betData->NextBet();
                                                UpdateBetView();
                                            }});
}

}  // namespace VX
