/*
 * Shows the activity bars and popups with made-up player data and replies, and checks what they
 * display, send and wait for. Have fills in the steps of an activity, Bar loads a bar as a node
 * named "bar", and Show runs its routine and returns a handle that tells whether the show goes on.
 * Claiming is a fixed exchange: the bar sends a claim, a reward popup opens on the reply, and only
 * when it is closed are the activities queried again. Step states used here are 0 for unfinished,
 * 1 for claimable and 2 for claimed.
 */
#include "data/events/ShopEvents.h"
#include "engine/widgets/Slider.h"
#include "game/main/IActivityBar.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class ActivityScreensTest : public GameTest {
protected:
    // Steps of an activity, "points/of/state" each.
    void Have(int activity, int firstStep, const std::vector<std::string>& steps) {
        // The time left is in milliseconds, 1:01:01 in all.
        std::string text = fmt::format("id: {} leftSecond: 3661000 score: 30 ", activity);
        for (size_t i = 0; i < steps.size(); ++i) {
            int value = 0, most = 0, state = 0;
            // "4/20/0" gives value 4, most 20 and state 0. Step numbers count up from firstStep
            // and awards from 1000, so the third step is worth 1002 and can be told from the
            // others.
            sscanf(steps[i].c_str(), "%d/%d/%d", &value, &most, &state);
            text += fmt::format("items {{ id: {} value: {} maxValue: {} state: {} awards {{ id: 2 count: {} }} }} ",
                                firstStep + int(i), value, most, state, 1000 + i);
        }
        List<pb::Activity> activities;
        activities.Add(*Message<pb::Activity>(text));
        // Takes the place of earlier activities, so a test may call Have again to move the player
        // on.
        player.InitActivityData(activities);
    }
    // The node's name is what paths such as "bar/Progress" rely on. The bar is found by its
    // interface, whichever class it is.
    IActivityBar* Bar(const char* name) {
        engine::Node& bar = Make(fmt::format(R"({{"@use": "{}"}})", name).c_str(), "bar");
        Run(0.1);
        return bar.Get<IActivityBar>();
    }
    // Adds nothing to Component; it is there because a routine needs a component to run it.
    struct Driver : engine::Component {
        using Component::Component;
    };
    engine::RoutineHandle Show(IActivityBar* bar, bool isAnim) {
        return canvas->Add<Driver>().StartRoutine(bar->DoActivityProgress(isAnim));
    }
    // In the slider's own units, which are points here, not a share from 0 to 1.
    static float Filled(const char* slider) { return engine::Screen::Find(slider)->Get<engine::Slider>()->Value(); }
};

TEST_F(ActivityScreensTest, FullStepsAreClaimedOneAfterTheOther) {
    Watch({"CommonRewardPopup"});
    Have(5, 501, {"10/10/1", "4/20/0"});
    const auto shown = Show(Bar("AccumulationActItem"), true);
    EXPECT_TRUE(Shown("10/10") && Shown("1,000"));
    // The claim waits for the bar to fill: nothing is sent after half a second, and by 1.1 s the
    // bar stands at 10 and has asked for step 501.
    Run(0.5);
    EXPECT_EQ(TakeSent(), "");
    Run(0.6);
    EXPECT_EQ(Filled("bar/Progress"), 10);
    EXPECT_EQ(TakeSent(), "CTS_ACTIVITY_DRAW_AWARD activityItemId: 501");
    Answer("STC_ACTIVITY_DRAW_AWARD activityId: 5 activityItem { id: 501 } awards { id: 2 count: 1000 }");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    // While the reward is on show no query may go out; it follows when the popup is closed.
    EXPECT_EQ(TakeSent(), "");
    UIManager::CloseAllPopup();
    Run(0.1);
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_ACTIVITY sceneId: 2");
    Answer(
        "STC_QUERY_PLAYER_ACTIVITY sceneId: 2 playerActivity { activities { id: 5 "
        "items { id: 501 value: 10 maxValue: 10 state: 2 } items { id: 502 value: 4 maxValue: 20 } } }");
    Run(0.1);
    // The reply has marked step 501 as claimed, so the same routine moves on to the next. That one
    // isn't full, so the show ends once the bar has reached 4.
    EXPECT_TRUE(Shown("4/20") && shown.Running());
    Run(1);
    EXPECT_EQ(Filled("bar/Progress"), 4);
    EXPECT_FALSE(shown.Running());
}

TEST_F(ActivityScreensTest, ARefusedClaimEndsTheShow) {
    Have(5, 501, {"10/10/1"});
    const auto shown = Show(Bar("AccumulationActItem"), false);
    // Without animation the claim goes out at once, before a frame has run.
    EXPECT_EQ(TakeSent(), "CTS_ACTIVITY_DRAW_AWARD activityItemId: 501");
    Answer("STC_ACTIVITY_DRAW_AWARD errorCode: 1");
    Run(0.1);
    // The step still counts as claimable, so going on would only repeat the refused request.
    EXPECT_FALSE(shown.Running());
}

