/*
 * Checks the friend list, friend requests, gifts of spins and cards, and chats. The fixture starts
 * with players 8 and 9 as friends, and the answers also name players who are not, to show whether
 * an unknown id is ignored, added or merely told. Since the rows of a test share one player, the
 * friend list is mostly compared once at the end, as a single text that shows the effect of every
 * answer before it. Refused answers carry data too, which with one exception must not be stored.
 */
#include "data/events/CardEvents.h"
#include "data/events/FriendEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/SlotEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class FriendsTest : public ApiTest {
protected:
    FriendsTest() {
        Hear(EventIds::FriendsRedDotUpdaste, EventIds::RefreshFriendsList, EventIds::UpdateFriendsSearchContent,
             EventIds::UpdateFriendsRecommendContent, EventIds::Event_Update_FriendState,
             EventIds::Event_Friends_Update_RequestList, EventIds::Event_SpinResume_Notice, EventIds::RefreshSendCard,
             EventIds::RefreshFriendsCardCollect, EventIds::CardsGroupInfoUpdate, EventIds::RefreshFriendMessage);
        player.playerFriends = Message<pb::PlayerFriend>("friends { playerId: 8 } friends { playerId: 9 }");
    }
    // The text has only the fields that are set, in the order of their field numbers, so a
    // comparison also catches an entry or a field too many.
    std::string Friends() const { return player.playerFriends->ShortDebugString(); }

    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(FriendsTest, ListsAndSearch) {
    const auto list = [] { NetProxy::ReqFriendsData(0); };
    const auto search = [] { NetProxy::ReqFriendsSearchData("AB12"); };
    const auto recommend = &NetProxy::ReqFriensRecommend;
    const auto add = [] { NetProxy::ReqFriednsAdd("AB12", 5); };
    Play({
        {search, "CTS_FRIEND_SEARCH playerCode: \"AB12\" (masked)", "STC_FRIEND_SEARCH simpleInfos {}", "6001"},
        {search, "CTS_FRIEND_SEARCH playerCode: \"AB12\" (masked)", "STC_FRIEND_SEARCH errorCode: 1", failed},
        {recommend, "CTS_FRIEND_RECOMMEND", "STC_FRIEND_RECOMMEND simpleInfos { playerId: 5 }", "6002"},
        {recommend, "CTS_FRIEND_RECOMMEND", "STC_FRIEND_RECOMMEND", "6002"},
        {recommend, "CTS_FRIEND_RECOMMEND", "STC_FRIEND_RECOMMEND errorCode: 1", failed},
        {add, "CTS_FRIEND_ADD_REQUEST playerId: 5 playerCode: \"AB12\"",
         "STC_FRIEND_ADD_REQUEST request { info { playerId: 5 friendState: 1 } }", "6015"},
        {add, "CTS_FRIEND_ADD_REQUEST playerId: 5 playerCode: \"AB12\"",
         "STC_FRIEND_ADD_REQUEST errorCode: 1 request { info { playerId: 5 friendState: 2 } }", failed},
        {list, "CTS_FRIEND_DATA (masked)", "STC_FRIEND_DATA errorCode: 1 playerFriend {}", failed},
        {list, "CTS_FRIEND_DATA (masked)", "STC_FRIEND_DATA", "6004 6005 6014"},
    });
    // The entry came with the first recommendation and survived the empty one. The accepted friend
    // request set its state to 1, and the refused one did not make it 2.
    EXPECT_EQ(player.recommendList[0]->friendstate(), 1);
    // An accepted answer without playerFriend tells all three events but keeps both friends.
    EXPECT_EQ(player.playerFriends->friends_size(), 2);
    Answer("STC_FRIEND_DATA playerFriend { friends { playerId: 3 } }");
    // With playerFriend the whole list is replaced, so 8 and 9 are gone.
    EXPECT_EQ(Friends(), "friends { playerId: 3 }");
}

