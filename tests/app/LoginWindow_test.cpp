/*
 * Drives the login window while the test plays both of its partners: the account service answers
 * as the accountSdk setting tells it, and the game server's events and messages come in through
 * Tell and Answer. The buttons for choosing an account go away while a login runs and must come
 * back when it fails, so most tests end by asking MayChoose.
 */
#include <nlohmann/json.hpp>

#include "core/UserData.h"
#include "data/CfgData.h"
#include "engine/program/Settings.h"
#include "services/SdkPlugin.h"
#include "tests/ApiTest.h"
#include "ui/widgets/ProgressBar.h"

namespace VX {
namespace {

// The login window with an account service, and a game server that the test plays.
class LoginWindowTest : public ApiTest {
protected:
    LoginWindowTest() {
        Net().CloseSocket();
        // Null again, so that a test can tell from it whether a login has opened a connection.
        mSocket = nullptr;
        Global::Reset();
        CfgData::GameConfig.UseSdk = true;
        canvas->AddChild("SdkPlugin").Add<SdkPlugin>();
        SdkPlugin::InitHavix();
        Offer("MainWindow", R"({"Page": {"@is": "Text", "@text": "the game"}})");
        SetAnswer("login", "done");
    }
    ~LoginWindowTest() override {
        Run(0.5);  // answers on their way
        // These values are global and outlive the fixture, so the next test would inherit them.
        CfgData::GameConfig = {};
        Global::IsSdkInitFinish = false;
        SetAnswer("login", "done");
    }

