/*
 * Plays the Razur board from the query that opens it to the board that follows. Board writes the
 * server's text for seven cells, and Open answers with it and gives the player three tickets. A
 * draw is answered with the prizes and sometimes the next board, which has to wait until the
 * prizes have been shown. The tests then look at the light, at answers that come late and at the
 * end of the offer.
 */
#include "data/popups/OfferPopups.h"
#include "platform/AccountSdk.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class RazurTest : public GameTest {
protected:
    // A board whose first cells are still to be won.
    static std::string Board(int left, int firstId = 1) {
        // State 0 is a prize still to be won and 1 one that is gone. Ids and counts go up
        // together: Board(7, 8) holds the ids 8 to 14, and its second cell has 9000, shown as 9K.
        std::string board = "razur { leftTime: 65000 shopId1: 1301 shopId2: 1302";
        for (int cell = 0; cell < 7; ++cell)
            board += fmt::format(" awards {{ id: {} state: {} item {{ id: 1 count: {}000 }} }}", firstId + cell,
                                 int(cell >= left), firstId + cell);
        return board + " }";
    }
    void Open(int left) {
        player.RazurCard = 3;
        Answer("STC_RAZUR_QUERY sceneId: 1 " + Board(left));
        Run(0.1);
        ASSERT_TRUE(IsOpen("RazurPopup"));
    }
    engine::Node& Cell(int number) const { return Find(("RazurPopup/Item" + std::to_string(number)).c_str()); }
    // Counts a light that is still fading as lit, so two cells can be lit at once.
    int Lit() const {
        int lit = 0;
        for (int cell = 1; cell <= 7; ++cell) lit += Cell(cell).Find("Img1")->Get<engine::Image>()->color.a > 0;
        return lit;
    }
    static void RunFrames(int frames) { Run(frames / 60.0); }
};

TEST_F(RazurTest, TheLightPassesWhatIsLeftAndStaysAtTheFirstPrize) {
    Open(2);
    EXPECT_TRUE(Shown("00:01:05"));
    EXPECT_FALSE(player.RazurReaBool);
    Press("BtnStart0");
    Run(0.1);
    EXPECT_TRUE(IsOpen("RazurCardBuyPopup")) << "three tickets aren't five";
    EXPECT_EQ(TakeSent(), "");
    UIManager::ClosePopup(PopupConst::RazurCardBuyPopup);

    Press("BtnStart1");
    EXPECT_EQ(TakeSent(), "CTS_RAZUR_SPIN bet: 1 (masked)");
    // The prize of cell 2 is listed before that of cell 1, and the light has to stay at the first
    // one listed. The next board comes along in the same answer.
    Answer(
        "STC_RAZUR_SPIN razurCard: 2 awards { id: 2 state: 1 item { id: 1 count: 2000 } }"
        " awards { id: 1 state: 1 item { id: 3 count: 7 } } " +
        Board(7, 8));
    EXPECT_EQ(TextOf("TextTicket"), "2");
    // Frame by frame: nothing is lit after 17, one cell after 21 and two after 39.
    RunFrames(17);
    EXPECT_EQ(Lit(), 0);
    RunFrames(4);
    EXPECT_EQ(Lit(), 1);
    RunFrames(18);
    EXPECT_EQ(Lit(), 2);
    Press("BtnStart1");
    Press("BtnClose");
    EXPECT_TRUE(IsOpen("RazurPopup") && TakeSent().empty()) << "while it plays";

    ASSERT_TRUE(RunUntil([] { return IsOpen("CommonRewardPopup"); }));
    Run(0.5);
    EXPECT_TRUE(Shown("2K") && Shown("7"));
    TakeTold();
    Press("CommonRewardPopup/Mask");
    // The won cell is emptied first; the new board follows a little later, with its own notice.
    Run(0.1);
    EXPECT_FALSE(Cell(2).Find("TextNum")->Active()) << "it is won";
    Run(0.6);
    EXPECT_EQ(TakeTold(), "You’ve cleared the board. Here comes a new one!");
    EXPECT_EQ(Cell(2).Find("TextNum")->Get<engine::Text>()->text, "9K");
    Press("BtnClose");
    EXPECT_FALSE(IsOpen("RazurPopup"));
}

TEST_F(RazurTest, ALateDrawIsShownToo) {
    Open(2);
    // Answers as if a draw had been asked for, and tells whether the reward is up 0.1 seconds
    // later.
    const auto draw = [this](int cell, const std::string& next = "") {
        Answer(fmt::format("STC_RAZUR_SPIN awards {{ id: {} state: 1 item {{ id: 1 count: 2000 }} }} {}", cell, next));
        Run(0.1);
        return IsOpen("CommonRewardPopup");
    };
    EXPECT_FALSE(draw(1)) << "the light runs first";
    // A second draw during the run ends it early, so its reward shows at once.
    EXPECT_TRUE(draw(2, Board(7, 8)));
    // This closes the board as well. With no light to wait for, the next prize is shown right
    // away, and it has to be marked on the new board, whose first id is 8.
    UIManager::CloseAllPopup();
    EXPECT_TRUE(draw(8));
    EXPECT_EQ(LIST(player.MyRazur, awards)[0]->state(), 1) << "of the next board";
}

TEST_F(RazurTest, TicketsAreSoldUntilTheTimeIsOver) {
    Open(7);
    Press("BtnTicket");
    Run(0.5);
    EXPECT_TRUE(Shown("$0.99") && Shown("$8.99") && Shown("10"));

    player.isLogin = true;
    player.MyRazur->set_lefttime(1500);
    // The time left is in milliseconds and goes down in player.Update, so the loop updates before
    // it looks and runs a second in between.
    for (player.Update(); player.MyRazur->lefttime() > 0; player.Update()) Run(1);
    Run(3);
    EXPECT_FALSE(Shown("$0.99"));
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION") << "the next board may be there";
    for (const char* button : {"BtnTicket", "BtnStart1"}) {
        TakeTold();
        Press(button);
        // Joining both records also proves that nothing was sent: a request would make the string
        // longer than the notice.
        EXPECT_EQ(TakeTold() + TakeSent(), CfgData::GetText("offer_over_text"));
    }
    // A new board ends the pause, and the same button sends its request again.
    Answer("STC_RAZUR_QUERY " + Board(7, 8));
    Run(1.1);
    EXPECT_EQ(Cell(2).Find("TextNum")->Get<engine::Text>()->text, "9K");
    Press("BtnStart1");
    EXPECT_EQ(TakeSent(), "CTS_RAZUR_SPIN bet: 1 (masked)");
}

}  // namespace
}  // namespace VX
