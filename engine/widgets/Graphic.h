#pragma once
#include "engine/stage/Drawn.h"

namespace engine {

// What a node draws, and with it takes touches.
class Graphic : public Drawn {
public:
    explicit Graphic(Node& node);

    Color color;
    bool raycastTarget;

    void SetAlpha(float alpha) { color.a = alpha; }
    bool Visible() const;  // drawn, and not wholly transparent
    bool TakesTouches() const override { return raycastTarget; }
    bool KeepsTouches() const override { return mKeepsTouches; }

    void CopyFrom(const Component& original) override;
    struct Slot {
        Graphic* graphic;
    };

private:
    const bool mKeepsTouches = node.Setting("raycastTarget", false);
};

}  // namespace engine
