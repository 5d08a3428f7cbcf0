// The small things that screens are made of, as a player meets them.
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "engine/widgets/RawImage.h"
#include "tests/UiWorld.h"
#include "ui/ExButton.h"
#include "ui/ProgressBar.h"
#include "ui/ScreenSizeChecker.h"
#include "ui/StaticLabel.h"

namespace VX {
namespace {

class WidgetsTest : public UiWorld {
protected:
    void Count() { ++clicks; }
    int clicks = 0;
};

TEST_F(WidgetsTest, ADisabledButtonSwallowsTouchesAndAGreyOneReacts) {
    auto& node = Make(R"({"@is": "Image ExButton", "Label": {"@is": "Text", "@color": "#102030"}})", "Btn");
    auto& button = *node.Get<ExButton>();
    const auto own = node.Find("Label")->Get<engine::Text>()->color;
    Tool::GrayMaterialMaterial();
    Run(0.1);
    button.onClick += {node, [this] { ++clicks; }};
    Hold("Btn", 0.3);
    Run(0.3);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(node.transform.localScale.x, 1);

    button.SetGray(true);
    EXPECT_EQ(node.Get<engine::Image>()->material, Tool::GrayMaterialMaterial());
    Press("Btn");
    EXPECT_EQ(clicks, 2);

    button.SetEnable(false);
    EXPECT_EQ(node.Find("Label")->Get<engine::Text>()->color, engine::Color());
    Press("Btn");
    EXPECT_EQ(clicks, 2);
    button.SetEnable(true);
    EXPECT_EQ(node.Find("Label")->Get<engine::Text>()->color, own);
    EXPECT_EQ(node.Get<engine::Image>()->material, nullptr);
}

TEST_F(WidgetsTest, LabelsFollowTheLanguage) {
    auto& node = Make(R"({"@is": "Text StaticLabel", "@textId": "cancel_text"})", "Label");
    Run(0.1);
    EXPECT_TRUE(Shown("Cancel"));
    const auto before = std::exchange(LanguageData::Instance().LangType, German);
    EventManager::Broadcast(EventIds::Event_Language_Change);
    EXPECT_TRUE(Shown("Abbrechen"));
    LanguageData::Instance().LangType = before;
    node.Get<StaticLabel>()->textId = "no_such_text";
    node.Get<StaticLabel>()->SetText();
    EXPECT_TRUE(Shown("no_such_text not exists"));
}

TEST_F(WidgetsTest, TheHandleOfABarStandsWhereItIsFull) {
    auto& node = Make(
        R"({"@is": "ProgressBar", "@size": [300, 20], "@anchors": [0.5, 0.5, 0.5, 0.5], "Slide Area": {}})", "Bar");
    auto& bar = *node.Get<ProgressBar>();
    const std::pair<float, float> cases[] = {{0.01f, -147}, {0.5f, 15}, {1, 150}, {7, 150}};
    for (const auto& [value, x] : cases) {
        bar.SetProgressBarValue(value);
        EXPECT_NEAR(node.Find("Slide Area")->transform.anchoredPosition.x, x, 0.01);
    }
    bar.SetProgressBarValue(3, 0);
    EXPECT_EQ(bar.FillAmount(), 0);
}

TEST_F(WidgetsTest, VipsAreMarked) {
    auto& tag = Make(R"({"@is": "VIPTag", "Text": {"@is": "Text", "@text": "very important"}})", "Tag");
    EXPECT_FALSE(tag.Active());
    Global::playerData->VIP = true;
    EventManager::Broadcast(EventIds::UpdateVIPCrown);
    EXPECT_TRUE(Shown("very important"));
    Global::playerData->VIP = false;
}

TEST_F(WidgetsTest, TheCanvasFitsEveryScreen) {
    canvas->Add<ScreenSizeChecker>();
    struct {
        int width, height;
        engine::Vector2 canvas, background;
    } const cases[] = {{1080, 2340, {720, 1560}, {878, 1560}},
                       {1080, 1920, {720, 1280}, {720, 1280}},
                       {1536, 2048, {960, 1280}, {960, 1707}}};
    auto& node = Make(R"("RawImage FullScreenImage")", "Background");
    node.Get<engine::RawImage>()->texture = std::make_shared<engine::Texture>("sky", "[720, 1280]");
    Run(0.1);
    for (const auto& [width, height, size, background] : cases) {
        engine::Screen::width = width, engine::Screen::height = height;
        Run(0.2);
        EXPECT_EQ(ScreenSizeChecker::RealScreenSize, size);
        EXPECT_EQ(node.transform.Size(), background);
    }
}

}  // namespace
}  // namespace VX
