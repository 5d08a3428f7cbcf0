#pragma once
#include "core/MonoSingleton.h"
#include "engine/base/Signal.h"

namespace VX {

// The engine's ticks for code that is no component. What fails ends its tick, and is logged.
class FrameHookRunner : public MonoSingleton<FrameHookRunner> {
public:
    using MonoSingleton::MonoSingleton;

    engine::Signal<> OnUpdate;
    engine::Signal<float> OnUpdateExpend;  // after it, with the seconds of game time since the last frame
    engine::Signal<> OnLateUpdate;
    engine::Signal<> OnGUIUpdate;  // to ask for engine::Gui's controls
    engine::Signal<> OnApplicationExit;

    void Awake() override;
    void Update() override;
    void LateUpdate() override;
    void OnApplicationQuit() override;
    int UpdateOrder() const override { return -1; }

private:
    void OnGUI();
};

}  // namespace VX
