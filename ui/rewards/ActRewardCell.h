/*
 * Binds an icon and a number by the names of their nodes and fills both through SetData, which
 * hides the whole node for an item missing from the tables.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The smallest view of a reward.
class ActRewardCell : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Item>& item);
    struct Slot {
        ActRewardCell* actRewardCell;
    };

private:
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
