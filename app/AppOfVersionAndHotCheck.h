#pragma once
#include "engine/base/Callback.h"

namespace VX {

// The way to a client that can play, at its start and again after every restart: the loading window, the
// version check, new content, the manifest and the tables.
struct AppOfVersionAndHotCheck {
    static void InitializeAsync(engine::Callback<> onEnd);
};

}  // namespace VX
