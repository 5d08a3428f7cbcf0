/*
 * Checks the traffic about activities, team ranking, adverts and growth plans, from the NetProxy
 * call to the data, events and popups that follow. Play takes a table of steps: a call, the
 * request it must send, the reply fed back and what is told afterwards; a step without a call only
 * feeds a reply. Event numbers, popup names, error texts and callback notes land in one told text,
 * so their order is checked too. The steps work on the same player data, so later ones build on
 * earlier ones.
 */
#include "data/events/ActivityEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/ShopEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class ActivityTest : public ApiTest {
protected:
    ActivityTest() { Watch({"CommonRewardPopup", "RankActPopup", "RankActClockPopup", "AdsPopup"}); }

    // Any outcome but Fine reads as failed. The name is captured by value, as the callback
    // outlives this call.
    engine::Callback<Outcome> Note(const std::string& name) {
        return {engine::Process(),
                [name](Outcome outcome) { Told::Add(name + (outcome == Outcome::Fine ? " went well" : " failed")); }};
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(ActivityTest, RequestsAndTheirReplies) {
    using enum ActivityClientScene;
    Hear(EventIds::ActivityDataInit, EventIds::ActivityDataUpdate, EventIds::ActivityTimerUpdate,
         EventIds::ActivityScoreRankDataUpdate, EventIds::ActivityRewardPush, EventIds::Event_Update_AdsData,
         EventIds::RefreshAdsRed, EventIds::RefreshBounty);
    // The growth plan steps at the end of the table look for items 2 and 9 in here.
    player.PlayerGift = Message<pb::PlayerGift>("plans { planItems { id: 1 } planItems { id: 2 } } plans {}");
    // The scene in the reply picks the event: 1 gives 4001, 3 gives 4202, 4 gives 4003 and 5 none.
    // An errorCode of 1 is told as a text, but AWARD_COLLECTED passes in silence. The reward popup
    // opens only if the reply carries something to show.
    Play({
        {[] { NetProxy::ReqActivityInfo(ReqInitAllActData); }, "CTS_QUERY_PLAYER_ACTIVITY sceneId: 1",
         "STC_QUERY_PLAYER_ACTIVITY sceneId: 1 playerActivity { activities { id: 5 } }", "4001"},
        {{}, "", "STC_QUERY_PLAYER_ACTIVITY errorCode: 1 sceneId: 1", failed},
        {{}, "", "STC_QUERY_PLAYER_ACTIVITY sceneId: 3 playerActivity { activities { id: 5 } }", "4202"},
        {{}, "", "STC_QUERY_PLAYER_ACTIVITY sceneId: 4 playerActivity { activities { id: 5 } }", "4003"},
        {{}, "", "STC_QUERY_PLAYER_ACTIVITY sceneId: 5 playerActivity { activities { id: 5 } }", ""},
        {[] { NetProxy::ReqActivityReward(51, {engine::Process(), [](Outcome) {}}); },
         "CTS_ACTIVITY_DRAW_AWARD activityItemId: 51", "STC_ACTIVITY_DRAW_AWARD", "4102"},
        {{}, "", "STC_ACTIVITY_DRAW_AWARD errorCode: 1", failed},
        {[] { NetProxy::ReqRankActReward(8); }, "CTS_RANK_ACT_AWARD teamId: 8 sceneId: 3",
         "STC_RANK_ACT_AWARD awards { id: 1 }", "CommonRewardPopup"},
        {{}, "", "STC_RANK_ACT_AWARD errorCode: AWARD_COLLECTED awards {}", ""},
        {{}, "", "STC_RANK_ACT_AWARD errorCode: 1 awards {}", failed},
        {{}, "", "STC_RANK_ACT_AWARD", ""},
        {[] { NetProxy::ReqAdvertisementData(1); }, "CTS_ADVERTISEMENT_DATA sceneId: 1 (masked)",
         "STC_ADVERTISEMENT_DATA sceneId: 1 playerAdvertisement {}", "20101 30002 AdsPopup"},
        {[] { NetProxy::ReqAdvertisementData(2); }, "CTS_ADVERTISEMENT_DATA sceneId: 2 (masked)",
         "STC_ADVERTISEMENT_DATA sceneId: 2", "20101 30002"},
        {[] { NetProxy::ReqAdvertisementReward(11, AdTicketUseType::UseTicket); },
         "CTS_ADVERTISEMENT_AWARD adId: 11 watchType: 2 (masked)", "STC_ADVERTISEMENT_AWARD adId: 99 item { id: 3 }",
         "CommonRewardPopup 20101 30002"},
        {[] { NetProxy::ReqAdvertisementReward(11, AdTicketUseType::WatchAds); },
         "CTS_ADVERTISEMENT_AWARD adId: 11 watchType: 1 (masked)", "STC_ADVERTISEMENT_AWARD errorCode: 1", failed},
        {{}, "", "STC_ADVERTISEMENT_AWARD playerAdvertisement {}", "20101 30002"},
        {[] { NetProxy::ReqGrowthPlanAward(2, 1); }, "CTS_GROWTH_PLAN_AWARD planItemId: 2 awardType: 1 (masked)",
         "STC_GROWTH_PLAN_AWARD planItem { id: 2 extraPlan: 2 }", "CommonRewardPopup 152000"},
        {{}, "", "STC_GROWTH_PLAN_AWARD planItem { id: 9 } items {}", "CommonRewardPopup 152000"},
    });
    // Item 2 was updated in place, while the unknown item 9 was not added.
    EXPECT_EQ(player.PlayerGift->plans(0).planitems(1).extraplan(), 2);
    EXPECT_EQ(player.PlayerGift->plans(0).planitems_size(), 2);
    EXPECT_TRUE(player.mAdsData);
    // Activity 5 came in several replies and is still listed once.
    EXPECT_EQ(player.PlayerActivityList.Size(), 1);
    Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 2");
    EXPECT_EQ(TakeTold(), "4002");
    // A reply for scene 2 without activities empties the list.
    EXPECT_EQ(player.PlayerActivityList.Size(), 0);
}

TEST_F(ActivityTest, TheLastTeamsRewardIsClaimedASecondLater) {
    Answer("STC_QUERY_PLAYER_ACTIVITY playerActivity { lastTeamId: 6 }");
    // The two runs enclose the second: nothing is sent after 0.9 s, and the claim is out by 1.1 s.
    Run(0.9);
    EXPECT_EQ(TakeSent(), "");
    Run(0.2);
    EXPECT_EQ(TakeSent(), "CTS_RANK_ACT_AWARD teamId: 6 sceneId: 3");
}

TEST_F(ActivityTest, TheRankingOpensOnceThePlayerHasEnteredIt) {
    const auto ask = &NetProxy::ReqRankActTeam;
    const std::string sent = "CTS_RANK_ACT_TEAM sceneId: 3 (masked)", reply = "STC_RANK_ACT_TEAM teams {}";
    Play({{ask, sent, reply, ""}});  // it has just ended
    // With a value of 19 the reply opens the clock popup; raised to 20 in the list itself, it
    // opens the ranking.
    player.PlayerActivityList.Add(*Message<pb::Activity>("id: 2 items { value: 19 }"));
    Play({{ask, sent, reply, "RankActClockPopup"}, {ask, sent, "STC_RANK_ACT_TEAM errorCode: 1", failed}});
    player.PlayerActivityList[0]->mutable_items(0)->set_value(20);
    Play({{ask, sent, reply, "RankActPopup"}, {{}, "", "STC_RANK_ACT_TEAM_NOTIFY teams {} teams {}", ""}});
    // The notice replaces the one team of the last reply; adding to it would make three.
    EXPECT_EQ(player.ActRankTeams.Size(), 2);
}

TEST_F(ActivityTest, WhoeverAsksLearnsHowItWent) {
    NetProxy::ReqActivityReward(1, Note("first"));
    // The gap shows that each request has its own time limit: counted from the first, twelve
    // seconds would end within the 11.8 run below.
    Run(5);
    NetProxy::ReqActivityReward(2, Note("second"));
    NetProxy::ReqActivityReward(3, Note("third"));
    // The replies name no request, so they go to the waiting callbacks in the order of asking.
    Answer("STC_ACTIVITY_DRAW_AWARD");
    EXPECT_EQ(TakeTold(), "first went well");
    Answer("STC_ACTIVITY_DRAW_AWARD errorCode: 1");
    EXPECT_EQ(TakeTold(), "second failed " + failed);
    Run(11.8);
    EXPECT_EQ(TakeTold(), "");
    // This completes the twelve seconds after which a request without a reply fails.
    Run(0.2);
    EXPECT_EQ(TakeTold(), "third failed");

    NetProxy::ReqActivityInfo(ActivityClientScene::None, Note("list"));
    Answer("STC_QUERY_PLAYER_ACTIVITY");
    EXPECT_EQ(TakeTold(), "list went well");
}

}  // namespace
}  // namespace VX