TEST_F(FriendsTest, RequestsToBeFriends) {
    const auto accept = [] { NetProxy::ReqFriednsAgree(5); };
    const auto refuse = [] { NetProxy::ReqFriednsRefuse(6); };
    const auto remove = [] { NetProxy::ReqFriendsDelete(8); };
    // Four requests are stored first and then used up in different ways: 5 is accepted, 6 is
    // refused, 12 becomes a friend by agreeing to a request of this player, and 7 is left over.
    // Accepting and refusing share one message, with type 1 and type 2.
    Play({
        {{}, "", "STC_FRIEND_ADD_RESPONSE request { playerId: 5 }", "6014 6005"},
        {{}, "", "STC_FRIEND_ADD_RESPONSE request { playerId: 6 }", "6014 6005"},
        {{}, "", "STC_FRIEND_ADD_RESPONSE request { playerId: 7 }", "6014 6005"},
        {{}, "", "STC_FRIEND_ADD_RESPONSE request { playerId: 12 }", "6014 6005"},
        {{}, "", "STC_FRIEND_ADD_RESPONSE errorCode: 1 request { playerId: 4 }", failed},
        {accept, "CTS_FRIEND_AGREE playerId: 5 type: 1", "STC_FRIEND_AGREE errorCode: 1 type: 1", failed},
        {accept, "CTS_FRIEND_AGREE playerId: 5 type: 1", "STC_FRIEND_AGREE type: 1 friend { playerId: 5 }",
         "6004 6005 6014"},
        {refuse, "CTS_FRIEND_AGREE playerId: 6 type: 2", "STC_FRIEND_AGREE type: 2 playerId: 6", "6005 6014"},
        {{}, "", "STC_FRIEND_ADD_AGREED errorCode: 1 friend { playerId: 2 }", failed},
        {{}, "", "STC_FRIEND_ADD_AGREED friend { playerId: 3 }", "6004"},
        {{}, "", "STC_FRIEND_ADD_AGREED friend { playerId: 12 }", "6004 6005 6014"},  // who had asked as well
        {remove, "CTS_FRIEND_DELETE playerId: 8", "STC_FRIEND_DELETE errorCode: 1 playerId: 9", failed},
        {remove, "CTS_FRIEND_DELETE playerId: 8", "STC_FRIEND_DELETE playerId: 8", "6004"},
        {[] { NetProxy::ReqFriednsRefuse(-1); }, "CTS_FRIEND_AGREE playerId: -1 type: 2",
         "STC_FRIEND_AGREE type: 2 playerId: -1", "6005 6014"},
    });
    // An answer with playerId -1 does not say which requests are gone, so the client asks for the
    // whole list again.
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_DATA") << "the reply names none of them";
    // New friends are appended in the order of their answers. Player 9 was named only by a refused
    // deletion and stays, and request 7 remains until the new list arrives.
    EXPECT_EQ(Friends(),
              "friends { playerId: 9 } friends { playerId: 5 } friends { playerId: 3 } friends { playerId: 12 } "
              "requests { playerId: 7 }");
}

TEST_F(FriendsTest, GiftsOfSpins) {
    const auto send = [] { NetProxy::ReqFriendsSpinSend(-1); };
    const auto collect = [] { NetProxy::ReqFriendsSpinCollect(8); };
    // Player 5 is no friend here, so gifts that name this player tell their events but add nobody
    // to the list.
    Play({
        {send, "CTS_FRIEND_GIFT_SPIN playerId: -1 (masked)",
         "STC_FRIEND_GIFT_SPIN friends { playerId: 8 giftSend { state: 2 } } friends { playerId: 5 }", "6004 6005"},
        {send, "CTS_FRIEND_GIFT_SPIN playerId: -1 (masked)", "STC_FRIEND_GIFT_SPIN errorCode: 1", failed},
        {{}, "", "STC_FRIEND_RECEIVE_SPIN_GIFT errorCode: 1 friend { playerId: 8 }", failed},
        {{}, "", "STC_FRIEND_RECEIVE_SPIN_GIFT friend { playerId: 5 }", "6004 6005"},
        {{}, "", "STC_FRIEND_RECEIVE_SPIN_GIFT friend { playerId: 9 giftCollect { state: 3 } }", "6004 6005"},
        {collect, "CTS_FRIEND_COLLECT_GIFT playerId: 8 (masked)", "STC_FRIEND_COLLECT_GIFT errorCode: 1 spins: 9",
         failed},
        {collect, "CTS_FRIEND_COLLECT_GIFT playerId: 8 (masked)",
         "STC_FRIEND_COLLECT_GIFT spins: 55 friends { playerId: 8 giftCollect { state: 4 } }",
         "6004 6005 3010 Spins from friends: 5"},
    });
    // For player 8 the first answer brought giftSend and the last only giftCollect. Both are kept,
    // so an answer is merged into the friend and does not replace the entry.
    EXPECT_EQ(Friends(),
              "friends { playerId: 8 giftSend { state: GIFT_SENT } giftCollect { state: GIFT_COLLECTED } } "
              "friends { playerId: 9 giftCollect { state: GIFT_COLLECT } }");
    // The reply gives a total and not an amount to add, and the 9 from the refused answer was
    // ignored.
    EXPECT_EQ(player.CivilizationData->spin(), 55);
}

