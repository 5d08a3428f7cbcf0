#pragma once
#include <filesystem>

#include "engine/draw/Pixels.h"

namespace engine::Snapshot {

Bitmap Take();  // what the screen shows now, with or without a window
bool Draw();    // the same, as a window without a graphics card does it: what isn't loaded yet comes in a later frame
void Save(const Bitmap& bitmap, const std::filesystem::path& file);  // as a PNG; throws when it can't

}  // namespace engine::Snapshot
