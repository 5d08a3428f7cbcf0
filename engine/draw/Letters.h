#pragma once
#include "engine/Math.h"

namespace engine {

struct Pixels;

// The letters of all texts: Latin ones in the game's own font, those of other scripts in the system's, each
// drawn once for each size and kept on a page with others.
struct Letter {
    Rect box;  // from the pen on the base line, for a text of height 1
    const Pixels* page = nullptr;  // null: nothing is seen of it, as of a space
    Rect part;                     // of the page
};

namespace Letters {

constexpr float kAscent = 0.95f, kLineHeight = 1.2f;  // for a text of height 1
constexpr float kEdge = 1 / 13.0f;                    // how thick an outline is

float Advance(char32_t character);  // of the pen, for a text of height 1
const Letter& Get(char32_t character, int pixels, bool edge);  // `edge`: the letter with its outline, as one shape

}  // namespace Letters
}  // namespace engine
