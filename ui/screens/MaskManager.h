#pragma once
#include <string_view>

#include "core/EventId.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/CanvasGroup.h"

namespace VX {

// Covers the screens while a request is under way: touches are blocked at once, the mask shows after
// 2 s, and when no reply has closed it after the given seconds more, it closes and then says so by an
// event. There is one wait for all: a new one replaces the one before, and one close ends it. Who names
// what it waits for is not disturbed by the end of anything else.
class MaskManager : public engine::Component {
public:
    using Component::Component;
    void Awake() override;

    static void ShowNetWaiting(float maskTime = 10, EventId<> timeOut = {}, std::string_view waitsFor = {});
    static void CloseNetWaiting();
    static void CloseNetWaiting(std::string_view arrived);
    static bool IsWaiting();      // for a reply
    static void ShowAlphaMask();  // blocks touches, nothing else
    static void CloseAlhpaMask();
    static void PlayChangeSceneAnimation(engine::Callback<> onCovered);  // the change into an attack

private:
    engine::Routine Wait4ShowNetWaiting(float maskTime, EventId<> timeOut);
    engine::Routine ChangeScene(engine::Callback<> onCovered);

    std::string_view mWaitsFor;
    engine::Bound<engine::CanvasGroup> m_NetMask{*this, "NetMask"};
    engine::Bound<> m_AlphaMask{*this, "AlphaMask"};
    engine::Bound<> m_ChangeSceneStart{*this, "ChangeSceneStart"};
    engine::Bound<engine::Animator> m_ChangeSceneFinish{*this, "ChangeSceneFinish"};
};

}  // namespace VX
