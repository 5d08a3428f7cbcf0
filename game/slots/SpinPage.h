#pragma once
#include <optional>

#include "data/ISlotMachineController.h"
#include "game/slots/SpinRequest.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/rewards/Suspense.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

enum class SpinButtonState {
    StartFull,            // held after a press that was accepted
    StartHalf,            // … that was refused
    Idle,                 // up
    SettingAutoFromFull,  // held long enough: auto-spin begins with the release
    Auto,
};

// What the slot machine and the wheel of fortune share: a button that goes on by itself after it was held, the bet,
// and the text of what a spin has won.
class SpinPage : public MainWindowBase, public ISlotMachineController {
public:
    SpinPage(engine::Node& node, std::string_view button);

    engine::Node* GetProgressContainer() override { return m_ProgressContainer.node; }
    void Activate() override { mActive = true; }
    void Deactivate() override { mActive = false; }
    void DeactivateAutoSpin(const std::string& source) override;
    SpinButtonState ButtonState() const { return mButtonState; }
    bool IsSpinCompleted() const { return !mSuspense; }

protected:
    virtual void ShowButton(bool stops) = 0;
    virtual void CountCash(int64_t from, int64_t to) = 0;  // in the top bar

    void PressButton(bool isAccepted);
    bool IsHeldLong();  // asked in each frame
    void PrepareAutoSpin();
    void ReleaseButton();
    bool SpinsByItself() const;
    void UpdateBetView();
    void ClearWinText();
    float ShowWinText(const std::string& text);  // its seconds
    void CountWon(int64_t coins);

    bool mSpinning = false, mActive = false;
    std::optional<Suspense> mSuspense;  // until a spin and what it has won are over
    Record<pb::SpinResult> mResult;
    SpinRequest* const m_SpinRequest = node.Get<SpinRequest>();
    engine::Bound<ExButton, engine::Animator> m_SpinButton;
    engine::Bound<ExButton> m_BetButton{*this, "BetButton"};
    engine::Bound<engine::Text> m_ResultText{*this, "ResultText"};

private:
    SpinButtonState mButtonState = SpinButtonState::Idle;
    double mTimeSinceButtonPress = 0;
    engine::Bound<StaticLabel> m_SuperBetText{*this, "SuperBetText"};
    engine::Bound<engine::Animator> m_WinTextHolder{*this, "WinTextHolder"};
    engine::Bound<> m_EffectContainer{*this, "EffectContainer"}, m_ProgressContainer{*this, "ProgressContainer"};
};

}  // namespace VX
