#pragma once
#include <filesystem>

#include "engine/draw/Pixels.h"

namespace engine::Snapshot {

Bitmap Take();  // what the screen shows now, with or without a window
void Save(const Bitmap& bitmap, const std::filesystem::path& file);  // as a PNG; throws when it can't

}  // namespace engine::Snapshot
