#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "game/main/ActivityManager.h"
#include "game/main/IActivityBar.h"
#include "tests/ApiTest.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

// Stands for both bars, which fill for a second.
class WatchedBar : public engine::Component, public IActivityBar {
public:
    using Component::Component;
    void InitView() override {}
    engine::Routine DoActivityProgress(bool isAnim) override {
        // A plus marks a bar that was asked to animate, which tells a show after new points from
        // the one on opening the page.
        Told::Add(node.name + (isAnim ? "+" : ""));
        co_await engine::Seconds(1);
    }
};
COMPONENT(WatchedBar);

// Despite its name leftSecond holds milliseconds: 3661000 is 1 hour, 1 minute and 1 second. In
// kLeagueToClaim the step is full and its state is 1, so there is an award to fetch.
constexpr const char *kTreasure = "activities { id: 5 leftSecond: 3661000 } ", *kLeague = "activities { id: 2 } ",
                     *kLeagueToClaim = "activities { id: 2 items { id: 201 value: 9 maxValue: 9 state: 1 } } ";

class ActivitiesTest : public ApiTest {
protected:
    ActivitiesTest() {
        std::string village = "id: 1 spin: 50 ";
        // The field name must be spelled as in the message definition, or the text won't parse.
        // Doubled braces are fmt's way of writing a single one.
        for (int i = 1; i <= 5; ++i) village += fmt::format("bulidings {{ id: {} level: 9 }} ", i);
        Global::playerData->UpdateSelfCivilizationData(Message<pb::Civilization>(village));
        Global::playerData->NoShowGuide = true;
    }
    // The page needs a moment to send its query before it can be answered, and another to build
    // what the answer brings.
    void OpenPage(const std::string& activities) {
        page = &Make(R"({"@use": "MysteryMachineWindow"})", "slots");
        Run(0.1);
        AnswerActivities(activities);
        Run(0.1);
    }
    void AnswerActivities(const std::string& activities) {
        // Fails unless the game has asked since the last look, so an answer can't be given to a
        // question that wasn't put.
        EXPECT_NE(TakeSent().find("CTS_QUERY_PLAYER_ACTIVITY sceneId: 1"), std::string::npos);
        Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 1 playerActivity { " + activities + "}");
    }
    // Auto-spin wins a jackpot with these points.
    void WinPoints(const std::string& points) {
        // Holding the button this long starts auto-spin rather than a single spin. The first
        // request is then discarded, so that SpinsAgain finds only a later one.
        Hold("SlotSpinButton", 1.1);
        TakeSent();
        Answer("STC_SPIN_START leftSpin: 40 spinResult { slotId: 7 slotId: 7 slotId: 7 awardType: 7 } " + points);
    }
    bool SpinsAgain() { return SentNames().find("CTS_SPIN_START") != std::string::npos; }
    std::string Icons() const {
        std::string names;
        // Lists the icons in the order of the column, which is what the tests compare.
        for (const auto* icon : page->Find("Content_R")->GetAll<engine::Image>())
            if (icon->node.name == "ImgIcon" && icon->sprite) Told::Add(names, icon->sprite->name);
        return names;
    }

    // Tests destroy a page and open another, so this is set anew each time.
    engine::Ref<engine::Node> page;
};

