/*
 * Plays whole sessions of the client against a sandbox server. The server's side is changed
 * through server.Do, the client is moved by its own requests and buttons, and WaitFor lets time
 * pass until the result shows. A test logs in first and then checks IsLoggedIn itself, because a
 * failed ASSERT inside LogIn leaves that helper and not the test.
 */
#include "data/events/SlotEvents.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "tests/ClientTest.h"
#include "tests/UiWorld.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

struct Spun : engine::Object {
    void OnSpinResponse(const bool& brought) { result = brought; }
    std::optional<bool> result;
};

class SessionTest : public ClientTest {
protected:
    explicit SessionTest(const std::string& pushToken = "") {
        // Set before Start, so that the client finds the token from its beginning.
        engine::Settings::Set("pushToken", pushToken);
        Start();
    }
    void LogIn() {
        ASSERT_TRUE(WaitFor(IsAtTheDoor)) << engine::Screen::Outline();
        UiWorld::Offer("MainWindow", "{}");  // the game's own pages aren't linked here
        ClientTest::LogIn();
    }
};

TEST_F(SessionTest, APlayerSpinsLosesTheConnectionAndIsBackInTheGame) {
    LogIn();
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();

    Spun spun;
    EventManager::Listen(EventIds::Event_Spin_Response, engine::Call<&Spun::OnSpinResponse>(spun));
    const int spins = Global::playerData->CivilizationData->spin();
    server.Do([](sandbox::Game& game) { game.nextAward = pb::SPIN_AWARD_COIN; });
    server.Do([](sandbox::Game& game) { game.nextAward = pb::SPIN_AWARD_COIN; });  // others may bring spins
    NetProxy::ReqSlotMachineStart(2);
    // Waits for any answer at all: an optional that holds false counts as true here, so the value
    // is checked separately.
    ASSERT_TRUE(WaitFor([&] { return spun.result; }));
    EXPECT_TRUE(*spun.result);
    // With coins as the award nothing flows back, so the stake of 2 is the whole difference: 50
    // spins would become 48.
    EXPECT_EQ(Global::playerData->CivilizationData->spin(), spins - 2);

    // Turns null once this player's data are destroyed, which shows that the client has noticed
    // the cut.
    const engine::Ref<PlayerData> before = Global::playerData.get();
    // A lock left from the running spin must not survive the lost connection, or the player would
    // come back to a game that can't be swiped.
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    server.Do([](sandbox::Game& game) { game.Cut(); });
    ASSERT_TRUE(WaitFor([&] { return !before; }));
    EXPECT_FALSE(IsLoggedIn());
    EXPECT_TRUE(SwipeManager::IsActive());
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();  // by itself, as the guest of before
    EXPECT_EQ(Global::playerData->CivilizationData->spin(), spins - 2);
}

TEST_F(SessionTest, APaidOrderBringsItsGoods) {
    LogIn();
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
    const auto& offers = CfgData::CfgShop->items();
    const auto offer = std::ranges::find_if(
        offers, [](auto& row) { return row.costType() == pb::COST_PAY && row.itemId() == pb::BELONG_DIAMOND; });
    // A payment answered late must bring the goods just as one answered at once. The diamonds are
    // counted anew in each round, since the first has already raised them.
    for (const char* payment : {"done", "late"}) {
        engine::Settings::Set("accountSdk", {{"pay", payment}});
        const int64_t diamonds = Global::playerData->Diamond;
        SdkPlugin::HavixPay("4.99", std::to_string(offer->id()), "Diamonds", CfgData::GetProductId(*offer));
        EXPECT_TRUE(WaitFor([=] { return Global::playerData->Diamond == diamonds + offer->itemCount(); })) << payment;
    }
    engine::Settings::Set("accountSdk", {{"pay", "done"}});
}

TEST_F(SessionTest, ARefusedPlayerMayTryAgain) {
    server.Do([](sandbox::Game& game) { game.Refuse(pb::CTS_GATE_LOGIN, pb::FAILURE); });
    LogIn();
    // Waits until the first attempt has left the window. Otherwise the second LogIn could take the
    // old buttons for the returned ones. The refusal holds for one attempt, so the second
    // succeeds.
    ASSERT_TRUE(WaitFor([] { return !engine::Screen::Find("BtnGuestLogin"); }));
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
}

TEST_F(SessionTest, WhoWasAwayForLongIsBroughtUpToDate) {
    LogIn();
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
    // Shifts the clock instead of waiting. An absence of 30 seconds is still ignored, one of 31
    // makes the client ask for the player's data again.
    for (const int seconds : {30, 31}) {
        engine::Application::SetFocus(false);
        engine::Time::startUtcMs += 1000 * seconds;
        engine::Application::SetFocus(true);
        EXPECT_EQ(Asked("CTS_SYNC_PLAYER_INFOMATION {}\nCTS_CARNIVAL_QUERY"), seconds == 31);
    }
}

struct PushTest : SessionTest {
    PushTest() : SessionTest("token") {}
    // The token is static and would be carried into later tests.
    ~PushTest() override { CfgData::FcmToken.clear(); }
};

TEST_F(PushTest, ThePhonesTokenReachesTheServer) {
    LogIn();
    EXPECT_TRUE(WaitFor([] { return CfgData::FcmToken == "token"; }));
    EXPECT_TRUE(WaitFor(IsLoggedIn));
    EXPECT_TRUE(Asked("CTS_FIREBASE_TOKEN"));
}

}  // namespace
}  // namespace VX
