#pragma once
#include <string>

#include "engine/base/Math.h"

namespace engine {

inline constexpr float kPicturePixels = 1.5f;  // of a file, for a reference pixel: sharp on a screen 1080 wide

// What sprites and textures hold.
struct Picture {
    explicit Picture(const std::string& text);  // as the catalogue's lists have it
    Vector2 size;                               // in reference pixels
    struct Edges {
        float left = 0, top = 0, right = 0, bottom = 0;
    } border;            // keeps its size when the picture is stretched
    std::string pixels;  // the hash of its file; empty: nothing is seen of it
};

}  // namespace engine
