#pragma once
#include "engine/Math.h"

namespace engine {

struct Pixels;

// A letter as it is drawn in one size.
struct Letter {
    Rect box;                      // in pixels, from where its line begins on the base line
    const Pixels* page = nullptr;  // null: nothing is seen of it, as of a space
    Rect part;                     // of the page
    bool painted = false;          // in colours of its own, as an emoji
};

// The letters of all texts: Latin ones in the game's own font, those of other scripts in the system's, each
// drawn once for each size and kept on a page with others.
namespace Letters {

constexpr float kLineHeight = 1.2f;  // of a text of size 1
constexpr float kBaseLine = 0.95f;   // below the top of its line: capitals stand in the middle

enum Style { kPlain = 0, kBold = 1, kItalic = 2, kEdge = 4 };  // kEdge: the letter with its outline, as one shape

float Advance(char32_t character);  // of the pen, in a text of size 1

// `pen` is where it stands, in pixels from where its line begins. Small letters are drawn between pixels too,
// else the gaps between them would differ.
Letter Get(char32_t character, int pixels, int style, float pen);

}  // namespace Letters
}  // namespace engine
