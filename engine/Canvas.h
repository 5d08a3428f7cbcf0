#pragma once
#include "engine/Node.h"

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

    void CopyFrom(const Component& original) override;
    struct Slot {
        Canvas* canvas;
    };
};

// Lets what the canvas of its node draws take touches.
class Raycaster : public Component {
public:
    using Component::Component;
    static bool Reaches(const Node& node);  // canvas groups may let touches through, too
};

// Gives a root canvas the size of the screen in reference pixels.
class CanvasScaler : public Component {
public:
    using Component::Component;
    Vector2 referenceResolution{720, 1280};
    float matchWidthOrHeight = 0;  // 0: as wide as the reference, 1: as high

    void Fit();
    void Awake() override { Fit(); }
    void Update() override { Fit(); }
};

}  // namespace engine
