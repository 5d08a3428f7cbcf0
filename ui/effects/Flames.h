#pragma once
#include "engine/stage/Drawn.h"

namespace engine {
struct Sprite;
}  // namespace engine

namespace VX {

// How far a fire has come, from 0 to 3, is "_FireAnimTime" of all shaders. It climbs from the bottom to the top of its
// node, over all that is drawn there.
class Flames : public engine::Drawn {
public:
    explicit Flames(engine::Node& node);
    void Draw(engine::Painter& painter) const override;
    int Order(int ofItsCanvas) const override { return ofItsCanvas + 1; }

    static float Burnt();  // the part of what burns that is gone

private:
    const std::shared_ptr<const engine::Sprite> mFlame, mLight;
};

// Of its node and all below, only what such a fire has left is seen.
class BurnsDown : public engine::Component {
public:
    using Component::Component;
    void Enter(engine::Stage& stage) const override;
};

}  // namespace VX
