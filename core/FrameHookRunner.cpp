/*
 * Hands the engine's calls on to signals, each under a guard that logs an exception with the
 * tick's name. Awake joins OnGUI to the Gui's pass.
 */
#include "core/FrameHookRunner.h"

#include "engine/program/Log.h"
#include "engine/terminal/Gui.h"

namespace VX {
namespace {

template <class F>
void Tick(const char* name, F run) {
    try {
        run();
    } catch (const std::exception& failure) {
        engine::Log::Error("{} call back error! details->{}<-", name, failure.what());
    }
}

}  // namespace

void FrameHookRunner::Awake() { engine::Gui::OnPass() += engine::Call<&FrameHookRunner::OnGUI>(*this); }

void FrameHookRunner::Update() {
    // Both signals share one guard, so an exception out of OnUpdate also skips OnUpdateExpend in
    // that frame.
    Tick("Update", [this] {
        OnUpdate();
        OnUpdateExpend(float(engine::Time::delta));
    });
}

void FrameHookRunner::LateUpdate() {
    Tick("LateUpdate", [this] { OnLateUpdate(); });
}

void FrameHookRunner::OnGUI() {
    Tick("OnGUI", [this] { OnGUIUpdate(); });
}

void FrameHookRunner::OnApplicationQuit() {
    Tick("OnApplicationQuit", [this] { OnApplicationExit(); });
}

}  // namespace VX
