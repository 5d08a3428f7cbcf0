/*
 * Places one zone reward along the progress bar and keeps its look in step with the award's state.
 * SetData has to come first, since both a refresh and a click read the award it stores. From then
 * on the two events that Awake listens to fetch the award again and redraw the marks of its state,
 * while place, icon and lock stay as SetData left them.
 */
#include "game/travel/TechAdventureZoneProgressRewardItem.h"

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/tables/TechnologyTables.h"
#include "game/travel/Zones.h"
#include "net/NetProxy.h"
#include "ui/effects/EffectUtils.h"

namespace VX {

COMPONENT(TechAdventureZoneProgressRewardItem);

using engine::Call;

void TechAdventureZoneProgressRewardItem::Awake() {
    m_Box.exButton->onClick += Call<&TechAdventureZoneProgressRewardItem::OnClickHandler>(*this);
    EventManager::Listen(EventIds::Event_TechAdventure_ZoneProgressAward_Update,
                         Call<&TechAdventureZoneProgressRewardItem::Refresh>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&TechAdventureZoneProgressRewardItem::Refresh>(*this));
}

void TechAdventureZoneProgressRewardItem::SetData(bool isOpen, int zoneId,
                                                  const Record<pb::TechnologyZoneAward>& reward, float w) {
    award = reward;
    const CfgTechnologyZoneProgressItem& row = CfgData::CfgTechnologyZoneProgress->Row(award->id());
    // Half is taken off because x is measured from the middle of the bar: progress 50 of 200 on a
    // bar 400 wide gives (0.25 - 0.5) * 400 = -100.
    node.transform.SetLocalPosition(
        {(Zones::Part(zoneId, row.progressValue()) - 0.5f) * w, node.transform.LocalPosition().y});
    Tool::LoadImage(*m_Box.image, row.awardIcon(), true);
    m_TextProgress.text->text = Zones::Percent(zoneId, row.progressValue());
    m_Box.node->SetActive(isOpen);
    m_TextProgress.node->SetActive(isOpen);
    m_Lock.node->SetActive(!isOpen);
    UpdateAward();
}

void TechAdventureZoneProgressRewardItem::UpdateAward() {
    const bool isReached = award->state() == pb::AWARD_COMPLETE;
    m_Gou.node->SetActive(award->state() == pb::AWARD_COLLECT);
    m_GlowNode.node->SetActive(isReached);
    EffectUtils::SetPlaying(*m_Box.animation, isReached);
}

void TechAdventureZoneProgressRewardItem::Refresh() {
    // If the player data has no such award, the last known record stays.
    if (auto now = Global::playerData->GetTechnologyZoneAward(award->id())) award = std::move(now);
    UpdateAward();
}

void TechAdventureZoneProgressRewardItem::OnClickHandler() {
    if (award->state() == pb::AWARD_COMPLETE) return NetProxy::ReqTechAdventureZoneAward(award->id());
    EventManager::Broadcast(EventIds::Event_TechAdventure_ZoneProgressBox_Click, this);
}

}  // namespace VX
