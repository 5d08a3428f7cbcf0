/*
 * Builds widgets from JSON layouts, acts on them by press, drag or direct call, and compares their
 * sizes, places and reported changes with figures worked out by hand. Layouts settle either when a
 * frame runs or at once through LayoutGroup::Rebuild, so each measurement follows one of the two.
 * Coordinates are canvas units with y pointing up, and a view's own bounds are centred on zero.
 * The recycling list is checked through a cell that writes its row number and counts how often it
 * is filled.
 */
#include "engine/widgets/GridLayoutGroup.h"
#include "engine/widgets/LineLayoutGroup.h"
#include "engine/widgets/RecyclingList.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Toggle.h"
#include "tests/World.h"

using namespace engine;

namespace {

class WidgetsTest : public World {};

TEST_F(WidgetsTest, TheRootCanvasFitsTheScreen) {
    Screen::width = 1080, Screen::height = 2340;
    Run(0.1);
    // Matching the width, 1080 pixels are 720 units, a factor of 1.5, so the height is 2340 / 1.5
    // = 1560.
    EXPECT_NEAR(canvas->transform.Size().y, 1560, 0.01);
    Node& other = Scene::Root().AddChild("other");
    other.Add<CanvasScaler>();
    // Now the height decides: 2048 pixels are 1280 units, a factor of 1.6, and 1536 / 1.6 = 960.
    // The setting is shared, so the second canvas follows too.
    CanvasScaler::matchWidthOrHeight = 1;
    Screen::width = 1536, Screen::height = 2048;
    Run(0.1);
    EXPECT_NEAR(canvas->transform.Size().x, 960, 0.01);
    EXPECT_EQ(other.transform.Size(), canvas->transform.Size());
    EXPECT_NEAR(Make("{}").transform.BoundsIn(nullptr).max.x, 480 * kWorldUnit, 1e-4);
}

TEST_F(WidgetsTest, OfTheTogglesOfAGroupOneIsOn) {
    Make(R"({"Tabs": "ToggleGroup",
             "One": {"@is": "Image Toggle", "@size": [90, 90], "@pos": [0, 200], "@group": "Tabs", "@isOn": true},
             "Two": {"@is": "Image Toggle", "@size": [90, 90], "@group": "Tabs"},
             "Free": {"@is": "Image Toggle", "@size": [90, 90], "@pos": [0, -200]}})");
    std::string log;
    for (const char* name : {"One", "Two", "Free"}) {
        auto& toggle = *Screen::Find(name)->Get<Toggle>();
        toggle.onValueChanged +=
            Callback<bool>(toggle, [&log, name](bool on) { log += name + std::string(on ? "+ " : "- "); });
    }
    // The one that was on goes off before the new one reports. Pressing Two again changes nothing,
    // as its group must keep one on, while Free has no group and switches both ways.
    Press("Two");
    Press("Two");
    Press("Free");
    Press("Free");
    EXPECT_EQ(log, "One- Two+ Free+ Free- ");
    Screen::Find("One")->Get<Toggle>()->SetIsOn(true);
    EXPECT_FALSE(Screen::Find("Two")->Get<Toggle>()->IsOn());
}

TEST_F(WidgetsTest, ASliderStaysWithinItsLimits) {
    auto& slider = *Make(R"({"@is": "Slider", "@maxValue": 10, "@value": 4})").Get<Slider>();
    slider.SetValue(12);
    EXPECT_EQ(slider.Value(), 10);
    // Lowering the limit takes the value down with it.
    slider.SetMaxValue(5);
    EXPECT_EQ(slider.Value(), 5);
    // Both limits are then 0, and the share of an empty range must come out as 0 rather than as 0
    // / 0.
    slider.SetMaxValue(0);  // as for an empty stock
    EXPECT_EQ(slider.NormalizedValue(), 0);
}

// Upper edge of node in the coordinates of space. A view 300 high has its own top at 150.
float TopOf(const Node& node, const Node& space) { return node.transform.BoundsIn(&space.transform).max.y; }

