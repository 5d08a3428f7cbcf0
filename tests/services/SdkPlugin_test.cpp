/*
 * Checks what the account SDK plugin, and the sharing, video, analytics and reminder code beside
 * it, ask of the platform and what they tell the game. Most calls to the platform are recorded in
 * static lists, such as AccountSdk::calls, and settings choose how it answers. Those answers reach
 * the plugin as messages to the node "Sdk"; the plugin turns them into events, which Listener
 * writes down as words. Answers take time, so a test acts, lets time run, and then compares the
 * words and the calls.
 */
#include "services/SdkPlugin.h"

#include <nlohmann/json.hpp>

#include "core/EventManager.h"
#include "core/UserData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "data/tables/ShopTables.h"
#include "engine/program/Http.h"
#include "engine/program/Preferences.h"
#include "engine/program/Settings.h"
#include "platform/Analytics.h"
#include "platform/LocalNotifications.h"
#include "platform/RewardedVideo.h"
#include "services/CoinAdjust.h"
#include "services/FbShareUtils.h"
#include "services/IronSourceBridge.h"
#include "services/NotificationManager.h"
#include "services/SdkUtils.h"
#include "tests/OneAnswerServer.h"
#include "tests/UiWorld.h"
#include "ui/boxes/ToastManager.h"

namespace VX {
namespace {

// Adds one word with a trailing blank for each event, so a single comparison checks which events
// came, how often and in what order: "logout bind " is a logout followed by a binding.
struct Listener : engine::Object {
    Listener() {
        EventManager::Listen(EventIds::Event_SDK_LoginResult, engine::Call<&Listener::Login>(*this));
        EventManager::Listen(EventIds::Event_SDK_LogoutResult, engine::Call<&Listener::Logout>(*this));
        EventManager::Listen(EventIds::Event_Binding, engine::Call<&Listener::Bind>(*this));
        EventManager::Listen(EventIds::SDK_Share_Result, engine::Call<&Listener::Share>(*this));
        EventManager::Listen(EventIds::Player_LevelUp, engine::Call<&Listener::LevelUp>(*this));
    }
    void Login(const bool& done) { told += done ? "login " : "no login "; }
    void Logout() { told += "logout "; }
    void Bind() { told += "bind "; }
    void Share(const bool& done) { told += done ? "shared " : "not shared "; }
    void LevelUp() { told += "level "; }
    std::string told;
};

// The listener is a member and so is built before the constructor's body, which means it is
// already subscribed when that body starts the SDK.
class SdkPluginTest : public UiWorld {
protected:
    // The configuration and the payment outcome are set before the plugin starts. Half a second
    // then lets the start finish, and clearing the calls leaves a test with only those it causes
    // itself.
    SdkPluginTest() {
        Global::Reset();
        CfgData::GameConfig.UseSdk = true;
        engine::Settings::Set("accountSdk", {{"pay", "cancelled"}});
        canvas->AddChild("Sdk").Add<SdkPlugin>();
        SdkPlugin::InitHavix();
        ToastManager::Preload();
        Run(0.5);
        platform::AccountSdk::calls.clear();
    }
    // Late answers need the "Sdk" node and the listener, so time runs while both still exist.
    // GameConfig is shared by all tests and has to go back to its defaults.
    ~SdkPluginTest() override {
        Run(0.5);  // answers on their way
        CfgData::GameConfig = {};
    }

