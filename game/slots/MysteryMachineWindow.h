#pragma once
#include "data/ISlotMachineController.h"
#include "engine/widgets/Slider.h"
#include "game/slots/JackpotSpecialEvent.h"
#include "game/slots/SlotBarManager.h"
#include "game/slots/SpinRequest.h"
#include "game/slots/SpinSound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/ExButton.h"
#include "ui/MainWindowBase.h"
#include "ui/StaticLabel.h"

namespace VX {

enum class SpinButtonState {
    StartFull,            // held after a press that was accepted
    StartHalf,            // … that was refused
    Idle,                 // up
    SettingAutoFromFull,  // held long enough: auto-spin begins with the release
    Auto,
};

// The slot machine. One spin is the routine Spin (Spin.cpp), what it wins is shown in SpinAwards.cpp; the
// spin button, bets and auto-spin are in SpinButton.cpp. The buttons and figures around the reels are
// components of their own.
class MysteryMachineWindow : public MainWindowBase, public ISlotMachineController {
public:
    explicit MysteryMachineWindow(engine::Node& node);

    engine::Node* GetProgressContainer() override { return m_ProgressContainer.node; }
    engine::Node* GetActItemContainer() override { return m_Content_R.node; }
    void Activate() override { mActive = true; }
    void Deactivate() override { mActive = false; }
    void CheckAutoSpin() override;
    void SpinComplete() override;
    void DeactivateAutoSpin(const std::string& source) override;
    float PlayAnimationWithName(const std::string& name, engine::Vector3 worldPos, int changeValue, int actId) override;
    void PlayNextSpinSound() override { m_SpinSound->Next(); }

    SpinButtonState ButtonState() const { return mButtonState; }
    bool IsSpinCompleted() const { return mSpinCompleted; }
    engine::Signal<> onMoveIn;  // the page comes to the front

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;
    void MoveIn() override { onMoveIn(); }
    void MoveOut() override { DeactivateAutoSpin("move_out"); }
    void Invoke(const std::string& method, const std::string& argument) override;

private:
    // ---- Spin.cpp ----
    void StartSpin();
    engine::Routine Spin();
    engine::Routine TurnOn();
    engine::Routine StopReels();
    engine::Routine GuideOfFirstSpins();
    void TakeResult();
    void LiftSymbols();
    void OnMysteryGuide(const int& step);

    // ---- SpinAwards.cpp ----
    engine::Routine ActivateWinSequence();
    engine::Routine ShowSpins();
    engine::Routine ShowShields();
    engine::Routine ShowMineAttack();
    void ShowAttack();
    void ShowLuckyEvent();
    engine::Routine FlySpins(int count, const char* picture);
    float ShowWinText(const std::string& text);  // its seconds
    void PlayFlyIn(engine::Node& effect, const char* label, int count, const std::string& picture,
                   std::initializer_list<const char*> painted);

    // ---- SpinButton.cpp ----
    void OnSpinBtnPressed();
    void OnSpinBtnReleased();
    void OnBetClickHandler();
    void UpdateBetView();
    void SetAutoSpinRemind();
    void ShowButton(bool stops);
    static bool IsInGuide();
    static bool CoversBet();
    engine::Routine CheckSpinGuide();
    void OverBet1();

    // ---- MysteryMachineWindow.cpp ----
    void UpdateSpins(int count);
    void UpdateOwnSpins();
    void UpdateExchangeAnim();
    void ForceUpdateInfo();
    void ResetUI();
    void PlaySpinCollectEffect();
    void ShowGuide22();

    bool mSpinning = false, mActive = false, mSpinCompleted = true;
    Record<pb::SpinResult> mResult;
    std::array<SlotSymbol, 3> mSymbols{};  // as the reels show them
    std::unique_ptr<JackpotSpecialEvent> mJackpot;

    SpinButtonState mButtonState = SpinButtonState::Idle;
    bool mButtonDown = false;
    double mTimeSinceButtonPress = 0;

    engine::Part<SlotBarManager> slotBar1{*this, "SlotBar1"}, slotBar2{*this, "SlotBar2"}, slotBar3{*this, "SlotBar3"};
    engine::Part<engine::Animation> m_Zhizhen_l{*this, "zhizhen_l"}, m_Zhizhen_r{*this, "zhizhen_r"};
    SpinRequest* const m_SpinRequest = node.Get<SpinRequest>();
    SpinSound* const m_SpinSound = node.Get<SpinSound>();
    engine::Bound<ExButton, engine::Animator> m_SlotSpinButton{*this, "SlotSpinButton"};
    engine::Bound<> m_SlotButtonBox{*this, "SlotButtonBox"}, m_Button_Push{*this, "Button_Push"},
        m_AutoLook{*this, "AutoLook"}, m_StopLook{*this, "StopLook"};
    engine::Bound<ExButton> m_BetButton{*this, "BetButton"};
    engine::Bound<StaticLabel> m_SuperBetText{*this, "SuperBetText"};
    engine::Bound<> m_TextAutoSpinRemind{*this, "TextAutoSpinRemind"};
    engine::Bound<engine::Animator> m_WinTextHolder{*this, "WinTextHolder"};
    engine::Bound<engine::Text> m_ResultText{*this, "ResultText"};
    engine::Bound<> m_EffectContainer{*this, "EffectContainer"}, m_JackpotFeast{*this, "JackpotFeast"};

    engine::Bound<engine::Text, engine::Animation> m_SpinNumText{*this, "SpinNumText"};
    engine::Bound<engine::Animation> m_ImgSpinExchange{*this, "ImgSpinExchange"};
    engine::Bound<engine::Slider> m_EnergyProgress{*this, "EnergyProgress"};
    engine::Bound<> m_EnergyEff{*this, "EnergyEff"};
    engine::Bound<engine::Animator> m_Energy_Collect{*this, "Energy_Collect"};

    engine::Bound<> m_Fx_Reward_Spin_Movein_down{*this, "Fx_Reward_Spin_Movein_down"},
        m_Fx_Reward_Shield_Movein_down{*this, "Fx_Reward_Shield_Movein_down"},
        m_Fx_Reward_Movein_Left{*this, "Reward_Movein_Left"}, m_Fx_Reward_Movein_Top{*this, "Reward_Movein_Top"};
    engine::Bound<> m_ProgressContainer{*this, "ProgressContainer"}, m_Content_R{*this, "Content_R"},
        m_BtnQuest{*this, "BtnQuest"};
};

}  // namespace VX
