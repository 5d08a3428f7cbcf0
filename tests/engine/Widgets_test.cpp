#include "engine/widgets/Text.h"
#include "tests/World.h"

using namespace engine;

namespace {

class WidgetsTest : public World {};

TEST_F(WidgetsTest, TextsAreMeasuredByCharacterAndFontSize) {
    Text& text = *Make(R"({"@is": "Text", "@fontSize": 20, "@size": [100, 50]})").Get<Text>();
    const struct {
        const char* text;
        float width, height;
    } cases[] = {
        {"", 0, 24},
        {"ab", 20, 24},
        {"é金", 30, 24},
        {"<color=#FF0000FF>ab</color> <3", 50, 24},
        {"one\nthree", 50, 48},
        {"words go on", 110, 48},
        {"words\u00A0go\u00A0on", 110, 48},  // one word, broken where it must
        {"a words\u00A0go", 100, 24},
        {"ab words\u00A0go", 110, 48},
        {"金金金金金金", 120, 48},
        {"\xFF\xE9", 40, 24},
    };
    for (auto& [shown, width, height] : cases) {
        text.text = shown;
        EXPECT_FLOAT_EQ(text.PreferredWidth(), width) << shown;
        EXPECT_FLOAT_EQ(text.PreferredHeight(), height) << shown;
    }
}

TEST_F(WidgetsTest, TheRootCanvasFitsTheScreen) {
    Screen::width = 1080, Screen::height = 2340;
    Run(0.1);
    EXPECT_NEAR(canvas->transform.Size().y, 1560, 0.01);
    canvas->Get<CanvasScaler>()->matchWidthOrHeight = 1;
    Screen::width = 1536, Screen::height = 2048;
    Run(0.1);
    EXPECT_NEAR(canvas->transform.Size().x, 960, 0.01);
    EXPECT_NEAR(Make("{}").transform.BoundsIn(nullptr).max.x, 480 * kWorldUnit, 1e-4);
}

}  // namespace
