/*
 * Draws one technology of the table as a card, whether or not the player has it, and broadcasts
 * the card itself when it is clicked.
 */
#include "game/travel/TechGridItem.h"

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/TravelEvents.h"
#include "game/travel/Technologies.h"

namespace VX {

COMPONENT(TechGridItem);

void TechGridItem::Awake() {
    m_ImgBg.exButton->onClick +=
        {*this, [this] { EventManager::Broadcast(EventIds::Event_TechAdventure_CardItem_Click, this); }};
}

void TechGridItem::SetData(const CfgTechnologyItem* cfgTech) {
    techData = Global::playerData->GetTechnology(cfgTech->id());
    // A blank record has level 0, so the drawing below and whoever calls Technology() get a record
    // with an id instead of null.
    if (!techData) {
        techData = NewRecord<pb::Technology>();
        techData->set_id(cfgTech->id());
    }
    const int level = techData->level();
    Tool::LoadImage(*m_ImgIcon.image, CfgData::GetItemIconPath(cfgTech->id()));
    m_ImgBg.image->material = m_ImgIcon.image->material = level > 0 ? nullptr : Tool::GrayMaterialMaterial();
    for (int i = 0; i < Technologies::kTopLevel; ++i) {
        // With maxLv 3 and level 2, stars 0 and 1 are lit, star 2 is empty, and 3 and 4 are hidden
        // in both forms.
        const bool isThere = i < cfgTech->maxLv();
        m_StarNode.node->Find(fmt::format("imgStar{}", i))->SetActive(isThere && i < level);
        m_StarNode.node->Find(fmt::format("imgStarE{}", i))->SetActive(isThere && i >= level);
    }
}

}  // namespace VX
