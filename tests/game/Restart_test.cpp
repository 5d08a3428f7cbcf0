/*
 * Checks that leaving the game and coming back, or changing character, neither piles up objects
 * nor loses a reward. The client plays against a sandbox server, which the tests steer through
 * server.Do, and a broadcast logout result or a role request makes it start over. What is then on
 * the screen tells whose game it is and whether a feast is shown.
 */
#include "data/events/ProgramEvents.h"
#include "net/NetProxy.h"
#include "sandbox/Commands.h"
#include "tests/ClientTest.h"

namespace VX {
namespace {

class RestartTest : public ClientTest {
protected:
    static constexpr int64_t kAnn = 10001, kBo = 10002;

    // A failed ASSERT returns from this helper alone; the test that called it runs on.
    void Begin() {
        Start();
        LogIn();
        ASSERT_TRUE(WaitFor([] { return Plays(kAnn); })) << engine::Screen::Outline();
    }
    void CompleteTwoSets() {
        server.Do([](sandbox::Game& game) {
            for (const char* set : {"cards 1", "cards 2"}) sandbox::Command(game, set);
        });
        ASSERT_TRUE(WaitFor(IsFeasting)) << engine::Screen::Outline();
    }
    static size_t Objects() { return engine::Scene::Root().GetAll<engine::Component>().size(); }
    // Both the player's data and the page have to be there.
    static bool Plays(int64_t id) { return Global::playerData->PlayerId == id && engine::Screen::Find("BtnShop"); }
    static bool IsFeasting() { return engine::Screen::Find("CardGroupRewardPopup"); }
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
        // The condition is false for good, so this just lets time pass: 0 s in the first round,
        // 5.5 s in the last.
        WaitFor([] { return false; }, 0.5 * double(restart));
        EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
        Run(1);
        // The first three rounds, one for each award, set the number; from the fourth on it must
        // stay the same.
        if (restart < std::size(kAwards)) objects = Objects();  // some are made at their first use, and stay
        EXPECT_EQ(Objects(), objects) << restart;
    }
}

// Ann leaves in the middle of a feast that another one follows.
TEST_F(RestartTest, EachCharacterMeetsWhatIsTheirs) {
    Begin();
    CompleteTwoSets();

    NetProxy::ReqChangeNewPlayerRole();
    ASSERT_TRUE(WaitFor([] { return Plays(kBo); })) << engine::Screen::Outline();
    // The second feast is still due, but to Ann, so it must not follow her to Bo.
    EXPECT_FALSE(WaitFor(IsFeasting, 5));

    NetProxy::ReqChangePlayerRole(kAnn);
    ASSERT_TRUE(WaitFor([] { return Plays(kAnn); })) << engine::Screen::Outline();
    EXPECT_TRUE(WaitFor(IsFeasting)) << engine::Screen::Outline();
}

TEST_F(RestartTest, NothingIsClaimedWhereNobodySeesIt) {
    Begin();
    CompleteTwoSets();
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    // No frame has run since the broadcast, so the feast must be gone by the time it returns.
    EXPECT_FALSE(IsFeasting());
    EXPECT_TRUE(WaitFor(IsFeasting)) << "the second one";
}

}  // namespace
}  // namespace VX
