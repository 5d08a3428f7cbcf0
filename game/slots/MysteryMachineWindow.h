/*
 * Declares the slot page, which binds its reels, buttons, labels and effects by node name and owns
 * the jackpot helper. Calls come in through the overrides of SpinPage, through button handlers and
 * through events; the work that takes time is written as routines, which wait across frames. What
 * has to outlive a single call is therefore kept in the page's fields. Other components on the
 * same node find the page with node.Get and subscribe to onMoveIn.
 */
#pragma once
#include "engine/motion/Animation.h"
#include "engine/widgets/Slider.h"
#include "game/slots/JackpotSpecialEvent.h"
#include "game/slots/SlotBarManager.h"
#include "game/slots/SpinPage.h"
#include "game/slots/SpinSound.h"

namespace VX {

// The slot machine. One spin is the routine Spin (Spin.cpp), what it wins is shown in SpinAwards.cpp; the
// spin button, bets and auto-spin are in SpinButton.cpp. The buttons and figures around the reels are
// components of their own.
class MysteryMachineWindow : public SpinPage {
public:
    explicit MysteryMachineWindow(engine::Node& node) : SpinPage(node, "SlotSpinButton") {}

    engine::Node* GetActItemContainer() override { return m_Content_R.node; }
    void CheckAutoSpin() override;
    void SpinComplete() override;
    void DeactivateAutoSpin(const std::string& source) override;
    float PlayAnimationWithName(const std::string& name, engine::Vector3 worldPos, int changeValue, int actId) override;
    // SlotBarManager::PlayStopSound asks for this through ControllerManager::SlotMachineController
    // just before it plays the stop sound of a reel.
    void PlayNextSpinSound() override { m_SpinSound->Next(); }

    // SlotFigures uses it to choose the sky again, SlotSideButtons to check the lottery button and
    // to close the gift list.
    engine::Signal<> onMoveIn;  // the page comes to the front

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;
    void MoveIn() override;
    // Swiping to another page ends the auto-spin, with "move_out" given as the source.
    void MoveOut() override { DeactivateAutoSpin("move_out"); }
    void Invoke(const std::string& method, const std::string& argument) override;

private:
    // ---- Spin.cpp ----
    void StartSpin();
    engine::Routine Spin();
    engine::Routine TurnOn();
    engine::Routine StopReels();
    void TakeResult();
    void LiftSymbols();

    // ---- SpinAwards.cpp ----
    engine::Routine ActivateWinSequence();
    engine::Routine ShowSpins();
    engine::Routine ShowShields();
    engine::Routine ShowMineAttack();
    void ShowJackpot();
    void ShowAttack();
    void ShowLuckyEvent();
    engine::Routine FlySpins(int count, const char* picture);
    // The icon is taken by value because a routine goes on after its caller's temporaries are
    // gone; a reference could dangle after the first wait. The effect is a reference, so its node
    // has to outlive the flight.
    engine::Routine FlyPoints(engine::Node& effect, int points, std::string icon, float feast, float seconds);
    void CountCash(int64_t from, int64_t to) override;
    // This is no routine, so the picture's reference and the list, whose array may last only as
    // long as the call, are fine here. Turning it into one would require copies of both.
    void PlayFlyIn(engine::Node& effect, const char* label, int count, const std::string& picture,
                   std::initializer_list<const char*> painted);

    // ---- SpinButton.cpp ----
    void OnSpinBtnPressed();
    void OnSpinBtnReleased();
    void SpinOnce();
    engine::Routine SpinIfGranted();
    void OnBetClickHandler();
    // Being static, this, IsInGuide and CoversBet can't read the page's fields and must answer
    // from shared state.
    static bool MayBet();
    void SetAutoSpinRemind();
    void ShowButton(bool stops) override;
    static bool IsInGuide();
    static bool CoversBet();

    // ---- MysteryMachineWindow.cpp ----
    void UpdateSpins(int count);
    void UpdateOwnSpins();
    void UpdateExchangeAnim();
    void ForceUpdateInfo();
    void ResetUI();
    void PlaySpinCollectEffect();

    std::array<SlotSymbol, 3> mSymbols{};  // as the reels show them
    // It is empty until Awake, since it takes pointers to the bound reels.
    std::unique_ptr<JackpotSpecialEvent> mJackpot;
    bool mButtonDown = false;
    double mFeastEnd = 0;  // the jackpot's, in game time

    // JackpotSpecialEvent is given them in the order 3, 2, 1.
    engine::Part<SlotBarManager> slotBar1{*this, "SlotBar1"}, slotBar2{*this, "SlotBar2"}, slotBar3{*this, "SlotBar3"};
    engine::Part<engine::Animation> m_Zhizhen_l{*this, "zhizhen_l"}, m_Zhizhen_r{*this, "zhizhen_r"};
    // The pointer is fetched once, while the page is being constructed, and can't be changed
    // later.
    SpinSound* const m_SpinSound = node.Get<SpinSound>();
    engine::Bound<> m_WinLine{*this, "Reels/Line"}, m_ExchangeBtn{*this, "ExchangeBtn"};
    engine::Bound<> m_Button_Push{*this, "Button_Push"}, m_AutoLook{*this, "AutoLook"}, m_StopLook{*this, "StopLook"};
    engine::Bound<StaticLabel> m_TextAutoSpinRemind{*this, "TextAutoSpinRemind"};
    engine::Bound<> m_JackpotFeast{*this, "JackpotFeast"};
    engine::Bound<engine::Text, engine::Animation> m_JackpotCoins{*this, "JackpotCoins"};

    engine::Bound<engine::Text, engine::Animation> m_SpinNumText{*this, "SpinNumText"};
    engine::Bound<engine::Animation> m_ImgSpinExchange{*this, "ImgSpinExchange"};
    engine::Bound<engine::Slider> m_EnergyProgress{*this, "EnergyProgress"};
    engine::Bound<ExButton> m_Energy{*this, "Energy"};
    engine::Bound<> m_EnergyEff{*this, "EnergyEff"};
    engine::Bound<engine::Animator> m_Energy_Collect{*this, "Energy_Collect"};

    engine::Bound<> m_Fx_Reward_Spin_Movein_down{*this, "Fx_Reward_Spin_Movein_down"},
        m_Fx_Reward_Shield_Movein_down{*this, "Fx_Reward_Shield_Movein_down"},
        m_Fx_Reward_Movein_Left{*this, "Reward_Movein_Left"}, m_Fx_Reward_Movein_Top{*this, "Reward_Movein_Top"};
    engine::Bound<> m_Content_R{*this, "Content_R"}, m_BtnQuest{*this, "BtnQuest"};
};

}  // namespace VX
