#pragma once
#include "engine/widgets/Slider.h"
#include "game/main/TopResBar.h"
#include "game/slots/FortuneWheel.h"
#include "game/slots/SpinPage.h"

namespace VX {

// The slot machine as a wheel of fortune: the same spins and awards, with a wheel in place of the reels. As a
// window of its own it has a top bar and a way back. Nothing opens it yet.
class FortuneWheelWindow : public SpinPage {
public:
    explicit FortuneWheelWindow(engine::Node& node) : SpinPage(node, "SpinButton") {}

    engine::Signal<> OnSpinButtonClicked;         // before each spin that the player starts
    void SetAutospinFeatureState(bool newState);  // whether holding the button makes it spin by itself
    void SpinSlot() { StartRoutine(Spin()); }     // whatever the player has or does

    engine::Node* GetActItemContainer() override { return m_Content.node; }
    void CheckAutoSpin() override;
    void SpinComplete() override;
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
    void CountCash(int64_t from, int64_t to) override;

    void OnSpinBtnPressed();
    void ShowButton(bool stops) override { ShowLook(stops ? "stopButtonImage" : "autoSpinButtonImage"); }
    void ShowLook(const char* look);  // a picture that the layout sets
    bool IsFree() const { return !mSpinning && mActive; }
    void ChangeBet();
    void Close();
    bool CoversBet();  // else the next one will

    void UpdateSpins();
    void ShowSpins(int count, bool isAnim);
    engine::Routine CountDown();
    void UpdateKingPlayer();
    void KingPlayerLater();

    bool mAutoSpinAvailable = true;
    engine::Ref<TopResBar> mTopResBar;
    engine::RoutineHandle mCountDown;

    engine::Bound<FortuneWheel> m_Wheel{*this, "Wheel"};
    engine::Bound<engine::Image> m_ButtonImage{*this, "SpinButton"};
    engine::Bound<ExButton> m_BtnClose{*this, "BtnClose"};
    engine::Bound<engine::Text> m_NameText{*this, "NameText"}, m_SteelNum{*this, "SteelNum"},
        m_SpinMaxText{*this, "SpinMaxText"}, m_SpinNumText{*this, "SpinNumText"};
    engine::Bound<engine::Slider> m_EnergyProgress{*this, "EnergyProgress"};
    engine::Bound<> m_TopResNode{*this, "TopResNode"}, m_Content{*this, "Content"};
};

}  // namespace VX
