#pragma once
#include "engine/motion/Animation.h"
#include "engine/scene/Bound.h"

namespace VX {

// What a building looks like at one of its stages, "@star".
class CityBuildingItem : public engine::Component {
public:
    using Component::Component;
    void Show(int star, bool isDamage);  // the building's stage now
    void Play(const std::string& clip) { node.Get<engine::Animation>()->Play(clip); }

private:
    const int starLevel = node.Setting("star", 0);
    engine::Bound<> mNode{*this, "Node"}, mFullBuilding{*this, "Node/Full"}, mDamageBuilding{*this, "Node/Destroy"};
};

}  // namespace VX
