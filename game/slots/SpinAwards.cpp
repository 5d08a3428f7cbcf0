// What a spin has won. Awards with a screen of their own leave the end of the spin to that.
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/SlotEvents.h"
#include "data/popups/FightPopups.h"
#include "data/popups/MinePopups.h"
#include "data/tables/ActivityTables.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Need.h"
#include "game/main/MainWindow.h"
#include "game/slots/MysteryMachineWindow.h"
#include "net/NetProxy.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Routine, engine::Seconds;

// Shows the award and sees to it that the spin ends. A new case must lead to SpinComplete too, at
// once or through a popup's callback, or the page stays locked and auto-spin stands still. The
// steal case ends with a request to the server and leaves the end of the spin to what follows.
Routine MysteryMachineWindow::ActivateWinSequence() {
    const int64_t value = mResult->awardvalue();
    switch (mResult->awardtype()) {
        case pb::SPIN_AWARD_COIN: {
            const float shown = ShowWinText(GameUtils::ConvertNumberToString(value));
            // A win moves on after half a second. Without one, half of the text's animation is
            // waited for, so 1 second if it lasts 2.
            co_await Seconds(value > 0 ? 0.5f : shown / 2);
            co_return SpinComplete();
        }
        case pb::SPIN_AWARD_ATTACK:
            ShowWinText(CfgData::GetText("spin_attack_text"));
            co_return ShowAttack();
        case pb::SPIN_AWARD_STEAL:
            ShowWinText(CfgData::GetText("spin_raid_text"));
            co_await Seconds(0.3);
            co_return NetProxy::ReqQueryPlayerCivilizationData();
        case pb::SPIN_AWARD_EVENT:
            co_await Seconds(0.3);
            co_return ShowLuckyEvent();
        case pb::SPIN_AWARD_SPINS:
            co_return co_await ShowSpins();
        case pb::SPIN_AWARD_MINE:
            co_return co_await ShowMineAttack();
        case pb::SPIN_AWARD_SHIELD:
            co_return co_await ShowShields();
        case pb::SPIN_AWARD_JACKPOT:
            ShowJackpot();
            co_await Seconds(ShowWinText(CfgData::GetText("jackpot_win_text")) / 2);
            co_return SpinComplete();
        default:
            co_await Seconds(ShowWinText(CfgData::GetText("spin_unknow_text")) / 2);
            SpinComplete();
    }
}

// Counts the coins up itself, because ShowWinText does so for coin awards only.
void MysteryMachineWindow::ShowJackpot() {
    const int64_t coins = mResult->awardvalue();
    m_JackpotCoins.text->text = coins > 0 ? "+" + GameUtils::ConvertNumberToString(coins) : "";
    if (coins > 0) CountWon(coins);
    // A point in game time, not a duration, from which PlayAnimationWithName works out how much of
    // the feast is left. If it starts at 100 and lasts 4 seconds, an effect asked for at 101 waits
    // for 3.
    mFeastEnd = engine::Time::now + m_JackpotCoins.animation->Length("feast");
    Tool::PlayEffect(*m_JackpotFeast.node);
    SoundManager::PlayFx(SoundConst::Won);
}

// The event stays until the player has chosen, and the reply to that ends the spin. If the popup closes without a
// choice, that does.
void MysteryMachineWindow::ShowLuckyEvent() {
    const auto endUnlessChosen = [this] {
        // RandomEvent doubles as the mark that no choice was made. Taking it out with the exchange
        // means that a later close finds null and doesn't end the spin again.
        if (std::exchange(Global::playerData->RandomEvent, nullptr)) SpinComplete();
    };
    if (!Global::playerData->RandomEvent) return SpinComplete();
    UIManager::ShowPopup(PopupConst::RandomEventPopup, {*this, endUnlessChosen});
}

void MysteryMachineWindow::ShowAttack() {
    // Without a target there is no popup whose callback could end the spin, so it ends here.
    if (!Global::playerData->AttackTarget) return SpinComplete();
    // The popup opens from the callback of the scene change, and gets SpinComplete as a callback
    // of its own.
    MaskManager::PlayChangeSceneAnimation({*this, [this] {
                                               UIManager::ShowPopup(
                                                   PopupConst::AttackPopup, EnterCivilizationType::Attack,
                                                   engine::Call<&MysteryMachineWindow::SpinComplete>(*this));
                                           }});
}

Routine MysteryMachineWindow::ShowSpins() {
    const int64_t value = mResult->awardvalue();
    ShowWinText(fmt::format("+{} {}", value, CfgData::GetText("spin_spins_text", value)));
    SoundManager::PlayFx(SoundConst::WinSpins);
    // Brings in the spins that TakeResult held back from the counter, and ends the spin only after
    // the whole flight.
    co_await FlySpins(int(value), "fx_slot_spin");
    SpinComplete();
}

