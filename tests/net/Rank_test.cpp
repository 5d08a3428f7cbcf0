/*
 * Checks ranking and share requests through rows of request, sent text, reply and told text, then
 * the order in which friends and the player are ranked. Replies fill Global::playerData, where
 * both tests look for the result.
 */
#include "data/events/FriendEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class RankTest : public ApiTest {
protected:
    // Joins the ids without a separator, which is readable as long as they have one digit. The
    // replies name friends 1 to 3; the 7 is the player.
    std::string Ranked(pb::RankType type) {
        std::string ids;
        for (const auto& player : Global::playerData->FriendRankDic[type]) ids += std::to_string(player->playerid());
        return ids;
    }
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(RankTest, RequestsAndTheirReplies) {
    Hear(EventIds::RefreshRank);
    Watch({"RankBranchFriendPopup"});
    const auto query = [] { NetProxy::ReqQueryRank(pb::RANK_CUP, 2, true); };
    const std::string sent = "CTS_QUERY_RANK rankType: RANK_CUP sceneId: 2 globalRank: true (masked)";
    // What happens depends on the sceneId of the reply, not on the 2 that was asked for: 1 opens
    // the popup, 2 tells 120000. Without rankInfos nothing is told.
    Play({
        {query, sent, "STC_QUERY_RANK sceneId: 1 rankInfos {}", "RankBranchFriendPopup"},
        {query, sent, "STC_QUERY_RANK sceneId: 2 rankInfos {}", "120000"},
        {query, sent, "STC_QUERY_RANK sceneId: 2", ""},
        {query, sent, "STC_QUERY_RANK sceneId: 1 errorCode: 1", failed},
        {[] { NetProxy::ReqShader(8); }, "CTS_ADJUST_SHARE shardFromPlayerId: 8", "STC_ADJUST_SHARE", ""},
        {{}, "", "STC_ADJUST_SHARE errorCode: 1", failed},
        {{}, "", "STC_ADJUST_SHARE_NOTIFY adjustShare { shardCount: 2 }", ""},
        {{}, "", "STC_ADJUST_SHARE_NOTIFY", ""},
    });
    // The last notice had no adjustShare and left the 2 in place.
    EXPECT_EQ(Global::playerData->AdjustShare->shardcount(), 2);
}

TEST_F(RankTest, FriendsAreRankedWithThePlayer) {
    Hear(EventIds::ReFreshFriendsRank);
    // Puts the player level with friend 1, who also has 5 cups; the cup ranking then lists the
    // friend first.
    Global::playerData->UpdateCup(5);
    Play({{&NetProxy::ReqFriendRank, "CTS_RANK_FRIEND_DATA",
           "STC_RANK_FRIEND_DATA playerFriend { friends { info { playerId: 1 level: 2 power: 3 cup: 5 } } friends {}"
           " friends { info { playerId: 2 level: 2 power: 4 star: 1 } }"
           " friends { info { playerId: 3 level: 9 power: 3 cup: 9 star: 1 } } }",
           "50002"}});
    // Friends 1 and 2 both have level 2, and 2 comes first despite being listed later. The friend
    // without info is left out.
    EXPECT_EQ(Ranked(pb::RANK_LEVEL), "3217");
    EXPECT_EQ(Ranked(pb::RANK_POWER), "2137") << "equal ones keep their order";
    EXPECT_EQ(Ranked(pb::RANK_CUP), "3172");
    EXPECT_EQ(Ranked(pb::RANK_STAR), "2317");
    Play({{{}, "", "STC_RANK_FRIEND_DATA errorCode: 1", failed}});
    // A refusal empties the rankings instead of keeping old ones.
    EXPECT_TRUE(Global::playerData->FriendRankDic.empty());
}

}  // namespace
}  // namespace VX
