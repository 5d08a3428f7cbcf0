/*
 * Drives a frame. Components that became active wait in a joining list, move into the stepping
 * list by their update order and get Start, Update and LateUpdate from there, while those with
 * routines are ticked from a list of their own. Ended routines, removed components and destroyed
 * nodes are queued as they come up and freed in the last step of Run, so code further up the call
 * stack can still touch them.
 */
#include "engine/scene/Frame.h"

#include <algorithm>

#include "engine/program/Log.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

std::vector<Component*> joining;   // since the last frame
std::vector<Component*> stepping;  // by their order
std::vector<Component*> waiting;   // with routines
std::vector<Component*> stopped;   // with ended routines
std::vector<std::unique_ptr<Component>> removed;
std::vector<Node*> destroyed;

bool Dead(const Component* component) { return !component->Alive(); }

}  // namespace

void Loop::Join(Component& component) { joining.push_back(&component); }
void Loop::Stopped(Component& component) { stopped.push_back(&component); }
void Loop::Bury(std::unique_ptr<Component> component) { removed.push_back(std::move(component)); }
void Loop::Bury(Node& node) { destroyed.push_back(&node); }

// Keeps out duplicates: a component listed twice would have its routines stepped twice in a frame.
void Loop::Waits(Component& component) {
    if (std::ranges::find(waiting, &component) == waiting.end()) waiting.push_back(&component);
}

void Loop::TakeJoining() {
    // A newcomer goes behind those of the same order: with 0, 0, 5 in the list, another 0 lands at
    // index 2.
    for (Component* component : joining)
        stepping.insert(std::ranges::upper_bound(stepping, component->UpdateOrder(), {},
                                                 [](auto* other) { return other->UpdateOrder(); }),
                        component);
    joining.clear();
}

void Loop::Steps() {
    TakeJoining();
    for (Component* component : stepping) {  // nothing joins or leaves meanwhile
        if (!component->mOn) continue;
        Guarded("step", *component, [component] {
            if (!std::exchange(component->mStarted, true)) component->Start();
            // Start may have switched the component off, so mOn is asked again.
            if (component->mTicks && component->mOn) component->Update();
        });
    }
}

// Also what these make in turn: a screen is first seen with its texts, and its lists with their cells.
void Loop::Starts() {
    // A Start may make components that join in turn, hence the repeat. They go to joining, which
    // leaves the inner loop's iterators valid.
    while (!joining.empty()) {
        TakeJoining();
        for (Component* component : stepping)
            if (component->mOn && !std::exchange(component->mStarted, true))
                Guarded("start", *component, [component] { component->Start(); });
    }
}

void Loop::Routines() {
    // By index, with the size read anew: a routine may start one on another component and so grow
    // the list.
    for (size_t i = 0; i < waiting.size(); ++i) waiting[i]->TickRoutines();
}

void Loop::LateSteps() {
    for (Component* component : stepping)
        if (component->mOn && component->mStarted && component->mTicksLate)
            Guarded("late step", *component, [component] { component->LateUpdate(); });
    // The base Update and LateUpdate clear these flags when first called. One that hasn't started
    // stays, as it still awaits Start.
    std::erase_if(stepping,
                  [](auto* component) { return component->mStarted && !component->mTicks && !component->mTicksLate; });
}

void Loop::Free() {
    for (Component* component : waiting)  // whoever filled a destroyed node may have started some there
        if (component->node.mEnding) component->End();
    // Popped before its routines are freed, as destructors of their locals may stop others and
    // extend the list.
    while (!stopped.empty()) {  // while all that the routines' locals touch still stands
        Component* component = stopped.back();
        stopped.pop_back();
        component->mRoutines.remove_if([](auto& running) { return running.ended; });
    }
    std::erase_if(waiting, [](auto* component) { return component->mRoutines.empty(); });
    if (removed.empty() && destroyed.empty()) return;

    // Comes before the storage goes, since Dead reads the component itself.
    for (auto* list : {&joining, &stepping, &waiting}) std::erase_if(*list, Dead);
    auto nodes = std::exchange(destroyed, {});
    std::erase_if(nodes, [](auto* node) { return node->mParent->mEnding; });  // these go with the one above
    for (Node* node : nodes)
        std::erase_if(node->mParent->mChildren, [node](auto& child) { return child.get() == node; });
    removed.clear();
}

namespace Frame {

Signal<>& OnIncoming() {
    static Signal<> signal;
    return signal;
}
Signal<>& OnTweens() {
    static Signal<> signal;
    return signal;
}
Signal<>& OnEnd() {
    static Signal<> signal;
    return signal;
}

void Run(double seconds) {
    Time::Step(seconds);
    Guarded("incoming", [] { OnIncoming()(); });
    Loop::Steps();
    Loop::Routines();
    Guarded("tweens", [] { OnTweens()(); });
    Loop::LateSteps();
    Loop::Starts();
    Guarded("end of frame", [] { OnEnd()(); });
    Loop::Free();
}

}  // namespace Frame
}  // namespace engine
