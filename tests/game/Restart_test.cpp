#include "data/events/ProgramEvents.h"
#include "tests/ClientTest.h"

namespace VX {
namespace {

class RestartTest : public ClientTest {
protected:
    static size_t Objects() { return engine::Scene::Root().GetAll<engine::Component>().size(); }
};

// Each comes at a later moment of a spin, an attack or a raid.
TEST_F(RestartTest, ManyLeaveAsManyObjectsAsOne) {
    constexpr pb::SpinAwardType kAwards[] = {pb::SPIN_AWARD_ATTACK, pb::SPIN_AWARD_STEAL, pb::SPIN_AWARD_COIN};
    Start();
    LogIn();
    size_t objects = 0;
    for (size_t restart = 0; restart < 12; ++restart) {
        ASSERT_TRUE(WaitFor([] { return Obstacle("SlotSpinButton").empty(); })) << engine::Screen::Outline();
        server.Do([&](sandbox::Game& game) { game.nextAward = kAwards[restart % std::size(kAwards)]; });
        Press("SlotSpinButton");
        WaitFor([] { return false; }, 0.5 * double(restart));
        EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
        Run(1);
        if (restart < std::size(kAwards)) objects = Objects();  // some are made at their first use, and stay
        EXPECT_EQ(Objects(), objects) << restart;
    }
}

}  // namespace
}  // namespace VX
