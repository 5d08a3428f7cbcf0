/*
 * Checks the callbacks that run once a frame, and the keyed queue, by the order in which things
 * happen. Each step appends to one shared log, and the fixture's Frame clears it, runs a single
 * frame of 0.1 seconds and returns it, so abcd is the order within that frame. The updater
 * outlives the tests while the tweens belong to the fixture, so each test relies on callbacks
 * ending with their owner.
 */
#include "core/GameUpdater.h"

#include <gtest/gtest.h>

#include <deque>
#include <stdexcept>

#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

using namespace engine;
using namespace VX;

namespace {

std::string log;  // of all steps, in the order they ran

struct Tween : Object {
    explicit Tween(char name) : name(name) {}
    char name;
    // Runs inside the step, while the updater is in the middle of its list. It starts as an empty
    // function because calling a std::function without a target throws.
    std::function<void()> also = [] {};
    void Step(float) {
        log += name;
        also();
    }
    void Add(int priority = GameUpdater::kLast) { GameUpdater::Add(Call<&Tween::Step>(*this), priority); }
    // The Call is built anew, so a callback is found by its owner and method and no handle has to
    // be kept.
    void Remove() { GameUpdater::Remove(Call<&Tween::Step>(*this)); }
};

class Effect : public Component {
public:
    using Component::Component;
    float delta = 0;
    void Step(float seconds) {
        log += "e";
        delta = seconds;
    }
    // Shows where the engine's own updates fall: after the updater's callbacks.
    void Update() override { log += "component "; }
};

class GameUpdaterTest : public testing::Test {
protected:
    Tween a{'a'}, b{'b'}, c{'c'}, d{'d'};

