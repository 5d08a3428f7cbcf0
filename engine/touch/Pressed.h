#pragma once
#include "engine/base/Signal.h"
#include "engine/scene/Node.h"

namespace engine::Touch {

inline Signal<const Node&> onPress;  // a button was pressed, and is about to act

}  // namespace engine::Touch
