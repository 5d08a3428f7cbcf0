/*
 * Plays the lottery against written server answers: a board is opened, a ticket is spent, a light
 * runs over the cells and the prize popup follows. Board() writes the server's text for a row of
 * cells, Open() delivers it, and Draw() spends a ticket and times the light in frames. The later
 * tests cover answers that come unasked, and what happens when tickets or draws run out.
 */
#include "data/popups/CommonPopups.h"
#include "tests/OfferTest.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class LotteryTest : public OfferTest {
protected:
    LotteryTest() { Watch({"CommonRewardPopup"}); }

    // A cell for each character: . is closed, x open
    static std::string Board(const std::string& cells, const std::string& more = "canTicketTimes: 5 ticket: 2") {
        // Ids count from 101 and amounts from 12,000, so a cell can be told by its number: the
        // seventh has id 107 and shows 12,006. The first holds item 1, the others item 3.
        std::string board = "shopLotto { shopId1: 1201 shopId2: 1202 " + more;
        for (size_t i = 0; i < cells.size(); ++i)
            board += fmt::format(" grids {{ id: {} state: {} awards {{ id: {} count: {} }} }}", 101 + i,
                                 int(cells[i] == 'x'), i == 0 ? 1 : 3, 12'000 + i);
        return board + " }";
    }
    void Open(const std::string& board) {
        NetProxy::ReqOpenLottery();
        TakeSent();
        Answer("STC_SHOP_LOTTO_QUERY " + board);
        Run(0.1);
    }
    // How many frames pass until the prize is shown.
    int Draw(const std::string& board, int won) {
        Press("BtnStart");
        EXPECT_EQ(TakeSent(), "CTS_SHOP_LOTTO_USE_TICKET (masked)");
        Answer(fmt::format("STC_SHOP_LOTTO_USE_TICKET grid {{ id: {} awards {{ id: 3 count: 7 }} }} {}", won, board));
        const long start = engine::Time::frame;
        EXPECT_TRUE(RunUntil([] { return UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup); }));
        return int(engine::Time::frame - start);
    }
    std::string CountIn(const char* cell) const {
        const engine::Node& count = *Find("LotteryPopup").Find(cell)->Find("TextNum");
        return count.Active() ? count.Get<engine::Text>()->text : "";
    }
};

TEST_F(LotteryTest, TheLightHopsOverTheClosedCellsAndStopsAtTheOneDrawn) {
    Open(Board("...............x"));
    // Item16 is open and adds nothing. Item1 writes its 12,000 as 12K, Item2 writes its amount in
    // full.
    EXPECT_EQ(CountIn("Item1") + CountIn("Item2") + CountIn("Item16"), "12K12,001");
    constexpr int kFlash = 45;
    // The answered board leaves 11 cells closed, so the light takes 11 * 4 + 4 frames and the
    // flash 45 more, 93 in all, give or take 4.
    EXPECT_NEAR(Draw(Board("......x.....xxxx"), 107), 11 * 4 + 4 + kFlash, 4);
    EXPECT_EQ(CountIn("Item7"), "12,006");
    // While the prize is still shown, another press must not spend a ticket. The won cell keeps
    // its number until the popup closes.
    Press("BtnStart");
    EXPECT_EQ(TakeSent(), "");
    UIManager::ClosePopup(PopupConst::CommonRewardPopup);
    Run(0.1);
    EXPECT_EQ(CountIn("Item7"), "");
    // With no closed cell left to hop over, a short fixed run of 10 frames remains before the
    // flash.
    EXPECT_NEAR(Draw(Board("xxxxxxxxxxxxxxxx"), 116), 10 + kFlash, 4);
}

TEST_F(LotteryTest, ALateDrawIsShownToo) {
    Open(Board("...."));
    // Nobody presses BtnStart here. The first answer starts the light; the next ones must show
    // their prize within 0.1 s.
    const auto draw = [this](int count) {
        Answer(fmt::format("STC_SHOP_LOTTO_USE_TICKET grid {{ id: 101 awards {{ id: 3 count: {} }} }} {}", count,
                           Board("x...")));
        Run(0.1);
        return UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup);
    };
    EXPECT_FALSE(draw(7)) << "the light runs first";
    EXPECT_TRUE(draw(8));
    UIManager::CloseAllPopup();
    EXPECT_TRUE(draw(9));
}

TEST_F(LotteryTest, WithoutTicketsTheyAreSold) {
    // The board names no tickets, so BtnStart opens the sale. The time left is in milliseconds and
    // cut to whole seconds: 2500 reads 00:00:02.
    Open(Board("..", "canTicketTimes: 1 cdTime: 2500"));
    EXPECT_TRUE(Shown("00:00:02"));
    Press("BtnStart");
    Run(0.5);
    EXPECT_TRUE(Shown("$0.99"));
    Press("$8.99");
    EXPECT_EQ(Paid(), "8, 1202");
    Answer("STC_SHOP_LOTTO_TICKET_NOTIFY " + Board("..", "canTicketTimes: 0 ticket: 10"));
    Answer("STC_SHOP_PAY_NOTIFY items { id: 92 count: 10 }");
    UIManager::ClosePopup(PopupConst::CommonRewardPopup);
    TakeTold();
    EXPECT_TRUE(Shown("x10") && !Shown("$8.99"));
    Press("BtnStart");
    // Ten tickets are there now but canTicketTimes is 0, so the press brings a hint and no draw.
    EXPECT_EQ(TakeTold(), CfgData::GetText("letou_tips"));

    // Once the countdown has run out the client asks for a new board by itself. TakeSent() first
    // drops whatever the last second sent.
    player.ShopLotto->set_cdtime(1000);
    Run(1.1);
    TakeSent();
    player.ShopLotto->set_cdtime(0);
    Run(3);
    EXPECT_EQ(TakeSent(), "CTS_SHOP_LOTTO_QUERY") << "a new day";
    Answer("STC_SHOP_LOTTO_QUERY " + Board("x.", "canTicketTimes: 3 ticket: 10"));
    EXPECT_EQ(CountIn("Item1") + CountIn("Item2"), "12,001");
    // A null board must leave the old one in place, or the press below would have no tickets to
    // spend.
    player.UpdateShopLottery(nullptr);  // as a refresh without a board does
    Press("BtnStart");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_LOTTO_USE_TICKET (masked)");
}

}  // namespace
}  // namespace VX
