/*
 * Previews each .prefab layout the content holds, first on three screen sizes and then in the
 * other languages, and looks for faults a player would see. Look() shows one layout, walks the
 * items the stage would draw and measures them; Fits() decides whether a label's text has room.
 * What they find, and log lines about pictures or clips, gathers in one set that the test reports
 * at its end. Screen size, scaler and language are global, so they are set before a round.
 */
#include <fmt/format.h>

#include <set>

#include "data/LanguageData.h"
#include "engine/assets/Content.h"
#include "engine/draw/Paragraph.h"
#include "engine/stage/Stage.h"
#include "engine/terminal/Preview.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/Text.h"
#include "tests/GameTest.h"
#include "ui/texts/StaticLabel.h"

using namespace VX;

namespace {

// Every layout without its data, in the screens' shapes and the game's languages.
class LooksTest : public GameTest {
protected:
    // Whether it can be read whole, in its smallest letters if need be.
    static bool Fits(const engine::Text& text) {
        // Paragraph measures in units of the letter size, hence the division of the width and the
        // multiplications below: a room 300 wide at size 20 gives lines of 15 units. An area
        // without width or height counts as fitting.
        const engine::Vector2 room = text.node.transform.Size();
        if (room.x <= 0 || room.y <= 0) return true;
        const float size = float(text.minFontSize > 0 ? std::min(text.minFontSize, text.fontSize) : text.fontSize);
        float height = 0;
        for (const auto& line : engine::Paragraph(text.text, text.richText, size).Lines(room.x / size)) {
            // A word split over two lines counts as not fitting, even where the height would do.
            if (line.partsWord || line.width * size > room.x + 1) return false;
            height += line.Height() * size;
        }
        return height <= room.y * 1.15f;  // the space below the last line may stick out
    }

    void Look(const std::string& layout, const std::string& how) {
        engine::Node& shown = engine::Preview(layout);
        Run(0.05);
        const auto tell = [&](const engine::Node& node, std::string_view what) {
            problems.insert(fmt::format("{}: {} {} ({})", layout, node.name, what, how));
        };
        const engine::Rect screen = shown.transform.BoundsIn(nullptr);
        // The stage is built from the scene's root, which is why Look() destroys its layout before
        // the next one comes.
        const engine::Stage stage(engine::Scene::Root());
        for (const auto& item : stage.Items()) {
            const engine::Node& node = item.drawn->node;
            const auto* control = node.Get<engine::Control>();
            const engine::Vector2 size = item.place.size;
            constexpr float kFinger = 72;
            if (control && (size.x < kFinger || size.y < kFinger)) tell(node, "is too small to press");
            const bool isCut = item.clip.min.x > -1e5f;  // a list shows it once it is scrolled to
            if (control && !isCut && !screen.Contains(item.place.Bounds().Center()))
                tell(node, "lies beside the screen");
            const auto* text = dynamic_cast<const engine::Text*>(item.drawn);
            // Text set by code is skipped; a layout without its data has just its StaticLabel
            // texts to judge.
            if (text && text->node.Get<StaticLabel>() && !Fits(*text)) tell(node, "doesn't fit: " + text->text);
        }
        shown.Destroy();
        Run(0.02);
    }

    std::set<std::string> problems;
};

TEST_F(LooksTest, EveryLayoutFitsEveryScreenAndLanguage) {
    engine::Log::sink = [this](engine::Log::Level, const std::string& text) {
        if (text.find("picture") != text.npos || text.starts_with("clip ")) problems.insert(text);
    };
    std::vector<std::string> layouts;
    for (const std::string& key : engine::Content::InUse().Keys())
        if (key.ends_with(".prefab")) layouts.push_back(engine::Content::InUse().Find(key)->name);
    // Guards against a listing that finds next to nothing, with which the loops would pass unseen.
    ASSERT_GT(layouts.size(), 200u);
    for (const auto& [width, height] : {std::pair(720, 1280), {1080, 2400}, {1536, 2048}}) {
        engine::Screen::width = width, engine::Screen::height = height;
        // True for screens wider than 9:16: 1536 x 2048 gives 24576 > 18432, while 720 x 1280
        // gives 11520 on both sides and stays false.
        engine::CanvasScaler::matchWidthOrHeight = width * 16 > height * 9;
        Run(0.5);
        for (const auto& layout : layouts) Look(layout, fmt::format("{} x {}", width, height));
    }
    engine::Screen::width = 720, engine::Screen::height = 1280;
    engine::CanvasScaler::matchWidthOrHeight = 0;
    Run(0.5);
    for (size_t language = 1; language < std::size(kLanguages); ++language) {
        LanguageData::Instance().LangType = LanguageType(language);
        for (const auto& layout : layouts) Look(layout, kLanguages[language].column);
    }
    LanguageData::Instance().LangType = English;
    // Reported together at the end, so one run names every layout at fault.
    for (const auto& problem : problems) ADD_FAILURE() << problem;
}

}  // namespace
