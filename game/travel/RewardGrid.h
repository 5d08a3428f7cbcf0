#pragma once
#include "engine/widgets/GridLayoutGroup.h"
#include "engine/widgets/ScrollRect.h"
#include "game/travel/TechAdventureRewardItem.h"
#include "protocol/Record.h"

namespace VX {

// The rewards in a popup of the tech adventure: a grid, and a view of it as high as they need.
class RewardGrid : public engine::Component {
public:
    using Component::Component;
    void Add(const pb::Item& reward, bool showEffect);
    engine::Routine AddOneByOne(List<pb::RouletteResult> rewards, double pause);
    int Columns() const { return m_Content.gridLayoutGroup->constraintCount; }
    void Centre(bool centred) { m_Content.gridLayoutGroup->centred = centred; }
    void SetHeight(float rows);  // with the gaps that show then
    void SetScrolls(bool scrolls) { m_ScrollView.scrollRect->vertical = scrolls; }
    struct Slot {
        RewardGrid* rewardGrid;
    };

private:
    engine::Bound<engine::ScrollRect> m_ScrollView{*this, "ScrollView"};
    engine::Bound<engine::GridLayoutGroup> m_Content{*this, "Content"};
    engine::Bound<> originItem{*this, "RewardItem"};
};

}  // namespace VX
