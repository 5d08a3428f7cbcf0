/*
 * Checks which node a touch reaches and whether a button then counts it as a click. Press(),
 * Drag() and Obstacle() take a node's name and find a place on it themselves, while Finger::Tap()
 * and Touch::Down() take a point, with y going up and {360, 640} in the middle. The difference
 * matters: a tap at a point can be refused because of what has just appeared, changed or been
 * tapped, and a press by name is not. Such refusals depend on time, so these tests move the clock
 * with Run() between touches, and the order and length of those runs are part of what is tested.
 */
#include "engine/touch/Touch.h"

#include "engine/touch/Raycaster.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/ScrollRect.h"
#include "engine/widgets/Text.h"
#include "tests/Finger.h"
#include "tests/World.h"

using namespace engine;

namespace {

class Recorder : public Component, public IPressed {
public:
    using Component::Component;
    std::string log;
    void OnPointerEnter(const Pointer&) override { log += "enter "; }
    void OnPointerDown(const Pointer&) override { log += "down "; }
    void OnPointerUp(const Pointer&) override { log += "up "; }
    void OnPointerClick(const Pointer&) override { log += "click "; }
    void OnPointerExit(const Pointer&) override { log += "exit "; }
};

class Dragged : public Component, public IDragged {
public:
    using Component::Component;
    std::string log;
    Vector2 way;
    void OnBeginDrag(const Pointer&) override { log += "begin "; }
    void OnDrag(const Pointer& pointer) override { way = way + pointer.delta; }
    void OnEndDrag(const Pointer&) override { log += "end "; }
};

class TouchTest : public World {};

struct Counter {
    // The node must have a Button. The callback keeps the address of this Counter, so it must not
    // be moved and has to outlive the clicks. The count itself can still be read after the node is
    // destroyed.
    explicit Counter(Node& node) : button(*node.Get<Button>()) {
        button.onClick += Callback<>(node, [this] { ++clicks; });
    }
    Button& button;
    int clicks = 0;
};

TEST_F(TouchTest, CoversTakeTouchesByOrderAndRaycaster) {
    Node& page = Make(
        R"({"BtnBuy": {"@is": "Image Button", "Label": {"@is": "Text", "@richText": true, "@text": "Buy <b>now</b>"}}})",
        "page");
    Node& popup = Make(R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
                           "Dim": "Image", "BtnOk": {"@is": "Image Button", "@size": [90, 90], "@pos": [0, -300]}})");
    Counter buy(*page.Find("BtnBuy")), ok(*popup.Find("BtnOk"));
    EXPECT_EQ(Obstacle("BtnBuy"), "BtnBuy is covered by Dim of screen");
    Press("BtnOk");
    EXPECT_EQ(ok.clicks, 1);

    popup.Get<Canvas>()->sortingOrder = -1;  // now it lies behind
    // Found by the text as shown, without its tags. The label has no handler, so the press goes up
    // to BtnBuy.
    Press("Buy now");
    EXPECT_EQ(buy.clicks, 1);
    popup.Get<Canvas>()->sortingOrder = 5;

    auto& raised = page.Find("BtnBuy")->Add<Canvas>();  // as the guide does
    raised.overrideSorting = true, raised.sortingOrder = 200;
    // Order 200 lifts the button above Dim, but a canvas that sorts by itself is not reached
    // through the page's raycaster. It takes touches once it has its own.
    EXPECT_EQ(Obstacle("BtnBuy"), "BtnBuy lets touches through");
    auto& raycaster = page.Find("BtnBuy")->Add<Raycaster>();
    Press("BtnBuy");
    EXPECT_EQ(buy.clicks, 2);
    page.Find("BtnBuy")->Remove(raycaster);
    page.Find("BtnBuy")->Remove(raised);
    EXPECT_NE(Obstacle("BtnBuy"), "");

    auto& group = popup.Add<CanvasGroup>();
    group.alpha = 0;  // an invisible mask blocks as well
    EXPECT_NE(Obstacle("BtnBuy"), "");
    group.blocksRaycasts = false;
    Press("BtnBuy");
    EXPECT_EQ(buy.clicks, 3);
    // The group lets touches through for its whole subtree, so its own button can't be pressed
    // either.
    EXPECT_EQ(Obstacle("BtnOk"), "BtnOk lets touches through");
}

