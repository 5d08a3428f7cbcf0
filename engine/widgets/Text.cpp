#include "engine/widgets/Text.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/Utf8.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Painter.h"

namespace engine {
namespace {

constexpr float kLineHeight = 1.2f;

bool IsWide(char32_t character) { return character >= 0x2E80; }

// The length of the tag that a text begins with; 0 if it is none.
size_t TagAt(std::string_view text) {
    static constexpr std::array<std::string_view, 4> kNames{"b", "i", "color", "size"};
    const size_t start = text.starts_with("</") ? 2 : 1, end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return 0;
    const auto name = text.substr(start, std::min(end, text.find('=')) - start);
    return std::ranges::find(kNames, name) != kNames.end() ? end + 1 : 0;
}

// Lines of a text, broken between words and between ideographs where they would be wider than `most`.
struct Lines {
    int count = 1;
    float widest = 0;

    Lines(std::string_view text, float fontSize, float most) {
        float line = 0, word = 0;  // `word` is the end of the line that can't be parted
        while (!text.empty()) {
            const char32_t character = TakeCharacter(text);
            if (character == '\n') {
                ++count;
                line = word = 0;
                continue;
            }
            const float width = IsWide(character) ? fontSize : fontSize / 2;
            if (character == ' ' || IsWide(character)) word = 0;
            if (character != ' ' && line + width > most && line > 0) {
                ++count;
                line = word = word < line ? word : 0;
            }
            line += width;
            if (character != ' ' && !IsWide(character)) word += width;
            widest = std::max(widest, line);
        }
    }
};

}  // namespace

Text::Text(Node& node)
    : Graphic(node),
      text(node.Setting<std::string>("text")),
      fontSize(node.Setting("fontSize", 24)),
      richText(node.Setting("richText", true)) {}

std::string Text::Shown() const {
    if (!richText || text.find('<') == text.npos) return text;
    std::string shown;
    for (std::string_view rest = text; !rest.empty();) {
        const size_t tag = TagAt(rest);
        if (tag == 0) shown += rest.front();
        rest.remove_prefix(std::max<size_t>(tag, 1));
    }
    return shown;
}

float Text::PreferredWidth() const { return Lines(Shown(), float(fontSize), INFINITY).widest; }

float Text::PreferredHeight() const {
    const float width = node.transform.Size().x;
    const int count = Lines(Shown(), float(fontSize), width > 0 ? width : INFINITY).count;
    return float(count) * float(fontSize) * kLineHeight;
}

void Text::Draw(Painter& painter) const {
    const int pixels = std::max(1, int(std::lround(float(fontSize) * painter.Fineness())));
    const std::string shown = Shown();
    float width = 0;
    for (std::string_view rest = shown; !rest.empty();) width += Letters::Advance(TakeCharacter(rest)) * float(fontSize);
    const Vector2 start = painter.Area().Center() - Vector2{width / 2, float(fontSize) * 0.35f};
    for (const bool edge : {true, false}) {
        Vector2 pen = start;
        for (std::string_view rest = shown; !rest.empty();) {
            const char32_t character = TakeCharacter(rest);
            const Letter& letter = Letters::Get(character, pixels, edge);
            const Rect on{pen + letter.box.min * float(fontSize), pen + letter.box.max * float(fontSize)};
            if (letter.page) painter.Show(*letter.page, on, letter.part, edge ? Color::Hex("#3b1d5e") : color);
            pen.x += Letters::Advance(character) * float(fontSize);
        }
    }
}

void Text::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    auto& other = static_cast<const Text&>(original);
    text = other.text;
    fontSize = other.fontSize;
    richText = other.richText;
}

WIDGET(Text);

}  // namespace engine
