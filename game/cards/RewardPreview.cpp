/*
 * Fills a panel with one cell for each award and shows it, if wanted at the position of a box,
 * until a press on the panel hides it.
 */
#include "game/cards/RewardPreview.h"

#include "ui/ActRewardItem.h"
#include "ui/AddCell.h"
#include "ui/ExButton.h"

namespace VX {

COMPONENT(RewardPreview);

void RewardPreview::Awake() { node.Get<ExButton>()->onClick += engine::Call<&RewardPreview::HideTip>(*this); }

void RewardPreview::Show(const List<pb::Item>& awards) {
    node.SetActive(true);
    // The panel is hidden and reused, so the cells of the previous call must go first.
    m_ReawardsContainr.node->DestroyChildren();
    for (const auto& award : awards) AddCell<ActRewardItem>(*mRewardCell.node, *m_ReawardsContainr.node).SetData(award);
}

void RewardPreview::Show(const List<pb::Item>& awards, const engine::Node& box) {
    Show(awards);
    m_TopTip.node->transform.SetPosition(box.transform.Position());
}

}  // namespace VX