TEST_F(TouchTest, APressGoesToTheNearestHandlerAndADragIsNoClick) {
    Make(R"({"View": {"@is": "Image", "Cell": {"@is": "Image", "Icon": "Image", "Name": "Text"}}})");
    auto& view = Screen::Find("View")->Add<Dragged>();
    auto& cell = Screen::Find("Cell")->Add<Recorder>();
    Press("Name");
    // The text and its cell are passed upwards separately for presses and drags: the press stops
    // at Cell, while the drag below goes on to View, as Cell handles no drags.
    EXPECT_EQ(cell.log, "enter down up click exit ");
    cell.log.clear();
    Drag("Name", {0, 120});
    EXPECT_EQ(cell.log, "enter down up exit ");
    EXPECT_EQ(view.log, "begin end ");
    // The deltas add up to the whole way, so the part moved before the drag was recognised isn't
    // lost.
    EXPECT_NEAR(view.way.y, 120, 1e-3);
}

class Pager : public ScrollRect {
public:
    using ScrollRect::ScrollRect;
    Node* page = nullptr;
    // Passes just the direct children of page: with page at Two, BtnTwo is shown, and BtnOne is
    // not because its parent is One.
    bool Shows(const Node& below) const override { return below.Parent() == page; }
};
WIDGET(Pager);

TEST_F(TouchTest, APagerHidesItsOtherPages) {
    Node& pager = Make(R"({"@is": "Pager", "Content": {
        "One": {"BtnOne": {"@is": "Button Text", "@text": "first"}},
        "Two": {"BtnTwo": {"@is": "Button Text", "@text": "second"}}}})");
    pager.Get<Pager>()->page = pager.Find("Two");
    EXPECT_EQ(Obstacle("BtnOne"), "BtnOne isn't shown");
    EXPECT_EQ(Obstacle("BtnTwo"), "");
    EXPECT_TRUE(Shown("second") && !Shown("first"));
}

TEST_F(TouchTest, WhatCoversAButtonWhileItIsHeldKeepsItFromBeingClicked) {
    Node& screen =
        Make(R"({"Btn": "Image Button", "Mask": {"@is": "Image", "@raycastTarget": true, "@active": false}})");
    Counter button(*screen.Find("Btn"));
    EXPECT_EQ(Touch::Press(*screen.Find("Btn")), "");
    EXPECT_NE(Touch::Press(*screen.Find("Btn")), "");  // there is one finger
    // The button has its press already, but the click is decided when the finger lifts, and by
    // then Mask lies on top.
    screen.Find("Mask")->SetActive(true);
    Touch::Up();
    EXPECT_EQ(button.clicks, 0);
    screen.Find("Mask")->Destroy();
    Press("Btn");
    EXPECT_EQ(button.clicks, 1);
    screen.Add<CanvasGroup>().interactable = false;
    Press("Btn");
    EXPECT_EQ(button.clicks, 1);
}

TEST_F(TouchTest, AButtonMayDestroyItsOwnScreen) {
    Node& screen = Make(R"({"Btn": "Image Button"})");
    Counter button(*screen.Find("Btn"));
    button.button.onClick += Callback<>(screen, [&] { screen.Destroy(); });
    Press("Btn");
    EXPECT_EQ(Screen::Find("Btn"), nullptr);
    // The frames after the click have to get along without the screen that was destroyed inside
    // it.
    Run(0.1);
}

// Which of its buttons a touch at a place reaches, from the screen's middle.
std::string At(float x, float y) {
    const Node* taker = Reach().At({360 + x, 640 + y});
    const Node* pressed = taker ? Reach::PressedAt(*taker) : nullptr;
    // Tells two failures apart: "nothing" means that a node took the touch but neither it nor a
    // parent can be pressed, "nobody" that no node took it.
    return pressed ? pressed->name : taker ? "nothing" : "nobody";
}

