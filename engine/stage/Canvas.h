#pragma once
#include "engine/scene/Node.h"

namespace engine {

inline constexpr float kWorldUnit = 0.01f;  // of the world, a reference pixel: the scale of every root canvas

// Draws what is below it, up to the next canvas, and decides what lies over what: a higher order over a
// lower one, else what stands later in the tree.
class Canvas : public Component {
public:
    using Component::Component;
    int sortingOrder = node.Setting("sortingOrder", 0);
    bool overrideSorting = node.Setting("overrideSorting", false);  // else one below another takes its order

    static int OrderOf(const Node& node);  // in which it is drawn
    static bool IsOver(const Node& upper, const Node& lower);

    void Enter(Stage& stage) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        Canvas* canvas;
    };
};

}  // namespace engine
