/*
 * Drives the mailbox and the single mail through server messages and button presses. OpenMailbox()
 * delivers a whole mailbox, Read() opens one mail with the id 'a', and Rows() sums up the list as
 * a line of text. The tests follow a mail from unread to collected to deleted, and check the
 * layout of a long one and the spaces in Chinese.
 */
#include "data/CfgData.h"
#include "data/LanguageData.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollRect.h"
#include "tests/GameTest.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class MailScreensTest : public GameTest {
protected:
    void OpenMailbox(const std::string& mails) {
        Answer("STC_MAILBOX sceneId: 1 mailBox { " + mails + " }");
        Run(0.1);
    }
    // The mail must be unread, since opening it has to send the read message that is checked here.
    void Read(const std::string& mail) {
        OpenMailbox("mails { mailId: 'a' " + mail + " }");
        Press("MailItem/ClickArea");
        Run(0.1);
        EXPECT_EQ(TakeSent(), "CTS_MAIL_READ mailId: \"a\"");
    }
    // The rows from the top down: the title, "*" while it is unread, "+" while something is attached.
    std::string Rows() const {
        // Inactive rows are passed over, so rows kept for later use don't count. An unread mail
        // "New" with a gift gives "New*+".
        std::string rows;
        for (const auto* row : Find("MailPopup/Content").Children()) {
            if (!row->Active()) continue;
            Told::Add(rows, row->Find("TextTitle")->Get<engine::Text>()->text);
            if (row->Find("ImgRedDot")->Active()) rows += '*';
            if (row->Find("ImgAttachment")->Active()) rows += '+';
        }
        return rows;
    }
    static bool Offers(const char* button) { return engine::Screen::Find(button); }
};

TEST_F(MailScreensTest, TheMailboxFollowsWhatTheServerDoesToIt) {
    // The ages are in milliseconds: 5000 is "Just now", 5,400,000 is an hour and a half and reads
    // "1 h ago", and 864,000,000 is ten days but reads "7 days ago", where the count stops. State
    // 1 drops the star, state 2 the plus as well, though Old still lists its item. The youngest
    // comes first, whatever the order sent.
    OpenMailbox(
        "mails { mailId: 'a' title: 'Old' createPassTime: 864000000 state: 2 items { id: 3 } }"
        "mails { mailId: 'b' title: 'New' createPassTime: 5000 items { id: 3 } }"
        "mails { mailId: 'c' title: 'Mid' createPassTime: 5400000 state: 1 }");
    EXPECT_EQ(Rows(), "New*+ Mid Old");
    EXPECT_TRUE(Shown("Just now") && Shown("1 h ago") && Shown("7 days ago")) << engine::Screen::Outline();

    Press("BtnGetAll");
    EXPECT_EQ(TakeSent(), "CTS_MAIL_AWARD_ALL");
    Press("BtnDeleteRead");
    Run(0.1);
    EXPECT_TRUE(Shown("Delete all the mail you’ve read?"));
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "CTS_MAIL_DELETE_READ");
    // The rows go when the server names them, not when the button is pressed.
    Answer("STC_MAIL_DELETE_READ mailId: 'a' mailId: 'c'");
    EXPECT_EQ(Rows(), "New*+");
    Answer("STC_MAIL_ADD_NOTIFY mail { mailId: 'd' title: 'Newest' }");
    EXPECT_EQ(Rows(), "Newest* New*+");

    Answer("STC_MAIL_DELETE_READ mailId: 'b' mailId: 'd'");
    EXPECT_TRUE(Shown(CfgData::GetText("mail_empty_text")));
    // An empty mailbox has nothing to delete, so the question doesn't come up.
    Press("BtnDeleteRead");
    Run(0.1);
    EXPECT_FALSE(IsOpen("MailDeletePopup"));
}

