/*
 * Shows the node and fills its rows; given a position, it places the tip once the rows are in.
 */
#include "ui/rewards/RewardPreview.h"

namespace VX {

COMPONENT(RewardPreview);

void RewardPreview::Show(const List<pb::Item>& awards) {
    node.SetActive(true);
    m_Rewards.Fill(awards, &ActRewardItem::SetData);
}

void RewardPreview::Show(const List<pb::Item>& awards, engine::Vector3 position) {
    Show(awards);
    PlaceInTip(*m_TopTip.node, position);
}

}  // namespace VX
