#pragma once
#include "engine/widgets/Graphic.h"

namespace VX {

// Dims all but a hole around one node. It takes every touch, in the hole too.
class HollowOutMask : public engine::Graphic {
public:
    using Graphic::Graphic;
    void SetTarget(const engine::Node* target) {  // null: no hole. A target that moves later doesn't take it along.
        mHole = target ? target->transform.BoundsIn(&node.transform) : engine::Rect();
    }
    const engine::Rect& Hole() const { return mHole; }
    void Draw(engine::Painter& painter) const override;
    struct Slot {
        HollowOutMask* hollowOutMask;
    };

private:
    engine::Rect mHole;
};

}  // namespace VX
