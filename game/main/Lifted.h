#pragma once
#include <vector>

#include "engine/scene/Node.h"
#include "engine/widgets/ScrollRect.h"

namespace VX {

// Draws a node above what lies over it, where it still takes touches. The lists that it stands in keep still
// meanwhile.
class Lifted {
public:
    void Lift(engine::Node& node, int order);
    void Lower();  // leaves it as it was

private:
    engine::Ref<engine::Node> mNode;
    bool mAddedCanvas = false, mAddedRaycaster = false, mOverrode = false;
    int mOrder = 0;
    std::vector<engine::Ref<engine::ScrollRect>> mLists;
};

}  // namespace VX
