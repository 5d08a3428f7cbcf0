/*
 * Fills one reward cell; an item that the tables lack still shows its amount but keeps the picture
 * it had.
 */
#include "game/quests/QuestItemInfo.h"

#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"

namespace VX {

COMPONENT(QuestItemInfo);

void QuestItemInfo::SetData(const Record<pb::Item>& item) {
    m_TextNum.text->text = GameUtils::GetFormatAmountString(item->count());
    if (const auto* row = CfgData::CfgItem->Get(item->id())) Tool::LoadImage(*m_ImgIcon.image, row->icon());
}

}  // namespace VX