TEST_F(WidgetsTest, ListsPlaceTheirItemsAndTheirViewScrolls) {
    Node& view = Make(R"({"@is": "ScrollRect", "@size": [600, 300],
        "Content": {"@is": "VerticalLayoutGroup", "@spacing": [0, 10], "@padding": [0, 0, 5, 5],
                    "Cell": {"@is": "Image", "@active": false, "@size": [600, 90]}}})");
    auto& scroll = *view.Get<ScrollRect>();
    int changes = 0;
    scroll.onValueChanged += Callback<Vector2>(view, [&](Vector2) { ++changes; });
    std::vector<Node*> cells;
    for (int i = 0; i < 10; ++i) {
        // A copy is inactive like its template, which takes no room in the list, so each has to be
        // switched on.
        cells.push_back(&Node::Copy(*scroll.content->Children().front(), *scroll.content));
        cells.back()->SetActive(true);
    }
    Run(0.05);
    // Ten cells of 90, nine gaps of 10 and 5 of padding at both ends: 900 + 90 + 10. The third
    // cell therefore starts 5 + 2 * 100 = 205 below the top.
    EXPECT_FLOAT_EQ(scroll.content->transform.Size().y, 1000);
    EXPECT_FLOAT_EQ(scroll.NormalizedPosition().y, 1);
    EXPECT_NEAR(TopOf(*cells[2], view), 150 - 205, 0.01);

    changes = 0;
    // Of 1000 units 300 are in view, which leaves 700 to scroll: 1 - 210 / 700 = 0.7, where 1 is
    // the top.
    Drag("Cell", {30, 210});
    EXPECT_NEAR(scroll.NormalizedPosition().y, 0.7, 1e-4);
    EXPECT_GT(changes, 5);
    Run(3);  // it glides on
    changes = 0;
    Run(0.1);
    EXPECT_EQ(changes, 0);
    // Pulled far beyond the start, the content must stop with its top at the view's.
    Drag("Cell", {0, -5000});
    EXPECT_NEAR(TopOf(*scroll.content, view), 150, 0.01);
    scroll.SetNormalizedPosition({0, 0});
    // At the very bottom the last cell's top lies its height and the padding, 90 + 5, above the
    // view's lower edge.
    EXPECT_NEAR(TopOf(*cells[9], view), -150 + 95, 0.01);

    // The layout must not put a cell back while nothing that it depends on has changed.
    cells[4]->transform.anchoredPosition.x += 50;  // a tween may move what lies in a list
    const float moved = cells[4]->transform.anchoredPosition.x;
    Run(0.05);
    EXPECT_EQ(cells[4]->transform.anchoredPosition.x, moved);
    // One cell is left, 90 + 10 high, less than the view. The list had been scrolled to its end,
    // so it must return to the top.
    for (int i = 1; i < 10; ++i) cells[size_t(i)]->Destroy();
    LayoutGroup::Rebuild(view);
    EXPECT_FLOAT_EQ(scroll.content->transform.Size().y, 100);
    Run(0.05);
    EXPECT_NEAR(TopOf(*scroll.content, view), 150, 0.01);
}

