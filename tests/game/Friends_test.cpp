/*
 * Tests the friends' screens: the panel with gifts, requests for cards, finding and accepting
 * friends, a player's details, sending cards, and the chat. The fixture answers with three
 * friends, Bo, Cy and Di, who differ in presence, gifts and messages, and most tests build on
 * them. Each test opens a screen, presses its buttons, compares the request that was sent, and
 * often answers it to see the rows change. TakeSent and TakeTold also empty what they return, so
 * calls whose result is ignored clear the way for the next check.
 */
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/events/FriendEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/MessagePopups.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/ScrollRect.h"
#include "tests/ApiTest.h"
#include "tests/Finger.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class FriendsTest : public ApiTest {
protected:
    FriendsTest() {
        // Has to come before any row is made, because Enabled judges a button by whether its image
        // has a material.
        Tool::GrayMaterialMaterial();  // loads it
        Run(0.1);
        // Bo was here two hours ago and has neither gifts nor messages. Cy is online and can both
        // be sent a gift and have one collected. Di has been away for 90,000,000 ms, which is 25
        // hours, but has written a message that is not marked as read.
        Answer(
            "STC_FRIEND_DATA playerFriend { maxFriendCount: 50 maxCardSendCount: 3"
            " friends { playerId: 11 info { playerId: 11 playerName: 'Bo' playerCode: 'B1' offlineMs: 7200000 } }"
            " friends { playerId: 12 info { playerId: 12 playerName: 'Cy' online: true } giftSend { state: "
            "GIFT_CAN_SEND }"
            "   giftCollect { state: GIFT_COLLECT } }"
            " friends { playerId: 13 info { playerId: 13 playerName: 'Di' offlineMs: 90000000 }"
            "   messages { playerId: 13 messageId: 1 } } }");
    }

    static std::string Names(const char* list) {  // from the top down
        std::string names;
        // Hidden rows are left out, so an empty string means that no row is in view.
        for (auto* row : engine::Screen::Find(list)->Children())
            if (row->Active()) Told::Add(names, row->Find("NameText")->Get<engine::Text>()->text);
        return names;
    }
    static engine::Node& Row(const char* list, int index, const char* part) {
        // The index starts at 0 and counts hidden rows too, unlike Names. In a press such as
        // "BtnSend#2" the count starts at 1. The list and the part must exist, as both are
        // dereferenced unchecked.
        return *engine::Screen::Find(list)->Children()[size_t(index)]->Find(part);
    }
    static bool Enabled(const char* list, int index, const char* button) {  // isn't grey
        return !Row(list, index, button).Get<engine::Image>()->material;
    }
    PlayerData& player = *Global::playerData;
};

constexpr const char *kPanel = "screen/Content", *kAsks = "FriendsPopup/Content";

