#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Letters.h"

namespace engine {

// The letters of a text with what its tags say of them, as in "<color=#FF0000>3</color>/5", and the lines
// that they make. Widths and heights are parts of its font size.
class Paragraph {
public:
    struct Character {
        char32_t code;
        size_t at;                          // in the text, in bytes
        int style;                          // of Letters
        float size;                         // beside the whole text's
        std::optional<Color> color;         // none: the whole text's
        int level = 0;                      // odd: it runs to the left, in what runs to the right, and so on
        float width = 0;                    // of its glyphs
        size_t firstGlyph = 0, glyphs = 0;  // none: the letter before it shows it too
    };
    struct Line {
        size_t first = 0, end = 0;  // of its characters
        std::vector<size_t> order;  // of them, from left to right
        float width = 0, size = 1;  // without the spaces at which it was broken; of its largest letter
        bool partsWord = false;     // at its end, since the word is wider than a line may be
        bool partsNumber = false;   // likewise
        float Height() const;
    };

    Paragraph() = default;
    Paragraph(std::string_view text, bool tags, float fontSize);

    // Broken between words and between ideographs where a line would be wider than `most`.
    std::vector<Line> Lines(float most) const;
    std::vector<Line> EvenLines(float most) const;  // no more of them, but none with a single word left over
    const std::vector<Character>& Characters() const { return mCharacters; }
    std::span<const Glyph> GlyphsOf(const Character& character) const {  // their places count from where it begins
        return std::span(mGlyphs).subspan(character.firstGlyph, character.glyphs);
    }

    // Tells of lines in an area where the pen begins in each.
    template <class Visitor>
    static void Visit(const std::vector<Line>& lines, const Rect& area, Vector2 align, float fontSize,
                      const Visitor& visitor) {
        const float height = HeightOf(lines) * fontSize;
        float top = area.min.y + (area.Size().y - height) * align.y + height;
        for (const Line& line : lines) {
            const float left = area.min.x + (area.Size().x - line.width * fontSize) * align.x;
            visitor(line, Vector2{left, top - line.size * Letters::kBaseLine * fontSize});
            top -= line.Height() * fontSize;
        }
    }
    static float HeightOf(const std::vector<Line>& lines);

    static std::string Shown(std::string_view text, bool tags);
    static std::string Escaped(std::string_view words);  // of players, to stand in a text with tags

private:
    void Shape();
    void FindLevels(const std::u32string& text);
    bool MayBreakBefore(size_t character) const;
    bool IsNumber(size_t first, size_t end) const;
    Line Between(size_t first, size_t end, bool broken) const;
    void Order(Line& line) const;

    std::vector<Character> mCharacters;
    std::vector<Glyph> mGlyphs;
};

}  // namespace engine
