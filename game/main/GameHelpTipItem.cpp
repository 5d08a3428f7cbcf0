/*
 * Fills a cell of the help panel with a hint's icon and text, and makes a tap lead to its place.
 */
#include "game/main/GameHelpTipItem.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "game/main/Leaving.h"

namespace VX {

COMPONENT(GameHelpTipItem);

void GameHelpTipItem::SetData(GameAssistantType type) {
    const auto& row = CfgData::CfgGameAssistant->Row(int(type));
    Tool::LoadImage(*m_ImgIcon.image, row.icon(), true);
    m_TextGo.text->text = CfgData::GetText(row.noticeKey());
    // Without this a cell that is filled again would keep the action of its earlier hint.
    m_ImgIconBg.exButton->onClick.Clear();
    LeaveBy(*m_ImgIconBg.exButton, "game_assistant_item", [type] { GameAssistantUtils::GoTo(type); });
}

}  // namespace VX
