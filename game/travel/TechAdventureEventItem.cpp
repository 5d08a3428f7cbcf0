/*
 * Draws one event as a cell, with a tick once its count has reached the maximum and a shaded
 * counter before that, and broadcasts itself when tapped, so that whoever listens can read the
 * event from it.
 */
#include "game/travel/TechAdventureEventItem.h"

#include "core/EventManager.h"
#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/events/TravelEvents.h"
#include "data/tables/TechnologyTables.h"

namespace VX {

COMPONENT(TechAdventureEventItem);

void TechAdventureEventItem::Awake() {
    m_Node.exButton->onClick +=
        {*this, [this] { EventManager::Broadcast(EventIds::Event_TechAdventure_EventItem_Click, this); }};
}

void TechAdventureEventItem::SetData(const Record<pb::TechnologyEvent>& event) {
    // Kept first, because Count reads the stored event and not the argument; for the same reason
    // Count may not be called before SetData.
    evt = event;
    const bool isDone = evt->count() >= evt->maxcount();
    const CfgTechnologyEventItem& row = CfgData::CfgTechnologyEvent->Row(evt->id());
    Tool::LoadImage(*m_ImgIcon.image, ResNameFix::GetTechEventIcon(row.icon()), true);
    m_TextName.text->text = CfgData::GetText(row.key());
    m_TextNum.text->text = Count();
    m_TextNum.node->SetActive(!isDone);
    m_Shade.node->SetActive(!isDone);
    m_ImgGou.node->SetActive(isDone);
}

std::string TechAdventureEventItem::Count() const {
    const std::string count = std::to_string(evt->count());
    const bool isDone = evt->count() >= evt->maxcount();
    // At 2 of 3 this gives "<color=#FF5454>2</color>/3", and at 3 of 3 plain "3/3".
    return fmt::format("{}/{}", isDone ? count : "<color=#FF5454>" + count + "</color>", evt->maxcount());
}

}  // namespace VX
