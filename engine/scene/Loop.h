#pragma once
#include <memory>
#include <vector>

namespace engine {

class Component;
class Node;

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

}  // namespace engine
