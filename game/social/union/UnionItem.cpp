/*
 * Fills one row with a union's name, size, stars and icon, and ties its button to that union.
 */
#include "game/social/union/UnionItem.h"

#include <fmt/core.h>

#include "core/Tool.h"
#include "data/popups/UnionPopups.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(UnionItem);

void UnionItem::SetData(const Record<pb::Guild>& guild) {
    m_UnionName.text->text = guild->guildname();
    m_Numb.text->text = fmt::format("({}/{})", guild->count(), guild->maxcount());
    m_LV.text->text = std::to_string(guild->star());
    Tool::LoadImage(*m_Icon.image, guild->icon());
    // Assigned rather than added, so a row filled again doesn't keep the handler of its former
    // union.
    m_AddUnion.exButton->onClick = {*this, [guild] { UIManager::ShowPopup(PopupConst::ApplicationUnionPopup, guild); }};
}

}  // namespace VX
