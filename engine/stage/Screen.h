#pragma once
#include "engine/scene/Node.h"

namespace engine {

// What the player looks at: the part of the window that the game fills. However wide that is, the screen is a phone's
// or a tablet's.
class Screen {
public:
    static inline int width = 720, height = 1280;  // in pixels
    static inline float pixel = 1;                 // how many of them make a reference pixel
    static void FitInto(int windowWidth, int windowHeight);
    static Rect Area();              // in the world
    static inline double since = 0;  // when a page or a popup last came to light, in real time
    static inline double free = 0;   // when a mask last went under which the game had waited for an answer, likewise

    // By name, by path as in "GlobalGiftItem/BtnBuy", or by the text shown: what lies on top comes first,
    // then what comes first in the tree. "BtnBuy#2" is the second.
    static Node* Find(std::string_view wanted);
    static bool IsCalled(const Node& node, std::string_view path);
    static bool Shows(std::string_view text);  // in any text, as a part of it

    // A line for each screen and cell, with its texts and what can be used in it by the name to find it by:
    //     GlobalGiftPopup: 3 offers left · [CloseBtn]
    //       GlobalGiftItem: $ 5 · [BtnBuy: Buy] · (BtnGift: switched off)
    static std::string Outline();
};

}  // namespace engine
