#pragma once
#include "engine/Node.h"

namespace engine {

// What the player looks at.
class Screen {
public:
    static inline int width = 720, height = 1280;  // in pixels

    // By name, by path as in "GlobalGiftItem/BtnBuy", or by the text shown: what lies on top comes first,
    // then what comes first in the tree. "BtnBuy#2" is the second.
    static Node* Find(std::string_view wanted);
    static bool Shows(std::string_view text);  // in any text, as a part of it
};

}  // namespace engine