TEST_F(WidgetsTest, GridsFillRowByRow) {
    Node& grid = Make(R"({"@is": "GridLayoutGroup", "@size": [330, 50], "@fit": true, "@cellSize": [100, 50],
        "@spacing": [10, 20], "@padding": [0, 0, 5, 0], "A": {}, "B": {}, "C": {}, "D": {}, "Hidden": {"@active": false}})");
    auto& group = *grid.Get<GridLayoutGroup>();
    const auto size = [&] {
        LayoutGroup::Rebuild(grid);
        return grid.transform.Size();
    };
    // Three columns take 3 * 100 + 2 * 10 = 320 of the 330 units, and a fourth wouldn't fit. The
    // four active cells need two rows: 2 * 50 + 20 + 5 = 125. D comes first in the second row, at
    // the left edge.
    EXPECT_EQ(size(), (Vector2{320, 125}));
    EXPECT_NEAR(grid.Find("D")->transform.BoundsIn(&grid.transform).min.x, -160, 1e-3);
    // All in one row: 4 * 100 + 3 * 10 = 430 wide. As one column they are 4 * 50 + 3 * 20 + 5 =
    // 265 high.
    group.constraint = GridLayoutGroup::Constraint::Rows, group.constraintCount = 1;
    EXPECT_EQ(size(), (Vector2{430, 55}));
    group.constraint = GridLayoutGroup::Constraint::Columns;
    EXPECT_EQ(size(), (Vector2{100, 265}));
    // The limit on rows outweighs the single column: what is left goes into the last row allowed,
    // so the grid is three cells wide again.
    group.mostRows = 2;
    EXPECT_EQ(size(), (Vector2{320, 125})) << "one, and the other three";

    Node& centred = Make(R"({"@is": "GridLayoutGroup", "@size": [330, 50], "@columns": 3, "@centred": true, "A": {}})");
    LayoutGroup::Rebuild(centred);
    // A row that isn't full is centred as well, so a lone cell of three columns stands in the
    // middle.
    EXPECT_FLOAT_EQ(centred.Find("A")->transform.LocalPosition().x, 0);
}

class NumberCell : public Component, public IListCell {
public:
    using Component::Component;
    void ScrollCellContent(const Payload& row) override {
        ++filled;
        // The marks around the number keep a search for "#7." from finding "#47.".
        node.Find("Number")->Get<Text>()->text = "#" + std::to_string(std::any_cast<int>(row)) + ".";
    }
    // Shared by all cells, so a test sets it back before it counts.
    static inline int filled;
};
WIDGET(NumberCell);

TEST_F(WidgetsTest, ARecyclingListHasCellsForTheRowsInView) {
    const std::string layout = R"({"@is": "RecyclingList", "@size": [600, 300],
        "Content": {"Cell": {"@is": "NumberCell Image", "@active": false, "@size": [600, 100], "Number": "Text"}}})";
    std::vector<Payload> rows;
    for (int i = 0; i < 50; ++i) rows.emplace_back(i);

    Node& node = Make(layout.c_str());
    auto& list = *node.Get<RecyclingList>();
    NumberCell::filled = 0;
    list.Refill(rows, 7);
    EXPECT_TRUE(Shown("#7.") && Shown("#9.") && !Shown("#6.") && !Shown("#10."));
    // The view now spans 150 to 450 below the top of row 7, which touches rows 8 to 11. Rows 7 to
    // 11 were filled once each, and four cells besides the template suffice because the one that
    // left at the top serves row 11.
    Drag("Cell", {0, 150});
    EXPECT_TRUE(Shown("#8.") && Shown("#11.") && !Shown("#7."));
    EXPECT_EQ(NumberCell::filled, 5);
    EXPECT_EQ(list.content->ChildCount(), 5);  // with the template
    EXPECT_EQ(Screen::Find("Number#4"), Screen::Find("#11."));
    // Starting at the last row would leave the view mostly empty, so the list stops at its end and
    // shows 47 to 49.
    list.Refill(rows, 49);
    EXPECT_TRUE(Shown("#47.") && Shown("#49."));
    list.Clear();
    EXPECT_FALSE(Shown("#"));
    node.Destroy();

    std::string fromBottom = layout;
    // Goes in right behind the opening brace. Rows are then counted from the end: skipping two, 49
    // and 48, puts 47 lowest and 45 on top.
    fromBottom.insert(1, R"("@fromBottom": true, )");
    Make(fromBottom.c_str()).Get<RecyclingList>()->Refill(rows, 2);
    EXPECT_TRUE(Shown("#47.") && Shown("#45.") && !Shown("#48."));
}

}  // namespace