TEST_F(TouchTest, WhatIsDrawnOnTopTakesTheTouch) {
    // Across the middle, Left reaches from -100 to 100, Right from 0 to 200 and Bar from -100 to
    // -60. So 30 lies on both buttons and goes to the later one, and -80 lies on Left but under
    // Bar. Wide would reach to 150, but Window cuts it off at 50.
    Node& page = Make(R"({"@is": "Canvas Raycaster",
        "Left": {"@is": "Image Button", "@size": [200, 100]},
        "Right": {"@is": "Image Button", "@size": [200, 100], "@pos": [100, 0],
                  "Text": {"@is": "Text", "@text": "wider than its button", "@size": [600, 100]}},
        "Glow": {"@is": "Image", "@size": [400, 100]},
        "Clear": {"@is": "Image Button", "@color": "#FFFFFF00", "@size": [100, 100], "@pos": [0, 200]},
        "Window": {"@is": "Mask", "@size": [100, 100], "@pos": [0, -200],
                   "Wide": {"@is": "Image Button", "@size": [300, 100]}},
        "Bar": {"@is": "Image", "@raycastTarget": true, "@size": [40, 100], "@pos": [-80, 0]}})",
                      "page");
    EXPECT_EQ(At(-30, 0), "Left");
    EXPECT_EQ(At(30, 0), "Right") << "it lies over the other";
    EXPECT_EQ(At(-80, 0), "nothing") << "the bar keeps it";
    EXPECT_EQ(At(190, 40), "Right") << "the glow does nothing";
    EXPECT_EQ(At(0, 200), "Clear");
    EXPECT_EQ(At(0, -200), "Wide");
    EXPECT_EQ(At(100, -200), "nobody") << "no more of it is seen";
    EXPECT_EQ(At(300, 0), "nobody") << "texts take none";

    auto& left = page.Find("Left")->Add<Canvas>();
    left.overrideSorting = true, left.sortingOrder = 1;
    EXPECT_EQ(At(30, 0), "Right") << "a canvas of its own needs a raycaster";
    page.Find("Left")->Add<Raycaster>();
    EXPECT_EQ(At(30, 0), "Left");

    Node& popup = Make(R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
                           "Dim": "Image", "Ok": {"@is": "Image Button", "@size": [100, 100]}, "Frame": "Image"})",
                       "popup");
    // Frame comes after Ok and still doesn't take its touch.
    EXPECT_EQ(At(0, 0), "Ok");
    EXPECT_EQ(At(0, 200), "nothing") << "it shields the page";
    popup.Add<CanvasGroup>().blocksRaycasts = false;
    EXPECT_EQ(At(0, 200), "Clear");
}

TEST_F(TouchTest, AimsAtAFreePlaceOfANode) {
    Node& page = Make(R"({
        "Under": {"@is": "Image Button", "@size": [300, 300], "Label": {"@is": "Text", "@text": "press"}},
        "Over": {"@is": "Image Button", "@size": [200, 200]},
        "Bare": {"@is": "Button", "@pos": [0, 500], "@size": [10, 10]}})");
    // Over hides the middle of Under and leaves a rim 50 wide, where the press by name has to aim.
    // Once Over is 300 wide too, no free place is left.
    Counter under(*page.Find("Under")), over(*page.Find("Over"));
    Press("Under");
    Press("press");
    Press("Over");
    EXPECT_EQ(under.clicks, 2);
    EXPECT_EQ(over.clicks, 1);
    EXPECT_EQ(Obstacle("Bare"), "Bare has no place on the screen");
    page.Find("Over")->transform.SetSize({300, 300});
    EXPECT_EQ(Obstacle("Under"), "Under is covered by Over of screen");
}

