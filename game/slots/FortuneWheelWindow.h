#pragma once
#include "engine/widgets/Slider.h"
#include "game/main/TopResBar.h"
#include "game/slots/FortuneWheel.h"
#include "game/slots/MysteryMachineWindow.h"

namespace VX {

// The slot machine as a wheel of fortune: the same spins and awards, with a wheel in place of the reels. As a
// window of its own it has a top bar and a way back.
class FortuneWheelWindow : public MainWindowBase, public ISlotMachineController {
public:
    explicit FortuneWheelWindow(engine::Node& node);

    engine::Signal<> OnSpinButtonClicked;         // before each spin that the player starts
    void SetAutospinFeatureState(bool newState);  // whether holding the button makes it spin by itself
    void SpinSlot() { StartRoutine(Spin()); }     // whatever the player has or does

    engine::Node* GetProgressContainer() override { return m_ProgressContainer.node; }
    engine::Node* GetActItemContainer() override { return m_Content.node; }
    void Activate() override { mActive = true; }
    void Deactivate() override { mActive = false; }
    void CheckAutoSpin() override;
    void SpinComplete() override;
    void DeactivateAutoSpin(const std::string& source) override;
    float PlayAnimationWithName(const std::string&, engine::Vector3, int, int) override { return 0; }
    void PlayNextSpinSound() override {}

    void MoveIn() override {}
    void MoveOut() override {}
    void SetParameter(const engine::Payload&) override;
    void Start() override;
    void Update() override;

private:
    engine::Routine Spin();
    engine::Routine ShowWin();
    std::string WinText() const;
    float ShowWinText(const std::string& text);  // its seconds

    void OnSpinBtnPressed();
    void OnSpinBtnReleased();
    void ShowButton(const char* look);  // a picture that the layout sets
    bool IsFree() const { return !mSpinning && mActive; }
    void ChangeBet();
    void Close();
    bool CoversBet();  // else the next one will

    void UpdateBetView();
    void UpdateSpins();
    void ShowSpins(int count, bool isAnim);
    engine::Routine CountDown();
    void UpdateKingPlayer();
    void KingPlayerLater();

    bool mActive = false, mSpinning = false, mSpinCompleted = true, mAutoSpinAvailable = true;
    SpinButtonState mButtonState = SpinButtonState::Idle;
    double mTimeSinceButtonPress = 0;
    Record<pb::SpinResult> mResult;
    engine::Ref<TopResBar> mTopResBar;
    engine::RoutineHandle mCountDown;

    SpinRequest* const m_SpinRequest = node.Get<SpinRequest>();
    engine::Bound<FortuneWheel> m_Wheel{*this, "Wheel"};
    engine::Bound<ExButton, engine::Image, engine::Animator> m_SpinButton{*this, "SpinButton"};
    engine::Bound<ExButton> m_BetButton{*this, "BetButton"}, m_BtnClose{*this, "BtnClose"};
    engine::Bound<StaticLabel> m_SuperBetText{*this, "SuperBetText"};
    engine::Bound<engine::Animator> m_WinTextHolder{*this, "WinTextHolder"};
    engine::Bound<engine::Text> m_ResultText{*this, "ResultText"}, m_NameText{*this, "NameText"},
        m_SteelNum{*this, "SteelNum"}, m_SpinMaxText{*this, "SpinMaxText"}, m_SpinNumText{*this, "SpinNumText"};
    engine::Bound<engine::Slider> m_EnergyProgress{*this, "EnergyProgress"};
    engine::Bound<> m_TopResNode{*this, "TopResNode"}, m_EffectContainer{*this, "EffectContainer"},
        m_ProgressContainer{*this, "ProgressContainer"}, m_Content{*this, "Content"};
};

}  // namespace VX
