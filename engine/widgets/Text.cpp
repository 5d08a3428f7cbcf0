#include "engine/widgets/Text.h"

#include <algorithm>
#include <cmath>
#include <regex>

#include "engine/Utf8.h"

namespace engine {
namespace {

constexpr float kLineHeight = 1.2f;

bool IsWide(char32_t character) { return character >= 0x2E80; }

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
    static const std::regex tag("</?(b|i|color|size)(=[^<>]*)?>");
    return std::regex_replace(text, tag, "");
}

float Text::PreferredWidth() const { return Lines(Shown(), float(fontSize), INFINITY).widest; }

float Text::PreferredHeight() const {
    const float width = node.transform.Size().x;
    const int count = Lines(Shown(), float(fontSize), width > 0 ? width : INFINITY).count;
    return float(count) * float(fontSize) * kLineHeight;
}

void Text::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    auto& other = static_cast<const Text&>(original);
    text = other.text;
    fontSize = other.fontSize;
    richText = other.richText;
}

WIDGET(Text);
WIDGET(Outline);

}  // namespace engine
