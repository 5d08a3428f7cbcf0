// The small things that screens are made of, as a player meets them.
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "data/events/PlayerEvents.h"
#include "engine/widgets/RawImage.h"
#include "tests/UiWorld.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ProgressBar.h"

namespace VX {
namespace {

class WidgetsTest : public UiWorld {};

TEST_F(WidgetsTest, AButtonGivesWayAndAnswersUnlessItIsDisabled) {
    auto& node = Make(R"({"@is": "Image ExButton", "Label": {"@is": "Text", "@color": "#102030"}})", "Btn");
    auto& button = *node.Get<ExButton>();
    const auto& label = *node.Find("Label")->Get<engine::Text>();
    // Kept to prove that enabling the button gives the label its own colour back, not just some
    // default.
    const auto own = label.color;
    // Asks for the grey material early and lets the clock run, so that it is at hand for the
    // comparisons below.
    Tool::GrayMaterialMaterial();
    Run(0.1);
    int clicks = 0;
    button.onClick += {node, [&clicks] { ++clicks; }};
    // Returns the scale reached while the finger is down. The release counts as a click on an
    // enabled button, and by the end the node must be back at 1.
    const auto pressedScale = [&] {
        engine::Touch::Press(node);
        Run(0.3);
        const float scale = node.transform.localScale.x;
        engine::Touch::Up();
        Run(0.3);
        EXPECT_EQ(node.transform.localScale.x, 1);
        return scale;
    };
    EXPECT_FLOAT_EQ(pressedScale(), 0.94f);
    EXPECT_EQ(clicks, 1);

    button.SetGray(true);  // which only looks so
    EXPECT_EQ(node.Get<engine::Image>()->material, Tool::GrayMaterialMaterial());
    Press("Btn");
    EXPECT_EQ(clicks, 2);

    button.SetEnable(false);
    // Disabling also repaints the label, while SetGray above was only checked on the image.
    EXPECT_EQ(label.color, engine::Color());
    // A disabled button neither shrinks nor counts the click.
    EXPECT_EQ(pressedScale(), 1);
    EXPECT_EQ(clicks, 2);
    button.SetEnable(true);
    EXPECT_EQ(label.color, own);
    EXPECT_EQ(node.Get<engine::Image>()->material, nullptr);

    // Refuses clicks like SetEnable(false) but leaves the label's colour alone.
    button.SetEnableNoGray(false);
    Press("Btn");
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(label.color, own);
}

TEST_F(WidgetsTest, AButtonWithAnObstacleIsGreyAndSaysWhyItRefuses) {
    auto& node = Make(R"("Image ExButton")", "Btn");
    auto& button = *node.Get<ExButton>();
    const auto& image = *node.Get<engine::Image>();
    // The reason is told in a toast, which has to be loaded before the button is pressed.
    ToastManager::Preload();
    Run(0.1);
    int clicks = 0;
    button.onClick += {node, [&clicks] { ++clicks; }};
    // The button looks disabled from now on but still takes the press, in order to answer it with
    // this text.
    button.SetObstacle(CfgData::GetText("card_choose_text"));
    EXPECT_EQ(image.material, Tool::GrayMaterialMaterial());
    Press("Btn");
    EXPECT_EQ(clicks, 0);
    // The press shows the reason in place of the click.
    EXPECT_EQ(Find("ToastRoot").GetAll<engine::Text>().front()->text, CfgData::GetText("card_choose_text"));

    // Lifts the obstacle: the grey goes and clicks are counted again.
    button.SetObstacle("");
    EXPECT_EQ(image.material, nullptr);
    Press("Btn");
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, LabelsFollowTheLanguage) {
    auto& node = Make(R"({"@is": "Text StaticLabel", "@textId": "cancel_text"})", "Label");
    Run(0.1);
    EXPECT_TRUE(Shown("Cancel"));
    // Changing the language tells nobody by itself; labels write themselves anew on the broadcast.
    const auto before = std::exchange(LanguageData::Instance().LangType, German);
    EventManager::Broadcast(EventIds::Event_Language_Change);
    EXPECT_TRUE(Shown("Abbrechen"));
    // Set back so that later tests find the language they expect. Without a broadcast the label
    // itself still shows the German text.
    LanguageData::Instance().LangType = before;

    auto& label = *node.Get<StaticLabel>();
    label.textId = "card_group_unlock";
    // This text has a gap for a number, and the label shows nothing rather than an unfilled gap.
    label.SetText();
    EXPECT_EQ(node.Get<engine::Text>()->text, "") << "until it knows the chapter";
    label.SetParameter(7);
    EXPECT_TRUE(Shown(CfgData::GetText("card_group_unlock", 7)));
    // Emptied by hand, so that the text can only come back if the broadcast writes it again with
    // the 7 the label remembers.
    node.Get<engine::Text>()->text.clear();
    EventManager::Broadcast(EventIds::Event_Language_Change);
    EXPECT_TRUE(Shown(CfgData::GetText("card_group_unlock", 7)));
    label.textId = "no_such_text";
    label.SetText();
    // An id that the tables don't have is shown on the screen, where it will be noticed.
    EXPECT_TRUE(Shown("no_such_text not exists"));
}

TEST_F(WidgetsTest, TheHandleOfABarStandsWhereItIsFull) {
    auto& node = Make(
        R"({"@is": "ProgressBar", "@size": [300, 20], "@anchors": [0.5, 0.5, 0.5, 0.5], "Slide Area": {}})", "Bar");
    auto& bar = *node.Get<ProgressBar>();
    // The bar is 300 wide around its middle, so the handle stands at -150 + 300 * fill: 0.01 gives
    // -147 and 1 gives 150. The value 0.5 lands at 15, where a fill of 0.55 would be, and 7 is
    // held at the full end.
    const std::pair<float, float> cases[] = {{0.01f, -147}, {0.5f, 15}, {1, 150}, {7, 150}};
    for (const auto& [value, x] : cases) {
        bar.SetProgressBarValue(value);
        EXPECT_NEAR(node.Find("Slide Area")->transform.anchoredPosition.x, x, 0.01);
    }
    // With a total of 0 the bar is empty instead of dividing by it.
    bar.SetProgressBarValue(3, 0);
    EXPECT_EQ(bar.FillAmount(), 0);
}

TEST_F(WidgetsTest, VipsAreMarked) {
    auto& tag = Make(R"({"@is": "VIPTag", "Text": {"@is": "Text", "@text": "very important"}})", "Tag");
    auto& head = Make(R"({"Frame": {"@is": "Image PlayerHeadBox", "@playerName": "Name"}, "Name": "Text"})", "Head");
    // Lets the clock run first, since the sprite of the frame may come later than the change that
    // asks for it.
    const auto frame = [&head] {
        Run(0.1);
        return head.Find("Frame")->Get<engine::Image>()->sprite->name;
    };
    const auto& name = *head.Find("Name")->Get<engine::Text>();
    const auto plain = name.color;
    // The tag hides itself from a player who isn't a VIP, yet still hears the broadcast that
    // brings it back.
    EXPECT_FALSE(tag.Active());
    EXPECT_EQ(frame(), "touxiangkuang");
    Global::playerData->VIP = true;
    // Setting the flag is not enough: tag, frame and name change when they hear this event.
    EventManager::Broadcast(EventIds::UpdateVIPCrown);
    EXPECT_TRUE(Shown("very important"));
    EXPECT_EQ(frame(), "touxiangkuangVIP");
    EXPECT_NE(name.color, plain);
    // The player's data is shared, so the flag is taken back for whatever runs next.
    Global::playerData->VIP = false;
}

TEST_F(WidgetsTest, TheCanvasAndItsBackgroundsFitEveryScreen) {
    // The canvas is at least 720 by 1280 and grows along one side: 1080 by 2340 becomes 720 by
    // 1560. A picture is enlarged until it covers the canvas: 1280 high must become 1560, a factor
    // of 1.21875, which makes 720 into 878. A picture that already covers it, as 720 by 1600 does
    // on 1440, keeps its size.
    struct {
        int width, height;
        engine::Vector2 canvas, picture, background;
    } const cases[] = {{1080, 2340, {720, 1560}, {720, 1280}, {878, 1560}},
                       {1080, 2160, {720, 1440}, {720, 1280}, {810, 1440}},
                       {1080, 2160, {720, 1440}, {720, 1600}, {720, 1600}},
                       {1080, 1920, {720, 1280}, {720, 1280}, {720, 1280}},
                       {1536, 2048, {960, 1280}, {720, 1280}, {960, 1707}}};
    for (const auto& [width, height, size, picture, background] : cases) {
        engine::Screen::width = width, engine::Screen::height = height;
        // The new size is noticed as the clock runs, so the backgrounds are made only after this.
        Run(0.2);
        auto& image = Make(R"("RawImage FullScreenImage")", "Background");
        auto& square = Make(R"("Image AutoResizeTexture")", "Square");
        auto& hills = Make(R"({"@is": "RawImage FullScreenImage", "@horizon": 0.75})", "Hills");
        image.Get<engine::RawImage>()->texture = hills.Get<engine::RawImage>()->texture =
            std::make_shared<engine::Texture>("sky", fmt::format(R"({{"size": [{}, {}]}})", picture.x, picture.y));
        Run(0.1);
        EXPECT_EQ(canvas->transform.Size(), size);
        EXPECT_EQ(ScreenSizeChecker::RealScreenSize, size);
        EXPECT_EQ(image.transform.Size(), background);
        // A horizon of 0.75 lies a quarter above the middle, so the picture moves by a quarter of
        // the difference in height: (1440 - 1600) / 4 = -40 in the third case.
        EXPECT_EQ(hills.transform.anchoredPosition.y, (size.y - background.y) / 4) << "as high on the screen as in it";
        // Both sides take the height of the canvas, the longer side in these cases.
        EXPECT_EQ(square.transform.Size(), engine::Vector2(size.y, size.y));
    }
}

TEST_F(WidgetsTest, ATurnOfTheScreenIsToldOnceAndSoon) {
    int resizes = 0;
    ScreenSizeChecker::OnResizeEvent() += {*canvas, [&resizes] { ++resizes; }};
    auto& square = Make(R"("Image AutoResizeTexture")");
    // Lets the first measuring of the screen pass, so that only the turn below is counted.
    Run(0.3);
    std::swap(engine::Screen::width, engine::Screen::height);
    // Five frames at sixty a second are all the time the news may take.
    Run(5 / 60.0);
    EXPECT_EQ(resizes, 1);
    EXPECT_EQ(square.transform.Size().y, 1280);
    Run(1);
    // A further second brings no second call for the same turn.
    EXPECT_EQ(resizes, 1);
}

TEST_F(WidgetsTest, ANameStaysOnOneLine) {
    auto& text = *Make(R"({"@is": "Text NoBreakingSpaceTextComponent", "@text": "Old Tom"})").Get<engine::Text>();
    Run(0.1);
    EXPECT_EQ(text.text, "Old\u00A0Tom");
    // Written straight to the text, past the component, which still has to notice it and replace
    // the spaces.
    text.text = "the new one";
    Run(0.1);
    EXPECT_EQ(text.text, "the\u00A0new\u00A0one");
}

}  // namespace
}  // namespace VX
