/*
 * Fills the icon and the amount from one item, with RewardItem's rules for what is known and how
 * an amount reads.
 */
#include "ui/rewards/ActRewardCell.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "ui/rewards/RewardItem.h"

namespace VX {

COMPONENT(ActRewardCell);

void ActRewardCell::SetData(const Record<pb::Item>& item) {
    const bool isKnown = RewardItem::Knows(item->id());
    // Also shows the cell again when it is reused for a known item.
    node.SetActive(isKnown);
    if (!isKnown) return;
    Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgItem->Row(item->id()).icon());
    m_TextNum.text->text = RewardItem::AmountOf(*item);
}

}  // namespace VX