TEST_F(TouchTest, AFingerPressesNothingThatHasJustComeToLight) {
    constexpr Vector2 kHere{360, 640}, kThere{360, 240};
    constexpr const char* kPopup = R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
        "Dim": "Image", "Ok": {"@is": "Image Button", "@size": [200, 200]}})";
    Node& page = Make(R"({"Buy": {"@is": "Image Button", "@size": [300, 300]},
                          "Spin": {"@is": "Image Button", "@size": [300, 300], "@pos": [0, -400]}})");
    Counter buy(*page.Find("Buy")), spin(*page.Find("Spin"));
    Run(1);
    for (int i = 0; i < 3; ++i) Finger::Tap(kHere), Run(0.1);
    EXPECT_EQ(buy.clicks, 3) << "it was there all the time";

    Node& popup = Make(kPopup, "popup");
    Counter ok(*popup.Find("Ok"));
    ok.button.onClick += Callback<>(popup, [&] { popup.Destroy(); });
    // This tap and the one 0.2 s later are ignored, as the popup is too new. The third comes 0.5 s
    // after it opened and counts.
    Finger::Tap(kHere);
    Run(0.2);
    Finger::Tap(kHere);
    EXPECT_EQ(ok.clicks, 0) << "it has opened under the finger";
    Run(0.3);
    Finger::Tap(kHere);
    EXPECT_EQ(ok.clicks, 1);
    // Closing the popup brings Buy to light under a finger that has just tapped there, so that
    // place is refused for a while. Spin, 400 lower, is heard at the same moment.
    Run(0.15);
    Finger::Tap(kHere);
    EXPECT_EQ(buy.clicks, 3) << "what closed was meant";
    Finger::Tap(kThere);
    EXPECT_EQ(spin.clicks, 1) << "the finger has gone there for it";
    Run(0.5);
    Finger::Tap(kHere);
    EXPECT_EQ(buy.clicks, 4);

    page.Find("Buy")->SetActive(false);  // on the same screen, after an answer of the server
    Node& next = Make(R"({"Next": {"@is": "Image Button", "@size": [300, 300]}})");
    Counter more(*next.Find("Next"));
    Run(0.15);
    Finger::Tap(kHere);
    Press("Next");
    EXPECT_EQ(more.clicks, 1) << "who names it means it";

    Make(kPopup, "popup");
    Finger::Tap(kThere);
    EXPECT_EQ(spin.clicks, 1);
}

TEST_F(TouchTest, AMaskMakesNothingNewThatWasThereBefore) {
    Node& page = Make(R"({"Spin": {"@is": "Image Button", "@size": [300, 300]}})");
    Counter spin(*page.Find("Spin"));
    Run(1);
    Node& mask = Make(R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5, "Dim": "Image"})");
    // Lands on Dim. When the mask goes 0.1 s later, Spin counts as old, since it was seen for a
    // second before. Unlike Ok in the test above, the mask had no button whose press could have
    // been meant.
    Finger::Tap({360, 640});
    Run(0.1);
    mask.Destroy();
    Run(0.1);
    Finger::Tap({360, 640});
    EXPECT_EQ(spin.clicks, 1);
}

class StakeTest : public TouchTest {
protected:
    static constexpr const char* kPage = R"({"Cost": {"@is": "Text", "@text": "20", "@pos": [0, 300]},
        "Buy": {"@is": "Image Button", "@size": [300, 120], "@stake": ["Cost"]},
        "Next": {"@is": "Image Button", "@size": [300, 120], "@pos": [0, -140], "@stake": ["Cost"]}})";

    // How often the finger buys that comes down at these times and places, in pixels of the window from the button.
    struct Down {
        // Seconds since the start of the series, not since the tap before.
        double when;
        Vector2 beside;
    };
    // Lets the page be seen for a second before the first tap, and waits 2 s at the end so that
    // the next series doesn't count as more of the same hammering. Clicks on Next are added,
    // because a slipping finger may land there.
    int Bought(const std::vector<Down>& downs) {
        Node& page = Make(kPage);
        Counter buy(*page.Find("Buy")), next(*page.Find("Next"));
        Run(0.1);
        Finger::See();
        Run(1);
        double now = 0;
        for (const Down& down : downs) {
            // exchange() hands back the time of the previous tap, which makes a gap of the two:
            // 0.1 and then 0.55 runs 0.45 s.
            Run(down.when - std::exchange(now, down.when));
            // Half the window and the offset are both in window pixels; dividing by Screen::pixel
            // turns the sum into the units that Tap() takes.
            Finger::Tap((Vector2(float(Screen::width), float(Screen::height)) * 0.5f + down.beside) *
                        (1 / Screen::pixel));
        }
        page.Destroy();
        Run(2);
        return buy.clicks + next.clicks;
    }
};