    static void Set(const char* setting, const std::string& value) { engine::Settings::Set(setting, value); }
    // Takes the words as well as reading them, so each call reports only what came since the last
    // one. A test that must not let time pass reads listener.told directly, which also leaves the
    // words in place.
    std::string Told() {
        Run(0.5);
        return std::exchange(listener.told, "");
    }
    // Empties the shared record while reading it and gives one line for each call. No time runs
    // here, so a call has to have been made already to show up.
    static std::string Calls() {
        std::string all;
        for (auto& call : std::exchange(platform::AccountSdk::calls, {})) all += call + "\n";
        return all;
    }
    Listener listener;
};

TEST_F(SdkPluginTest, ALoginFillsTheAccountAndIsRemembered) {
    EXPECT_TRUE(Global::IsSdkInitFinish);
    SdkPlugin::HavixLogin(SDKLoginType::Guest, 0);
    EXPECT_EQ(Told(), "login ");
    // Guest goes out as "visitor", and the same word is what autoLoginType remembers further down.
    EXPECT_EQ(Calls(), "HavixLogin(Sdk, {\"loginType\":\"visitor\",\"autoLogin\":0})\n");
    EXPECT_TRUE(Global::platformData->IsSdkLoginSuccess);
    EXPECT_FALSE(Global::platformData->IsBinding);
    EXPECT_EQ(UserData::GetValueStr("autoLoginType", ""), "visitor");

    SdkPlugin::HavixBindAccount(SDKLoginType::Facebook);
    // A binding first tells of a logout, so whoever listens for both must expect them in this
    // order.
    EXPECT_EQ(Told(), "logout bind ");
    EXPECT_TRUE(Global::platformData->IsBinding);

    SdkPlugin::HavixLogout();
    // Read without running any time: the event has to be sent inside HavixLogout itself.
    EXPECT_EQ(listener.told, "logout ");  // at once
    EXPECT_EQ(UserData::GetValueStr("autoLoginType", ""), "none");
}

TEST_F(SdkPluginTest, AnAnswerWithoutACodeIsALoginAndOneWithAnotherIsNone) {
    auto& sdk = *canvas->Find("Sdk");
    sdk.Send("onLoginFinish", R"({"userId": "7"})");
    EXPECT_EQ(listener.told, "login ");
    // The first "login " has not been taken yet, so any further word would show below. Code 0
    // therefore tells nothing, neither "login " nor "no login ", although its userId is stored.
    // The text that isn't JSON adds no "bind " either.
    sdk.Send("onLoginFinish", R"({"code": 0, "userId": "8"})");
    sdk.Send("onBindAccountFinish", "no JSON");
    EXPECT_EQ(Told(), "login ");
    EXPECT_EQ(Global::platformData->PlatformUserId, "8");
    // A binding is told even with code 5, while code 0 of a share decides which word is told.
    sdk.Send("onBindAccountFinish", R"({"code": 5})");
    EXPECT_EQ(Told(), "bind ");
    sdk.Send("onShareFinish", R"({"code": 0})");
    EXPECT_EQ(Told(), "not shared ");
}

// The calls are compared as text, so the order of the fields counts, and so does their kind:
// roleId is a bare number, roleLevel a quoted one. The id comes from UserId here, whereas payments
// use PlayerId.
TEST_F(SdkPluginTest, ThePlayerIsToldInTheOrderOfTheService) {
    Global::playerData->UserId = 42;
    SdkPlugin::HavixCreateRole();
    SdkPlugin::HavixEnterGame();
    // Only the second piece passes through fmt::format, because the opening brace of the first
    // would be read as a placeholder.
    const std::string begin = R"({"userId":"","channelUserId":"","roleId":42,"roleName":"","roleLevel":"0",)" +
                              fmt::format(R"("serverId":"{}","serverName":"1",)", CfgData::GatewayId);
    EXPECT_EQ(Calls(), "HavixCreateRole(" + begin + R"("createRoleTime":"0","roleCareer":"0"})" + ")\nHavixEnterGame(" +
                           begin +
                           R"("vipLevel":"0","roleUnion":"0","roleBalance":"0","createRoleTime":"0","roleCareer":"0",)"
                           R"("roleGender":"0","roleFaction":"0"})" +
                           ")\n");
}

// Goes through the conditions one by one: a guest while guest purchases are closed gets a toast
// and no payment, a bound account pays, and without UseSdk nobody does.
TEST_F(SdkPluginTest, OnlyWhoMayPayPays) {
    Global::playerData->PlayerId = 42;
    const auto pay = [] { SdkPlugin::HavixPay("4.99", "401", "Coins", "coins_5"); };
    Global::isGuestPurchaseOpen = false;
    pay();
    EXPECT_EQ(Calls(), "");
    Run(0.6);
    EXPECT_TRUE(Shown(CfgData::GetText("youke_goumai").c_str()));
    Global::platformData->IsBinding = true;
    pay();
    Global::isGuestPurchaseOpen = true;
    // The third argument is "401,42": the shop id and PlayerId, joined by a comma without a blank.
    // The orders told to the server begin the same way.
    EXPECT_EQ(Calls(), "HavixPay(Sdk, 4.99, 401,42, Coins, coins_5, {})\n");
    // The test sends this answer itself. Code 2 makes the plugin ask for the state of the order.
    canvas->Find("Sdk")->Send("onPayFinish", R"({"code": 2})");
    EXPECT_EQ(Calls(), "HavixCheckOrder(Sdk)\n");
    CfgData::GameConfig.UseSdk = false;
    // The account is bound and guest purchases are open, so only UseSdk can hold this payment
    // back.
    pay();
    EXPECT_EQ(Calls(), "");
}

TEST_F(SdkPluginTest, NoTokenReachesTheLog) {
    std::string log;
    engine::Log::sink = [&](auto, const std::string& line) { log += line; };
    auto& sdk = *canvas->Find("Sdk");
    // The four answers are a complete one, one cut off in the middle, an array where an object is
    // expected, and one with a code and a userId of the wrong type.
    for (const char* answer :
         {R"({"token": "secret", "userId": "secret", "channelUserId": "secret"})", R"({"token": "secret)",
          R"(["secret"])", R"({"code": 1, "token": "secret", "userId": 7})"}) {
        sdk.Send("onLoginFinish", answer);
        sdk.Send("onBindAccountFinish", answer);
    }
    // Shows that the log was caught at all; with an empty one the next check would pass without
    // proving anything.
    EXPECT_NE(log.find("onLoginFinish --> "), log.npos);
    EXPECT_EQ(log.find("secret"), log.npos) << log;
}

TEST_F(SdkPluginTest, AnOrderReachesTheServerWhenItIsPaid) {
    Global::playerData->PlayerId = 42;
    for (const char* outcome : {"done", "late"}) {
        engine::Settings::Set("accountSdk", {{"pay", outcome}});
        // Each round needs a server of its own, as it answers just one question. It must exist
        // before the setting, which takes its address.
        OneAnswerServer server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        Set("paidOrders", server.Address() + "/paid");
        SdkPlugin::HavixPay("4.99", "401", "Coins", "coins_5");
        Run(0.5);  // a late one is found by the check that follows
        server.Join();
        EXPECT_TRUE(server.question.starts_with("POST /paid ")) << server.question;
        // The blank line ends the HTTP headers, so the order has to stand at the very start of the
        // body.
        EXPECT_NE(server.question.find("\r\n\r\n401,42,"), std::string::npos) << server.question;
    }
}

TEST_F(SdkPluginTest, AnOrderIsToldUntilTheServerHasAnswered) {
    using engine::Http;
    engine::Settings::Set("accountSdk", {{"pay", "done"}});
    Set("paidOrders", "nowhere");
    SdkPlugin::HavixPay("4.99", "401", "Coins", "coins_5");
    // Read before any time has run, so HavixPay itself must have stored the order.
    const auto kept = engine::Preferences::Get<std::string>("shopOrders", "");  // which outlives the game
    std::string told;
    Http::ask = [&](auto&, auto&, const std::string& order) {
        told += order + " ";
        return Http::Answer{200, ""};
    };
    // Three checks may tell the order only once. A second telling would make the text longer than
    // what was kept, and the comparison would fail.
    for (int check = 0; check < 3; ++check) SdkPlugin::HavixCheckOrder();
    // The function refers to a local string, so it must not stay behind in the static member when
    // the test ends.
    Http::ask = nullptr;
    EXPECT_TRUE(told.starts_with("401,")) << told;
    EXPECT_EQ(told, kept);
}

TEST_F(SdkPluginTest, ThePhoneAsksBeforeItTakesMoney) {
    engine::Settings::Set("accountSdk", {{"pay", "ask"}});
    std::string log;
    engine::Log::sink = [&](auto, const std::string& line) { log += line; };
    const auto answer = [&log](const char* button) {
        // The price handed over is "0", yet the dialog shows $ 0.99, so what the player sees
        // doesn't come from this argument.
        SdkPlugin::HavixPay("0", "401", "Diamonds", "coin_401");
        Run(1);
        EXPECT_TRUE(Shown("Diamonds") && Shown("$ 0.99"));
        EXPECT_EQ(log.find("onPayFinish"), log.npos) << "nobody has answered yet";
        Press(button);
        Run(0.5);
        EXPECT_FALSE(Shown("$ 0.99"));
        // Empties the log for the second round, where the first onPayFinish would otherwise count
        // as an answer given too early.
        return std::exchange(log, "");
    };
    EXPECT_NE(answer("Cancel").find(R"(onPayFinish: {"code":-1})"), log.npos);
    EXPECT_NE(answer("Buy").find(R"(onPayFinish: {"code":1})"), log.npos);
}

TEST_F(SdkPluginTest, SharedLinksNameThePlayer) {
    Global::playerData->PlayerId = 42;
    FbShareUtils::ShareWithKey("fb_attack");
    FbShareUtils::ShareWithKey("no such key");
    // One call for two shares: the unknown key adds none. The link carries PlayerId as its label.
    EXPECT_EQ(Calls(),
              "HavixFacebookShare(Sdk, {\"shareType\":1,\"shareTitle\":\"\",\"shareContent\":\"\",\"imageUrl\":\"\","
              "\"linkUrl\":\"https://share.example/attack_en.html?label=42\"})\n");
    EXPECT_EQ(Told(), "shared ");

    FbShareUtils::InviteFriends("fb_share_friend_link");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("phone_invite_text").c_str()));
    Press("OK");
    EXPECT_FALSE(Shown(CfgData::GetText("phone_invite_text").c_str()));
    EXPECT_EQ(Told(), "") << "nobody knows who was invited";
}

