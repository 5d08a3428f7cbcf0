#include "game/main/GameHelpTipItem.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "game/main/Leaving.h"

namespace VX {

COMPONENT(GameHelpTipItem);

void GameHelpTipItem::SetData(GameAssistantType type) {
    if (const auto* row = CfgData::CfgGameAssistant->Get(int(type)))
        Tool::LoadImage(*m_ImgIcon.image, row->icon(), true);
    m_ImgIconBg.exButton->onClick = Leaving(*this, "game_assistant_item", [type] { GameAssistantUtils::GoTo(type); });
}

}  // namespace VX