TEST_F(FriendsTest, WhoWroteComesFirstThenWhoWasHereLast) {
    Make(R"({"@use": "FriendPanelItem"})");
    Run(0.1);
    // Di leads because of the unread message, despite having been away the longest; then comes Cy,
    // who is online, and then Bo.
    EXPECT_EQ(Names(kPanel), "Di Cy Bo");
    EXPECT_TRUE(Shown("3/50") && Shown("2 h ago") && Shown("Online")) << engine::Screen::Outline();
    EXPECT_TRUE(Row(kPanel, 0, "BtnChat/ImgRedDot").Active());
    EXPECT_FALSE(Row(kPanel, 1, "BtnChat/ImgRedDot").Active());
    // Di has no state for either gift, so both buttons are grey.
    EXPECT_FALSE(Enabled(kPanel, 0, "BtnSend") || Enabled(kPanel, 0, "BtnCollect"));
    EXPECT_TRUE(Enabled(kPanel, 1, "BtnSend") && Enabled(kPanel, 1, "BtnCollect"));

    Press("BtnSend#2");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_GIFT_SPIN playerId: 12 (masked)");
    Answer("STC_FRIEND_GIFT_SPIN friends { playerId: 12 giftSend { state: GIFT_SENT } }");
    EXPECT_FALSE(Enabled(kPanel, 1, "BtnSend"));
    // A playerId of -1 addresses all friends at once. One press sends two requests, one to give
    // and one to collect.
    Press("BtnSendCollect");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_GIFT_SPIN playerId: -1 CTS_FRIEND_COLLECT_GIFT playerId: -1 (masked)");
    // Those requests get no reply in this test, so the waiting mask has to be closed by hand
    // before the next press.
    MaskManager::CloseNetWaiting();

    Watch({"FriendChatPopup"});
    Press("BtnChat");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_CHAT_READ friendId: 13");
    EXPECT_EQ(TakeTold(), "FriendChatPopup");
    UIManager::CloseAllPopup();
    Answer("STC_FRIEND_CHAT_READ friendId: 13");
    EXPECT_FALSE(Row(kPanel, 0, "BtnChat/ImgRedDot").Active());

    // The new friend counts towards the total even though no details came, and can be deleted like
    // the others.
    Answer("STC_FRIEND_ADD_AGREED friend { playerId: 14 }");  // and nothing about who that is
    EXPECT_TRUE(Shown("4/50"));
    for (const int id : {11, 12, 13, 14}) Answer(fmt::format("STC_FRIEND_DELETE playerId: {}", id));
    EXPECT_EQ(Names(kPanel), "");
    EXPECT_TRUE(Shown("0/50") && Shown(CfgData::GetText("haoyou_tips_meiyouhaoyou").c_str()));
    TakeTold();
    // With no friends left, the button gives a hint and doesn't address anybody.
    Press("BtnSendCollect");
    EXPECT_EQ(TakeTold(), CfgData::GetText("haoyou_tips_meiyouhaoyou"));
}

