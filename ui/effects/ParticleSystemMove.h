#pragma once
#include "engine/motion/Particles.h"

namespace VX {

// Draws the particles of its node to a target in the last moments of their lives: to the place that it was told, or
// to the nearest node named by the layout's "@target".
class ParticleSystemMove : public engine::Component {
public:
    using Component::Component;
    void SetTargetPos(engine::Vector3 point) { mTargetPos = point; }  // in the world
    void SetTarget(const engine::Node& target) { mTargetPos = target.transform.Position(); }
    void PlayEffect();

    void OnEnable() override;
    void LateUpdate() override;

private:
    const float mSpeed = node.Setting("moveSpeed", 0.1f);  // seconds that the way takes
    engine::Vector3 mTargetPos;
};

}  // namespace VX
