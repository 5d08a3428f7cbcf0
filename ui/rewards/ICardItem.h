#pragma once
#include "engine/scene/Node.h"

namespace VX {

// The view of a card, for popups that show cards among other things.
class ICardItem {
public:
    virtual void SetGroupCardView(int groupId, int index, bool isShowIcon, bool isShowBgEx) = 0;
    virtual engine::Node& AnimatedContainerNode() const = 0;  // the body of the card, which popups scale

protected:
    ~ICardItem() = default;
};

}  // namespace VX