TEST_F(FriendsTest, OpenAsksAreListedAndOnlyASpareCardCanBeGiven) {
    // A card is spare only beyond the first copy: 201011 with two can be given away, 201012 with
    // one cannot.
    player.UpdateBag(
        Message<pb::Bag>("cardPackages { id: 1 cards { id: 201011 count: 2 } cards { id: 201012 count: 1 } }"));
    const auto ask = [this](int friendId, int card, int leftMs, int state) {
        Answer(fmt::format("STC_FRIEND_ASK_CARD_NOTIFY playerId: {} askCard {{ cardId: {} leftMs: {} state: {} }}",
                           friendId, card, leftMs, state));
    };
    ask(11, 201011, 3'600'000, 1);
    ask(12, 201012, 500'000, 1);
    // State 2 marks a request that is already settled, so Di's must not appear in the list.
    ask(13, 201012, 500'000, 2);
    // The player's own request is listed as well, as the last row, under the name Ada.
    player.MyAskCard = Message<pb::AskCard>("cardId: 201013 leftMs: 60000 state: 1");
    UIManager::ShowPopup(PopupConst::FriendsPopup);
    Run(0.1);
    EXPECT_EQ(Names(kAsks), "Bo Cy Ada");
    EXPECT_TRUE(Shown(CfgData::GetText("suoyao_xinxi", "Valley Birds", "Sparrow")) && Shown("01:00:00"))
        << engine::Screen::Outline();
    TakeSent();

    // The rows are tried from the bottom up: the player's own request, then Cy's for a card
    // without a spare copy, then Bo's. The first two only give a hint; the third sends the card.
    Press("BtnAskCard#3");
    EXPECT_EQ(TakeTold(), CfgData::GetText("zengka_chongfu"));
    Press("BtnAskCard#2");
    EXPECT_EQ(TakeTold(), CfgData::GetText("no_card_send_text"));
    EXPECT_EQ(TakeSent(), "");
    Press("BtnAskCard");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_DONATE_CARD playerId: 11 cardId: 201011 (masked)");
    Answer("STC_FRIEND_DONATE_CARD playerId: 11 cardId: 201011");
    EXPECT_EQ(Names(kAsks), "Cy Ada");
    TakeTold();

    // Time left is counted from one Update to the next. After 50 s, Cy's 500 s have become 450, or
    // 00:07:30, and the player's own 60 have become 10. The 1 s and 10 s that follow use those up,
    // so the row goes with the next Update.
    player.Update();
    Run(50);
    player.Update();
    Run(1);
    EXPECT_TRUE(Shown("00:07:30") && Shown("00:00:10")) << engine::Screen::Outline();
    Run(10);
    player.Update();
    Run(1);
    EXPECT_EQ(Names(kAsks), "Cy") << "the player's own has run out";

    player.MyAskCard = Message<pb::AskCard>("cardId: 201013 leftMs: 60000 state: 1");
    // Deleting a friend also takes away that friend's request; only the player's own, set anew
    // above, remains.
    Answer("STC_FRIEND_DELETE playerId: 12");
    EventManager::Broadcast(EventIds::RefreshFriendsList);
    EXPECT_EQ(Names(kAsks), "Ada");
    player.MyAskCard->set_state(2);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    EXPECT_EQ(Names(kAsks), "") << "a friend has given the card";
}

TEST_F(FriendsTest, NewFriendsAreSuggestedFoundByCodeOrAskThemselves) {
    // The first list serves both the suggestions and the requests, depending on the toggle; what a
    // search finds has a list of its own.
    constexpr const char *kList = "FriendsManagePopup/Content", *kFound = "FriendsManagePopup/Content2";
    UIManager::ShowPopup(PopupConst::FriendsManagePopup);
    Run(0.1);
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_RECOMMEND");
    Answer(
        "STC_FRIEND_RECOMMEND simpleInfos { playerId: 21 playerName: 'Ed' playerCode: 'E' }"
        " simpleInfos { playerId: 22 playerName: 'Flo' friendState: 1 } simpleInfos { playerId: 23 playerName: 'Gus' "
        "}");
    EXPECT_EQ(Names(kList), "Ed Flo Gus");
    EXPECT_TRUE(Row(kList, 0, "BtnAdd").Active() && !Row(kList, 1, "BtnAdd").Active());
    // Flo has friendState 1, has been asked already and is passed over. The other two get a
    // request each; Gus has no code, so that field is missing from the text.
    Press("BtnAddAll");
    EXPECT_EQ(TakeSent(), R"(CTS_FRIEND_ADD_REQUEST playerId: 21 playerCode: "E" CTS_FRIEND_ADD_REQUEST playerId: 23)");
    Answer("STC_FRIEND_ADD_REQUEST request { playerId: 21 info { playerId: 21 playerName: 'Ed' friendState: 1 } }");
    EXPECT_FALSE(Row(kList, 0, "BtnAdd").Active());
    EXPECT_EQ(Row(kList, 0, "TextFriendTips").Get<engine::Text>()->text, CfgData::GetText("already_applied"));

    Press("ToggleSearch");
    // With an empty field the button must not send a search.
    Press("BtnSearch");
    EXPECT_EQ(TakeSent(), "");
    Type("InputField", "C");
    Press("BtnSearch");
    EXPECT_EQ(TakeSent(), R"(CTS_FRIEND_SEARCH playerCode: "C" (masked))");
    Answer("STC_FRIEND_SEARCH simpleInfos { playerId: 12 playerName: 'Cy' friendState: 2 }");
    EXPECT_EQ(Names(kFound), "Cy");
    EXPECT_TRUE(Shown(CfgData::GetText("already_friend").c_str()));
    // A reply without players clears what the previous search had found and shows the hint in its
    // place.
    Answer("STC_FRIEND_SEARCH");
    EXPECT_EQ(Names(kFound), "");
    EXPECT_TRUE(Shown(CfgData::GetText("friends_not_found_text").c_str()));

    Press("ToggleApply");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("friends_no_requests_text").c_str()));
    for (const char* asking : {"playerId: 31 info { playerId: 31 playerName: 'Hal' }",
                               "playerId: 32 info { playerId: 32 playerName: 'Ina' }"})
        Answer(fmt::format("STC_FRIEND_ADD_RESPONSE request {{ {} }}", asking));
    EXPECT_EQ(Names(kList), "Hal Ina");
    EXPECT_FALSE(Shown(CfgData::GetText("friends_no_requests_text").c_str()));
    EXPECT_EQ(engine::Screen::Find("ToggleApply/ImgRedDot/Text")->Get<engine::Text>()->text, "2");
    // The first button belongs to Hal. Type 1 accepts and type 2 refuses; below, a playerId of -1
    // refuses all who are still waiting.
    Press("BtnAgree");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_AGREE playerId: 31 type: 1");
    Answer("STC_FRIEND_AGREE type: 1 friend { playerId: 31 info { playerId: 31 } }");
    EXPECT_EQ(Names(kList), "Ina");
    // Three friends from the fixture and Hal make four.
    EXPECT_TRUE(Shown("Friends: 4/50"));
    Press("BtnAllRefuse");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_AGREE playerId: -1 type: 2");

    Press("ToggleRecommend");
    // Going back shows the suggestions as they were received, without asking the server again.
    EXPECT_EQ(Names(kList), "Ed Flo Gus");
    EXPECT_EQ(TakeSent(), "");
}

