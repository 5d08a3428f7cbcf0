/*
 * Plays the server to the chat of the union window and checks the rows shown, the buttons offered
 * and the requests sent. The fixture makes the player, id 7, a member of union 5 whose feed
 * already holds two messages, so each test starts from those rows. Answer feeds in a reply written
 * as protobuf text, while TakeSent and TakeTold return what has piled up since they were last
 * called and clear it. A request left untaken therefore turns up in the next check.
 */
#include "data/CfgData.h"
#include "engine/widgets/ScrollRect.h"
#include "tests/ApiTest.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class UnionChatTest : public ApiTest {
protected:
    // The union id and the bag are in place before the window is made. Two copies of card 201011
    // are what the card test needs: one to spare and a last one to keep. The closing TakeSent
    // drops the requests made on opening.
    UnionChatTest() {
        player.UnionId = 5;
        player.UpdateBag(Message<pb::Bag>("cardPackages { id: 1 cards { id: 201011 count: 2 } }"));
        Make(R"({"@use": "UnionWindow"})");
        Answer(
            "STC_GUILD_SELF guild { id: 5 messages { msgId: 1 info { playerId: 11 playerName: 'Bo' } content: ' Hi! ' }"
            " messages { msgId: 2 info { playerId: 7 } content: 'Hello' } }");
        Run(0.1);
        TakeSent();
    }
    // Sending an id that is already in the feed updates its row instead of adding another, which
    // the bubble and spin tests rely on.
    void Notify(const std::string& message) { Answer("STC_GUILD_MESSAGE_NOTIFY guildMessage { " + message + " }"); }

    static std::vector<engine::Node*> Rows() { return engine::Screen::Find("UnionPanelItem/Content")->Children(); }
    // What the rows say from the top down, with their senders.
    static std::string Feed() {
        // A row must contain all three of these nodes, as Find is used unchecked; the active one
        // decides which text is read.
        static constexpr std::pair<const char*, const char*> kContents[] = {
            {"NewsMsgitem", "Text"}, {"SpinMsgitem", "ProgressText"}, {"CardMsgitem", "OwnedText"}};
        std::string feed;
        for (const auto* row : Rows()) {
            // The player's own rows have no NameText and are read as "I:".
            const auto* name = row->Find("NameText");
            Told::Add(feed, name ? name->Get<engine::Text>()->text + ":" : "I:");
            for (const auto& [content, text] : kContents)
                if (const auto* shown = row->Find(content); shown->Active())
                    Told::Add(feed, shown->Find(text)->Get<engine::Text>()->text);
        }
        return feed;
    }
    // BtnGive must be on screen, because the result of Find is dereferenced. A test that expects
    // no button compares Find with nullptr instead.
    static bool CanGive() { return !engine::Screen::Find("BtnGive")->Get<engine::Image>()->material; }  // isn't grey
    static std::string Repeat(const std::string& text, int times) {
        std::string all;
        while (times-- > 0) all += text;
        return all;
    }

    PlayerData& player = *Global::playerData;
};

TEST_F(UnionChatTest, MembersTalk) {
    EXPECT_EQ(Feed(), "Bo: Hi! I: Hello");
    // The ideographic space U+3000 counts as blank too, so nothing is left to send.
    Type("MsgIF", " \u3000 ");
    Press("Chat");
    EXPECT_EQ(TakeSent(), "");
    Type("MsgIF", " How are you?  ");
    Press("Chat");
    // Only the blanks at the end are cut; the one in front is still sent.
    EXPECT_EQ(TakeSent(), R"(CTS_GUILD_SEND_MESSAGE content: " How are you?" (masked))");
    Answer("STC_GUILD_SEND_MESSAGE guildMessage { msgId: 3 info { playerId: 7 } content: ' How are you?' }");
    EXPECT_EQ(Feed(), "Bo: Hi! I: Hello I: How are you?");

    Press("Head");
    Run(0.1);
    EXPECT_TRUE(Shown("ID:") && !engine::Screen::Find("BtnKick")) << engine::Screen::Outline();
}

TEST_F(UnionChatTest, ABubbleIsAsLargeAsItsWords) {
    const auto sizeOf = [this](const std::string& words) {
        Notify("msgId: 1 info { playerId: 11 } content: '" + words + "'");
        return Rows()[0]->Find("NewsMsgitem/Bubble")->transform.Size();
    };
    // The sizes are measured from left to right on the same row, so the row height read next
    // belongs to the last and tallest text.
    const auto small = sizeOf("x"), half = sizeOf(Repeat("x", 10)), normal = sizeOf(Repeat("x", 20)),
               broken = sizeOf(Repeat("xx ", 20));
    const float row = Rows()[0]->transform.Size().y;
    EXPECT_EQ(small.x, 100);
    // 50 of the width is margin and the rest grows with the letters: if ten took 80, the widths
    // would be 130 and 210. A single letter falls under the minimum of 100, and long text wraps at
    // 433.
    EXPECT_FLOAT_EQ(normal.x - 50, 2 * (half.x - 50));
    EXPECT_EQ(normal.y, small.y);
    EXPECT_EQ(broken.x, 433);
    EXPECT_GT(broken.y, normal.y);
    EXPECT_FLOAT_EQ(row, broken.y + 40);
}