TEST_F(SdkPluginTest, AWatchedVideoEarnsOnce) {
    int earned = 0;
    const engine::Callback<> earn(*canvas, [&] { ++earned; });
    IronSourceBridge::Instance().ShowRewardedVideo(earn);
    Run(2);
    EXPECT_EQ(earned, 1);
    // None of these outcomes may call back, so the count stays at the one video that was watched.
    for (const char* outcome : {"closed", "failed", "none"}) {
        Set("rewardedVideo", outcome);
        IronSourceBridge::Instance().ShowRewardedVideo(earn);
        Run(2);
    }
    Set("rewardedVideo", "watched");
    EXPECT_EQ(earned, 1);
}

TEST_F(SdkPluginTest, AdsStartOnlyInBuildsWithThem) {
    using platform::RewardedVideo;
    RewardedVideo::calls.clear();
    SdkUtils::InitIronSources(*canvas);
    Run(0.1);
    EXPECT_TRUE(RewardedVideo::calls.empty());
    CfgData::GameConfig.SdkType = SdkType::VXSDK_EN;
    // The second start must leave no trace: the list below is compared whole and holds "start"
    // once.
    SdkUtils::InitIronSources(*canvas);
    SdkUtils::InitIronSources(*canvas);
    Run(0.1);
    engine::Application::SetPause(true);
    engine::Application::SetPause(false);
    EXPECT_EQ(RewardedVideo::calls, (std::vector<std::string>{"validate", "debug off", "start", "pause", "resume"}));
}