// Once a row has gone, the next one's button lies beneath the finger.
TEST_F(FriendsTest, WhoeverDeclinesInHasteDeclinesOne) {
    for (const char* asking : {"playerId: 31 info { playerId: 31 playerName: 'Hal' }",
                               "playerId: 32 info { playerId: 32 playerName: 'Ina' }"})
        Answer(fmt::format("STC_FRIEND_ADD_RESPONSE request {{ {} }}", asking));
    UIManager::ShowPopup(PopupConst::FriendsManagePopup);
    Run(0.1);
    Press("ToggleApply");
    Run(0.1);
    Finger::See();
    Run(1);
    TakeSent();
    // The spot is looked up once and used for all three taps: the finger stays where it is while
    // the rows move up beneath it.
    const auto place = engine::Reach().PlaceOn(*engine::Screen::Find("BtnRefuse"));
    ASSERT_TRUE(place);
    Finger::Tap(*place);
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_AGREE playerId: 31 type: 2");
    Answer("STC_FRIEND_AGREE type: 2 playerId: 31");
    EXPECT_EQ(Names("FriendsManagePopup/Content"), "Ina");
    Finger::See();
    // Once Hal's row has gone, Ina's button lies under the finger. A tap 0.15 s later must be
    // ignored; after another 0.6 s it counts again.
    Run(0.15);
    Finger::Tap(*place);
    EXPECT_EQ(TakeSent(), "");
    Run(0.6);
    Finger::Tap(*place);
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_AGREE playerId: 32 type: 2");
}

TEST_F(FriendsTest, OnlyAFriendCanBeGivenCardsAndDeleted) {
    // The reply alone opens the popup. Zoe is not among the friends, so there is nothing to send
    // or to delete.
    Answer("STC_QUERY_PLAYER_INFO player { playerId: 99 playerName: 'Zoe' playerCode: 'Z9' }");
    Run(0.1);
    EXPECT_TRUE(Shown("ID:Z9") && Shown("0 coins/min")) << engine::Screen::Outline();
    EXPECT_FALSE(Find("FriendInfoPopup/BtnSend").Active() || Find("FriendInfoPopup/BtnDelete").Active());
    Press("CloseBtn");

    Answer(
        "STC_QUERY_PLAYER_INFO player { playerId: 11 playerName: 'Bo' civilization { attact: 65 speedCoin: 4 "
        "speedVipCoin: 3 } }");
    Run(0.1);
    // The income shown is the sum of both speeds: 4 + 3 = 7.
    EXPECT_TRUE(Shown("65") && Shown("7 coins/min"));
    EXPECT_EQ(Find("FriendInfoPopup/Background").transform.Size().y, 900);
    Press("BtnDelete");
    // The details give way to a question, and only its BtnOk sends the request to delete.
    Run(0.1);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::FriendInfoPopup));
    EXPECT_TRUE(Shown(CfgData::GetText("friends_delete_text", "Bo")));
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_DELETE playerId: 11");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::FriendsDeletePopup));
}

