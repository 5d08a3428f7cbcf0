#pragma once
#include "engine/widgets/ScrollRect.h"
#include "protocol/Protocol.h"

namespace VX {

// Moves a list until one of its items stands in the middle.
class ScrollViewNevigation : public engine::Component {
public:
    using Component::Component;
    void ScrollTo(int index, float delay = 0.5f);  // in so many seconds; past the end: the last one
    void Nevigate(const engine::Node& item, float delay = 0.5f);

    static int GetShopIndex(pb::ShopItemType type);  // of a section among the shop's
    static void DoScrollTo(pb::ShopItemType type);   // on the shop page, which comes to the front
    struct Slot {
        ScrollViewNevigation* scrollViewNevigation;
    };
};

}  // namespace VX
