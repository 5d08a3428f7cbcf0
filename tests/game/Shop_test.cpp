/*
 * Checks the shop page and the popups that open from it: what is on sale, how it is priced, and
 * what a press asks of the server. Goods are written as protobuf text, put into the player's data
 * by Sell and drawn when the page opens or a server message arrives. The tests then press labels
 * and compare what was paid, sent or told. Those records are emptied by reading them, so a stray
 * one has to be taken before the step that is under test.
 */
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/events/OfferEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/ShopPopups.h"
#include "engine/widgets/ScrollRect.h"
#include "game/shop/store/ShopWindow_ShopItem.h"
#include "tests/OfferTest.h"
#include "ui/screens/MainWindowBase.h"

namespace VX {
namespace {

class ShopTest : public OfferTest {
protected:
    ShopTest() {
        player.UpdateSelfCivilizationData(Message<pb::Civilization>("id: 1 level: 9"));
        player.Level = 9;
        player.RazurReaBool = true;
    }
    // Replaces the goods on sale rather than adding to them, and leaves a page that is already
    // open as it was drawn.
    void Sell(const std::string& shop) { player.UpdateShopData(Message<pb::Shop>(shop)); }
    // MoveIn is called by hand, as the window stands here without the main window that would do
    // it. What opening sent and told is dropped at the end, so that later checks see just what the
    // test itself caused.
    void Open() {
        UIManager::ShowWindow(ScreenName<>{"ShopWindow"});
        Run(0.1);
        Page().MoveIn();
        Run(0.1);
        TakeSent();
        TakeTold();
    }
    MainWindowBase& Page() const { return *Find("ShopWindow").Get<MainWindowBase>(); }
    // Doubled braces come out of fmt as single ones: Offer(301, 3) gives "items { id: 301
    // itemType: 3 costType: 3 price: 499 item { id: 1 count: 1000 } }". Whoever passes more
    // replaces the default item and has to name their own.
    static std::string Offer(int id, int type, const std::string& more = "item { id: 1 count: 1000 }",
                             const char* price = "costType: 3 price: 499") {
        return fmt::format("items {{ id: {} itemType: {} {} {} }} ", id, type, price, more);
    }
    // Hidden rows are left out, so an empty string means that no row is shown.
    std::string Rows() const {  // their titles and heights
        std::string rows;
        for (const auto* row : Find("ShopWindow/Content").Children())
            if (const auto* title = row->Find("TextTitle"); title && row->Active())
                Told::Add(rows, fmt::format("{} {}", title->Get<engine::Text>()->text, row->transform.Size().y));
        return rows;
    }
    std::string Texts(const char* name) const {
        std::string texts;
        for (const auto* text : Find("ShopWindow/Content").GetAll<engine::Text>(false))
            if (text->node.name == name) texts += text->text + "; ";
        return texts;
    }
};

TEST_F(ShopTest, ThePageHasARowForEachKindOfGoods) {
    // Types 7 and 12 get no row on this page, and 204 has no count. That leaves three coin offers,
    // which need a height of 720 where a single offer needs 430. The rows keep an order of their
    // own, whatever the order of the offers.
    Sell(Offer(301, 3) + Offer(701, 7) + Offer(1201, 12) + Offer(199, 2) +  // the last is none that the tables know
         Offer(201, 2) + Offer(202, 2) + Offer(203, 2) + Offer(204, 2, "item { id: 1 }") + Offer(101, 1));
    Open();
    EXPECT_EQ(Rows(), "Spins 430 Coins 720 Card boxes 430");
    EXPECT_EQ(Texts("TextGoodsNum"), "1,000; 1K; 1K; 1K; 2 cards; ");  // what there is none of isn't shown

    // New data alone doesn't redraw the page; the payment notice below does. By then 501 is the
    // one offer left, and its count comes from the notice: 2500, not 1500.
    Sell(Offer(501, 5, "item { count: 1500 }"));
    EXPECT_EQ(Rows(), "Spins 430 Coins 720 Card boxes 430");
    Answer("STC_SHOP_PAY_NOTIFY shopItem { " + std::string("id: 501 itemType: 5 item { count: 2500 } }"));
    EXPECT_EQ(Rows(), "Pet food 430");
    EXPECT_EQ(Texts("TextGoodsNum"), "2.5K " + CfgData::GetText("shop_itemname_shiwu") + "; ");
    Page().MoveOut();
    EXPECT_EQ(Rows(), "");
    // A page that has moved out must not fill itself again on a refresh.
    EventManager::Broadcast(EventIds::RefreshShopGift);
    EXPECT_EQ(Rows(), "");
}

TEST_F(ShopTest, ThePageStaysWhereItIsWhenTheScreenChanges) {
    Sell(Offer(201, 2) + Offer(301, 3) + Offer(401, 4) + Offer(501, 5));
    Open();
    Run(1);
    auto& view = *Find("ShopWindow/ScrollView").Get<engine::ScrollRect>();
    // Neither end of the list, so that a jump to the top or the bottom would show.
    view.SetNormalizedPosition({0, 0.4f});
    Page().MoveIn();  // as the main window does then
    Run(1);
    EXPECT_NEAR(view.NormalizedPosition().y, 0.4f, 0.01f);
}

TEST_F(ShopTest, AnOfferTellsItsPriceAndWhatIsAddedToIt) {
    // The promoted count is the one shown, 1200 as 1.2K, and its 20 percent as a badge; the offer
    // without a percentage gets no badge. A price of 499 with costType 3 reads $ 4.99, while 2500
    // with costType 2 reads 2.5K. The row of 401 comes before the coins.
    Sell(Offer(201, 2, "item { count: 1000 } promoteCount: 1200 addPercent: 20") +
         Offer(401, 4, "item { count: 1500 }", "costType: 2 price: 2500"));
    Open();
    EXPECT_EQ(Texts("TextGoodsNum"), "1,500; 1.2K; ");
    EXPECT_EQ(Texts("TextGoodsCount"), "2.5K; $ 4.99; ");
    EXPECT_TRUE(Shown("+20%") && !Shown("+0%"));
}

TEST_F(ShopTest, GoodsArePaidInTheStoreAndCardBoxesWithCoins) {
    for (const int offer : {103, 203, 403, 502}) {  // of each kind
        // The hundreds of an id are its type: 403 / 100 = 4. With a single offer on sale, the
        // price is enough to find its button.
        Sell(Offer(offer, offer / 100));
        Open();
        Press("$ 4.99");
        EXPECT_EQ(Paid(), fmt::format("4, {}", offer));
    }
    Sell(Offer(301, 3) + Offer(302, 3) + Offer(303, 3));
    Open();
    player.Level = 1;
    // What is open is worked out anew from the level here, so it has to follow a change of level.
    FunctionOpenManager::Init();
    Press("2 cards");
    EXPECT_EQ(TakeTold(), CfgData::GetText("jiesuo_tips", 6));
    player.Level = 6;
    FunctionOpenManager::Init();
    const std::pair<const char*, const char*> kBoxes[] = {
        {"2 cards", "Greed"}, {"4 cards", "Blue"}, {"8 cards", "Purple"}};
    for (const auto& [name, box] : kBoxes) {
        Press(name);
        EXPECT_EQ(TakeSent(), fmt::format("CTS_CARD_LOTTO boxType: Card{}Box (masked)", box));
        // The request gets no answer in this test, and its mask would cover the next button.
        MaskManager::CloseNetWaiting();
    }
}

TEST_F(ShopTest, TheBoardsOpenAtTheirLevels) {
    player.MyRazur = Message<pb::Razur>("leftTime: 5");
    // Between the two boards: the first is open at 7, the second opens at 9.
    player.Level = 7;
    Open();
    Press("ImageClick");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_LOTTO_QUERY (masked)");
    MaskManager::CloseNetWaiting();
    Press("ImageClick#2");
    EXPECT_EQ(TakeTold(), CfgData::GetText("jiesuo_tips", 9));
    player.Level = 9;
    Page().MoveIn();
    Run(0.1);
    // Moving in may send requests of its own, which would spoil the exact comparison below.
    TakeSent();
    Press("ImageClick#2");
    EXPECT_EQ(TakeSent(), "CTS_RAZUR_QUERY sceneId: 1 (masked)");
    const auto* red = engine::Screen::Find("ImageClick#2")->Find("RedNode");
    // The press alone leaves the red mark on; it goes when the refresh is broadcast.
    EXPECT_TRUE(red->Active());
    EventManager::Broadcast(EventIds::RefreshRazurRed);
    EXPECT_FALSE(red->Active());
}

TEST_F(ShopTest, ItScrollsToTheGoodsThatWereAskedFor) {
    Sell(Offer(101, 1) + Offer(201, 2) + Offer(401, 4) + Offer(501, 5));
    Open();
    const engine::Node& view = *Find("ShopWindow").Find("ScrollView");
    const auto scrollTo = [&](pb::ShopItemType type) {
        player.ShopItemType = type;
        Page().Invoke("ScrollTo", "");
        Run(1);
        // The wish is spent by scrolling: the type is back at SHOP_UNDINE, so a later redraw
        // doesn't scroll there again.
        EXPECT_EQ(player.ShopItemType, pb::SHOP_UNDINE);
        return view.Get<engine::ScrollRect>()->NormalizedPosition().y;
    };
    // 1 is the top of the list and 0 its end, where the pet food stands.
    EXPECT_EQ(scrollTo(pb::SHOP_UNDINE), 1);
    EXPECT_EQ(scrollTo(pb::SHOP_PET_FOOD), 0);
    Answer("STC_SHOP_PAY_NOTIFY shopItem { id: 501 itemType: 5 item { count: 5 } }");
    Run(0.1);
    EXPECT_EQ(view.Get<engine::ScrollRect>()->NormalizedPosition().y, 0);  // whoever buys stays there
    scrollTo(pb::SHOP_COIN);
    const auto* coins = engine::Screen::Find("Coins")->GetAbove<ShopWindow_ShopItem>();
    // GetAbove climbs from the title to the row that holds it; that row must be level with the
    // view itself.
    EXPECT_NEAR(coins->node.transform.Position().y, view.transform.Position().y, 0.1);
}

TEST_F(ShopTest, TheSubscriptionIsSoldAndThenBringsARewardADay) {
    Sell("subscribes { id: 1601 shopId: 1601 awards { id: 2 count: 50 } awards { id: 3 count: 1500 } }");
    Open();
    EXPECT_TRUE(Shown("For 30 days") && Shown("1500") && !Shown("days left"));
    Press("$9.99");
    EXPECT_EQ(Paid(), "9, 1601");
    Answer("STC_SHOP_SUBSCRIBE_PAY_NOTIFY subscribeItem { id: 1601 isPay: true canCollect: true leftDay: 30 }");
    EXPECT_TRUE(Shown("30 days left") && !Shown("$9.99") && !Shown("1500"));
    Press("Collect");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_COLLECT_SUBSCRIBE_AWARD subscribeId: 1601");
    // Without canCollect the day's reward counts as taken, and the same button then tells an error
    // instead of sending a request.
    Answer("STC_SHOP_COLLECT_SUBSCRIBE_AWARD subscribeItem { id: 1601 isPay: true leftDay: 30 }");
    EXPECT_TRUE(Shown("Collected"));
    TakeTold();
    Press("GetBtn");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_270"));
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(ShopTest, TheSpecialShopAsksOnceForTheNextWhenItIsOver) {
    Watch({"ShopSpecialGiftPopup"});
    // 3725900 ms are 3725 whole seconds: 1 hour, 2 minutes and 5 seconds. The 0.9 s beyond them
    // cover the time that opening takes. One of three is bought, which leaves 2/3.
    Sell("undineShop { id: 1 leftMs: 3725900 boxes { id: 102 type: 2 buyCount: 1 maxBuyCount: 3 } }");
    Open();
    EXPECT_TRUE(Shown("01:02:05") && Shown("(2/3)") && Shown("Pearl chest")) << engine::Screen::Outline();
    Press("ClickArea");
    EXPECT_EQ(TakeTold(), "ShopSpecialGiftPopup");
    player.UndineShop->set_leftms(1500);
    // The 1.5 s run out well within the 5 that pass, yet a single request may go out.
    Pass(5);
    EXPECT_EQ(TakeSent(), "CTS_SHOP_UNDINE_QUERY");
    Answer("STC_SHOP_UNDINE_QUERY undineShop { id: 1 }");  // is over already
    // A shop that arrives without time left must not be asked about again at once, or client and
    // server would answer each other without a pause. The next request comes about a second later.
    EXPECT_EQ(TakeSent(), "");
    Run(1.1);
    EXPECT_EQ(TakeSent(), "CTS_SHOP_UNDINE_QUERY");
    Answer("STC_SHOP_UNDINE_QUERY undineShop { id: 1 leftMs: 9000 }");
    // Just the start of the clock is compared, as its last digit depends on the frames run so far.
    EXPECT_TRUE(Shown("00:00:0") && !Shown("Pearl chest"));
    EXPECT_EQ(TakeSent(), "");
    // An answer with no shop in it means that there is no next one.
    Answer("STC_SHOP_UNDINE_QUERY");
    EXPECT_TRUE(Shown(CfgData::GetText("offer_over_text")));
}

// ---- What opens from it ----

class ShopPopupsTest : public ShopTest {
protected:
    const std::string kOver = CfgData::GetText("offer_over_text");
    template <class T>
    void Show(ScreenName<T> popup) {
        UIManager::ShowPopup(popup);
        Run(0.1);
    }
};

TEST_F(ShopPopupsTest, DealPacksAreSortedAndSoldUpToTheirLimit) {
    // 703 has one left and 701 two, so they lead in that order; 702 is sold out and 704 has no
    // limit. 902 is of type 9 and belongs to the weekly page.
    Sell(Offer(701, 7, "buyLimit: 2 item { id: 3 count: 5 }") +
         Offer(702, 7, "buyLimit: 2 buyCount: 2 item { id: 1 }") +
         Offer(703, 7, "buyLimit: 1 item { subItems { id: 2 count: 11 } subItems { id: 3 count: 12 } }") +
         Offer(704, 7) + Offer(902, 9, "buyLimit: 3 item { id: 1 count: 7 }"));
    Show(PopupConst::DailyDealPopup);
    const auto order = [this] {
        std::string ids;
        for (const auto& offer : player.ShopDic[pb::SHOP_DAILY]) Told::Add(ids, std::to_string(offer->id()));
        return ids;
    };
    EXPECT_EQ(order(), "703 701 702 704");
    EXPECT_TRUE(Shown(CfgData::GetText("huodong_xiangou", 1, 1)) && Shown(CfgData::GetText("huodong_xiangou", 0, 2)) &&
                Shown("12"))
        << engine::Screen::Outline();
    // Three offers get a tile; 704, the last in the order, doesn't.
    EXPECT_FALSE(engine::Screen::Find("ShopGiftItem#4"));
    Press("BtnBuy#2");
    EXPECT_EQ(Paid(), "0, 701");
    TakeTold();
    Press("BtnBuy#3");
    // Joined, the two show at once that nothing was paid and what was told instead.
    EXPECT_EQ(Paid() + TakeTold(), "Sold out");

    Answer("STC_SHOP_PAY_NOTIFY shopItem { id: 701 itemType: 7 buyCount: 2 buyLimit: 2 }");
    Run(0.1);
    Press("BtnBuy#2");
    EXPECT_EQ(Paid(), "");
    Press("Weekly");
    Run(0.1);
    EXPECT_TRUE(Shown("New every week") && Shown(CfgData::GetText("huodong_xiangou", 3, 3)) && !Shown("1 of 1"));
}

TEST_F(ShopPopupsTest, TheSpecialGiftIsSoldOnce) {
    const auto sell = [this](int type, const std::string& gift) {
        Sell(fmt::format(
            "undineShop {{ id: 1 leftMs: 9000 boxes {{ id: {} type: {} gifts {{ id: 5 shopId: 1401 {} }} }} }}",
            100 + type, type, gift));
    };
    // Type 1 makes box 101, the kind that the buff popup shows; ShopSpecialGiftPopup needs type 2.
    sell(1, "awards { id: 42 count: 1 } awards { id: 3 count: 1200 }");
    Show(PopupConst::ShopSpecialBuffPopup);
    EXPECT_TRUE(Shown("+50%") && Shown("3 days") && Shown("1200") && Shown("Your village makes coins faster"));
    Press("$ 4.99");
    EXPECT_EQ(Paid(), "4, 1401");
    // Longer than the 9 s the shop has left, so the same button now refuses.
    Pass(10);
    TakeTold();
    Press("$ 4.99");
    EXPECT_EQ(TakeTold() + Paid(), kOver);
    // The payment made in time is still honoured after the shop is over.
    Answer("STC_SHOP_UNDINE_PAY_NOTIFY giftBox { id: 101 type: 1 gifts { id: 5 shopId: 1401 state: 2 } }");
    EXPECT_TRUE(Shown("Bought") && !Shown("$ 4.99") && !Shown("3 days"));
    Show(PopupConst::ShopSpecialGiftPopup);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::ShopSpecialGiftPopup));  // there is no such box
    // The new shop has no box of type 1, so the open popup has nothing to show and closes.
    Answer("STC_SHOP_UNDINE_QUERY undineShop { id: 2 boxes { id: 102 type: 2 } }");
    Run(0.1);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::ShopSpecialBuffPopup));
}

