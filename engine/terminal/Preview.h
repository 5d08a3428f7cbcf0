#pragma once
#include <string>

#include "engine/scene/Node.h"

namespace engine {

bool IsScreenClass(const std::string& kind);  // one that binds the names below it

// Shows a layout without the class behind it, over all else on a dark ground: its fixed texts and pictures, and
// samples where the class would write something.
Node& Preview(const std::string& layout);
bool KeepInPreview(const std::string& kind);  // a component that may stand beside that class and doesn't look for it

}  // namespace engine
