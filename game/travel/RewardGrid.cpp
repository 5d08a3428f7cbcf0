/*
 * Copies a reward cell into a popup's grid, for one reward at once or for a list with pauses, and
 * sizes the view over the grid by rows.
 */
#include "game/travel/RewardGrid.h"

#include <cmath>

#include "ui/lists/AddCell.h"

namespace VX {

COMPONENT(RewardGrid);

void RewardGrid::Add(const pb::Item& reward, bool showEffect) {
    AddCell<TechAdventureRewardItem>(*originItem.node, *m_Content.node).SetData(reward, showEffect);
}

// The first ones: nobody waits for more.
engine::Routine RewardGrid::AddOneByOne(List<pb::RouletteResult> rewards, double pause) {
    constexpr int kMostWaits = 16;
    int added = 0;
    for (const auto& reward : rewards) {
        if (added++ < kMostWaits) co_await engine::Seconds(pause);
        Add(reward->item(), true);
    }
}

void RewardGrid::SetHeight(float rows) {
    const auto& grid = *m_Content.gridLayoutGroup;
    // A part of a row counts as a whole one here: 2.5 rows show ceil(2.5) - 1 = 2 gaps, and 1 row
    // shows none.
    const float gaps = std::ceil(rows) - 1;
    engine::Transform& view = m_ScrollView.node->transform;
    view.SetSize(
        {view.Size().x, rows * grid.cellSize.y + gaps * grid.spacing.y + grid.padding.top + grid.padding.bottom});
}

}  // namespace VX
