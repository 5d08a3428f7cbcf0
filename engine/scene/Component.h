#pragma once
#include <list>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/scene/Routine.h"

namespace engine {

class Node;
class Component;
class Stage;

// A routine that was started, to end it early.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(Component& component, long id) : mComponent(&component), mId(id) {}
    void Stop();
    bool Running() const;

private:
    Ref<Component> mComponent;
    long mId = 0;
};

// What a node does. The steps below come in this order; a screen overrides those it needs.
class Component : public Object {
public:
    explicit Component(Node& node) : node(node) {}
    Node& node;

    virtual void Awake() {}     // the whole copy stands and is active for the first time
    virtual void OnEnable() {}  // with OnDisable: only on a real change
    virtual void SetParameter(const Payload&) {}
    virtual void Start() {}     // before it is first seen
    virtual void Update();      // every frame, for those who override it
    virtual void LateUpdate();  // likewise, after all routines and tweens
    virtual void OnDisable() {}
    virtual void OnClose() {}
    virtual void OnDestroy() {}  // everything below is still there

    virtual void OnApplicationFocus(bool) {}
    virtual void OnApplicationPause(bool) {}
    virtual void OnApplicationQuit() {}
    virtual void OnMessage(std::string_view, const std::string&) {}  // a method by name and its text, from outside

    virtual void Enter(Stage&) const {}  // what is drawn at its node, or changes how all below is drawn

    virtual int UpdateOrder() const { return 0; }  // lower ones come earlier in a frame
    virtual void CopyFrom(const Component&) {}     // what a copy of a live node takes over beyond its layout

    bool Enabled() const { return mEnabled; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const { return mOn; }

    RoutineHandle StartRoutine(Routine routine, std::string name = {});  // the first step runs now
    void StopRoutine(std::string_view name);
    void StopRoutines();  // from within one of them too

private:
    friend class Node;
    friend class RoutineHandle;
    friend struct Loop;
    struct Running {
        Routine routine;
        std::string name;
        long id;
        long since = Time::frame;
        bool ended = false;
    };

    void Follow();         // carries a change of activity to the steps
    void TellDestroyed();  // once
    void End();
    void TickRoutines();
    bool Step(Running& running);
    template <class Which>
    void Stop(Which which);

    bool mEnabled = true, mOn = false, mAwake = false, mDestroyed = false;
    bool mJoined = false, mStarted = false, mTicks = true, mTicksLate = true;
    std::list<Running> mRoutines;
};

}  // namespace engine
