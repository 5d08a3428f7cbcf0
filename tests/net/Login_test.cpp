/*
 * Walks the client through the login and checks each message it sends on the way. Login leads to
 * the creation of a player if the account has none, then to the gate login and the player's data,
 * and each reply starts the next request. The session id from the latest reply goes into the gate
 * login. Refused or unanswered steps end in a text with a closed socket or in event 302, which
 * restarts the game. The last test covers requests of a player already in the game.
 */
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/LanguageData.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "engine/program/Settings.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

using engine::Application;

// Has the values, civilization and bag that make a player complete. The first space ends the
// message name, and a test below cuts there to put an errorCode in front.
const std::string kPlayer =
    "STC_GET_PLAYER_INFOMATION player { id: 9 values { languageType: English } civilization { id: 1 } bag {} }";

class LoginTest : public ApiTest {
protected:
    LoginTest() {
        Global::Reset();  // nobody is logged in
        CfgData::GameConfig.UseSdk = false;
        CfgData::FcmToken.clear();
        Hear(EventIds::Event_SDK_LogoutResult);
    }
    // These settings are static and outlive a test, so they go back to what other tests expect.
    ~LoginTest() override {
        Application::platform = Application::Platform::Android;
        LanguageData::Instance().LangType = LanguageType::English;
        CfgData::GameConfig.UseSdk = false;
    }
};

TEST_F(LoginTest, ANewAccountGetsAPlayerAndEntersTheGame) {
    CfgData::FcmToken = "push";
    LanguageData::Instance().LangType = LanguageType::German;
    // The flag is off, so the language request further down comes from the difference between
    // German here and English in the player's data.
    LanguageData::Instance().needSendLangSetting = false;
    NetProxy::ReqLogin();
    const auto login = Sent<pb::CTS_LOGIN_MSG>();
    // Without the SDK the account is made from the device id, and the token comes from the
    // settings.
    EXPECT_EQ(login.openid(), "mobile-" + Application::DeviceId());
    EXPECT_EQ(login.token(), engine::Settings::Get<std::string>("developmentLoginToken"));
    EXPECT_EQ(login.platformtype(), pb::PlatformVantorelTest);
    EXPECT_EQ(login.clienttype(), pb::cli_android);
    // The sum is empty just when each of the three fields is.
    EXPECT_EQ(login.nickname() + login.usertype() + login.channeluserid(), "");

    // The reply has a userId but no playerId, so the account has no player yet and one has to be
    // created before the gate login.
    Answer("STC_LOGIN userId: 3 sessionId: 'a' gatewayId: 4");
    EXPECT_EQ(CfgData::GatewayId, 4);
    const auto role = Sent<pb::CTS_LOGIN_CREATE_PLAYER_MSG>();
    EXPECT_EQ(role.userid(), 3);
    EXPECT_EQ(role.openid(), login.openid());
    EXPECT_EQ(role.playername().substr(0, 6), "player");
    // The name is "player" and five more characters, 6 + 5 = 11.
    EXPECT_EQ(role.playername().size(), 11u);

    EXPECT_TRUE(Masked());
    Answer("STC_LOGIN_CREATE_PLAYER playerId: 9 sessionId: 'b'");
    // The session is now 'b' from the created player, no longer 'a' from the login.
    EXPECT_EQ(TakeSent(), "CTS_GATE_LOGIN sessionId: \"b\" (masked)");
    Answer("STC_GATE_LOGIN");
    EXPECT_EQ(Sent<pb::CTS_GET_PLAYER_INFOMATION_MSG>().version(), CfgData::GameConfig.Version);
    Answer(kPlayer);
    EXPECT_TRUE(Global::playerData->isLogin);
    EXPECT_EQ(Sent<pb::CTS_RESET_LANGUAGE_MSG>().languagetype(), pb::German);
    EXPECT_EQ(Sent<pb::CTS_FIREBASE_TOKEN_MSG>().token(), "push");
    Answer("STC_FIREBASE_TOKEN");
    EXPECT_FALSE(Masked());
}

TEST_F(LoginTest, AnAccountOfTheServiceLogsInByIt) {
    CfgData::GameConfig.UseSdk = true;
    PlatformData& account = *Global::platformData;
    account.PlatformUserId = "user", account.PlatformToken = "secret", account.Nickname = "Ada";
    account.PlatformChannelUserId = "channel";
    std::string log;
    engine::Log::sink = [&log](auto&&, const std::string& line) { log += line; };
    NetProxy::ReqLogin();
    const auto login = Sent<pb::CTS_LOGIN_MSG>();
    EXPECT_EQ(login.platformtype(), pb::PlatformVantorelPassport);
    EXPECT_EQ(login.openid() + login.token() + login.nickname() + login.channeluserid(), "usersecretAdachannel");
    // This shows that the message was logged at all; with an empty log the check for the token
    // below would pass without proving anything.
    EXPECT_NE(log.find("CtsLogin"), std::string::npos);
    EXPECT_EQ(log.find("secret"), std::string::npos);

    // A playerId in the reply skips the creation and goes straight to the gate with session 'a'.
    Answer("STC_LOGIN playerId: 9 sessionId: 'a'");
    EXPECT_EQ(TakeSent(), "CTS_GATE_LOGIN sessionId: \"a\" (masked)");
}

