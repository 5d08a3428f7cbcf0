#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Layout.h"

namespace engine {

struct Sprite;

// What a clip changes of how a node is seen. It comes on top of where and how the node is, so that the clip and
// code that moves the same node don't disturb each other, and nothing is left to put back.
struct Pose {
    Vector2 shift, scale{1, 1};
    float turn = 0;   // degrees
    float alpha = 1;  // of all below it too
    Color tint;       // of the node alone
    std::optional<Vector2> size;
    std::shared_ptr<const Sprite> sprite;
    std::optional<bool> active;
};

// Keyframes that move nodes, or parts of a figure, by their paths:
//     {".": {"scale": [[0, 0.6], [0.25, 1, "back"]]}, "Child/Path": {"pos": [[0, 0, 0], [0.5, 0, 100]]}}
// Each key has its time and its values: "pos", "size" and "scale" two (one scale goes for both ways), "rotation" and
// "alpha" one, "color" "#RRGGBB", "sprite" a name, "active" true or false. On the way to a key values change
// smoothly, unless it names another way: "linear", "in" (ever faster), "out" (ever slower), "back" (a bit too far,
// and back), "step" (at once, when its time has come). A clip is as long as its last key says, or "length"; "loop"
// repeats it; "use" adds to a shared clip. A number alone is a clip that only takes its time.
struct Clip {
    explicit Clip(const Layout& text);

    struct Property;
    struct Track {
        const Property* property;
        std::vector<Curve> values;
        std::vector<std::shared_ptr<const Sprite>> sprites;  // by their value
    };
    struct Part {
        std::string path;
        std::vector<Track> tracks;
        Pose At(float time) const;
    };
    std::vector<Part> parts;
    float length = 0;
    bool loop = false;

    float TimeAt(double played, bool loops) const;  // what to show then
};

}  // namespace engine
