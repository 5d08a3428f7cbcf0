/*
 * Static calls reach the one living manager through instance and do nothing without it. The
 * waiting mask is active at once but invisible for two seconds, so quick answers cause no flicker;
 * then it shows until it is closed or times out. The scene change is a routine of its own, under
 * an alpha mask.
 */
#include "ui/screens/MaskManager.h"

#include "core/EventManager.h"
#include "engine/program/Log.h"
#include "engine/stage/Screen.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {
namespace {

using engine::Routine, engine::Seconds;

engine::Ref<MaskManager> instance;
constexpr const char* kWait = "Wait4ShowNetWaiting";

// Of real time, as the server is as slow when the game runs fast, but for what the program or its device has slept.
engine::Until SecondsAwake(double count) {
    // Takes at most one second off per frame: a minute asleep costs one second of the wait, not
    // sixty. The tiny margin absorbs rounding in the repeated subtraction.
    return engine::Until([count]() mutable { return (count -= std::min(engine::Time::realDelta, 1.0)) < 1e-9; });
}

}  // namespace

COMPONENT(MaskManager);

void MaskManager::Awake() {
    instance = this;
    m_NetMask.canvasGroup->alpha = 0;
}

void MaskManager::ShowNetWaiting(float maskTime, EventId<> timeOut, std::string_view waitsFor) {
    if (!instance) return;
    instance->mWaitsFor = waitsFor;
    instance->m_NetMask.node->SetActive(true);
    // A new request replaces the wait under way and starts its time afresh. A mask already visible
    // stays so, as the opacity isn't touched here.
    instance->StopRoutine(kWait);
    instance->StartRoutine(instance->Wait4ShowNetWaiting(maskTime, timeOut), kWait);
}

Routine MaskManager::Wait4ShowNetWaiting(float maskTime, EventId<> timeOut) {
    co_await SecondsAwake(2);
    m_NetMask.canvasGroup->alpha = 1;
    // Comes on top of the two seconds before: a maskTime of 10 times out after 12.
    co_await SecondsAwake(maskTime);
    // Closed before the broadcast, so that a listener who asks for a new wait doesn't have it
    // closed again.
    CloseNetWaiting();
    if (timeOut.id > 0) EventManager::Broadcast(timeOut);
}

void MaskManager::CloseNetWaiting() {
    if (!instance) return;
    instance->StopRoutine(kWait);
    // Stamped when a mask was really up; further calls to close leave the time alone.
    if (instance->m_NetMask.node->Active()) engine::Screen::free = engine::Time::real;
    instance->m_NetMask.canvasGroup->alpha = 0;
    instance->m_NetMask.node->SetActive(false);
}

void MaskManager::CloseNetWaiting(std::string_view arrived) {
    // A wait that names nothing ends with any arrival, a named one with its own name alone.
    if (instance && (instance->mWaitsFor.empty() || instance->mWaitsFor == arrived)) CloseNetWaiting();
}

// True from the moment of the request, also during the two invisible seconds.
bool MaskManager::IsWaiting() { return instance && instance->m_NetMask.node->Active(); }

void MaskManager::ShowAlphaMask() {
    if (instance) instance->m_AlphaMask.node->SetActive(true);
}

void MaskManager::CloseAlhpaMask() {
    if (instance) instance->m_AlphaMask.node->SetActive(false);
}

void MaskManager::PlayChangeSceneAnimation(engine::Callback<> onCovered) {
    if (instance) instance->StartRoutine(instance->ChangeScene(std::move(onCovered)));
}

Routine MaskManager::ChangeScene(engine::Callback<> onCovered) {
    // Stays up until the last line of the routine, through both animations.
    ShowAlphaMask();
    co_await Seconds(0.3);
    m_ChangeSceneStart.node->SetActive(true);
    SoundManager::PlayFx(SoundConst::SceneClose);
    co_await Seconds(1);
    SoundManager::PlayFx(SoundConst::SceneOpen);
    co_await Seconds(1);
    // Runs 2.3 seconds after the start, while ChangeSceneStart is still active, so the swap
    // happens behind it.
    engine::Guarded("change of scene", onCovered);  // else the mask would stay
    m_ChangeSceneStart.node->SetActive(false);
    m_ChangeSceneFinish.node->SetActive(true);
    m_ChangeSceneFinish.animator->Play("finish");
    // Waits as long as the clip lasts, so a change to the animation needs none here.
    co_await Seconds(m_ChangeSceneFinish.animator->Length("finish"));
    m_ChangeSceneFinish.node->SetActive(false);
    CloseAlhpaMask();
}

}  // namespace VX