TEST_F(MailScreensTest, WhatIsAttachedIsCollectedBeforeTheMailCanBeDeleted) {
    Watch({"CommonRewardPopup"});
    // A graphic is gray when it has a material of its own; the usual look has none.
    const auto isGray = [](const char* cell, const char* part) {
        return engine::Screen::Find(cell)->Find(part)->Get<engine::Graphic>()->material != nullptr;
    };
    // One card, one box of cards and one unknown id. The card gets a CardItem, the box a
    // RewardItem, and the unknown one no cell at all.
    Read(
        "title: 'Hello' content: 'Good morning' items { id: 201011 count: 1 } items { id: 24 count: 2 }"
        "items { id: 777777 count: 3 }");
    EXPECT_FALSE(Offers("MailReadPopup/RewardItem#2")) << "nobody knows what it is";
    EXPECT_TRUE(Offers("BtnGet") && !Offers("BtnDelete"));
    EXPECT_TRUE(Shown("Hello") && Shown("Good morning"));
    EXPECT_TRUE(Shown("Sparrow"));
    EXPECT_FALSE(isGray("MailReadPopup/CardItem", "CardArtImage") || isGray("MailReadPopup/RewardItem", "ImgIcon"));
    Press("MailReadPopup/RewardItem");
    EXPECT_EQ(TextOf("BoxTipNum0") + " " + TextOf("BoxTipNum1"), "60 " + CfgData::GetText("box_cards_rare"));
    Press("BoxTipNode");

    Press("BtnGet");
    EXPECT_EQ(TakeSent(), "CTS_MAIL_AWARD mailId: \"a\"");
    EXPECT_FALSE(IsOpen("MailReadPopup"));
    Answer("STC_MAIL_AWARD mailId: 'a'");
    UIManager::ClosePopup("CommonRewardPopup");

    // The same mail again, now collected: its gifts stay visible but gray, and BtnDelete takes the
    // place of BtnGet.
    Press("MailItem/ClickArea");
    Run(0.1);
    EXPECT_TRUE(!Offers("BtnGet") && Offers("BtnDelete"));
    EXPECT_TRUE(isGray("MailReadPopup/CardItem", "CardArtImage") && isGray("MailReadPopup/RewardItem", "ImgIcon"));
    TakeSent();
    Press("BtnDelete");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("youjian_shanchu_quedingshanchu")));
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "CTS_MAIL_DELETE mailId: \"a\"");
    // Both popups close on the request, without waiting for the server's answer.
    EXPECT_FALSE(IsOpen("MailDeletePopup") || IsOpen("MailReadPopup"));
}

TEST_F(MailScreensTest, AnOpenMailShowsWhatTheServerMakesOfIt) {
    Read("title: 'Hello'");
    EXPECT_TRUE(Offers("BtnDelete"));
    // A mail with a known id replaces the old one, and the open popup follows: with a gift now
    // attached it can no longer be deleted.
    Answer("STC_MAIL_ADD_NOTIFY mail { mailId: 'a' title: 'Again' items { id: 3 count: 5 } }");
    EXPECT_TRUE(Shown("Again") && Offers("BtnGet") && !Offers("BtnDelete"));
}

TEST_F(MailScreensTest, ALongOneIsScrolled) {
    // Long enough in both parts, 400 words and 30 gifts, that neither fits without scrolling.
    std::string mail = "content: '";
    for (int word = 0; word < 400; ++word) mail += "word ";
    mail += "'";
    for (int gift = 0; gift < 30; ++gift) mail += " items { id: 3 count: 5 }";
    Read(mail);
    for (const char* scrolled : {"MailReadPopup/TextContent", "MailReadPopup/Gifts/Content"}) {
        const engine::Node& content = Find(scrolled);
        const auto& view = *content.GetAbove<engine::ScrollRect>();
        const float above = Find("MailReadPopup/BtnGet").transform.BoundsIn(nullptr).max.y;
        EXPECT_GT(content.transform.Size().y, 600) << scrolled;
        // The content may grow as it likes, but the view it scrolls in has to end above the
        // button, or it would cover it.
        EXPECT_GT(view.node.transform.BoundsIn(nullptr).min.y, above) << scrolled;
    }
}

TEST_F(MailScreensTest, ChineseMailsAreNotBrokenAtSpaces) {
    // The language has to be set before the mail is opened, since its text is prepared then: plain
    // spaces become no-break ones, so lines don't end at them.
    LanguageData::Instance().LangType = ChineseTraditional;
    Read("content: 'a b c'");
    LanguageData::Instance().LangType = English;
    EXPECT_EQ(TextOf("TextContent"), "a\u00A0b\u00A0c");
}

}  // namespace
}  // namespace VX
