#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

// The letters of a text with what its tags say of them, as in "<color=#FF0000>3</color>/5", and the lines
// that they make. Widths and heights are parts of its font size.
class Paragraph {
public:
    struct Glyph {
        char32_t character;
        int style;   // of Letters
        float size;  // beside the whole text's
        float width;
        std::optional<Color> color;  // none: the whole text's
    };
    struct Line {
        size_t first = 0, end = 0;  // of its glyphs
        float width = 0, size = 1;  // without the spaces at which it was broken; of its largest letter
        bool partsWord = false;     // at its end, since the word is wider than a line may be
        float Height() const;
    };

    Paragraph() = default;
    Paragraph(std::string_view text, bool tags, float fontSize);

    // Broken between words and between ideographs where a line would be wider than `most`.
    std::vector<Line> Lines(float most) const;
    const std::vector<Glyph>& Glyphs() const { return mGlyphs; }

    static std::string WithoutTags(std::string_view text);

private:
    bool MayBreakBefore(size_t glyph) const;
    Line Between(size_t first, size_t end, bool broken) const;

    std::vector<Glyph> mGlyphs;
};

}  // namespace engine