TEST_F(ShopPopupsTest, RandomGiftsArePaidCollectedOrFree) {
    // One gift for each state of the button: 5 has a price, 6 is free but still locked, 7 can be
    // collected and 8 has been.
    Sell(
        "undineShop { id: 1 leftMs: 9000 boxes { id: 103 type: 3 gifts { id: 5 shopId: 1403 awards { id: 53 count: 2 } "
        "} "
        "gifts { id: 6 } gifts { id: 7 state: 1 } gifts { id: 8 state: 2 } } }");
    Show(PopupConst::ShopSpecialRandomPopup);
    EXPECT_TRUE(Shown("Collected"));
    Press("ImgInfo");
    EXPECT_TRUE(Shown("30"));
    Press("ImgTip");
    EXPECT_FALSE(Shown("30"));
    Press("$ 0.99");
    EXPECT_EQ(Paid(), "0, 1403");
    Press("Free");
    EXPECT_EQ(TakeTold(), CfgData::GetText("wendini_jiesuo"));
    Pass(10);
    Press("$ 0.99");
    EXPECT_EQ(TakeTold() + Paid(), kOver);
    // What was earned can be collected even when the time is up; just buying is refused.
    Press("Collect");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_UNDINE_AWARD giftId: 7 (masked)");
    // The box in the answer replaces the whole old one, so gift 6 and its Free button are gone.
    Answer("STC_SHOP_UNDINE_AWARD giftBox { id: 103 type: 3 gifts { id: 7 state: 2 } }");
    EXPECT_TRUE(Shown("Collected") && !Shown("Free"));
}

}  // namespace
}  // namespace VX
