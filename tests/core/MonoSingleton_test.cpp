/*
 * Checks components of which each class has one, and the runners for delayed calls, frame hooks
 * and the player's model. Instance returns the one in the scene or makes it, unless the
 * application is quitting. Waiter logs how many frames have passed since it was made, so a log of
 * 0125 tells in which frame each call came. The fixture clears the scene after each test, so the
 * next one starts without the instances of the last.
 */
#include "core/MonoSingleton.h"

#include <gtest/gtest.h>

#include "core/CoroutineRunner.h"
#include "core/FrameHookRunner.h"
#include "core/GlobalUpdater.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"

using namespace engine;

namespace VX {

class Manager : public MonoSingleton<Manager> {
public:
    using MonoSingleton::MonoSingleton;
    Manager* whenMade = nullptr;
    // Asks for the instance while it is still being made, and must get this very object instead of
    // starting a second.
    void Awake() override { whenMade = Instance(); }
};

// A singleton class of its own for the quitting test, so Manager is not involved in it.
class Mortal : public MonoSingleton<Mortal> {
public:
    using MonoSingleton::MonoSingleton;
};

namespace {

class MonoSingletonTest : public testing::Test {
protected:
    void TearDown() override {
        Scene::Clear();
        Log::sink = nullptr;
    }
};

TEST_F(MonoSingletonTest, IsTheOneInTheSceneOrMadeOnFirstUse) {
    Manager* manager = Manager::Instance();
    EXPECT_EQ(manager->whenMade, manager);
    EXPECT_EQ(Manager::Instance(), manager);
    EXPECT_EQ(manager->node.name, "[MonoSingleton]VX.Manager");
    // The Ref turns empty when its object ends. Comparing addresses would prove less, as a new
    // object may get the memory of the old.
    const Ref<Manager> old = manager;
    EXPECT_NE(Manager::ReInstance(), nullptr);
    EXPECT_FALSE(old);

    Scene::Clear();
    EXPECT_FALSE(Manager::InstanceExists());
    Node& scene = Scene::Open(nullptr, "main");
    manager = &scene.AddChild("placed").Add<Manager>();
    EXPECT_EQ(Manager::Instance(), manager);
    Scene::Close("main");
    // The instance outlives the scene it was placed in, so closing a scene doesn't take a manager
    // away.
    EXPECT_TRUE(Manager::InstanceExists());
}

TEST_F(MonoSingletonTest, IsNotMadeAgainOnceTheApplicationQuits) {
    Mortal* mortal = Mortal::Instance();
    Application::running = false;
    // Quitting only prevents making a new one; the one that exists is still handed out.
    EXPECT_EQ(Mortal::Instance(), mortal);
    Scene::Clear();
    EXPECT_EQ(Mortal::Instance(), nullptr);
    Application::running = true;
}

struct Waiter : Object {
    std::string log;
    void Note() { log += std::to_string(Time::frame - start); }
    void Fail() { throw std::runtime_error("broken"); }
    long start = Time::frame;
};

TEST_F(MonoSingletonTest, DelayedCallsComeAfterTheirFramesOrSeconds) {
    Waiter waiter;
    CoroutineRunner::DelayFrameCall(0, Call<&Waiter::Note>(waiter));
    EXPECT_EQ(waiter.log, "0");
    CoroutineRunner::DelayFrameCall(2, Call<&Waiter::Note>(waiter));
    CoroutineRunner::DelayCall(0, Call<&Waiter::Note>(waiter));
    CoroutineRunner::DelayCall(0.5f, Call<&Waiter::Note>(waiter));
    // A delayed call without a callback must be harmless.
    CoroutineRunner::DelayCall(0.5f, nullptr);
    Time::scale = 2;
    for (int i = 0; i < 9; ++i) Frame::Run(0.05);
    Time::scale = 1;
    // A delay of 0 frames runs at once, but one of 0 seconds waits for frame 1. At scale 2 a frame
    // of 0.05 counts as 0.1 seconds, so the half second is over in frame 5.
    EXPECT_EQ(waiter.log, "0125");
}

TEST_F(MonoSingletonTest, AFailingHookEndsItsTickOnly) {
    std::string logged;
    Log::sink = [&](Log::Level, const std::string& text) { logged += text; };
    Waiter waiter;
    auto& hooks = *FrameHookRunner::Instance();
    hooks.OnUpdate += Call<&Waiter::Fail>(waiter);
    hooks.OnUpdateExpend += Call<&Waiter::Note>(waiter);
    hooks.OnLateUpdate += Call<&Waiter::Note>(waiter);
    Frame::Run(0.1);
    EXPECT_EQ(logged, "Update call back error! details->broken<-");
    hooks.OnUpdate.Clear();
    Frame::Run(0.1);
    // In frame 1 the failure in OnUpdate also cost OnUpdateExpend its turn, but OnLateUpdate still
    // ran and wrote 1. With the failing hook gone, both write 2.
    EXPECT_EQ(waiter.log, "122");
}

TEST_F(MonoSingletonTest, ThePlayersModelTicksBeforeTheHooks) {
    Waiter waiter;
    FrameHookRunner::Instance()->OnUpdate += Call<&Waiter::Note>(waiter);
    GlobalUpdater::updatePlayerData = [&waiter] { waiter.log += "model"; };
    // Made after the hook was added, so the model's coming first is not due to the order of
    // registration.
    GlobalUpdater::Instance();
    Frame::Run(0.1);
    EXPECT_EQ(waiter.log, "model1");
    // The function refers to a local of this test, so it has to be unset before that ends.
    GlobalUpdater::updatePlayerData = nullptr;
}

}  // namespace
}  // namespace VX