TEST_F(UnionChatTest, SpinsAreGivenUntilThereAreEnough) {
    const std::string ask = "msgId: 4 info { playerId: 11 playerName: 'Bo' } type: 1 askMaxValue: 5 ";
    Notify(ask + "askValue: 3");
    EXPECT_EQ(Feed(), "Bo: Hi! I: Hello Bo: 3/5");
    Press("BtnGive");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_DONATE_SPIN messageId: 4");
    // With askState 1 the row stays but its button turns grey; askState 2 further down removes the
    // row.
    Answer("STC_GUILD_DONATE_SPIN guildMessage { " + ask + " askValue: 4 askState: 1 }");
    EXPECT_EQ(Feed(), "Bo: Hi! I: Hello Bo: 4/5");
    EXPECT_FALSE(CanGive()) << "one from each";
    Notify(ask + "askValue: 5 askState: 2");
    EXPECT_EQ(Feed(), "Bo: Hi! I: Hello");

    Press("AskforFrequency");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_ASK_SPIN (masked)");
    Answer("STC_GUILD_ASK_SPIN askGuildSpinCdTime: 61000 guildMessage { msgId: 5 info { playerId: 7 } type: 1 }");
    EXPECT_EQ(engine::Screen::Find("BtnGive"), nullptr);
    // 61000 ms are 61 seconds, told as 00:01:01.
    Press("AskforFrequency");
    EXPECT_EQ(TakeTold(), CfgData::GetText("shenqing_cd", "00:01:01"));
}

TEST_F(UnionChatTest, OnlyASpareCardIsGiven) {
    const auto ask = [this](int id, int sender, int card) {
        Notify(fmt::format("msgId: {} info {{ playerId: {} }} type: 2 askValue: {}", id, sender, card));
    };
    ask(4, 7, 201011);
    EXPECT_FALSE(CanGive()) << "the player's own ask";
    // Taking the player's own ask away leaves one BtnGive on screen, so CanGive looks at the right
    // row.
    Notify("msgId: 4 type: 2 askState: 2");
    ask(5, 11, 201011);
    EXPECT_TRUE(Shown(CfgData::GetText("suoyao_xinxi", "《Valley Birds》", "Sparrow")) && Shown("Owned:2"))
        << engine::Screen::Outline();
    Press("BtnGive");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_DONATE_CARD cardId: 201011 messageId: 5 (masked)");
    // The reply lowers the count to 1 and the ask disappears, leaving the two rows of the fixture.
    Answer("STC_GUILD_DONATE_CARD card { id: 201011 count: 1 } guildMessage { msgId: 5 type: 2 }");
    EXPECT_EQ(Rows().size(), 2u);

    ask(6, 11, 201011);
    EXPECT_FALSE(CanGive()) << "the last one";
    // A change in the bag alone must refresh the button of a row already shown.
    Answer("STC_CARD_RECIEVE_NOTIFY changedPackages { id: 1 cards { id: 201011 count: 2 } }");
    EXPECT_TRUE(CanGive()) << engine::Screen::Outline();
}

TEST_F(UnionChatTest, TheNewestMessageIsInView) {
    for (int id = 10; id < 30; ++id) Notify(fmt::format("msgId: {} info {{ playerId: 11 }} content: 'No {}'", id, id));
    Run(0.1);
    EXPECT_EQ(engine::Screen::Find("ScrollView")->Get<engine::ScrollRect>()->NormalizedPosition().y, 0);
    EXPECT_EQ(Rows().size(), 22u);
    // Position 0 is the end of the feed; messages that come while the view rests there must keep
    // it there.
    for (const char* id : {"30", "31"}) {  // a frame each
        const std::string message =
            std::string("guildMessage { msgId: ") + id + " info { playerId: 11 } content: 'x' }";
        Answer("STC_GUILD_MESSAGE_NOTIFY " + message);
    }
    Run(0.1);
    EXPECT_EQ(engine::Screen::Find("ScrollView")->Get<engine::ScrollRect>()->NormalizedPosition().y, 0);
}

}  // namespace
}  // namespace VX