TEST_F(LoginTest, ARefusedLoginIsShownAndClosesTheSocket) {
    const std::string failed = CfgData::GetText("error_code_1");
    // Player data counts as refused without an error code too, when the player is missing. With
    // errorCode 1 an empty player doesn't help.
    for (const char* reply :
         {"STC_LOGIN errorCode: 1", "STC_LOGIN_CREATE_PLAYER errorCode: 1", "STC_GATE_LOGIN errorCode: 1",
          "STC_GET_PLAYER_INFOMATION", "STC_GET_PLAYER_INFOMATION errorCode: 1 player {}"}) {
        Connect();
        Answer(reply);
        EXPECT_EQ(TakeTold(), failed) << reply;
        EXPECT_EQ(Net().GetNetState(), SocketState::Closed) << reply;
    }
    Connect();
    // A complete player is accepted in spite of the error code, and from then on a refused gate
    // login no longer closes the socket.
    Answer("STC_GET_PLAYER_INFOMATION errorCode: 1 " + kPlayer.substr(kPlayer.find(' ')));
    EXPECT_TRUE(Global::playerData->isLogin);
    Answer("STC_GATE_LOGIN errorCode: 1");
    EXPECT_EQ(Net().GetNetState(), SocketState::Open);
}

TEST_F(LoginTest, AStepWithoutAnAnswerIsGivenUp) {
    // The plus turns a lambda into a plain function pointer, so it fits in one list with
    // &NetProxy::ReqGateLogin.
    for (void (*step)() :
         {+[] { NetProxy::ReqCreateRole("a"); }, &NetProxy::ReqGateLogin, +[] { NetProxy::ReqGetPlayerInfo(); }}) {
        Connect();
        step();
        // The limit lies between 11.9 and 12.1, and the socket must stay open until then.
        Run(11.9);
        EXPECT_EQ(Net().GetNetState(), SocketState::Open);
        Run(0.2);
        EXPECT_EQ(TakeTold(), CfgData::GetText("login_no_answer_text"));
        EXPECT_EQ(Net().GetNetState(), SocketState::Closed);
    }
    Connect();
    NetProxy::ReqGateLogin();
    // The second request must replace the wait of the first. At 16 the gate login's limit of about
    // 12 is long past, yet the socket is open. Counted from the login at 8, nothing is told at
    // 13.8, and the restart has come by 14.1.
    Run(8);
    NetProxy::ReqLogin();  // once more
    Run(8);
    EXPECT_EQ(Net().GetNetState(), SocketState::Open);
    Run(5.8);
    EXPECT_EQ(TakeTold(), "");
    Run(0.3);
    EXPECT_EQ(TakeTold(), "302");  // the account's login restarts the game instead
}

TEST_F(LoginTest, AKickedOutPlayerStartsAgainOnEveryBuild) {
    // Both builds restart, but Android alone also resets the stored login type to "none".
    for (auto platform : {Application::Platform::Android, Application::Platform::Other}) {
        Application::platform = platform;
        UserData::SetValue("autoLoginType", "facebook");
        Answer("STC_KICK_OUT");
        EXPECT_EQ(TakeTold(), "302");
        EXPECT_EQ(UserData::GetValueStr("autoLoginType", ""),
                  platform == Application::Platform::Android ? "none" : "facebook");
    }
}

TEST_F(LoginTest, RequestsOfAPlayerInTheGame) {
    Hear(EventIds::ForceUpdateInfo);
    Watch({"ChangeRolePopup"});
    Global::playerData->isLogin = true;
    const std::string failed = CfgData::GetText("error_code_1");
    // The first row sends nothing because the constructor cleared the push token. A failed sync is
    // not told to the player, unlike the other errors here, and changing or creating a player ends
    // in a restart.
    Play({
        {&NetProxy::ReqSendFcmToken, "", "", ""},
        {&NetProxy::ReqGetSyncData, "CTS_SYNC_PLAYER_INFOMATION",
         "STC_SYNC_PLAYER_INFOMATION errorCode: 1 player { values {} civilization {} }", ""},
        {{}, "", "STC_SYNC_PLAYER_INFOMATION player { values { gold: 5 } civilization {} }", "1201"},
        {&NetProxy::ReqGetPlayerRoleList, "CTS_USER_ALL_PLAYER (masked)", "STC_USER_ALL_PLAYER", "ChangeRolePopup"},
        {&NetProxy::ReqGetPlayerRoleList, "CTS_USER_ALL_PLAYER (masked)", "STC_USER_ALL_PLAYER errorCode: 1", failed},
        {[] { NetProxy::ReqChangePlayerRole(8); }, "CTS_USER_CHANGE_PLAYER playerId: 8 (masked)",
         "STC_USER_CHANGE_PLAYER", "302"},
        {[] { NetProxy::ReqChangePlayerRole(8); }, "CTS_USER_CHANGE_PLAYER playerId: 8 (masked)",
         "STC_USER_CHANGE_PLAYER errorCode: 1", failed},
        {&NetProxy::ReqChangeNewPlayerRole, "CTS_USER_CREATE_PLAYER (masked)", "STC_USER_CREATE_PLAYER", "302"},
        {&NetProxy::ReqConfigBin, "CTS_CONFIG_BIN clientType: cli_android (masked)", "STC_CONFIG_BIN errorCode: 1",
         failed},
    });
    // The server's gold is what the client keeps as Coin.
    EXPECT_EQ(Global::playerData->Coin, 5);
}

}  // namespace
}  // namespace VX
