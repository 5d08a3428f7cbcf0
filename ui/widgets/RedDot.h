#pragma once
#include <string>

#include "engine/scene/Need.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Text.h"

namespace VX {

// The red dot of a button, which shows how much waits there if it has a text for it.
inline void ShowRedDot(const engine::Node& button, int count) {
    engine::Node& dot = engine::Need(button, "ImgRedDot");
    dot.SetActive(count > 0);
    if (dot.Find("Text")) engine::Need<engine::Text>(dot, "Text").text = std::to_string(count);
}

}  // namespace VX
