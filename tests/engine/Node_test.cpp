/*
 * Small components write down what happens to them, and the tests compare these notes with the
 * expected order. Make builds nodes from a layout, frames are run by hand, and changes such as
 * SetActive, Copy, SetParent and Destroy are made in between. Routines and signals are tested in
 * the same way, above all when they are changed or ended while they run.
 */
#include "engine/scene/Node.h"

#include "engine/base/Signal.h"
#include "engine/scene/Bound.h"
#include "tests/World.h"

using namespace engine;

namespace {

std::string steps;  // of all components named in a test

// Each call adds the node's name and the step, so one string shows the order across several nodes.
class Recorder : public Component {
public:
    using Component::Component;
    void Awake() override { Note("awake"); }
    void OnEnable() override { Note("enabled"); }
    void Start() override { Note("started"); }
    void Update() override { Note("frame"); }
    void OnDisable() override { Note("disabled"); }
    void OnDestroy() override { Note("destroyed"); }

private:
    void Note(const char* step) { steps += node.name + " " + step + "; "; }
};
WIDGET(Recorder);

class Label : public Component {
public:
    using Component::Component;
    std::string text = node.Setting<std::string>("text");
    // The text first comes from the layout. Without this, a copy would show that one again and not
    // what was set since.
    void CopyFrom(const Component& original) override { text = static_cast<const Label&>(original).text; }
    // What a binding to a Label offers, as in m_Name.label.
    struct Slot {
        Label* label;
    };
};
WIDGET(Label);

class Cell : public Component {
public:
    using Component::Component;
    Bound<Label> m_Name{*this, "Name"};
};
COMPONENT(Cell);

// Looks for a Name just as Cell does, so a window that holds a cell shows whether each gets its
// own.
class Window : public Component {
public:
    using Component::Component;
    Bound<Label> m_Name{*this, "Name"};
    Bound<> m_Cell{*this, "Content/Cell"};
};
COMPONENT(Window);

class Waiter : public Component {
public:
    using Component::Component;
    std::string log;
    // Has to be set before Outer is started, which uses it unchecked.
    Waiter* other = nullptr;

    // Runs up to its first wait as soon as it is started, so the 1 is there before any frame.
    Routine Count(int to) {
        for (int i = 1; i <= to; ++i) {
            log += std::to_string(i);
            co_await Seconds(0.1);
        }
    }
    Routine Outer() {
        co_await other->Count(100);
        log += "after";
    }
    Routine Fail() {
        co_await Frames(1);
        throw std::runtime_error("broken");
    }
    // The number is held by the routine itself. Reading it after StopRoutines shows that its
    // locals live on until the next wait, where it ends for good.
    Routine StopSelf() {
        const auto held = std::make_shared<int>(7);
        co_await Frames(1);
        StopRoutines();
        log += std::to_string(*held);  // still runs to its next wait
        co_await Frames(1);
        log += "never";
    }
};

class NodeTest : public World {
protected:
    // The string outlives a test, so each one starts by emptying it.
    NodeTest() { steps.clear(); }
};

TEST_F(NodeTest, StepsComeInOrderAndOnlyOnRealChanges) {
    // The hidden node is not even awake yet. That waits until it is active for the first time, and
    // Start waits for a frame.
    Node& screen = Make(R"({"@is": "Recorder", "below": "Recorder", "hidden": {"@is": "Recorder", "@active": false}})");
    EXPECT_EQ(steps, "screen awake; screen enabled; below awake; below enabled; ");
    steps.clear();
    Frame::Run(0.01);
    EXPECT_EQ(steps, "screen started; screen frame; below started; below frame; ");
    steps.clear();
    screen.SetActive(false);
    // Below was never switched off itself, only its parent was, so this changes nothing and leaves
    // no step.
    screen.Find("below")->SetActive(true);
    EXPECT_EQ(steps, "screen disabled; below disabled; ");
    steps.clear();
    screen.SetActive(true);
    screen.Find("hidden")->SetActive(true);
    EXPECT_EQ(steps, "screen enabled; below enabled; hidden awake; hidden enabled; ");
    steps.clear();
    const Ref<Node> below = screen.Find("below");
    // All are disabled before the first is destroyed, so in OnDisable a component still finds the
    // others in place.
    screen.Destroy();
    EXPECT_EQ(
        steps,
        "screen disabled; below disabled; hidden disabled; screen destroyed; below destroyed; hidden destroyed; ");
    EXPECT_FALSE(below);
}

TEST_F(NodeTest, NamesBindToTheNearestNodeOutsideOtherScreens) {
    Node& screen = Make(R"({"@is": "Window",
        "Content": {"Cell": {"@is": "Cell", "@active": false, "Name": {"@is": "Label", "@text": "cell"}}},
        "Deep": {"Name": {"@is": "Label", "@text": "window"}}})");
    // The cell's Name comes first in the layout but belongs to the Cell, so the search passes over
    // it and takes the one in Deep.
    EXPECT_EQ(screen.Get<Window>()->m_Name.label->text, "window");
    EXPECT_EQ(screen.Get<Window>()->m_Cell.node->Get<Cell>()->m_Name.label->text, "cell");
    // There is no Content/Cell here, and a name that can't be bound is an error at once.
    EXPECT_THROW(Make(R"({"@is": "Window", "Name": "Label"})"), std::runtime_error);
    EXPECT_THROW(Make(R"({"Name": "NoSuchKind"})"), std::runtime_error);
}

