/*
 * Fills the preview with a list of rewards and, if a position is given, moves its tip there.
 */
#include "ui/RewardPreview.h"

namespace VX {

COMPONENT(RewardPreview);

void RewardPreview::Show(const List<pb::Item>& awards) {
    node.SetActive(true);
    mRewards.Fill(awards, &ActRewardItem::SetData);
}

void RewardPreview::Show(const List<pb::Item>& awards, engine::Vector3 position) {
    Show(awards);
    m_TopTip.node->transform.SetPosition(position);
}

}  // namespace VX
