#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

struct Pixels;

// A letter as it is drawn in one size.
struct Letter {
    Rect box;                      // in pixels, from where its line begins on the base line
    const Pixels* page = nullptr;  // null: nothing is seen of it, as of a space
    Rect part;                     // of the page
    bool painted = false;          // in colours of its own, as an emoji
};

// A shape of a font, as its neighbours in the text ask for it. Measures are parts of the font size.
struct Glyph {
    uint16_t font, shape;
    uint32_t character;  // of the text: the first one that it shows
    Vector2 place;       // beside the pen
    float advance;       // of the pen
};

// The letters of all texts: Latin ones in the game's own font, those of other scripts in the system's, each
// drawn once for each size and kept on a page with others.
namespace Letters {

constexpr float kLineHeight = 1.2f;             // of a text of size 1
constexpr float kBaseLine = 0.95f;              // below the top of its line: capitals stand in the middle
constexpr float kAbove = 0.8f, kBelow = 0.15f;  // that line, what its letters fill

inline std::string language;  // of who reads: "zh" and "zh-Hant" write the same Chinese letter in different shapes

enum Style { kPlain = 0, kBold = 1, kItalic = 2, kEdge = 4 };  // kEdge: the letter with its outline, as one shape

// Adds what shows a part of a text, from left to right. Characters that make one letter together, as an emoji and
// its skin, have their glyphs at the first one.
void Shape(std::u32string_view text, size_t first, size_t end, bool toLeft, std::vector<Glyph>& glyphs);

// `pen` is where it stands, in pixels from where its line begins on the base line. Small letters are drawn between
// pixels too, else the gaps between them would differ.
Letter Get(const Glyph& glyph, int pixels, int style, Vector2 pen);

}  // namespace Letters
}  // namespace engine
