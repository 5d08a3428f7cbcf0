#pragma once
#include <string>

#include "engine/Node.h"
#include "engine/widgets/Text.h"

namespace VX {

// The red dot of a button, which shows how much waits there if it has a text for it.
inline void ShowRedDot(const engine::Node& button, int count) {
    engine::Node& dot = *button.Find("ImgRedDot");
    dot.SetActive(count > 0);
    const engine::Node* text = dot.Find("Text");
    if (text) text->Get<engine::Text>()->text = std::to_string(count);
}

}  // namespace VX
