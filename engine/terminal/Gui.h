#pragma once
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Signal.h"

namespace engine::Gui {

// Controls for developers' tools, which no layout knows. Whoever listens asks for them anew in each pass, one below
// the other; they go when nobody does.
//     if (Gui::Button("Again", {300, 100})) Play();
Signal<>& OnPass();                                                  // each frame
bool Button(const std::string& text, Vector2 size);                  // whether it was pressed since the last pass
std::string TextField(const std::string& beginsWith, Vector2 size);  // what stands in it

}  // namespace engine::Gui
