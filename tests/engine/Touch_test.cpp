#include "engine/Touch.h"

#include "engine/Raycaster.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/ScrollRect.h"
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
    explicit Counter(Node& node) : button(*node.Get<Button>()) {
        button.onClick += Callback<>(node, [this] { ++clicks; });
    }
    Button& button;
    int clicks = 0;
};

TEST_F(TouchTest, CoversTakeTouchesByOrderAndRaycaster) {
    Node& page = Make(R"({"BtnBuy": {"@is": "Button", "Label": {"@is": "Text", "@text": "Buy <b>now</b>"}}})", "page");
    Node& popup = Make(R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 5,
                           "Dim": {"@is": "Image", "@cover": true}, "BtnOk": "Button"})");
    Counter buy(*page.Find("BtnBuy")), ok(*popup.Find("BtnOk"));
    EXPECT_EQ(Obstacle("BtnBuy"), "BtnBuy is covered by Dim of screen");
    Press("BtnOk");
    EXPECT_EQ(ok.clicks, 1);

    popup.Get<Canvas>()->sortingOrder = -1;  // now it lies behind
    Press("Buy now");
    EXPECT_EQ(buy.clicks, 1);
    popup.Get<Canvas>()->sortingOrder = 5;

    auto& raised = page.Find("BtnBuy")->Add<Canvas>();  // as the guide does
    raised.overrideSorting = true, raised.sortingOrder = 200;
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
    EXPECT_EQ(Obstacle("BtnOk"), "BtnOk lets touches through");
}

TEST_F(TouchTest, APressGoesToTheNearestHandlerAndADragIsNoClick) {
    Make(
        R"({"View": {"@is": "Image", "Cell": {"@is": "Image", "Icon": {"@is": "Image", "@cover": true}, "Name": "Text"}}})");
    auto& view = Screen::Find("View")->Add<Dragged>();
    auto& cell = Screen::Find("Cell")->Add<Recorder>();
    Press("Name");
    EXPECT_EQ(cell.log, "enter down up click exit ");
    cell.log.clear();
    Drag("Name", {0, 120});
    EXPECT_EQ(cell.log, "enter down up exit ");
    EXPECT_EQ(view.log, "begin end ");
    EXPECT_NEAR(view.way.y, 120, 1e-3);
}

class Pager : public ScrollRect {
public:
    using ScrollRect::ScrollRect;
    Node* page = nullptr;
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
    Node& screen = Make(R"({"Btn": "Button", "Mask": {"@is": "Image", "@cover": true, "@active": false}})");
    Counter button(*screen.Find("Btn"));
    EXPECT_EQ(Touch::Press(*screen.Find("Btn")), "");
    EXPECT_NE(Touch::Press(*screen.Find("Btn")), "");  // there is one finger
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
    Node& screen = Make(R"({"Btn": "Button"})");
    Counter button(*screen.Find("Btn"));
    button.button.onClick += Callback<>(screen, [&] { screen.Destroy(); });
    Press("Btn");
    EXPECT_EQ(Screen::Find("Btn"), nullptr);
    Run(0.1);
}

TEST_F(TouchTest, NodesAreFoundByNamePathTextAndNumber) {
    Make(R"({"One": {"Btn": {"@is": "Button", "Text": {"@is": "Text", "@text": "Take"}}},
             "m_Two": {"Btn": {"@is": "Button", "Text": {"@is": "Text", "@text": "Take"}}}})");
    EXPECT_EQ(Screen::Find("Btn"), Screen::Find("One/Btn"));
    EXPECT_EQ(Screen::Find("Btn#2"), Screen::Find("screen/Two/Btn"));
    EXPECT_EQ(Screen::Find("Take#2")->Parent(), Screen::Find("Two/Btn"));
    EXPECT_EQ(Screen::Find("Btn#3"), nullptr);
}

}  // namespace