TEST_F(ActivityScreensTest, GiftsStandAtTheEndsOfTheSteps) {
    Watch({"CommonRewardPopup"});
    Have(2, 201, {"100/100/2", "200/200/1", "40/300/0", "0/400/0"});  // the last one belongs to the next section
    IActivityBar* bar = Bar("ScoreRankActProgressBar");
    const auto shown = Show(bar, false);
    Run(0.1);
    const auto gifts = Find("bar/GiftContainer").Children();
    // A section has three steps, so the fourth gets no gift yet.
    ASSERT_EQ(gifts.size(), 3u);
    const engine::Transform& track = Find("bar/Value").transform;
    // Place along the track as a share of its length. Steps are laid end to end, so 100, 200 and
    // 300 points end at 100, 300 and 600 of 600, which makes 1/6, 1/2 and 1.
    const auto place = [&](size_t i) {
        return (gifts[i]->transform.LocalPosition().x - track.LocalPosition().x) / track.Size().x;
    };
    EXPECT_NEAR(place(0), 1.0f / 6, 1e-5);
    EXPECT_NEAR(place(1), 0.5f, 1e-5);
    EXPECT_NEAR(place(2), 1, 1e-5);
    EXPECT_FALSE(gifts[0]->Active());
    // Filled up to the end of the step to be claimed, 100 + 200. The 40 points of the third are
    // left out until then.
    EXPECT_EQ(Filled("bar"), 300);
    EXPECT_EQ(TakeSent(), "CTS_ACTIVITY_DRAW_AWARD activityItemId: 202");

    // The number counts only gifts that can be seen. The first is hidden as claimed, so the second
    // of the rest is the third step, with 300 points and 1,002 coins.
    Press("ScoreRankGiftItem#2");
    Run(0.1);
    EXPECT_EQ(TextOf("TopTipNum"), "300");
    EXPECT_TRUE(Shown("1,002"));
    Press("RewardPreviewNode");

    Answer("STC_ACTIVITY_DRAW_AWARD activityId: 2 activityItem { id: 202 } awards { id: 2 count: 5 }");
    // The gift goes as soon as the claim is granted, without waiting for the popup or the new
    // query.
    EXPECT_FALSE(gifts[1]->Active());
    UIManager::CloseAllPopup();
    Run(0.1);
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_ACTIVITY sceneId: 3");
}

