/*
 * Checks the mailbox, the news and the lottery against scripted replies. Mails keep a state that
 * moves from 0 to 1 when read and to 2 when their award is taken, and the tests compare the whole
 * list as one text. Rewards open a popup, and cards among them follow one at a time after it
 * closes. Where a reply leaves out its data, the stored mails or news are emptied, while an error
 * changes nothing.
 */
#include "data/events/MessageEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/CardPopups.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class MailTest : public ApiTest {
protected:
    MailTest() {
        Hear(EventIds::RefreshMail, EventIds::RefreshNews, EventIds::RefreshAdsRed, EventIds::Lottery_Result,
             EventIds::Lottery_Ticket_Update, EventIds::Lottery_RedDot_Update);
        Watch({"MailPopup", "MessagePopup", "LotteryPopup", "CommonRewardPopup", "CardShowPopup"});
    }
    // The text keeps the order of the list, so "a1b2" is mail a with state 1 followed by mail b
    // with state 2.
    std::string Mails() const {  // each with its state
        std::string mails;
        for (const auto& mail : player.Mails) mails += mail->mailid() + std::to_string(mail->state());
        return mails;
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(MailTest, RequestsAndTheirReplies) {
    // This mail is there to be removed: the good reply without a mailBox must empty the list
    // before x is added.
    player.Mails.Add(*Message<pb::Mail>("mailId: 'old'"));
    Play({
        {[] { NetProxy::ReqMailBox(1); }, "CTS_MAILBOX sceneId: 1 (masked)", "STC_MAILBOX errorCode: 1 sceneId: 1",
         failed},
        {[] { NetProxy::ReqMailBox(1); }, "CTS_MAILBOX sceneId: 1 (masked)", "STC_MAILBOX sceneId: 1",
         "60000 MailPopup"},
        {{}, "", "STC_MAIL_ADD_NOTIFY mail { mailId: 'x' }", "60000"},
    });
    EXPECT_EQ(Mails(), "x0") << "without a mailbox it is empty";
    // Mail x went with the new mailbox, so its award still shows the reward but changes no mail
    // and sends no 60000.
    Play({
        {[] { NetProxy::ReqMailBox(2); }, "CTS_MAILBOX sceneId: 2 (masked)",
         "STC_MAILBOX sceneId: 2 mailBox { mails { mailId: 'a' } mails { mailId: 'b' } mails { mailId: 'c' } }",
         "60000"},
        {[] { NetProxy::ReqMailRead("a"); }, "CTS_MAIL_READ mailId: \"a\"", "STC_MAIL_READ mailId: 'a'", "60000"},
        {[] { NetProxy::ReqMailAward("b"); }, "CTS_MAIL_AWARD mailId: \"b\"", "STC_MAIL_AWARD mailId: 'b'",
         "60000 CommonRewardPopup"},
        {{}, "", "STC_MAIL_READ mailId: 'b'", "60000"},
        {{}, "", "STC_MAIL_AWARD mailId: 'x'", "CommonRewardPopup"},
        {{}, "", "STC_MAIL_AWARD mailId: 'c' errorCode: 1", failed},
        {{}, "", "STC_MAIL_ADD_NOTIFY mail { mailId: 'd' }", "60000"},
        {{}, "", "STC_MAIL_ADD_NOTIFY mail { mailId: 'c' state: 1 }", "60000"},
    });
    // Mail b was read after its award and stays at 2. Mail c was pushed again with state 1, which
    // updates it in place instead of adding a second one.
    EXPECT_EQ(Mails(), "a1b2c1d0");
    // The first reply brings no items and tells nothing, but it still moves a and c to state 2.
    // The refused deletion must leave b in the list.
    Play({
        {&NetProxy::ReqMailAwardAll, "CTS_MAIL_AWARD_ALL", "STC_MAIL_AWARD_ALL mailId: 'a' mailId: 'c'", ""},
        {{}, "", "STC_MAIL_AWARD_ALL mailId: 'd' items { id: 3 }", "60000 CommonRewardPopup"},
        {[] { NetProxy::ReqMailDelete("a"); }, "CTS_MAIL_DELETE mailId: \"a\"", "STC_MAIL_DELETE mailId: 'a'", "60000"},
        {{}, "", "STC_MAIL_DELETE mailId: 'b' errorCode: 1", failed},
    });
    EXPECT_EQ(Mails(), "b2c2d2");
    Play({{&NetProxy::ReqMailDeleteAll, "CTS_MAIL_DELETE_READ", "STC_MAIL_DELETE_READ mailId: 'b' mailId: 'd'",
           "60000"}});
    // Mail c has state 2 as well but stays, because the reply names just b and d. The ids in the
    // reply decide, not the state.
    EXPECT_EQ(Mails(), "c2");
}

TEST_F(MailTest, WhatItBringsIsToldOnce) {
    const std::string items = " title: 'Left' items { id: 1 } ";
    player.Level = 2;
    const auto told = [this](const std::string& reply) {
        Answer(reply);
        return TakeTold();
    };
    // One mail is to be announced out of three. Mail m is already read, and of the two unread ones
    // with items l has createPassTime 5 and is taken before k with 9.
    const std::string box =
        "STC_MAILBOX sceneId: 2 mailBox { mails { mailId: 'k' title: 'Old' items { id: 1 } createPassTime: 9 } mails { "
        "mailId: 'l'" +
        items + "createPassTime: 5 } mails { mailId: 'm' title: 'Read' state: 1 items { id: 1 } } }";
    EXPECT_EQ(told(box), "60000 You’ve got mail: Left");
    EXPECT_EQ(told(box), "60000") << "another connection";
    // The same title and items under a new id are announced again, so it is the mail that is
    // remembered and not its text.
    EXPECT_EQ(told("STC_MAIL_ADD_NOTIFY mail { mailId: 'n'" + items + "}"), "60000 You’ve got mail: Left");
    // Without items a new mail tells the event but no text.
    EXPECT_EQ(told("STC_MAIL_ADD_NOTIFY mail { mailId: 'o' title: 'Only words' }"), "60000");
}

TEST_F(MailTest, CardsOfAMailAreShownOneByOneAndThenWhatTheyComplete) {
    player.Bag = Message<pb::Bag>("cardPackages { id: 1 state: 1 }");
    // Items 201011 and 201013 are shown as cards 1 and 3 of group 1. That leaves two of the four
    // items for the reward popup.
    Answer("STC_MAIL_AWARD items { id: 201011 } items { id: 3 } items { id: 299999 } items { id: 201013 }");
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    EXPECT_EQ(std::any_cast<List<pb::Item>>(WatchedPopup::parameter).Size(), 2);
    UIManager::ClosePopup("CommonRewardPopup");
    for (const int index : {1, 3}) {
        const auto card = std::any_cast<CardShowParam>(WatchedPopup::parameter);
        EXPECT_EQ(std::pair(card.groupId, card.index), std::pair(1, index));
        // Completing the package has to wait until the last card is closed, so nothing may be sent
        // while one is open.
        EXPECT_EQ(TakeSent(), "");
        UIManager::ClosePopup("CardShowPopup");
    }
    EXPECT_EQ(TakeTold(), "-CommonRewardPopup CardShowPopup -CardShowPopup CardShowPopup -CardShowPopup");
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 1 (masked)");
}

TEST_F(MailTest, News) {
    // Two raids by different players both count, but the repeat of the second one tells nothing. A
    // failed read request stays silent.
    Play({
        {[] { NetProxy::ReqNewsData(1); }, "CTS_NEWS_VILLAGE_DATA sceneId: 1 (masked)",
         "STC_NEWS_VILLAGE_DATA errorCode: 1", failed},
        {[] { NetProxy::ReqNewsData(1); }, "CTS_NEWS_VILLAGE_DATA sceneId: 1 (masked)",
         "STC_NEWS_VILLAGE_DATA sceneId: 1", "20008 MessagePopup"},
        {{}, "", "STC_NEWS_NOTIFY news { type: NEWS_RAID playerId: 1 }", "20008 30002"},
        {{}, "", "STC_NEWS_NOTIFY news { type: NEWS_RAID playerId: 2 }", "20008 30002"},
        {{}, "", "STC_NEWS_NOTIFY news { type: NEWS_RAID playerId: 2 }", ""},
        {{}, "", "STC_NEWS_NOTIFY errorCode: 1 news {}", failed},
        {&NetProxy::ReqNewsRead, "CTS_NEWS_READ", "STC_NEWS_READ errorCode: 1", ""},
    });
    // The newest entry is at index 0. The count is 2 and not 3 because the repeat wasn't added.
    EXPECT_EQ(player.VillageNews->newses(0).playerid(), 2);
    EXPECT_EQ(player.GetNewNews(), 2);
    Play({{{}, "", "STC_NEWS_READ", "20008"}});
    EXPECT_EQ(player.GetNewNews(), 0);
    // A reply without village data drops the stored news, and scene 2 opens no popup.
    Play({{{}, "", "STC_NEWS_VILLAGE_DATA sceneId: 2", "20008"}});
    EXPECT_FALSE(player.VillageNews);
}

TEST_F(MailTest, Lottery) {
    Play({
        {&NetProxy::ReqOpenLottery, "CTS_SHOP_LOTTO_QUERY (masked)", "STC_SHOP_LOTTO_QUERY shopLotto { ticket: 3 }",
         "8104 LotteryPopup"},
        {&NetProxy::ReqOpenLottery, "CTS_SHOP_LOTTO_QUERY (masked)", "STC_SHOP_LOTTO_QUERY errorCode: 1 shopLotto {}",
         failed},
        {&NetProxy::ReqStartLottery, "CTS_SHOP_LOTTO_USE_TICKET (masked)", "STC_SHOP_LOTTO_USE_TICKET errorCode: 1",
         failed},
        {&NetProxy::ReqStartLottery, "CTS_SHOP_LOTTO_USE_TICKET (masked)", "STC_SHOP_LOTTO_USE_TICKET", "8101"},
    });
    // The error reply carried an empty shopLotto, which must not overwrite the 3 tickets.
    EXPECT_EQ(player.ShopLotto->ticket(), 3);
    Play({{{}, "", "STC_SHOP_LOTTO_TICKET_NOTIFY shopLotto { ticket: 5 }", "8104 8103"}});
    EXPECT_EQ(player.ShopLotto->ticket(), 5);
}

}  // namespace
}  // namespace VX