    void TearDown() override {
        Scene::Clear();
        // A sink may hold references to locals of its test, so it must not outlive it.
        Log::sink = nullptr;
    }
    static std::string Frame() {
        log.clear();
        Frame::Run(0.1);
        return log;
    }
};

TEST_F(GameUpdaterTest, TheLowestPriorityRunsFirstAndNewOnesFindTheirPlace) {
    c.Add(30);
    a.Add(10);
    EXPECT_EQ(Frame(), "ac");
    d.Add(40);
    b.Add(20);
    // A known callback is neither added twice nor given the new priority: 99 would put it last,
    // but it keeps 10.
    a.Add(99);  // stays where it is
    EXPECT_EQ(Frame(), "abcd");
    b.Remove();
    EXPECT_EQ(Frame(), "acd");
}

TEST_F(GameUpdaterTest, EqualPrioritiesRunInTheOrderOfTheHeap) {
    Tween first('0');
    first.Add();
    Frame();
    for (auto* tween : {&a, &b, &c, &d}) tween->Add();
    // The new ones leave a heap in which, among equals, the last element takes the place of the
    // first and stays there, which turns a, b, c, d into a, d, c, b. They line up behind the
    // callback that was there before, and the order then holds from frame to frame.
    EXPECT_EQ(Frame(), "0adcb");
    EXPECT_EQ(Frame(), "0adcb");
}

TEST_F(GameUpdaterTest, CallbacksMayAddAndRemoveOthersAndThemselves) {
    // The letter's code is the priority, 97 for a up to 99 for c, so d with 0 comes before them
    // all.
    for (auto* tween : {&a, &b, &c}) tween->Add(tween->name);
    a.also = [this] {
        a.Remove();
        b.Remove();  // before its turn
        d.Add(0);    // from the next frame on
    };
    EXPECT_EQ(Frame(), "ac");
    EXPECT_EQ(Frame(), "dc");
    // Adding and removing a in one go leaves nothing behind. By then d has had its turn, so this
    // frame still reads dc; it comes back with the default priority kLast and runs after c from
    // the next frame on.
    c.also = [this] {
        a.Add();
        a.Remove();
        d.Remove();  // after its turn
        d.Add();
    };
    EXPECT_EQ(Frame(), "dc");
    c.also = [] {};
    EXPECT_EQ(Frame(), "cd");
}

TEST_F(GameUpdaterTest, AFailingCallbackStaysAndTheOthersRun) {
    int failures = 0;
    Log::sink = [&failures](Log::Level level, const std::string&) { failures += level == Log::kException; };
    a.also = [] { throw std::runtime_error("broken"); };
    a.Add(1);
    b.Add(2);
    EXPECT_EQ(Frame() + Frame(), "abab");
    // One failure for each frame shows that the callback was not dropped after its first.
    EXPECT_EQ(failures, 2);
}

TEST_F(GameUpdaterTest, ACallbackGoesWithItsOwner) {
    std::optional<Tween> owner('o');
    owner->Add();
    Frame();
    // The callback of the old owner must not run on the new one, although the address is the same.
    owner.emplace('n');  // another one in the same place
    owner->Add();
    EXPECT_EQ(Frame(), "n");
    owner.reset();
    EXPECT_EQ(Frame(), "");
    // Without callbacks the updater switches itself off, and the Add below has to wake it again.
    EXPECT_FALSE(GameUpdater::instance().Enabled());
    a.Add();
    EXPECT_EQ(Frame(), "a");
}

TEST_F(GameUpdaterTest, AHiddenComponentIsSkippedUnlessThatIsIgnored) {
    auto& effect = Scene::Root().AddChild("effect").Add<Effect>();
    auto& other = Scene::Root().AddChild("other").Add<Effect>();
    GameUpdater::Add(Call<&Effect::Step>(effect), 1);
    // The true lets this callback run even while its component is hidden.
    GameUpdater::AddUnScaled(Call<&Effect::Step>(other), true, 2);
    Time::scale = 2;
    EXPECT_EQ(Frame(), "eecomponent component ");
    Time::scale = 1;
    // The frame of 0.1 seconds ran at scale 2, so the scaled callback was given 0.2 and the
    // unscaled one 0.1.
    EXPECT_FLOAT_EQ(effect.delta, 0.2f);
    EXPECT_FLOAT_EQ(other.delta, 0.1f);
    effect.node.SetActive(false);
    other.node.SetActive(false);
    // Only the callback that ignores hiding is left; the other one and both component updates are
    // skipped.
    EXPECT_EQ(Frame(), "e");
    effect.node.SetActive(true);
    EXPECT_EQ(Frame(), "eecomponent ");
}

TEST(KeyedPriorityQueueTest, ElementsComeOutByPriorityAndAreFoundByKey) {
    KeyedPriorityQueue<char, std::string, int> queue;
    std::string heads;
    Object self;
    queue.onHeadChanged +=
        {self, [&heads](auto&, const std::string& from, const std::string& to) { heads += from + ">" + to + " "; }};
    for (char key : {'A', 'B', 'C', 'D', 'E'}) queue.Enqueue(key, std::string(1, key), 5);
    EXPECT_THROW(queue.Enqueue('E', "", 0), std::invalid_argument);
    std::string order;
    char key;
    int priority;
    while (queue.Count()) order += queue.Dequeue(&key, &priority);
    // Among equals the last element moves into the place of the one taken and stays there: A
    // leaves, E takes its place, then D, and so on.
    EXPECT_EQ(order, "AEDCB");
    EXPECT_EQ(key, 'B');
    EXPECT_EQ(priority, 5);
    EXPECT_THROW(queue.Dequeue(), std::logic_error);

    // With this comparer the highest number comes out first.
    queue.priorityComparer = [](int one, int other) { return other - one; };
    heads.clear();
    for (char each : std::string("cbedaf")) queue.Enqueue(each, std::string(1, each), each);
    EXPECT_TRUE(queue.RemoveFromQueue('f'));
    EXPECT_FALSE(queue.RemoveFromQueue('f'));
    EXPECT_TRUE(queue.RemoveFromQueue('d'));
    // The head goes from nothing to c, then to e and f, as b, d and a are lower than the head they
    // meet. Removing f brings e back, and removing d says nothing because it was not the head.
    EXPECT_EQ(heads, ">c c>e e>f f>e ");
    std::string value;
    EXPECT_TRUE(queue.TryGetItem('b', &value, &priority));
    EXPECT_EQ(value, "b");
    order.clear();
    while (queue.Count()) order += queue.Dequeue();
    EXPECT_EQ(order, "ecba");
}

}  // namespace