TEST_F(FriendsTest, AFullListTakesNobody) {
    // The limit is lowered to the three friends there already are, which makes the list full.
    player.playerFriends->set_maxfriendcount(3);
    // Somebody has to be asking, or the buttons to agree would have no request to act on.
    Answer("STC_FRIEND_ADD_RESPONSE request { playerId: 24 info { playerId: 24 playerName: 'Hal' } }");
    UIManager::ShowPopup(PopupConst::FriendsManagePopup);
    Run(0.1);
    Answer("STC_FRIEND_RECOMMEND simpleInfos { playerId: 21 playerName: 'Ed' }");
    TakeSent();
    for (const char* button : {"BtnAdd", "BtnAddAll"}) {
        Press(button);
        EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_204")) << button;
    }
    Press("ToggleApply");
    for (const char* button : {"BtnAgree", "BtnAllAgree"}) {
        Press(button);
        EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_204")) << button;
    }
    // Covers all four buttons of both loops: each gives the hint and none sends anything.
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(FriendsTest, SpareCardsAreGivenToAFriendAsManyAsTheDayAllows) {
    const auto open = [](int64_t playerId) {
        UIManager::ShowPopup(PopupConst::FriendsSendCardGroupPopup, playerId);
        Run(0.1);
    };
    // No bag has been set yet, so there is no card to offer.
    open(11);
    EXPECT_TRUE(Shown(CfgData::GetText("friend_no_cards_text")));
    UIManager::CloseAllPopup();

    player.UpdateBag(Message<pb::Bag>(
        "cardPackages { id: 2 cards { id: 201021 count: 2 } }"
        "cardPackages { id: 1 cards { id: 201011 count: 2 } cards { id: 201012 count: 1 }"
        " cards { id: 201013 count: 5 } cards { id: 201014 count: 2 } cards { id: 201019 count: 3 } }"));
    // One card of the three allowed has been sent already, which leaves two for this test.
    player.playerFriends->set_cardsendcount(1);
    open(11);
    EXPECT_EQ(Find("FriendsSendCardGroupPopup/Content").ChildCount(), 2);
    EXPECT_TRUE(Shown(CfgData::GetText("friend_cards_left_text", 2)));
    // Opens package 1, which the bag lists second.
    Press("EnableArea#2");
    Run(0.1);
    const auto choose = [this](int card) {
        // Cards are pressed by their place in the package, from 1 to 9. An empty return means that
        // the press was accepted without a hint.
        Press(fmt::format("FriendsSendCardPopup/Content/ClickableArea#{}", card).c_str());
        return TakeTold();
    };
    Press("FriendsSendCardPopup/BtnSend");
    EXPECT_EQ(TakeTold(), CfgData::GetText("card_choose_text"));
    // Place 2 holds a single copy and is refused. Place 9 has three copies but is refused too,
    // with a hint of its own.
    EXPECT_EQ(choose(2), CfgData::GetText("send_card_tips"));
    EXPECT_EQ(choose(9), CfgData::GetText("zengka_zengsong_xianzhi"));
    // Cards 1 and 3 use up the two that are left, so 4 is refused. Pressing 1 again takes it back
    // and makes room for 4, which is why the request below names 201013 and 201014.
    EXPECT_EQ(choose(1) + choose(3), "");
    EXPECT_EQ(choose(4), CfgData::GetText("tips_zhuye_shangxian"));
    EXPECT_EQ(choose(1) + choose(4), "");
    Press("BtnSend");
    EXPECT_EQ(TakeSent(),
              "CTS_FRIEND_SEND_CARD playerId: 11 cards { id: 201013 star: 2 count: 1 } "
              "cards { id: 201014 star: 2 count: 1 } (masked)");
    // Both popups close with the sending and don't wait for a reply.
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::FriendsSendCardGroupPopup) ||
                 UIManager::ContainsOpenPopup(PopupConst::FriendsSendCardPopup));
}

TEST_F(FriendsTest, ACardGoesToTheFriendWhoIsTicked) {
    const auto open = [] {
        UIManager::ShowPopup(PopupConst::FriendsChoicePopup, Message<pb::Card>("id: 201013 star: 2 count: 5"));
        Run(0.1);
    };
    constexpr const char* kList = "FriendsChoicePopup/Content";
    open();
    TakeSent();
    // Here only presence decides: Di comes last in spite of the unread message that puts them
    // first in the panel.
    EXPECT_EQ(Names(kList), "Cy Bo Di");
    Press("BtnChoice#2");
    EXPECT_TRUE(Row(kList, 1, "ImgChoice").Active());
    // Pressing a ticked friend again removes the tick, so BtnManager has nobody to send to.
    Press("BtnChoice#2");
    Press("BtnManager");
    EXPECT_EQ(TakeTold(), CfgData::GetText("friend_choose_first_text")) << "nobody is ticked any more";
    Press("BtnChoice#2");
    Press("CloseBtn");
    open();
    // A tick doesn't outlast the popup: it was set just before closing and is gone when the popup
    // opens again.
    EXPECT_FALSE(Row(kList, 1, "ImgChoice").Active());
    Press("BtnChoice#1");
    Press("BtnChoice#3");
    // Only one friend can be ticked, so choosing the third takes the tick from the first.
    EXPECT_FALSE(Row(kList, 0, "ImgChoice").Active());
    Press("BtnManager");
    // One copy is sent although the card was handed over with a count of 5.
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_SEND_CARD playerId: 13 cards { id: 201013 star: 2 count: 1 } (masked)");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::FriendsChoicePopup));
}

