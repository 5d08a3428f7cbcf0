/*
 * Supplies the steps of a shot, which the screens built on it put in order: charge, launch, flight
 * and hit. The steps that take time are coroutines to be awaited, while Charge, Aim and Hit return
 * at once. Launch undoes what Charge began, the hint and the hum. Fly and Hit share AddEffect,
 * which loads a template, places it at the target and hands the new node over to be animated.
 */
#include "game/village/AttackScene.h"

#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "engine/stage/Canvas.h"
#include "engine/tween/Tween.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Animator, engine::Node, engine::Routine, engine::Seconds, engine::Tween, engine::Vector3;

namespace {

// A name of its own lets Launch stop the hum and leave the screen's other routines running.
constexpr const char* kHum = "hum";

}  // namespace

void AttackScene::ShowLauncher() {
    Node& launcher = *m_Arrow_Attack_Fire2.node;
    Tool::FixEffectDepth(launcher, GetBaseOrderId());
    launcher.SetActive(true);
}

Routine AttackScene::Ready() {
    co_await Seconds(0.3);
    SoundManager::PlayFx(SoundConst::LauncherCharge);
    Charge();
    co_await Seconds(0.5);
}

void AttackScene::Charge() {
    m_Hint.node->SetActive(true);
    m_Arrow_Attack_Fire2.animator->Play("Arrow_Attack_Fire_Charge");
    StartRoutine(Hum(), kHum);
}

Routine AttackScene::Hum() {
    co_await Seconds(2);
    m_Arrow_Attack_Fire2.loopSound->Play(SoundConst::LauncherHum);
}

// The chosen icon plays at once and the others 0.2 s later. With three targets and chosen 1, that
// is index 1 first, then 0 and 2; an index outside the list delays them all.
void AttackScene::Aim(const std::vector<Animator*>& targets, int chosen) {
    for (size_t i = 0; i < targets.size(); ++i)
        CoroutineRunner::DelayCall(int(i) == chosen ? 0 : 0.2f,
                                   {*targets[i], [target = targets[i]] { target->Play("target_icon_Lunch"); }});
}

Routine AttackScene::Launch() {
    m_Hint.node->SetActive(false);
    // A hum still in its 2 s wait would otherwise start after the sound has been stopped below.
    StopRoutine(kHum);
    m_Arrow_Attack_Fire2.loopSound->Stop();
    SoundManager::PlayFx(SoundConst::LauncherShot);
    m_Arrow_Attack_Fire2.animator->Play("Arrow_Attack_Fire_Launch");
    co_await Seconds(0.5);
}

Routine AttackScene::Fly(const Node& target) {
    constexpr float kSeconds = 0.6f, kSize = 100;
    AddEffect("Fx_Attack_Fire_Fly", target, [](Node& shot) {
        // AddEffect has already put the shot at the target, so where it stands now is where it
        // must land.
        const Vector3 end = shot.transform.Position();
        // Just above the upper edge, counted from the middle of the screen: a height of 1920 gives
        // 960 + 100, turned into world units.
        const float top = (ScreenSizeChecker::RealScreenSize.y / 2 + kSize) * engine::kWorldUnit;
        shot.transform.SetPosition({end.x, top, end.z});
        Tween::WorldMoveY(shot, end.y, kSeconds).SetEase(Tween::InSine).OnComplete(engine::Call<&Node::Destroy>(shot));
    });
    // Ends 0.05 s before the fall does, so that the hit covers the landing.
    co_await Seconds(kSeconds - 0.05);
}

void AttackScene::Hit(const Node& target) {
    AddEffect("Fx_Attack_Hit", target, [](Node& hit) {
        hit.transform.localScale = Vector3(1, 1, 1) * 0.6f;
        for (auto* fire : hit.GetAll<Animator>()) fire->Play("Attack_Fire");
        CoroutineRunner::DelayCall(2, engine::Call<&Node::Destroy>(hit));
    });
}

void AttackScene::AddEffect(const std::string& name, const Node& target, std::function<void(Node&)> play) {
    // Worked out before the load and captured by value, so the target isn't needed any more when
    // the asset arrives.
    const Vector3 place = target.transform.Position() - Vector3(0, 0, 1);
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        name, {*this, [=, this](std::shared_ptr<const engine::ObjectTemplate> asset) {
                   if (!asset) return;
                   Node& effect = Node::Make(asset->layout, asset->name, *m_Center.node);
                   Tool::FixEffectDepth(effect, GetBaseOrderId());
                   // The reset has to come before the position, which it would undo, and play
                   // comes last because Fly reads that position and Hit sets its own scale.
                   Tool::ResetLocalTrans(effect);
                   effect.transform.SetPosition(place);
                   effect.SetActive(true);
                   play(effect);
               }});
}

}  // namespace VX