TEST_F(SdkPluginTest, AnInstallByASharedLinkNamesTheInviter) {
    Set("invitedBy", "77");
    SdkUtils::InitAdjust();
    Run(0.5);
    EXPECT_EQ(Global::ShaderId, "") << "the build has no analytics";
    CfgData::GameConfig.UseAdjust = true;
    SdkUtils::InitAdjust();
    Run(0.5);
    // Takes the id out of the global while checking it, so that it doesn't stay there after the
    // test.
    EXPECT_EQ(std::exchange(Global::ShaderId, ""), "77");
    Set("invitedBy", "");
}

TEST_F(SdkPluginTest, AnalyticsHearOfLevelsAndRevenue) {
    using platform::Analytics;
    Analytics::events.clear();
    pb::Civilization village;
    village.set_level(2);
    village.add_bulidings()->set_level(2);
    village.add_bulidings()->set_level(1);
    CoinAdjust::TrackLevel(&village);
    // The village is at level 2 but one building is still at 1, so no level-up is told. It comes
    // once both buildings have reached 2, and the null that follows adds no second one.
    EXPECT_EQ(Told(), "");
    village.mutable_bulidings(1)->set_level(2);
    CoinAdjust::TrackLevel(&village);
    CoinAdjust::TrackLevel(nullptr);
    EXPECT_EQ(Told(), "level ");

    const auto& offers = CfgData::CfgShop->items();
    const auto sold = std::ranges::find(offers, 3, &CfgShopItem::costType);
    const auto swapped = std::ranges::find_if(offers, [](auto& offer) { return offer.costType() != 3; });
    Analytics::events.clear();
    CoinAdjust::TrackRevenue(sold->id());
    CoinAdjust::TrackRevenue(swapped->id());
    // Only the offer with costType 3 counts as revenue. Its price is in hundredths: 499 would be
    // reported as 4.99 USD.
    EXPECT_EQ(Analytics::events,
              (std::vector<Analytics::Event>{{CoinAdjust::GetToken("revenue_total"), sold->price() * 0.01, "USD"}}));
}