TEST_F(ActivityScreensTest, BesideTheSlotMachineTheNextSectionSlidesIn) {
    Watch({"CommonRewardPopup"});
    Have(2, 201, {"50/50/2", "100/100/2", "140/150/0", "0/200/0", "0/300/0", "0/400/0"});
    IActivityBar* bar = Bar("ScoreRankActProgressBar");
    bar->InitView();
    const auto gifts = [this] { return Find("bar/GiftContainer").ChildCount(); };
    EXPECT_EQ(gifts(), 3);
    // Steps add up along the bar: 50 + 100 + 140 of 300.
    EXPECT_EQ(Filled("bar"), 290);
    // Gifts can be looked at here but not pressed.
    EXPECT_NE(Obstacle("ScoreRankGiftItem"), "");

    // The third step is now full and 5 points have run over into the fourth, which belongs to the
    // next section.
    Have(2, 201, {"50/50/2", "100/100/2", "150/150/1", "5/200/0", "0/300/0", "0/400/0"});
    const auto shown = Show(bar, true);
    Run(0.7);
    EXPECT_EQ(Filled("bar"), 300);
    EXPECT_EQ(TakeSent(), "CTS_ACTIVITY_DRAW_AWARD activityItemId: 203");
    Answer("STC_ACTIVITY_DRAW_AWARD activityId: 2 activityItem { id: 203 } awards { id: 2 count: 5 }");
    Run(0.1);
    UIManager::CloseAllPopup();
    Run(0.1);
    TakeSent();
    // Each use closes the item opened before it. All three steps of the first section thus come
    // back as claimed.
    const std::string claimed = "state: 2 value: 9 maxValue: 9 } ";
    Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 3 playerActivity { activities { id: 2 items { id: 201 " + claimed +
           "items { id: 202 " + claimed + "items { id: 203 " + claimed +
           "items { id: 204 value: 5 maxValue: 200 } items { id: 205 maxValue: 300 } } }");
    const auto place = [this] { return Find("bar").transform.LocalPosition().x; };
    Run(0.65);
    // The old gifts are gone before the bar is back in place, so the two sections aren't mixed.
    EXPECT_EQ(gifts(), 0);
    Run(0.7);
    EXPECT_EQ(place(), IActivityBar::kBarShown);
    Run(1.8);
    // This reply has only two steps after the first three, so the section is shorter than usual.
    // Its bar starts anew and counts just the 5 points gained there.
    EXPECT_EQ(gifts(), 2);
    EXPECT_EQ(Filled("bar"), 5);
    Run(1);
    // The routine ends with the bar out of sight again, and whoever waits for it goes on only
    // then.
    EXPECT_EQ(place(), IActivityBar::kBarHidden);
    EXPECT_FALSE(shown.Running());
}

TEST_F(ActivityScreensTest, TheTeamIsShownWithWhatEachPlaceGives) {
    Have(2, 201, {"60/100/0"});
    player.actRankAwards.Add(
        *Message<pb::ActRankAward>("activityId: 2 ranking: 1 items { id: 23 count: 1 } items { id: 2 count: 50 }"));
    player.actRankAwards.Add(*Message<pb::ActRankAward>("activityId: 2 ranking: 2 items { id: 24 count: 1 }"));
    // The popup opens on this reply without being called for. Members come in no order: the ranks
    // are -1, 4 and 1.
    Answer(
        "STC_RANK_ACT_TEAM teams { activityId: 2 members { playerId: 5 playerName: 'Cy' rank: -1 } "
        "members { playerId: 7 playerName: 'Ada' score: 60 rank: 4 } "
        "members { playerId: 9 playerName: 'Bo' score: 88 rank: 1 } }");
    Run(0.4);
    EXPECT_TRUE(Shown("Bo") && Shown("88") && Shown("0/1"));
    const auto rows = Find("RankActPopup/ScrollView/Viewport/Content").Children();
    ASSERT_EQ(rows.size(), 3u);
    // Rows are sorted by rank, with -1 last. Player 9 leads and has a picture for the rank, while
    // player 7 has a number and the background that marks the row.
    EXPECT_TRUE(rows[0]->Find("ImgRank")->Active() && !rows[0]->Find("ImgItemBg")->Active());
    EXPECT_TRUE(rows[1]->Find("TextMyRank")->Active() && rows[1]->Find("ImgItemBg")->Active());

    Press("RankActPopup/RewardCell");
    Run(0.1);
    EXPECT_EQ(TextOf("BoxTipNum0"), "25");
    EXPECT_EQ(TextOf("BoxTipNum1"), CfgData::GetText("box_cards_common"));
    Press("BoxTipNode");
    // Drops what was sent so far, so that the next check sees only the query for the player
    // pressed, who is the one in the first row.
    TakeSent();
    Press("PlayerInfo");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_INFO playerId: 9");

    Press("HelpBtn");
    EXPECT_EQ(TextOf("HelpTipNum0") + TextOf("HelpTipNum1") + TextOf("HelpTipNum2"), "51020");
}

TEST_F(ActivityScreensTest, WhoeverHasntJoinedSeesWhatItTakes) {
    Have(2, 201, {"6/100/0"});
    // A reply without a team means that the player hasn't joined, and opens another popup.
    Answer("STC_RANK_ACT_TEAM");
    Run(0.4);
    EXPECT_TRUE(Shown("Points needed: 20") && Shown("Ends in 01:01:01"));
    // The activity vanishes while its popup is open. The clock must then show zero, and the button
    // must still close the popup.
    player.InitActivityData({});
    Run(0.1);
    EXPECT_TRUE(Shown("Ends in 00:00:00"));
    Press("Confirm");
    EXPECT_FALSE(IsOpen("RankActClockPopup"));
}

TEST_F(ActivityScreensTest, TheGreatPrizeIsTheLastOne) {
    Have(5, 501, {"10/10/1", "4/20/0"});
    UIManager::ShowPopup("AccumulationActivityPopup2", {}, {});
    Run(0.4);
    // The prize shown is the second step's, 1000 + 1, although the first is the one that can be
    // claimed now.
    EXPECT_TRUE(Shown("1001") && Shown("Ends in 01:01:01") && !Shown("All collected"));
    UIManager::CloseAllPopup();

    // With every step claimed the popup says so instead of looking for a next one.
    Have(5, 501, {"10/10/2", "20/20/2"});
    UIManager::ShowPopup("AccumulationActivityPopup2", {}, {});
    Run(0.4);
    EXPECT_TRUE(Shown("All collected"));
    UIManager::CloseAllPopup();

    // An activity without steps. Its popup is given the activity directly.
    Have(9, 901, {});
    UIManager::ShowPopup("AccumulationActivityPopup4", player.GetActivity(9), {});
    Run(0.4);
    EXPECT_TRUE(Shown("+30%"));
    struct Listener : engine::Object {
        void OnShop(const pb::ShopItemType& type) { Told::Add(pb::ShopItemType_Name(type)); }
    } listener;
    // The button leads to the shop by way of an event that says which part to scroll to, so no
    // shop has to be open here.
    EventManager::Listen(EventIds::SkipShopAndScrollTo, engine::Call<&Listener::OnShop>(listener));
    Press("Confirm");
    EXPECT_EQ(TakeTold(), "SHOP_COIN");
}

}  // namespace
}  // namespace VX