TEST_F(StakeTest, AFingerThatHammersPaysNothing) {
    const Vector2 ground{0, 62}, slip{42, 42};
    // Gaps of up to 0.45 s count as one hammering, which buys once however far the taps lie apart
    // on the button. Gaps of 0.55 s are separate purchases, so "calmly" buys three times.
    const struct {
        const char* how;
        std::vector<Down> downs;
        int bought;
    } cases[] = {
        {"once", {{0, {}}}, 1},
        {"on and on", {{0, {}}, {0.1, {}}, {0.55, {}}, {0.9, {}}, {1.35, {}}}, 1},
        {"slipping", {{0, {}}, {0.45, slip}, {0.9, {}}, {1.3, {0, -60}}, {1.7, {}}}, 1},
        {"calmly", {{0, {}}, {0.55, {}}, {1.1, slip * 0.1f}}, 3},
        {"first on the ground beside it", {{0, ground}, {0.15, {}}, {0.6, {}}, {1.05, {}}}, 1},
        {"at both of its ends", {{0, {-70, 0}}, {0.35, {70, 0}}, {0.7, {-70, 0}}, {1.05, {70, 0}}}, 1},
    };
    // The same offsets in pixels are tried in a window of 360 by 640 and one of 720 by 1280, where
    // they span half as many units. A finger is as wide on both, so the results must agree.
    for (const int width : {360, 720}) {
        Screen::width = width, Screen::height = width * 16 / 9;
        Run(0.1);
        for (const auto& [how, downs, bought] : cases) EXPECT_EQ(Bought(downs), bought) << how << " at " << width;
        const float toNext = -140 * Screen::pixel;
        EXPECT_EQ(Bought({{0, {}}, {0.1, {0, toNext}}}), 2) << "one after the other at " << width;
    }
}

TEST_F(StakeTest, WhoeverMeansToAnswerAQuestionIsHeard) {
    constexpr Vector2 kPrice{360, 640}, kRemove{360, 440};
    // Hides the kPage of the class. Ok in both popups is 600 high, from 340 to 940, so it lies
    // under kPrice and kRemove alike and a refusal can't come from missing it.
    constexpr const char *kPage = R"({"Cost": {"@is": "Text", "@text": "20"},
        "Price": {"@is": "Image Button", "@size": [300, 100], "@stake": ["Cost"]},
        "Remove": {"@is": "Image Button", "@size": [300, 100], "@pos": [0, -200]}})",
                         *kQuestion = R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
        "Text": {"@is": "Text", "@text": "Really?"},
        "Ok": {"@is": "Image Button", "@size": [300, 600], "@stake": ["Text"]}})",
                         *kPayment = R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
        "Text": {"@is": "Text", "@text": "$ 9.99"},
        "Ok": {"@is": "Image Button", "@size": [300, 600], "@stake": ["Text"], "@money": true}})";
    // The waits add up from the opening of the popup. A plain question hears the second tap at 0.9
    // s, but where it was asked for, taps 0.45 s apart go unheard until a longer pause of 0.55 s.
    // One about money still refuses a single tap at 0.8 s and hears the next at 1.3 s.
    const struct {
        const char* how;
        const char* question;
        Vector2 asks, answers;
        std::vector<double> waits;  // before each press of "Ok"
        int heard;
    } cases[] = {
        {"too early, then again", kQuestion, kPrice, kRemove, {0.45, 0.45}, 1},
        {"hammering", kQuestion, kRemove, kRemove, {0.25, 0.25, 0.25, 0.25, 0.25}, 0},
        {"tapping on where it was asked", kQuestion, kRemove, kRemove, {0.45, 0.45, 0.45}, 0},
        {"where it was asked, too early, then again", kQuestion, kRemove, kRemove, {0.45, 0.55}, 1},
        {"too early", kPayment, kPrice, kRemove, {0.8}, 0},
        {"too early, then again", kPayment, kPrice, kRemove, {0.8, 0.5}, 1},
        {"in haste, until it is heard", kPayment, kPrice, kRemove, {0.45, 0.45, 0.45}, 1},
        {"hammering on the price", kPayment, kPrice, kPrice, {0.45, 0.45, 0.45, 0.45, 0.45}, 0},
    };
    for (const auto& [how, question, asks, answers, waits, heard] : cases) {
        Node& page = Make(kPage);
        Finger::See();
        Run(1);
        Finger::Tap(asks);
        Node& asked = Make(question, "question");
        Finger::See();
        Counter ok(*asked.Find("Ok"));
        for (const double wait : waits) Run(wait), Finger::Tap(answers);
        EXPECT_EQ(ok.clicks, heard) << how << " at " << asked.Find("Text")->Get<Text>()->text;
        asked.Destroy();
        page.Destroy();
        Run(2);
    }
}