TEST_F(SdkPluginTest, RemindersComeAtTheirHour) {
    using platform::LocalNotifications;
    const auto at = [](int hour, int minute, int second) {
        constexpr int64_t kDay = 20'000 * 86'400'000LL;
        const auto setClock = [](int64_t utcMs) {
            // The clock is this start plus the time already run, so that time is taken off: after
            // 2.5 s the start lies 2500 ms before the wanted moment.
            engine::Time::startUtcMs = utcMs - int64_t(engine::Time::real * 1000);
        };
        setClock(kDay);  // when it may be summer time, unlike today
        // Turns local time into UTC with the offset of that very day, which is why the clock was
        // moved there first. With an offset of 120 minutes, 10:30:15 becomes 08:30:15 UTC.
        setClock(kDay - engine::Time::UtcOffsetMinutes() * 60'000 + ((hour * 60 + minute) * 60 + second) * 1000);
        NotificationManager::Instance().StartRegisterNotification();
        std::vector<int64_t> delays;
        for (auto& reminder : LocalNotifications::scheduled) delays.push_back(reminder.delayMs);
        return delays;
    };
    // The reminders are due at 12:00 and 19:00. From 10:30:15 it is 1 h 29 min 45 s, or 5,385 s,
    // to the first and seven hours more to the second. At 12:00:00 sharp only the second is left,
    // which also shows that each registration replaces the one before.
    EXPECT_EQ(at(10, 30, 15), (std::vector<int64_t>{5'385'000, 30'585'000}));
    EXPECT_EQ(at(12, 0, 0), (std::vector<int64_t>{25'200'000}));
    EXPECT_EQ(at(19, 0, 1), (std::vector<int64_t>{}));
}

}  // namespace
}  // namespace VX