TEST_F(NodeTest, CopiesOfLiveNodesLookAsTheOriginalDoes) {
    Node& screen = Make(
        R"({"Cell": {"@is": "Cell", "@active": false, "Name": {"@is": "Label", "@text": "old", "@size": [10, 20]}}})");
    Node& original = *screen.Find("Cell");
    original.Find("Name")->Get<Label>()->text = "new";
    original.Find("Name")->transform.SetSize({30, 40});
    original.AddChild("added later");
    Node& copy = Node::Copy(original, screen);
    EXPECT_FALSE(copy.Active());
    EXPECT_EQ(copy.Find("Name")->Get<Label>()->text, "new");
    EXPECT_EQ(copy.Find("Name")->transform.Size(), (Vector2{30, 40}));
    // The child added by hand is not copied: the original has two, the copy one.
    EXPECT_EQ(copy.ChildCount(), 1);
    copy.SetAsFirstSibling();
    EXPECT_EQ(original.SiblingIndex(), 1);
}

TEST_F(NodeTest, PlacesFollowAnchorsAndParents) {
    Node& canvas = Scene::Root().AddChild("canvas");
    canvas.transform.anchorMin = canvas.transform.anchorMax = {0.5f, 0.5f};
    canvas.transform.SetSize({720, 1280});
    canvas.transform.localScale = {0.01f, 0.01f, 0.01f};
    Node& corner = canvas.AddChild("corner");
    corner.transform.anchorMin = corner.transform.anchorMax = corner.transform.pivot = {1, 0};
    corner.transform.SetSize({100, 50});
    // The right lower corner of 720 by 1280 around its middle is 360, -640. The scale of 0.01
    // makes that 3.6 in the world.
    EXPECT_EQ(corner.transform.LocalPosition(), Vector3(360, -640));
    EXPECT_NEAR(corner.transform.Position().x, 3.6f, 1e-5);
    Node& other = Scene::Root().AddChild("other");
    other.transform.SetPosition({1, 2, 3});
    // Keeps the place in the world, though the new parent stands elsewhere and isn't scaled. Seen
    // from the canvas, the left edge is still at 360 - 100 = 260.
    corner.SetParent(other);
    EXPECT_NEAR(corner.transform.Position().x, 3.6f, 1e-5);
    EXPECT_NEAR(corner.transform.BoundsIn(&canvas.transform).min.x, 260, 1e-2);
    const Vector2 anchored = corner.transform.anchoredPosition;
    // With false, the anchored position is kept instead and the place in the world may change.
    corner.SetParent(canvas, false);
    EXPECT_EQ(corner.transform.anchoredPosition, anchored);
}

