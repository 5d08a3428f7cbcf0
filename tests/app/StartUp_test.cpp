/*
 * Starts the client against a sandbox server and follows it up to the login, covering a server
 * list that is missing, broken, closed, too new or incomplete. A test shapes the server's answer
 * first, through Publish or server.Do, then calls Start and waits for a message or for the door,
 * so a change made after Start serves only a later try. Language, platform, the server setting,
 * the configured version and the address hook are shared by the whole process, so the tests that
 * change them set them back at their end.
 */
#include "app/VersionCheckManager.h"
#include "app/VersionCompareUtils.h"
#include "data/LanguageData.h"
#include "net/NetConst.h"
#include "tests/ClientTest.h"

namespace VX {
namespace {

using engine::Application;

// What the client may meet before there is a game to play.
class StartUpTest : public ClientTest {
protected:
    // One text serves for an empty list, a list that is not JSON and a server that can't be
    // reached, as the client tells these failures in the same words.
    static constexpr const char *kList = "serverlist_android.json", *kLoadingFailed = "Loading failed";
};

TEST_F(StartUpTest, GoesOnOnceWhenItsBarIsFull) {
    std::vector<long> checks, updates;
    // The two steps are recognised by their log lines, so rewording either line in the client
    // leaves its vector empty here.
    engine::Log::sink = [&](auto, const std::string& line) {
        if (line.starts_with("pull serverlist")) checks.push_back(engine::Time::frame);
        if (line == "start hot check") updates.push_back(engine::Time::frame);
    };
    Start();
    ASSERT_TRUE(WaitFor(IsAtTheDoor)) << engine::Screen::Outline();
    ASSERT_EQ(checks.size(), 1u);
    ASSERT_EQ(updates.size(), 1u);
    // The unit is frames, not seconds: 66 to 68 of them lie between pulling the list and the
    // update check. The size checks above must stay ASSERTs, as both vectors are read at index 0.
    EXPECT_NEAR(double(updates[0] - checks[0]), 67, 1);
}

TEST_F(StartUpTest, WithoutAServerListThePlayerMayTryAgain) {
    Publish(kList, "");
    Start();
    ASSERT_TRUE(Told(kLoadingFailed));
    Publish(kList, "<html>");
    Press("BtnOk");
    // The first message has to be gone before the next wait, or Told could be content with the old
    // one and prove nothing about the second try.
    EXPECT_FALSE(Shown(kLoadingFailed));
    ASSERT_TRUE(Told(kLoadingFailed));
    // With the published files gone, the third try gets a usable list and goes on to the door.
    server.Do([](sandbox::Game& game) { game.files.clear(); });
    Press("BtnOk");
    EXPECT_TRUE(WaitFor(IsAtTheDoor)) << engine::Screen::Outline();
}

TEST_F(StartUpTest, WithoutAServerThePlayerMayLeave) {
    // Here the connection itself fails, rather than the content of an answer.
    Start("http://127.0.0.1:1");
    ASSERT_TRUE(Told(kLoadingFailed));
    Press("BtnCancel");
    ExpectTheEnd();
}

TEST_F(StartUpTest, ClosedServersTellWhy) {
    server.Do([](sandbox::Game& game) { game.serverList.maintenance = true; });
    Start();
    ASSERT_TRUE(Told("being looked after"));
    EXPECT_TRUE(NeverAtTheDoor());
    Press("BtnOk");
    ExpectTheEnd();
}

TEST_F(StartUpTest, ClosedServersLetInWhomTheyName) {
    server.Do([](sandbox::Game& game) {
        game.serverList.maintenance = true;
        // The client's own address stands second, so a check of the first entry alone would keep
        // it out.
        game.serverList.allowed = {"10.0.0.1", "127.0.0.1"};
        // The answer ends in a line break, which must not spoil the comparison with the allowed
        // address.
        game.files[""] = "127.0.0.1\n";  // as some tell who asks
    });
    Start();
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
}

TEST_F(StartUpTest, TheNoticeIsInThePlayersLanguageOrInEnglish) {
    // A reference to the shared setting, so that assigning to it in the lambda changes what
    // serverListContent reads; the old value is copied to be put back.
    auto& language = LanguageData::Instance().LangType;
    const auto before = language;
    const auto notice = [&](int type, const std::map<std::string, std::string>& notices) {
        language = LanguageType(type);
        CfgData::ServerlistObject.emplace().notice = notices;
        return VersionCheckManager::serverListContent();
    };
    // Type 3 takes the de entry, while type 4 finds none of its own among the same notices and
    // falls back to en.
    EXPECT_EQ(notice(3, {{"en", "closed"}, {"de", "zu"}}), "zu");
    EXPECT_EQ(notice(4, {{"en", "closed"}, {"de", "zu"}}), "closed");
    EXPECT_EQ(notice(0, {{"en", "closed"}, {"cn", "关闭"}}), "closed");
    // Without a single notice there must still be something to show, whatever its wording.
    EXPECT_NE(notice(1, {}), "");
    language = before;
}

TEST_F(StartUpTest, AnOldClientIsSentToTheNewPackage) {
    std::string opened;
    // A space follows each address, so the one string tells how often the hook was called as well
    // as with what.
    Application::openAddress = [&](const std::string& address) { opened += address + " "; };
    server.Do([](sandbox::Game& game) { game.serverList.version = "2.0.0"; });
    Start();
    ASSERT_TRUE(Told("too old"));
    EXPECT_TRUE(NeverAtTheDoor());
    Press("BtnOk");
    // This press works only because the message stays open after the first one, so the player can
    // open the page again.
    Press("BtnOk");
    EXPECT_EQ(opened, "https://example.com/client https://example.com/client ");
    EXPECT_TRUE(Shown("too old") && Shown("https://example.com/client"));
    // The hook refers to a local of this test and must not be called after it.
    Application::openAddress = nullptr;
}

TEST_F(StartUpTest, AServerOfThePlayersChoiceIsAskedForNoList) {
    // This version stops the client in the test above; getting past it shows that the list was not
    // read.
    server.Do([](sandbox::Game& game) { game.serverList.version = "2.0.0"; });
    engine::Settings::Set("server", server.GameAddress());
    Start();
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
    engine::Settings::Set("server", "");
}

TEST_F(StartUpTest, WithoutAPhoneTheDeviceItselfLogsIn) {
    Application::platform = Application::Platform::Other;
    Start();
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
    Application::platform = Application::Platform::Android;
}

TEST_F(StartUpTest, ANewerClientPlaysOnAServerOfItsOwn) {
    // The ordinary serverUrl leads nowhere, so the login can succeed only through serverPreUrl,
    // which is for clients newer than the published version. The doubled braces are how fmt writes
    // a single one.
    Publish(kList, fmt::format(R"({{"version": "1.0.0", "serverUrl": "ws://127.0.0.1:1/ws", "serverPreUrl": "{}"}})",
                               server.GameAddress()));
    Start();
    LogIn();
    EXPECT_TRUE(NetConst::isFestivitiesActivity);
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
}

TEST_F(StartUpTest, AListMayLackWhereToPlay) {
    // Neither address is given, so the client has to go on with one it already has.
    Publish(kList, R"({"version": "1.0.0", "more": {}})");
    Start();
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
}

TEST_F(StartUpTest, VersionsAreComparedByTheirNumbers) {
    const std::string version = CfgData::GameConfig.Version;
    // A client is valid if its first two numbers are not behind: 1.2.1 passes against 1.2.3, but
    // 1.1.9 fails against 1.2.0. It is a preview if it is ahead in any place, earlier numbers
    // deciding first, and 1.10.0 is ahead of 1.9.0 because 10 is compared with 9 as a number. A
    // published version with fewer than three numbers, or with a part that is none, makes both
    // answers false, while a fourth part is accepted.
    const struct {
        const char *client, *published;
        bool valid, preview;
    } kCases[] = {{"1.2.3", "1.2.3", true, false},  {"1.2.1", "1.2.3", true, false},  {"1.2.5", "1.2.3", true, true},
                  {"1.3.0", "1.2.9", true, true},   {"2.0.0", "1.9.9", true, true},   {"1.1.9", "1.2.0", false, false},
                  {"1.10.0", "1.9.0", true, true},  {"1.2.3", "", false, false},      {"1.2.3", "1.2", false, false},
                  {"1.2.3", "1.x.3", false, false}, {"1.2.3", "1.2.3.4", true, false}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(fmt::format("{} against {}", each.client, each.published));
        CfgData::GameConfig.Version = each.client;
        EXPECT_EQ(VersionCompareUtils::IsValidClient(each.published), each.valid);
        EXPECT_EQ(VersionCompareUtils::IsPreViewClient(each.published), each.preview);
    }
    CfgData::GameConfig.Version = version;
}

}  // namespace
}  // namespace VX
