/*
 * Plays the union requests of NetProxy and the notifications that come unasked, and checks the
 * sent text, the events and popups told, and the union state in the global player data. The tests
 * follow finding and joining a union, changes to the own one and the ways out of it, messages and
 * donations, and gifts. State carries over from row to row and from table to table within a test,
 * so the order of rows matters. Where a check is needed between two replies, the table is split
 * there.
 */
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class UnionTest : public ApiTest {
protected:
    UnionTest() {
        Hear(EventIds::UpDateUnion, EventIds::UnionMsgUpdate, EventIds::UnionMsgClear, EventIds::UnionMsgRemove,
             EventIds::UnionRedDotUpdaste, EventIds::Event_TopResBar_Update_Diamond, EventIds::ForceUpdateInfo);
        Watch({"UnionOtherPopup", "CreateUnionPopup", "ApplicationUnionPopup", "UnionPlayerInfoPopup"});
    }
    // Puts the player into union 1 with message 4 in its feed, by a reply alone and without a
    // request. What the reply tells is dropped, so that the next check starts clean.
    void Join() {
        Answer("STC_GUILD_SELF guild { id: 1 messages { msgId: 4 } }");
        TakeTold();
    }
    // Strings the message ids together in the order the container yields them, so one comparison
    // covers both content and order. The ids in these tests have one digit, which keeps the result
    // readable.
    std::string Feed() const {
        std::string ids;
        for (const auto& [id, message] : player.UnionMessages) ids += std::to_string(id);
        return ids;
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(UnionTest, UnionsAreFoundAndJoined) {
    const auto create = [] { NetProxy::ReqCreateUnion("Reds", "Hi", "icon1", 3); };
    const auto edit = [] { NetProxy::ReqEditUnion("Blues", "", "icon2", 4); };
    const auto join = [] { NetProxy::ReqApplicationJoinUnion(5); };
    const std::string creates = "CTS_GUILD_CREATE guildName: \"Reds\" notice: \"Hi\" icon: \"icon1\" limitLevel: 3";
    // Opened first, because a successful create or join is expected to close its popup.
    for (const char* popup : {"CreateUnionPopup", "ApplicationUnionPopup"}) UIManager::ShowPopup(popup, {}, {});
    TakeTold();
    // The same list request behaves differently by scene: 0 is left out of the sent text and does
    // not mask, while 2 masks and opens UnionOtherPopup if unions came. An empty list for scene 2
    // tells 200000 instead. A join reply whose guild has no count tells nothing; with count: 1 it
    // tells the new union and closes the popup. The empty notice of the edit is left out of the
    // sent text as well.
    Play({
        {[] { NetProxy::ReqRecommendUnion(0); }, "CTS_GUILD_RECOMMEND_LIST", "STC_GUILD_RECOMMEND_LIST guilds {}",
         "200000"},
        {[] { NetProxy::ReqRecommendUnion(2); }, "CTS_GUILD_RECOMMEND_LIST sceneId: 2 (masked)",
         "STC_GUILD_RECOMMEND_LIST sceneId: 2 guilds {} guilds {}", "UnionOtherPopup"},
        {[] { NetProxy::ReqRecommendUnion(2); }, "CTS_GUILD_RECOMMEND_LIST sceneId: 2 (masked)",
         "STC_GUILD_RECOMMEND_LIST sceneId: 2", "200000"},
        {[] { NetProxy::ReqRecommendUnion(2); }, "CTS_GUILD_RECOMMEND_LIST sceneId: 2 (masked)",
         "STC_GUILD_RECOMMEND_LIST sceneId: 2 errorCode: 1", failed},
        {[] { NetProxy::ReqSearchForUnion("red"); }, "CTS_GUILD_SEARCH searchKey: \"red\" (masked)",
         "STC_GUILD_SEARCH guilds { id: 5 }", "200000"},
        {{}, "", "STC_GUILD_SEARCH", "200000"},
        {join, "CTS_GUILD_JOIN guildId: 5 (masked)", "STC_GUILD_JOIN guild { id: 5 }", ""},
        {join, "CTS_GUILD_JOIN guildId: 5 (masked)", "STC_GUILD_JOIN errorCode: 1 guild { count: 1 }", failed},
        {join, "CTS_GUILD_JOIN guildId: 5 (masked)", "STC_GUILD_JOIN guild { id: 5 count: 1 }",
         "200002 200000 -ApplicationUnionPopup"},
        {create, creates + " (masked)", "STC_GUILD_CREATE errorCode: 1 currentDiamond: 9", failed},
        {create, creates + " (masked)", "STC_GUILD_CREATE guild { id: 6 } currentDiamond: 2",
         "200002 2602 200000 -CreateUnionPopup"},
        {edit, "CTS_GUILD_EDIT guildName: \"Blues\" icon: \"icon2\" limitLevel: 4 (masked)", "STC_GUILD_EDIT", ""},
        {edit, "CTS_GUILD_EDIT guildName: \"Blues\" icon: \"icon2\" limitLevel: 4 (masked)",
         "STC_GUILD_EDIT guild { id: 7 }", "200002 200000"},
    });
    // The last list that had entries stays: the scene 2 reply brought two unions, and the empty
    // and failed replies after it did not clear them. The search result below likewise survives an
    // empty reply.
    EXPECT_EQ(player.RecommendUnionList.Size(), 2);
    EXPECT_EQ(player.SearchForUnionList.Size(), 1);
    EXPECT_EQ(player.JoinUnion->id(), 7);
    EXPECT_EQ(player.Diamond, 2);

    // With the socket closed, a request must send nothing at all. This comes last because the rows
    // above need the connection.
    Net().CloseSocket();
    NetProxy::ReqRecommendUnion(0);
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(UnionTest, TheOwnUnionChanges) {
    const auto refresh = [] { NetProxy::ReqJoinUnion(1); };
    UIManager::ShowPopup("UnionPlayerInfoPopup", {}, {});
    TakeTold();
    // The first three rows run while the player has no union: an edit still tells 200000, but a
    // member who joins tells nothing. Once union 1 is there, the same kinds of notification are
    // applied to it. A refresh with sceneId: 1 tells nothing on success, only its error.
    Play({
        {[] { NetProxy::ReqJoinUnion(0); }, "CTS_GUILD_SELF", "STC_GUILD_SELF", "200000"},
        {{}, "", "STC_GUILD_EDIT_NOTIFY guildName: 'x'", "200000"},
        {{}, "", "STC_GUILD_MEMBER_JOIN_EXIT_NOTITY type: 1 member {}", ""},
        {[] { NetProxy::ReqJoinUnion(0); }, "CTS_GUILD_SELF", "STC_GUILD_SELF guild { id: 1 messages { msgId: 4 } }",
         "200002 200000"},
        {refresh, "CTS_GUILD_SELF sceneId: 1", "STC_GUILD_SELF sceneId: 1 guild { id: 1 star: 2 }", ""},
        {refresh, "CTS_GUILD_SELF sceneId: 1", "STC_GUILD_SELF sceneId: 1 errorCode: 1", failed},
        {{}, "", "STC_GUILD_EDIT_NOTIFY guildName: 'Reds' limitLevel: 3", "200000"},
        {{}, "", "STC_GUILD_MEMBER_JOIN_EXIT_NOTITY type: 1 member { info { playerId: 8 } } guildStar: 5", "200000"},
    });
    // Name and limit come from the edit notification, the member and star 5 from the join
    // notification, which overrides the star 2 of the refresh.
    EXPECT_EQ(player.JoinUnion->ShortDebugString(),
              "id: 1 guildName: \"Reds\" members { info { playerId: 8 } } limitLevel: 3 star: 5");
    // The refresh brought a union without messages, yet the feed keeps message 4.
    EXPECT_EQ(Feed(), "4");
    // A table of its own, because success makes the client send another request by itself. It is
    // taken below, before the next row looks at what was sent.
    Play({
        {[] { NetProxy::unionSetMaster(8); }, "CTS_GUILD_SET_MASTER targetPlayerId: 8 (masked)", "STC_GUILD_SET_MASTER",
         "-UnionPlayerInfoPopup"},
    });
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SELF") << "who leads it now?";
    Play({
        {[] { NetProxy::unionKick(8); }, "CTS_GUILD_KICK targetPlayerId: 8 (masked)", "STC_GUILD_KICK errorCode: 1",
         failed},
        {[] { NetProxy::unionKick(8); }, "CTS_GUILD_KICK targetPlayerId: 8 (masked)", "STC_GUILD_KICK guild { id: 2 }",
         "200002 200000"},
    });
    // The reply to a kick carries the whole union, and that one replaces the union held so far.
    EXPECT_EQ(player.JoinUnion->id(), 2);
    // Split in two so that the union can be seen to survive the failed exit before the successful
    // one removes it.
    Play({{&NetProxy::unionExit, "CTS_GUILD_EXIT (masked)", "STC_GUILD_EXIT errorCode: 1", failed}});
    EXPECT_TRUE(player.HasJoinUnion());
    Play({{&NetProxy::unionExit, "CTS_GUILD_EXIT (masked)", "STC_GUILD_EXIT", "200002 200000"}});
    EXPECT_FALSE(player.HasJoinUnion());
    // The exit left no union, so a new one is needed before the player can be removed from it.
    // That notification must also empty the feed, which holds message 4 again.
    Join();
    Play({{{}, "", "STC_GUILD_KICK_NOTIFY", "200002 200000 " + CfgData::GetText("union_removed_text")}});
    EXPECT_FALSE(player.HasJoinUnion());
    EXPECT_EQ(Feed(), "");
    Join();
    // A refresh that returns no union is the third way to lose it, after leaving and being
    // removed.
    Answer("STC_GUILD_SELF sceneId: 1");
    EXPECT_FALSE(player.HasJoinUnion());
}

TEST_F(UnionTest, MembersTalkAndHelp) {
    Join();
    // Card 2 starts with a count of 3, so that the donation below has something to lower.
    player.Bag = Message<pb::Bag>("cardPackages { cards { id: 1 } cards { id: 2 count: 3 } }");
    const auto spins = [] { NetProxy::ReqDonateSpinUnion(4); };
    const auto card = [] { NetProxy::ReqDonateCardUnion(2, 7); };
    // Spin donations go to message 4, which Join supplied, and are sent without a mask; card
    // donations are masked. A donation that reaches askMaxValue, 2 of 2, tells 200003 before
    // 200001, while 1 of 2 tells only 200001.
    Play({
        {[] { NetProxy::ReqUnionMessage("hi"); }, "CTS_GUILD_SEND_MESSAGE content: \"hi\" (masked)",
         "STC_GUILD_SEND_MESSAGE guildMessage { msgId: 5 }", "200001"},
        {{}, "", "STC_GUILD_SEND_MESSAGE errorCode: 1 guildMessage {}", failed},
        {&NetProxy::ReqAskForSpinOfUnion, "CTS_GUILD_ASK_SPIN (masked)",
         "STC_GUILD_ASK_SPIN guildMessage { msgId: 6 } askGuildSpinCdTime: 60", "200001"},
        {[] { NetProxy::ReqAskForOfCardUnion(2); }, "CTS_GUILD_ASK_CARD cardId: 2 (masked)",
         "STC_GUILD_ASK_CARD guildMessage { msgId: 7 } askGuildCardCdTime: 70", "200001"},
        {spins, "CTS_GUILD_DONATE_SPIN messageId: 4",
         "STC_GUILD_DONATE_SPIN guildMessage { msgId: 4 askValue: 1 askMaxValue: 2 }", "200001"},
        {spins, "CTS_GUILD_DONATE_SPIN messageId: 4",
         "STC_GUILD_DONATE_SPIN guildMessage { msgId: 4 askValue: 2 askMaxValue: 2 }", "200003 200001"},
        {spins, "CTS_GUILD_DONATE_SPIN messageId: 4", "STC_GUILD_DONATE_SPIN errorCode: 1", failed},
        {card, "CTS_GUILD_DONATE_CARD cardId: 2 messageId: 7 (masked)", "STC_GUILD_DONATE_CARD errorCode: 1", failed},
        {card, "CTS_GUILD_DONATE_CARD cardId: 2 messageId: 7 (masked)",
         "STC_GUILD_DONATE_CARD guildMessage { msgId: 7 } card { id: 2 count: 2 }", "200003 200001"},
        {{}, "", "STC_GUILD_MESSAGE_NOTIFY guildMessage { msgId: 8 askState: 2 }", "6007 200001"},
        {{}, "", "STC_GUILD_MESSAGE_NOTIFY guildMessage { msgId: 9 type: 1 askState: 2 }", "200003 6007 200001"},
        {{}, "", "STC_GUILD_MESSAGE_NOTIFY guildMessage { msgId: 3 type: 2 askState: 1 }", "6007 200001"},
    });
    // Messages stand in order of arrival, not of id: 3 came last and stays last. Later replies for
    // 4 and 7 neither move nor repeat them, and the failed send adds no entry.
    EXPECT_EQ(Feed(), "456783");
    // Still the value of the first donation reply; the one that reached 2 of 2 leaves it at 1.
    EXPECT_EQ(player.UnionMessages[4]->askvalue(), 1);
    // Both waiting times are written into the joined union, which is why the test begins with
    // Join.
    EXPECT_EQ(player.JoinUnion->askguildspincdtime(), 60);
    EXPECT_EQ(player.JoinUnion->askguildcardcdtime(), 70);
    EXPECT_EQ(player.currUnionRedCount, 3);
    // Index 1 is card 2; its count went from 3 to the 2 given in the reply.
    EXPECT_EQ(player.Bag->cardpackages(0).cards(1).count(), 2);
}

TEST_F(UnionTest, GiftsOfMembersAreTold) {
    // The sentence about the giver appears only when the notification names one. Without a name
    // just the event for the spins is told.
    Play({
        {{}, "", "STC_GUILD_RECEIVE_SPIN_NOTIFY currentSpin: 70", "1201"},
        {{}, "", "STC_GUILD_RECEIVE_SPIN_NOTIFY currentSpin: 60 playerName: 'Eve'", "1201 Eve gave you spins."},
        {{}, "", "STC_GUILD_RECEIVE_CARD_NOTIFY playerName: 'Eve'", "Eve gave you a card."},
        {{}, "", "STC_GUILD_RECEIVE_CARD_NOTIFY errorCode: 1 playerName: 'Eve'", failed},
    });
    // The second gift reports fewer spins than the first, 60 after 70, so this shows that the
    // number is taken over and neither added nor kept at its highest.
    EXPECT_EQ(player.CivilizationData->spin(), 60);
}

}  // namespace
}  // namespace VX