TEST_F(FriendsTest, GiftsOfCards) {
    const auto send = [] { NetProxy::ReqFriendsCardSend(8, {Message<pb::Card>("id: 201011 count: 1")}); };
    const auto collect = [] { NetProxy::ReqfriendscardCollect(8, 201012); };
    const std::string sent = "CTS_FRIEND_SEND_CARD playerId: 8 cards { id: 201011 count: 1 } (masked)";
    const std::string collected = "CTS_FRIEND_COLLECT_CARD playerId: 8 cardId: 201012 (masked)";
    // The received cards are kept with friend 8 until they are collected; only then does card
    // 201012 reach the player's bag.
    Play({
        {send, sent, "STC_FRIEND_SEND_CARD cardSendCount: 1 bag {}", "160008 " + CfgData::GetText("card_sent_text")},
        {send, sent, "STC_FRIEND_SEND_CARD errorCode: 1 cardSendCount: 4", failed},
        {{}, "", "STC_FRIEND_RECEIVE_CARD errorCode: 1 friend { playerId: 8 }", failed},
        {{},
         "",
         "STC_FRIEND_RECEIVE_CARD friend { playerId: 8 cards { id: 201012 } cards { id: 201013 } }",
         "6006 6005"},
        {collect, collected, "STC_FRIEND_COLLECT_CARD errorCode: 1 friends { playerId: 8 }", failed},
        {collect, collected,
         "STC_FRIEND_COLLECT_CARD friends { playerId: 8 cards { id: 201013 } } cards { id: 201012 count: 1 }",
         "5201 6006 6005"},
    });
    EXPECT_EQ(player.playerFriends->cardsendcount(), 4) << "counts for a refused gift too";
    // Two cards had been received, 201012 and 201013. The list in the reply replaces them, so one
    // is left; appending it would have given three.
    EXPECT_EQ(player.playerFriends->friends(0).cards_size(), 1);
    EXPECT_EQ(player.GetCard(201012)->count(), 1);
    // State 1 marks the group as complete, so collecting from a friend leads to a claim just as a
    // card notification does.
    Answer("STC_FRIEND_COLLECT_CARD changedPackages { id: 1 state: 1 }");
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 1 (masked)") << "a completed group is claimed at once";
}

TEST_F(FriendsTest, Chats) {
    const auto say = [] { NetProxy::ReqFriendChatData(8, "hi"); };
    const auto read = [] { NetProxy::ReqFriendChatState(8); };
    const std::string said = "CTS_FRIEND_CHAT friendId: 8 content: \"hi\" (masked)";
    // Message 1 comes back a second time as a notification and is dropped by its id without an
    // event. A message from player 5, who is no friend, is dropped as well.
    Play({
        {say, said, "STC_FRIEND_CHAT errorCode: 1 friendId: 8 message { messageId: 1 }", failed},
        {say, said, "STC_FRIEND_CHAT friendId: 8 message { messageId: 1 }", "200020"},
        {{}, "", "STC_FRIEND_CHAT_NOTIFY friendId: 8 message { messageId: 1 }", ""},
        {{}, "", "STC_FRIEND_CHAT_NOTIFY friendId: 8 message { messageId: 2 }", "200020 6005"},
        {{}, "", "STC_FRIEND_CHAT_NOTIFY friendId: 5 message { messageId: 3 }", ""},
        {{}, "", "STC_FRIEND_CHAT_NOTIFY errorCode: 1 friendId: 8 message { messageId: 4 }", failed},
    });
    // Messages 1 and 2 are both stored by now, yet only one of them is counted as unread.
    EXPECT_EQ(player.GetCurFriendChatNum(8), 1);
    Play({{read, "CTS_FRIEND_CHAT_READ friendId: 8", "STC_FRIEND_CHAT_READ errorCode: 1 friendId: 8", failed},
          {read, "CTS_FRIEND_CHAT_READ friendId: 8", "STC_FRIEND_CHAT_READ friendId: 5", "6005"}});
    // Neither the refused answer nor the one for player 5 may touch the messages of friend 8, even
    // though the latter tells an event.
    EXPECT_EQ(player.GetCurFriendChatNum(8), 1);
    Answer("STC_FRIEND_CHAT_READ friendId: 8");
    // A single answer marks all stored messages of that friend as read. The dropped messages 3 and
    // 4 are not in the list, and message 1 is there just once.
    EXPECT_EQ(Friends(),
              "friends { playerId: 8 messages { messageId: 1 read: 1 } messages { messageId: 2 read: 1 } } "
              "friends { playerId: 9 }");
}

}  // namespace
}  // namespace VX