Routine MysteryMachineWindow::ShowShields() {
    const auto& won = Global::playerData->SpinShieldData;
    // Both numbers are worked out before the first wait, as won refers to player data that may
    // change meanwhile. With a backspin of 1 and an addshield of 2, the text says +3 and one spin
    // flies in afterwards.
    const int back = won ? won->backspin() : 0, shields = back + (won ? won->addshield() : 0);
    ShowWinText(fmt::format("+{} {}", shields, CfgData::GetText("spin_shields_text", shields)));
    Tool::PlayEffect(*m_Fx_Reward_Shield_Movein_down.node);
    SoundManager::PlayFx(SoundConst::WinShield);
    co_await Seconds(1.6);
    m_Fx_Reward_Shield_Movein_down.node->SetActive(false);
    if (back >= 1) co_await FlySpins(back, "icon_spin");
    SpinComplete();
}

Routine MysteryMachineWindow::ShowMineAttack() {
    ShowWinText(CfgData::GetText("spin_attack_text"));
    // Taken and set to zero in one step, so that the next mine attack can't show the same spins
    // again.
    const int back = std::exchange(Global::playerData->MysteryMineAttackBackSpins, 0);
    if (back > 0) co_await FlySpins(back, "icon_spin");
    // Tested after the flight, so spins that come back are shown even if there is no target.
    if (!Global::playerData->MysteryMine_AttackTarget) co_return SpinComplete();
    MaskManager::PlayChangeSceneAnimation({*this, [this] {
                                               UIManager::ShowPopup(
                                                   PopupConst::MysteryMineAttackPopup,
                                                   engine::Call<&MysteryMachineWindow::SpinComplete>(*this));
                                           }});
}

void MysteryMachineWindow::CountCash(int64_t from, int64_t to) {
    // Without a main window there is no top bar to count in, and the call does nothing.
    if (MainWindow::Instance) MainWindow::Instance->CountCash(from, to);
}

// ---- What flies in ----

Routine MysteryMachineWindow::FlySpins(int count, const char* picture) {
    engine::Node& effect = *m_Fx_Reward_Spin_Movein_down.node;
    // Set anew on each flight, so the effect lands where the spin counter is now.
    effect.transform.SetPosition(m_SpinNumText.node->transform.Position());
    PlayFlyIn(effect, "Ani_Jifen/Jifen", count, picture, {"Fx_Reward_Movein_down"});
    // The two waits make 4 seconds in all, by which each caller's spin grows longer. The collect
    // effect is announced at 1.7, while the flight is still visible.
    co_await Seconds(1.7);
    EventManager::Broadcast(EventIds::Event_PlaySpinCollectEffect);
    co_await Seconds(2.3);
    effect.SetActive(false);
}

void MysteryMachineWindow::PlayFlyIn(engine::Node& effect, const char* label, int count, const std::string& picture,
                                     std::initializer_list<const char*> painted) {
    // A count below 1 leaves the label empty instead of showing +0.
    engine::Need<engine::Text>(effect, label).text = count < 1 ? "" : "+" + std::to_string(count);
    for (const char* name : painted) {
        auto& renderer = engine::Need<engine::Renderer>(effect, name);
        // Not from the cache, which may hold it as a button's sprite
        if (const auto texture = engine::Assets::Named<engine::Texture>(picture))
            renderer.material = renderer.trailMaterial = engine::WithTexture(renderer.material, texture);
    }
    Tool::PlayEffect(effect);
}

// Returns the seconds until the effect is over, including the wait for a jackpot's feast. With 2
// seconds of feast left, the left effect gives 2 + 5.1 = 7.1. A name it doesn't know plays nothing
// and gives 1.
float MysteryMachineWindow::PlayAnimationWithName(const std::string& name, engine::Vector3 worldPos, int changeValue,
                                                  int actId) {
    const bool left = name == "Fx_Reward_Movein_Left";
    if (!left && name != "Fx_Reward_Movein_Top") return 1;
    engine::Node& effect = left ? *m_Fx_Reward_Movein_Left.node : *m_Fx_Reward_Movein_Top.node;
    // Only the top effect is moved to worldPos; the left one keeps its place.
    if (!left) effect.transform.SetPosition(worldPos);
    const auto* activity = CfgData::CfgActivity->Get(actId);
    // Never negative: a feast that has ended, or never was, adds no wait.
    const float feast = float(std::max(mFeastEnd - engine::Time::now, 0.0)), seconds = left ? 5.1f : 3.4f;
    // The routine outlives this call, so FlyPoints takes the icon by value. A reference to the
    // temporary string would dangle after its first wait.
    StartRoutine(FlyPoints(effect, changeValue, activity ? activity->icon() : "", feast, seconds));
    return feast + seconds;
}

// From where a jackpot's coins are shown, and so after them.
Routine MysteryMachineWindow::FlyPoints(engine::Node& effect, int points, std::string icon, float feast,
                                        float seconds) {
    if (feast > 0) co_await Seconds(feast);
    PlayFlyIn(effect, "Ani_Jifen/Jifen", points, icon, {"Fx_Reward", "Ani_Reward/Fx_Reward_Center"});
    SoundManager::PlayFxDelay(SoundConst::ActivityPoints, 1);
    co_await Seconds(seconds);
    effect.SetActive(false);
}

}  // namespace VX