TEST_F(ActivitiesTest, EachHasAnIconThatLeadsToIt) {
    Watch({"AccumulationActivityPopup1", "AccumulationActivityPopup4"});
    OpenPage(std::string(kTreasure) +
             "activities { id: 9 leftSecond: 9000 } activities { id: 8 } activities { id: 999 } " + kLeague);
    // The order isn't that of the reply, which was 5, 9, 8, 999, 2. The unknown 999 gets no icon.
    EXPECT_EQ(Icons(), "act_league act_treasure act_sale act_cards");
    EXPECT_TRUE(Shown("01:01:01")) << engine::Screen::Outline();
    Global::playerData->Update();
    Run(2);
    Global::playerData->Update();  // drops those that have ended
    Run(1);
    // Two seconds passed between the updates, so 3661 s have become 3659 and 9 s have become 7.
    EXPECT_TRUE(Shown("01:00:59") && Shown("00:00:07") && !Shown("00:00:00")) << engine::Screen::Outline();
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_ACTIVITY sceneId: 4");
    TakeTold();

    Press("ActivityIconItem#1");
    EXPECT_EQ(TakeSent(), "CTS_RANK_ACT_TEAM sceneId: 3 (masked)");
    // The request gets no reply here, so the waiting mask is closed by hand before the next press.
    MaskManager::CloseNetWaiting();
    Press("ActivityIconItem#4");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "");
    Press("ActivityIconItem#3");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "AccumulationActivityPopup4");
    // The popup is handed the activity itself, not just a number.
    EXPECT_EQ(std::any_cast<Record<pb::Activity>>(WatchedPopup::parameter)->id(), 9);
    UIManager::CloseAllPopup();
    Press("ActivityIconItem#2");
    Run(0.1);
    // The minus is the closing of the popup before, recorded since the last look.
    EXPECT_EQ(TakeTold(), "-AccumulationActivityPopup4 AccumulationActivityPopup1");
}

TEST_F(ActivitiesTest, IconsKeepTheirPlaces) {
    const auto column = [this] {
        std::string names;
        for (const auto* icon : page->Find("Content_R")->Children()) Told::Add(names, icon->name);
        return names;
    };
    OpenPage("");
    const std::string buttons = column();
    // A second query is needed, as AnswerActivities insists on one having been sent.
    ActivityManager::Instance()->Ask4ActivityData();
    Run(0.1);
    AnswerActivities(std::string(kTreasure) + kLeague);
    // Icons go above the buttons that the page has anyway. Events that refresh the column must
    // neither double them nor move them below.
    EXPECT_EQ(column(), "ActivityIconItem ActivityIconItem " + buttons);
    EventManager::Broadcast(EventIds::RefreshCarnival);
    EventManager::Broadcast(EventIds::Player_LevelUp);
    EXPECT_EQ(column(), "ActivityIconItem ActivityIconItem " + buttons);
}

TEST_F(ActivitiesTest, TheBarPassesToWhatFollows) {
    // Puts the watched bar in place of the real one under the same name, so that it loads wherever
    // the page wants that bar.
    Offer("AccumulationActItem", R"({"@is": "WatchedBar"})");
    OpenPage(kTreasure);
    Run(2);
    EXPECT_EQ(TakeTold(), "AccumulationActItem");
    const auto shownAfter = [this](const char* activities) {
        ActivityManager::Instance()->Ask4ActivityData();
        Run(0.1);
        AnswerActivities(activities);
        Run(2);
        return TakeTold();
    };
    // The same activity has had its show, so a new reply about it brings none. Number 6 uses the
    // same bar but is another activity, and is shown.
    EXPECT_EQ(shownAfter(kTreasure), "");
    EXPECT_EQ(shownAfter("activities { id: 6 } "), "AccumulationActItem");
    Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 4 playerActivity { activities { id: 6 } }");
    Run(2);
    EXPECT_EQ(TakeTold(), "AccumulationActItem") << "one has ended, and the same may have begun anew";
}

TEST_F(ActivitiesTest, AutoSpinGoesOnOnceAllPointsHaveBeenShown) {
    Offer("AccumulationActItem", R"({"@is": "WatchedBar"})");
    Offer("ScoreRankActProgressBar", R"({"@is": "WatchedBar"})");
    OpenPage(std::string(kTreasure) + kLeague);
    Run(1);
    // Takes away the show on opening, which has no plus, so that only what the points cause is
    // left.
    EXPECT_EQ(TakeTold(), "AccumulationActItem");
    EXPECT_TRUE(SwipeManager::IsActive());

    WinPoints("changedActivities { id: 5 changeScore: 30 } changedActivities { id: 2 changeScore: 77 }");
    ASSERT_TRUE(RunUntil([] { return Shown("+30"); }));
    // Swiping is locked as long as points are being shown.
    EXPECT_FALSE(SwipeManager::IsActive());
    ASSERT_TRUE(RunUntil([] { return Shown("+77"); }));
    // One after the other: when the second points fly, the first bar has been shown and the second
    // hasn't. The next spin has to wait for that one too.
    EXPECT_EQ(TakeTold(), "AccumulationActItem+");
    EXPECT_FALSE(SpinsAgain());
    ASSERT_TRUE(RunUntil([this] { return SpinsAgain(); }));
    EXPECT_EQ(TakeTold(), "ScoreRankActProgressBar+");
}