TEST_F(NodeTest, RoutinesEndWithTheirNodeAndWhoeverAwaitsThemGoesOn) {
    auto& outer = Scene::Root().AddChild("outer").Add<Waiter>();
    auto& inner = Scene::Root().AddChild("inner").Add<Waiter>();
    outer.other = &inner;
    outer.StartRoutine(outer.Outer());
    EXPECT_EQ(inner.log, "1");
    Run(0.25);
    EXPECT_EQ(inner.log, "123");
    // The waiting routine doesn't go on within Destroy, only in the next frame.
    inner.node.Destroy();
    EXPECT_EQ(outer.log, "");
    Frame::Run(0.01);
    EXPECT_EQ(outer.log, "after");

    auto handle = outer.StartRoutine(outer.Count(9));
    outer.SetEnabled(false);  // doesn't end it
    Run(0.15);
    EXPECT_EQ(outer.log, "after12");
    EXPECT_TRUE(handle.Running());
    // Unlike disabling the component, this ends its routines, and switching the node on again
    // doesn't bring them back.
    outer.node.SetActive(false);
    EXPECT_FALSE(handle.Running());
    outer.node.SetActive(true);
    Run(0.5);
    EXPECT_EQ(outer.log, "after12");
}

TEST_F(NodeTest, WhatIsAddedToADestroyedNodeGoesWithIt) {
    Node& screen = Make(R"({"Content": {"Row": {}}})");
    Node& row = *screen.Find("Row");
    screen.Destroy();
    // Until frames run, destroyed nodes can still be used, and what they are given starts as
    // usual. Afterwards all of it must be gone.
    for (Node* node : {&screen, &row.AddChild("late")}) {
        auto& late = node->Add<Waiter>();
        late.StartRoutine(late.Count(3));
        EXPECT_EQ(late.log, "1");
    }
    Run(0.5);
    EXPECT_EQ(canvas->ChildCount(), 0);
}

TEST_F(NodeTest, AFailingRoutineEndsAloneAndOneMayStopItself) {
    std::string logged;
    Log::sink = [&](Log::Level, const std::string& text) { logged += text; };
    auto& waiter = Scene::Root().AddChild("waiter").Add<Waiter>();
    waiter.StartRoutine(waiter.Fail());
    waiter.StartRoutine(waiter.Count(2));
    Run(0.5);
    EXPECT_EQ(logged, "routine of /waiter: broken");
    EXPECT_EQ(waiter.log, "12");
    waiter.StartRoutine(waiter.StopSelf());
    Run(0.2);
    EXPECT_EQ(waiter.log, "127");
}

TEST_F(NodeTest, SignalsMayChangeWhileTheyRun) {
    // A listener that, when called, adds one and removes another, once: both wishes are cleared at
    // the end of Hear.
    struct Listener : Object {
        Signal<int>* signal;
        Listener *next = nullptr, *victim = nullptr;
        int heard = 0;
        void Hear(int) {
            ++heard;
            if (next) *signal += Call<&Listener::Hear>(*next);
            if (victim) *signal -= Call<&Listener::Hear>(*victim);
            next = victim = nullptr;
        }
    };
    Signal<int> signal;
    Listener first, second, third, added;
    for (auto* listener : {&first, &second, &third}) {
        listener->signal = &signal;
        signal += Call<&Listener::Hear>(*listener);
    }
    second.next = &added;
    second.victim = &first;  // has had its turn: nobody behind it is missed
    // First, second and third are called, then the one that second has just added, which makes 4.
    signal.CallAddedToo(1);
    EXPECT_EQ(first.heard + second.heard + third.heard + added.heard, 4);
    second.victim = &third;  // removed before its turn
    signal(1);
    EXPECT_EQ(first.heard, 1);
    EXPECT_EQ(third.heard, 1);
    EXPECT_EQ(added.heard, 2);
    // It is still on the list, but a listener whose life has ended is no longer called.
    second.EndLife();
    signal(1);
    EXPECT_EQ(second.heard, 2);

    Signal<> click;
    int clicks = 0;
    std::function<void()> listenAnew = [&] {
        // Replaces the list, and with it the very function that is running. The bound of 10 keeps
        // a signal that calls new listeners at once from going on forever.
        if (++clicks < 10) click = {first, listenAnew};
    };
    listenAnew();
    click();
    EXPECT_EQ(clicks, 2) << "one that is added has its turn in the next round";
}

}  // namespace
