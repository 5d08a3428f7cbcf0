/*
 * Drags, flicks and scrolls the game's lists and checks where they come to rest. Most tests share
 * a pager of five pages, each 720 wide; the others build a list of their own and look at how it
 * shares drags with the pager, centres an item or reuses its nodes. Pages count from 0, so "Page1"
 * is page 0, and the normalized position goes from 0 on the first page to 1 on the last, a quarter
 * for each page. A glide takes time, which is why tests run a few seconds between drags.
 */
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Text.h"
#include "tests/UiWorld.h"
#include "ui/lists/LoopScroll.h"
#include "ui/lists/MainUIScrollRectInsideCtrl.h"
#include "ui/lists/ScrollRectBase.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

class ListsTest : public UiWorld {
protected:
    // The members below are already built here, and screen has to stay declared before pager,
    // which is looked up in it. The page count must be set before a page can be chosen.
    ListsTest() {
        pager->SetWhole(*pager->content->Get<engine::GridLayoutGroup>(), 5);
        pager->SetPage(0, false);
        Run(0.1);
    }
    // Pages 1, 2 and 4 have a button at the same place, so a test can ask which of them a finger
    // would reach.
    engine::Node& screen = Make(R"({
        "Pager": {"@is": "ScrollRectBase Image", "@horizontal": true, "Viewport": {
            "Content": {"@is": "GridLayoutGroup", "@cellSize": [720, 1280], "@rows": 1,
                "Page1": {"Btn1": {"@is": "Image Button", "@size": [90, 90], "@pos": [0, 400]}},
                "Page2": {"Btn2": {"@is": "Image Button", "@size": [90, 90], "@pos": [0, 400]}}, "Page3": {},
                "Page4": {"Btn4": {"@is": "Image Button", "@size": [90, 90], "@pos": [0, 400]}},
                "Page5": {}}}}})");
    ScrollRectBase* const pager = screen.Find("Pager")->Get<ScrollRectBase>();
    int Page() const { return pager->CurrentPage(); }
};

TEST_F(ListsTest, APagerGlidesToItsPageAndSaysSoOnce) {
    int arrived = 0;
    EXPECT_TRUE(Obstacle("Btn1").empty());
    pager->SetPage(1, true, {screen, [&] { ++arrived; }});
    Run(0.05);
    EXPECT_EQ(arrived, 0);
    Run(3);
    EXPECT_EQ(arrived, 1);
    // Page 1 of five lies one step of four along the way: 1 / 4.
    EXPECT_EQ(pager->NormalizedPosition().x, 0.25f);
    EXPECT_TRUE(Obstacle("Btn2").empty());
    EXPECT_FALSE(Obstacle("Btn1").empty());  // on a page that isn't there
}

// A fifth of 720 is 144: a slow drag of 140 falls back and one of 160 turns the page. A flick of
// 60 within 0.04 s turns it too, but not beyond the first page.
TEST_F(ListsTest, ASlowDragTurnsAFifthOfAPageAndAFlickAnyway) {
    Drag("Page1", {-140, 0}, 2);
    EXPECT_EQ(Page(), 0);
    Run(3);
    Drag("Page1", {-160, 0}, 2);
    EXPECT_EQ(Page(), 1);
    Run(3);
    Drag("Page2", {60, 0}, 0.04);
    EXPECT_EQ(Page(), 0);
    Run(3);
    Drag("Page1", {60, 0}, 0.04);
    EXPECT_EQ(Page(), 0);
    // Pages 1 and 2 are locked, so a flick from page 0 skips both and lands on 3.
    pager->SetLocks({false, true, true, false, false});
    Drag("Page1", {-60, 0}, 0.04);
    EXPECT_EQ(Page(), 3);
    pager->UseDrag = false;
    Run(3);
    Drag("Page4", {-300, 0}, 0.04);
    EXPECT_EQ(Page(), 3);

    int clicks = 0;
    engine::Screen::Find("Btn4")->Get<engine::Button>()->onClick += {screen, [&clicks] { ++clicks; }};
    Drag("Btn4", {15, 0}, 0.04);  // a finger that slips still presses
    EXPECT_EQ(clicks, 1);
}

// A step back from the first page changes nothing but is still reported, as page 0. Under the
// swipe lock there is neither a step nor a report, hence two entries for three calls.
TEST_F(ListsTest, APagerStepsWhileNothingHoldsTheSwipeLock) {
    std::vector<int> pages;
    pager->EndDragItem += {screen, [&](int page, bool) { pages.push_back(page); }};
    pager->Move2Prev();
    pager->Move2Next();
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    pager->Move2Next();
    SwipeManager::ClearAll();
    EXPECT_EQ(pages, (std::vector<int>{0, 1}));
    Run(3);
    EXPECT_EQ(pager->NormalizedPosition().x, 0.25f);
}

TEST_F(ListsTest, ALongDragIsAStepAndAPagerGlidesToAnyPlace) {
    engine::Pointer finger;
    // The limit is a tenth of the page width, 72, and has to be exceeded: -72 does nothing, -73
    // steps. Length adds nothing more, as -400 is a single step from 1 to 2. The rounds build on
    // each other, so their order matters.
    for (const auto& [way, page] : {std::pair(-72, 0), {-73, 1}, {-400, 2}, {73, 1}}) {
        finger.position.x = float(way);
        pager->SwipeCheck(finger);
        EXPECT_EQ(Page(), page) << way;
    }
    pager->SetPage(0, true);
    Run(3);
    // Half a page further: 360 of the 2880 that lie between the first and the last page is 0.125.
    // Such a place between two pages is kept, not pulled to the nearest.
    pager->Goto(pager->content->transform.anchoredPosition.x - 360, true);
    Run(0.05);
    EXPECT_LT(pager->NormalizedPosition().x, 0.1f);
    Run(1);
    EXPECT_NEAR(pager->NormalizedPosition().x, 0.125f, 0.001f);
}