TEST_F(ActivitiesTest, PointsThatBeginAnActivityFlyToItsBarOnceTheJackpotHasBeenSeen) {
    Offer("AccumulationActItem", R"({"@is": "WatchedBar"})");
    OpenPage("");
    WinPoints("changedActivities { id: 5 changeScore: 30 }");
    ASSERT_TRUE(RunUntil([] { return Shown("Jackpot!"); }));
    Run(1);
    // The page knew no activity 5, so the points made the game ask for it. The answer comes while
    // the jackpot is still on show, and the points have to wait for its end.
    AnswerActivities(kTreasure);
    Run(1);
    EXPECT_FALSE(Shown("+30"));
    ASSERT_TRUE(RunUntil([] { return Shown("+30"); }));
    EXPECT_EQ(TakeTold(), "");
    ASSERT_TRUE(RunUntil([this] { return SpinsAgain(); }));
    EXPECT_EQ(TakeTold(), "AccumulationActItem+");
}

// Whatever is missing, refused or rebuilt meanwhile.
TEST_F(ActivitiesTest, AutoSpinGoesOnWhateverHappens) {
    Offer("ScoreRankActProgressBar", R"({"@is": "WatchedBar"})");
    const std::string begun = "changedActivities { id: 2 changeScore: 77 }";
    const auto nothing = [] {};
    // Each case gives the activities on opening, the points in the spin's reply, what happens two
    // seconds into the jackpot, and the record expected in the end. With any of them another spin
    // must follow, or auto-spin would be stuck.
    const struct {
        std::string before, points;
        std::function<void()> meanwhile;
        std::string shown;
    } cases[] = {
        {"", "", nothing, ""},
        {kTreasure, "changedActivities { id: 5 changeScore: 30 }", nothing, ""},  // whose bar can't be loaded
        {kLeagueToClaim, "", nothing, "ScoreRankActProgressBar+"},
        {"", begun, [this] { AnswerActivities(kLeague); }, "ScoreRankActProgressBar+"},
        {"", begun, [this] { AnswerActivities(""); }, ""},
        {"", begun, [this] { Answer("STC_QUERY_PLAYER_ACTIVITY errorCode: 1"); }, CfgData::GetText("error_code_1")},
        {"", begun, nothing, ""},  // no reply
        {kLeague, begun, [this] { Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 4 playerActivity {}"); }, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.before + each.points);
        OpenPage(each.before);
        WinPoints(each.points);
        ASSERT_TRUE(RunUntil([] { return Shown("Jackpot!"); }));
        Run(2);
        each.meanwhile();
        EXPECT_TRUE(RunUntil([this] { return SpinsAgain(); })) << engine::Screen::Outline();
        EXPECT_EQ(TakeTold(), each.shown);
        // Clears away the page, the locks on swiping and the spin under way, so that the next case
        // starts afresh.
        page->Destroy();
        SwipeManager::ClearAll();
        Answer("STC_SPIN_START");  // to the spin that was begun
    }
}

TEST_F(ActivitiesTest, TheNextPlayerSeesNothingOfTheLast) {
    OpenPage(kTreasure);
    WinPoints("changedActivities { id: 5 changeScore: 30 }");
    ASSERT_TRUE(RunUntil([] { return Shown("+30"); }));
    // The points are still flying and hold the lock on swiping. Logging out must release it and
    // forget the activity, or the next player would find both.
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    page->Destroy();
    Run(0.1);
    EXPECT_TRUE(SwipeManager::IsActive());
    OpenPage(kLeague);
    EXPECT_EQ(Icons(), "act_league");
}

}  // namespace
}  // namespace VX
