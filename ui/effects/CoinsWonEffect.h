#pragma once
#include "engine/scene/Node.h"

namespace VX {

// A burst of coins and stars. What its layout gives a "@fromShare" is kept for wins as large as that.
class CoinsWonEffect : public engine::Component {
public:
    using Component::Component;
    // Shows it once it has loaded, and answers how many seconds it lasts.
    static float ActivateEffect(float percentOfParticels, engine::Node& parent, int baseOrderId, float height = 0);
    void Activate(float percentOfParticels, int baseOrderId);
};

}  // namespace VX
