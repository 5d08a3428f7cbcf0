#pragma once
#include <memory>
#include <vector>

#include "engine/program/Log.h"
#include "engine/scene/Node.h"

namespace engine {

// The lists behind a frame, for nodes and components alone.
struct Loop {
    static void Join(Component& component);        // gets its steps from the next frame on
    static void Waits(Component& component);       // has routines that run
    static void Stopped(Component& component);     // has ended routines to free
    static void Bury(std::unique_ptr<Component>);  // storage goes at the end of the frame
    static void Bury(Node& node);

    static void Steps();
    static void Routines();
    static void LateSteps();
    static void Starts();
    static void Free();

private:
    static void TakeJoining();
};

// A step of a component: a failure is logged with its node.
template <class F>
void Guarded(std::string_view step, const Component& component, F&& run) {
    try {
        run();
    } catch (const std::exception& failure) {
        Log::Exception(fmt::format("{} of {}", step, component.node.Path()), failure);
    }
}

}  // namespace engine
