#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Gives a root canvas the size of the screen in reference pixels.
class CanvasScaler : public Component {
public:
    using Component::Component;
    Vector2 referenceResolution{720, 1280};
    static inline float matchWidthOrHeight = 0;  // of all canvases. 0: as wide as the reference, 1: as high

    void Fit();
    void Awake() override { Fit(); }
    void Update() override { Fit(); }
};

}  // namespace engine
