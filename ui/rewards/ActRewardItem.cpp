/*
 * Fills the cell, then hides frame and mark, which callers turn on afterwards.
 */
#include "ui/rewards/ActRewardItem.h"

namespace VX {

COMPONENT(ActRewardItem);

void ActRewardItem::SetData(const Record<pb::Item>& item) {
    ActRewardCell::SetData(item);
    SetBgAct(false);
    SetGetAct(false);
}

}  // namespace VX