TEST_F(FriendsTest, AChatShowsWhatBothWrite) {
    Answer("STC_FRIEND_CHAT friendId: 13 message { playerId: 7 messageId: 2 read: 1 content: 'Hi Di' }");
    // Index 2 is Di: the data keeps the order of the server's reply and not that of the panel.
    UIManager::ShowPopup(PopupConst::FriendChatPopup, LIST(player.playerFriends, friends)[2]);
    Run(0.1);
    const auto said = [] {
        std::string said;
        for (const auto* row : engine::Screen::Find("FriendChatPopup/Content")->Children())
            for (const char* side : {"Mine", "Other"})
                if (const auto* part = row->Find(side); part->Active())
                    Told::Add(said, side + ("(" + part->Find("Text")->Get<engine::Text>()->text + ")"));
        return said;
    };
    // The first message comes from the fixture and has no content, hence the empty brackets.
    EXPECT_EQ(said(), "Other() Mine(Hi Di)");
    TakeSent();

    Press("FriendChatPopup/BtnSend");
    EXPECT_EQ(TakeTold(), CfgData::GetText("write_first_text"));
    // A space and 400 letters are typed, 401 characters in all. The message is cut to 300, which
    // leaves the space and 299 letters.
    Type("InputField", " " + std::string(400, 'a'));
    Press("FriendChatPopup/BtnSend");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_CHAT friendId: 13 content: \" " + std::string(299, 'a') + "\" (masked)");
    MaskManager::CloseNetWaiting();
    // Sending has emptied the field, so a second press finds nothing to send.
    Press("FriendChatPopup/BtnSend");
    EXPECT_EQ(TakeTold(), CfgData::GetText("write_first_text"));

    Answer("STC_FRIEND_CHAT errorCode: 1");

    // The list of friends has come anew meanwhile.
    Answer("STC_FRIEND_DATA playerFriend { friends { playerId: 12 } friends { playerId: 13 } }");
    // Written by Cy, so it must not appear in the open chat with Di.
    Answer("STC_FRIEND_CHAT_NOTIFY friendId: 12 message { playerId: 12 messageId: 3 content: 'Not here' }");
    const std::string lines = "One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve";
    // Ids 4 to 11 make eight messages. With the two rows already there that is ten, though the new
    // list of friends came without messages: the open chat keeps its rows.
    for (int id = 4; id < 12; ++id)
        Answer(fmt::format("STC_FRIEND_CHAT_NOTIFY friendId: 13 message {{ playerId: 13 messageId: {} content: '{}' }}",
                           id, lines));
    EXPECT_EQ(engine::Screen::Find("FriendChatPopup/Content")->ChildCount(), 10);
    Run(0.1);
    const auto* view = Find("FriendChatPopup/ScrollView").Get<engine::ScrollRect>();
    EXPECT_FLOAT_EQ(view->NormalizedPosition().y, 0) << "the end is in view";
    const auto* row = engine::Screen::Find("FriendChatPopup/Content")->Children().back();
    EXPECT_EQ(row->Find("Other/Text")->transform.Size().x, 350);

    Press("CloseBtn");
    // Di wrote while the chat was open, so closing it reports the messages as read.
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_CHAT_READ friendId: 13");
    Run(0.1);
    // In the new list Di is at index 1. The two older messages went with the old list, so eight
    // remain.
    UIManager::ShowPopup(PopupConst::FriendChatPopup, LIST(player.playerFriends, friends)[1]);  // without a name now
    Run(0.1);
    EXPECT_EQ(engine::Screen::Find("FriendChatPopup/Content")->ChildCount(), 8);
}

}  // namespace
}  // namespace VX
