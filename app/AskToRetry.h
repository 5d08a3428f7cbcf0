#pragma once
#include <string>

#include "engine/scene/Routine.h"

namespace VX {

// Something that the start can't do without has failed. Ends when the player wants to try again; otherwise the
// game ends. The text is of the loading screens.
engine::Routine AskToRetry(const engine::Object& owner, std::string textId);

}  // namespace VX