TEST_F(ListsTest, APagerStaysOnItsPageWhenTheScreenChanges) {
    auto& grid = *pager->content->Get<engine::GridLayoutGroup>();
    pager->SetPage(3, false);
    engine::Screen::width = 1536, engine::Screen::height = 2048;
    canvas->Add<ScreenSizeChecker>();
    Run(0.2);
    // The cells take the new screen size first; then the pager must measure the grid again and be
    // put back on its page, or it would stand at the old offset.
    grid.cellSize = ScreenSizeChecker::RealScreenSize;
    pager->SetWhole(grid, 5);
    pager->SetPage(pager->CurrentPage(), false);
    Run(0.1);
    EXPECT_NEAR(engine::Screen::Find("Page4")->transform.BoundsIn(&canvas->transform).Center().x, 0, 0.1);
    // Five cells in two rows need three columns, so page 2 becomes the last one, at position 1.
    grid.constraintCount = 2;
    pager->SetWhole(grid, 5);
    pager->SetPage(2, false);  // the last of three
    EXPECT_EQ(pager->NormalizedPosition().x, 1);
}

// A drag that starts mostly upright moves the list and leaves the pager alone. One that starts
// mostly sideways goes to the pager, and the list must not move at all.
TEST_F(ListsTest, TheFirstStepOfADragDecidesWhoMoves) {
    auto& list = Make(R"({"List": {"@is": "ScrollRect Image MainUIScrollRectInsideCtrl", "Viewport": {
        "Content": {"@is": "VerticalLayoutGroup", "Row1": {"@size": [700, 1000]}, "Row2": {"@size": [700, 1000]}}}}})");
    auto& view = *list.Find("List")->Get<engine::ScrollRect>();
    list.Find("List")->Get<MainUIScrollRectInsideCtrl>()->anotherScrollRect = pager;
    Run(0.1);
    Drag("List", {10, 300});
    EXPECT_LT(view.NormalizedPosition().y, 0.9f);
    EXPECT_EQ(pager->NormalizedPosition().x, 0);
    const auto rest = view.NormalizedPosition();
    Drag("List", {-400, 10});
    EXPECT_EQ(view.NormalizedPosition(), rest);
    EXPECT_EQ(Page(), 1);
}

TEST_F(ListsTest, AListBringsAnItemToTheMiddle) {
    auto& list = Make(R"({"List": {"@is": "ScrollRect Image ScrollViewNevigation", "@size": [700, 500],
        "Content": {"@is": "VerticalLayoutGroup", "Row1": {"@size": [700, 400]}, "Row2": {"@size": [700, 400]},
                    "Row3": {"@size": [700, 400]}, "Row4": {"@size": [700, 400]}}}})");
    auto& view = *list.Find("List")->Get<engine::ScrollRect>();
    auto& navigation = *list.Find("List")->Get<ScrollViewNevigation>();
    Run(0.1);
    // Items count from 0, so 1 is Row2, and a time of 0 moves there at once.
    navigation.ScrollTo(1, 0);
    EXPECT_NEAR(list.Find("Row2")->transform.BoundsIn(&view.node.transform).Center().y, 0, 0.01);
    // An index past the end is no error: the list goes to its bottom, which is position 0.
    navigation.ScrollTo(99);
    Run(0.6);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 0.001);
    const auto sections = CfgData::GetParamInts(GlobalParam::ShopSections);
    // A section's index is its place in the ShopSections parameter, not the value of its type.
    EXPECT_EQ(ScrollViewNevigation::GetShopIndex(pb::ShopItemType(sections[1])), 1);
}

TEST_F(ListsTest, AGridHasItemsOnlyNearTheView) {
    auto& list = Make(R"({"Grid": {"@is": "ScrollRect Image LoopScroll", "@size": [240, 200], "@snake": true,
        "Viewport": {"Content": {"Item": {"@is": "Text", "@size": [100, 50]}}}}})");
    auto& view = *list.Find("Grid")->Get<engine::ScrollRect>();
    EXPECT_FALSE(list.Find("Item")->Active());
    std::map<int, engine::Vector2> next;
    list.Find("Grid")->Get<LoopScroll>()->SetData(40, {list, [&](const LoopScroll::Item& item) {
                                                           item.node.Get<engine::Text>()->text =
                                                               fmt::format("no. {}", item.index);
                                                           next[item.index] = item.next;
                                                       }});
    Run(0.1);
    // The view of 240 by 200 holds two items of 100 in width and four lines of 50, so items 0 to 7
    // are there and 8 isn't.
    EXPECT_TRUE(Shown("no. 0") && Shown("no. 7"));  // two in each of four lines
    EXPECT_FALSE(Shown("no. 8"));
    // In a snake the way turns at the end of each line: right from 0, down from 1, then left from
    // 2. The last item has no next and gets a zero vector.
    EXPECT_EQ(next[0], (engine::Vector2{1, 0}));
    EXPECT_EQ(next[1], (engine::Vector2{0, 1}));
    EXPECT_EQ(next[2], (engine::Vector2{-1, 0}));
    const int items = view.content->ChildCount();
    view.SetNormalizedPosition({0, 0});
    Run(0.1);
    EXPECT_TRUE(Shown("no. 39"));
    EXPECT_FALSE(Shown("no. 0"));
    EXPECT_EQ(next[39], engine::Vector2());
    // The number of nodes stays the same after scrolling to the end, so the items that left the
    // view are used again for the new ones.
    EXPECT_EQ(view.content->ChildCount(), items);
}

}  // namespace
}  // namespace VX