TEST_F(StakeTest, NothingIsPaidAgainBeforeItsAnswerCouldBeSeen) {
    Node& page = Make(kPage);
    Counter buy(*page.Find("Buy")), next(*page.Find("Next"));
    Finger::See();
    Run(1);
    Finger::Tap({360, 640});
    Run(0.8);
    Screen::free = Time::real;  // the answer came, and the mask went
    Run(0.1);
    // 0.9 s have passed since the first tap but just 0.1 s since Screen::free, and the later of
    // the two counts for the same button. Next wasn't pressed before, so it is heard at once.
    Finger::Tap({360, 640});
    EXPECT_EQ(buy.clicks, 1);
    Finger::Tap({360, 500});
    EXPECT_EQ(next.clicks, 1) << "something else";
    Run(0.6);
    Finger::Tap({360, 640});
    EXPECT_EQ(buy.clicks, 2);
}

TEST_F(StakeTest, APriceIsPaidOnlyOnceItCouldBeRead) {
    Node& page = Make(kPage);
    Counter buy(*page.Find("Buy"));
    Finger::See();
    Run(1);
    page.Find("Cost")->Get<Text>()->text = "200";  // an answer came late
    Finger::See();
    Run(0.4);
    // The page is old, but its price is 0.4 s old and Buy names it in @stake, so the tap is
    // refused and the price swells in answer. The tap 0.4 s later counts, although taps that close
    // would be hammering after a purchase.
    Finger::Tap({360, 640});
    EXPECT_EQ(buy.clicks, 0);
    Run(0.2);
    EXPECT_GT(page.Find("Cost")->transform.localScale.x, 1) << "it answers";
    Run(0.2);
    Finger::Tap({360, 640});
    EXPECT_EQ(buy.clicks, 1) << "whoever has seen that may press again";
    Press("Buy");
    EXPECT_EQ(buy.clicks, 2) << "who names it means it";

    page.Find("Cost")->SetActive(false);
    // With Cost hidden the stake is empty, and three quick taps add three clicks: 2 + 3 = 5.
    for (int i = 0; i < 3; ++i) Run(0.1), Finger::Tap({360, 640});
    EXPECT_EQ(buy.clicks, 5) << "nothing is at stake";
}

TEST_F(StakeTest, WhoeverScrollsDoesNotTap) {
    Node& page = Make(R"({"@is": "ScrollRect", "Content": {"@at": "top", "@size": [720, 3000],
        "Cost": {"@is": "Text", "@text": "20"}, "Buy": {"@is": "Image Button", "@stake": ["Cost"]}}})");
    Counter buy(*page.Find("Buy"));
    Finger::See();
    Run(1);
    // Moving 60 makes this a scroll, so the tap 0.3 s later is taken as the first one and buys.
    Touch::Down({360, 640});
    Touch::Move({360, 700});
    Touch::Up();
    Run(0.3);
    Finger::Tap({360, 700});
    EXPECT_EQ(buy.clicks, 1);
}

class ListTest : public TouchTest {
protected:
    static constexpr const char* kList = R"({"@is": "ScrollRect", "@size": [400, 400],
        "Content": {"@size": [400, 1600], "@at": "top",
                    "First": {"@is": "Image Button", "@size": [300, 100], "@at": "top"},
                    "Last": {"@is": "Image Button", "@size": [300, 100], "@at": "bottom"}}})";
    Node& list = Make(kList);
    float Scrolled() const { return list.Find("Content")->transform.anchoredPosition.y - start; }
    // Must be declared after list, because members are initialised in the order of declaration and
    // this reads the list.
    const float start = list.Find("Content")->transform.anchoredPosition.y;
};

