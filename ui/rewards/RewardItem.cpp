/*
 * Shows an item in a cell and holds the rules for ids, icons and amounts that other reward views
 * use too. Both SetData and SetBountyData go through Take first, which hides the cell and ends the
 * work for an unknown item.
 */
#include "ui/rewards/RewardItem.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"

namespace VX {

COMPONENT(RewardItem);

// Row is asked even for ids it may not have, so the id of the row it returns is compared with the
// one wanted. 0 is refused beforehand.
bool RewardItem::Knows(int itemId) { return itemId != 0 && CfgData::CfgItem->Row(itemId).id() == itemId; }

std::string RewardItem::IconOf(int itemId) {
    return CfgData::IsCard(itemId) ? "comCardIcon" : CfgData::CfgItem->Row(itemId).icon();
}

std::string RewardItem::AmountOf(const pb::Item& item) {
    constexpr int kCoinSpeed = 13;
    const CfgItemItem& row = CfgData::CfgItem->Row(item.id());
    // For this type the amount is the row's attribute and the count is ignored: an attribute of 15
    // reads "+15%".
    return row.type() == kCoinSpeed ? fmt::format("+{}%", row.attribute())
                                    : CfgData::FormatNumberToString(item.id(), item.count());
}

bool RewardItem::Take(const Record<pb::Item>& item) {
    // Kept even if unknown, so ItemData returns the last item given, shown or not.
    mItemData = item;
    const bool isKnown = Knows(item->id());
    node.SetActive(isKnown);
    return isKnown;
}

void RewardItem::SetData(const Record<pb::Item>& item, bool isShowGlow, bool isShowFrame) {
    if (!Take(item)) return;
    SetBgAct(isShowFrame);
    SetGlowNodeAct(isShowGlow);
    SetNumb(AmountOf(*item));
    Tool::LoadImage(*m_ImgIcon.image, IconOf(item->id()));
}

// Leaves the frame as it is, and takes the icon from the item's row even for a card.
void RewardItem::SetBountyData(const Record<pb::Item>& item, bool isShowGlow) {
    if (!Take(item)) return;
    SetGlowNodeAct(isShowGlow);
    SetNumb(std::to_string(item->count()));
    Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgItem->Row(item->id()).icon());
}

void RewardItem::SetMailReadData() {
    SetBgAct(true);
    SetGlowNodeAct(false);
}

void RewardItem::SetScaleSize(float scale) {
    m_Node.node->transform.localScale = engine::Vector3(1, 1, 1) * scale;
    // Starts from the size in the settings, so repeated calls don't add up: 1.5 makes 110 into 165
    // each time.
    node.transform.SetSize(mSize * scale);
}

}  // namespace VX