    static void SetAnswer(const char* operation, const char* answer) {
        engine::Settings::Set("accountSdk", {{operation, answer}});
    }
    static void OpenWindow(const char* autoLogin = "") {
        UserData::SetValue("autoLoginType", autoLogin);
        UIManager::ShowWindow(WindowConst::LoginWindow);
        Run(0.5);
    }
    // An obstacle is also reported for a button that isn't there, so this is false both when the
    // choice is hidden and when something covers it.
    static bool MayChoose() { return Obstacle("BtnGuestLogin").empty() && Obstacle("BtnFacebookLogin").empty(); }
    float Progress() const { return Open<ProgressBar>()->FillAmount(); }
};

TEST_F(LoginWindowTest, TheBarWaitsForThePlayerAndTheGameOpens) {
    CfgData::GameConfig.UseSdk = false;
    OpenWindow("visitor");
    // Without the account service the remembered "visitor" doesn't log in by itself.
    ASSERT_TRUE(MayChoose());
    Press("BtnFacebookLogin");
    Run(0.1);
    EXPECT_FALSE(engine::Screen::Find("BtnGuestLogin"));
    Tell(SocketEvent::kOpen);
    // Two frames, as one of 1/60 second falls short of 0.02.
    Run(0.02);
    EXPECT_EQ(SentNames(), "CTS_LOGIN ");
    EXPECT_FALSE(engine::Screen::Find("LoadBarGo"));

    Answer("STC_LOGIN playerId: 9 sessionId: 'a'");
    Run(3);
    // Time alone doesn't fill the bar: three seconds after the login's answer it still stands near
    // 0.18, waiting for the player's data.
    EXPECT_NEAR(Progress(), 0.18, 0.01);
    Answer("STC_GET_PLAYER_INFOMATION player { id: 9 values {} civilization { id: 1 } bag {} }");
    Run(0.2);
    EXPECT_LT(Progress(), 1);
    // Throws away what was sent so far, so that the next check covers just the opening of the
    // game.
    SentNames();
    ASSERT_TRUE(RunUntil([] { return Shown("the game"); }, 1));
    EXPECT_EQ(SentNames(), "");
    Run(0.3);
    // The query for the offline award follows the opening with a delay; at the moment the game
    // shows, nothing has been sent yet.
    EXPECT_EQ(SentNames(), "CTS_OFFLINE_QUERY_AWARD ");
}

TEST_F(LoginWindowTest, WhenTheGameCannotBeOpenedThePlayerMayTryAgain) {
    CfgData::GameConfig.UseSdk = false;
    // This layout can't be opened, so the login succeeds but the step after it fails.
    Offer("MainWindow", R"("NoSuchScreen")");
    OpenWindow();
    Press("BtnGuestLogin");
    Run(0.1);
    Tell(SocketEvent::kOpen);
    Run(0.1);
    Answer("STC_LOGIN playerId: 9 sessionId: 'a'");
    Answer("STC_GET_PLAYER_INFOMATION player { id: 9 values {} civilization { id: 1 } bag {} }");
    Run(1.5);
    EXPECT_EQ(TakeTold(), CfgData::GetText("login_no_game_text"));
    EXPECT_TRUE(MayChoose());
}

TEST_F(LoginWindowTest, TheAccountOfTheLastTimeLogsInByItself) {
    OpenWindow("facebook");
    Run(0.5);
    EXPECT_EQ(platform::AccountSdk::calls.back(), R"(HavixLogin(SdkPlugin, {"loginType":"facebook","autoLogin":1}))");
    EXPECT_FALSE(engine::Screen::Find("BtnGuestLogin"));
    ASSERT_TRUE(mSocket);

    Tell(SocketEvent::kError, "refused");  // there is no server
    Run(0.1);
    EXPECT_EQ(TakeTold(), CfgData::GetText("login_no_answer_text"));
    EXPECT_TRUE(MayChoose());
    // Outlasts the time limit for a silent account service, which the last test places between
    // 10.5 and 13.5 seconds. It must not disturb a choice that is open again.
    Run(13);
    EXPECT_TRUE(MayChoose());
}

TEST_F(LoginWindowTest, ARefusedAccountMayTryAgainAfterFiveSeconds) {
    SetAnswer("login", "failed");
    OpenWindow("none");
    ASSERT_TRUE(MayChoose());
    Press("BtnGuestLogin");
    Run(1);
    // The box counts down one number a second. A press before the end must neither log in nor stop
    // the count, which the next number shows.
    for (const char* left : {"5", "4", "3", "2", "1"}) {
        EXPECT_TRUE(Shown(left)) << left;
        Press("BtnOk");  // too early
        Run(1);
    }
    EXPECT_TRUE(Shown("Try again"));
    EXPECT_FALSE(mSocket);
    SetAnswer("login", "done");
    // With a kind of account remembered, BtnOk alone leads to a connection; no account button is
    // pressed again.
    UserData::SetValue("autoLoginType", "visitor");
    Press("BtnOk");
    Run(1);
    EXPECT_TRUE(mSocket);
}

TEST_F(LoginWindowTest, ALaterLoginClosesTheBoxOfTheOneThatFailed) {
    SetAnswer("login", "failed");
    OpenWindow("none");
    Press("BtnGuestLogin");
    Run(1);
    EXPECT_TRUE(Shown(CfgData::GetText("login_account_failed_text").c_str()));
    SetAnswer("login", "done");
    // Goes past the box, whose button stays untouched: the successful login itself has to close
    // it.
    SdkPlugin::HavixLogin("visitor", 0);
    Run(1);
    EXPECT_FALSE(UIManager::ContainsOpenPopup("ConnectionErrorPopup"));
}

TEST_F(LoginWindowTest, ThePlayerIsToldWhyThereIsNoConnection) {
    CfgData::GameConfig.UseSdk = false;
    // Opens the window anew, lets the connection fail with the given fault and returns what the
    // player was told.
    const auto tries = [this](SocketFault fault) {
        OpenWindow();
        Press("BtnGuestLogin");
        Run(0.1);
        // Set before the event is sent, so that whoever handles it finds the socket already
        // closed.
        mSocket->state = SocketState::Closed;
        mSocket->sink({SocketEvent::kError, "", fault});
        Run(0.1);
        EXPECT_TRUE(MayChoose());
        return TakeTold();
    };
    EXPECT_EQ(tries(SocketFault::Untrusted), CfgData::GetText("login_untrusted_text"));
    EXPECT_EQ(tries(SocketFault::Dropped), CfgData::GetText("login_dropped_text"));
    // Stands for an address from which no socket can be made; the login must cope with null.
    Socket::make = [](const std::string&, Socket::Sink) { return nullptr; };
    OpenWindow();
    Press("BtnGuestLogin");
    Run(0.1);
    EXPECT_EQ(TakeTold(), CfgData::GetText("login_no_address_text"));
    EXPECT_TRUE(MayChoose());
}

TEST_F(LoginWindowTest, AnAccountServiceThatKeepsSilentHoldsNobody) {
    SetAnswer("login", "late");
    OpenWindow("visitor");
    Run(10);
    // Together with the half second in OpenWindow this is 10.5 seconds: still waiting. Three more
    // and the buttons must be back.
    EXPECT_FALSE(engine::Screen::Find("BtnGuestLogin"));
    Run(3);
    EXPECT_TRUE(MayChoose());

    // The same limit has to hold when the service hasn't even finished its own start.
    Global::IsSdkInitFinish = false;
    OpenWindow("visitor");
    Run(10);
    EXPECT_FALSE(engine::Screen::Find("BtnGuestLogin"));
    Run(3);
    EXPECT_TRUE(MayChoose());
}

}  // namespace
}  // namespace VX
