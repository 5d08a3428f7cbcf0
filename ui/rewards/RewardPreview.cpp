#include "ui/rewards/RewardPreview.h"

#include <algorithm>

namespace VX {

COMPONENT(RewardPreview);

void RewardPreview::Show(const List<pb::Item>& awards) {
    node.SetActive(true);
    m_Rewards.Fill(awards, &ActRewardItem::SetData);
}

void RewardPreview::Show(const List<pb::Item>& awards, engine::Vector3 position) {
    Show(awards);
    engine::Transform& tip = m_TopTip.node->transform;
    tip.SetPosition(position);
    const engine::Rect screen = node.transform.LocalRect(), shown = tip.BoundsIn(&node.transform);
    tip.anchoredPosition.x += std::max(0.0f, screen.min.x - shown.min.x) - std::max(0.0f, shown.max.x - screen.max.x);
}

}  // namespace VX