TEST_F(ListTest, ASmallSlipIsAClickAndMoreADrag) {
    Run(1);
    Counter first(*list.Find("First"));
    // The list is 400 high, so its top is at 840, and First, 100 high, has its middle at 790.
    const Vector2 on{360, 640 + 150};
    const auto move = [&](Vector2 from, float up) {
        Touch::Down(from);
        for (int i = 1; i <= 6; ++i) {
            Touch::Move(from + Vector2{0, up * float(i) / 6});
            Run(1 / 60.0);
        }
        Touch::Up();
    };
    move(on, 9);
    EXPECT_EQ(first.clicks, 1);
    EXPECT_EQ(Scrolled(), 0);
    move(on, 120);
    EXPECT_EQ(first.clicks, 1);
    // The content has followed the finger the whole way, though 9 units alone moved nothing. It
    // then glides on with the speed of the release.
    EXPECT_GE(Scrolled(), 120);
    Run(3);
    const float glided = Scrolled();
    EXPECT_GT(glided, 200);
    Run(1);
    EXPECT_EQ(Scrolled(), glided) << "it has come to rest";
    // 190 to the right is inside the list, which reaches to 200, but beside its items, which end
    // at 150.
    move({360 + 190, 640 - 190}, -60);  // where no item is
    Run(3);
    EXPECT_LT(Scrolled(), glided - 60);
}

TEST_F(TouchTest, ASlipOverWhatIgnoresDragsStaysAClick) {
    struct Still : Dragged {
        using Dragged::Dragged;
        // A handler that declines drags leaves the press with the button, so a slip of 40 and 20
        // is still a click. Lifting at 900 is none, as the button ends at 790.
        bool Drags() const override { return false; }
    };
    Node& page = Make(R"({"Button": {"@is": "Image Button", "@size": [300, 300]}})");
    Counter button(*page.Find("Button"));
    page.Add<Still>();
    Run(1);
    Touch::Down({360, 640});
    Touch::Move({400, 660});
    Touch::Up();
    EXPECT_EQ(button.clicks, 1);
    Touch::Down({360, 640});
    Touch::Move({360, 900});
    Touch::Up();
    EXPECT_EQ(button.clicks, 1) << "it left the button";
}

TEST_F(ListTest, TheWheelMovesItAndAimsScrollToWhatTheyName) {
    Touch::Wheel({360, 640}, {0, -100});
    Run(2);
    EXPECT_NEAR(Scrolled(), 100, 1);
    Touch::Wheel({360, 100}, {0, -100});  // beside it
    Run(1);
    EXPECT_NEAR(Scrolled(), 100, 1);
    Counter last(*list.Find("Last"));
    // Last is outside the visible part, so the press scrolls to it first: 1600 of content less 400
    // of list puts the end at 1200.
    Press("Last");
    EXPECT_EQ(last.clicks, 1);
    EXPECT_NEAR(Scrolled(), 1200, 1);
}

TEST_F(TouchTest, NodesAreFoundByNamePathTextAndNumber) {
    Make(R"({"One": {"Btn": {"@is": "Button", "Text": {"@is": "Text", "@text": "Take"}}},
             "Two": {"Btn": {"@is": "Button", "Text": {"@is": "Text", "@text": "Take"}}}})");
    EXPECT_EQ(Screen::Find("Btn"), Screen::Find("One/Btn"));
    // Matches are counted from 1 in the order of the tree, and a name without a number means the
    // first. A path may begin at the root, called "screen" here, or further down.
    EXPECT_EQ(Screen::Find("Btn#2"), Screen::Find("screen/Two/Btn"));
    EXPECT_EQ(Screen::Find("Take#2")->Parent(), Screen::Find("Two/Btn"));
    EXPECT_EQ(Screen::Find("Btn#3"), nullptr);
}

}  // namespace
