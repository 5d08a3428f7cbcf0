/*
 * Keeps one zone's box in step with the player's progress. SetData stores the zone and draws its
 * percentage and animation; progress events and clicks call it again with the stored zone. It has
 * to run before either of them, since both read cfgZone without a null check.
 */
#include "game/travel/TechAdventureZoneBoxItem.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "game/travel/Zones.h"
#include "ui/effects/EffectUtils.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(TechAdventureZoneBoxItem);

using engine::Call;

void TechAdventureZoneBoxItem::Start() {
    m_BtnBox.exButton->onClick += Call<&TechAdventureZoneBoxItem::CheckAndOpenZoneProgress>(*this);
    EventManager::Listen(EventIds::Event_TechAdventure_ZoneProgressChanged,
                         Call<&TechAdventureZoneBoxItem::ZoneProgressChangeCheck>(*this));
}

void TechAdventureZoneBoxItem::SetData(const CfgTechnologyZoneItem* cfg) {
    cfgZone = cfg;
    const PlayerData& player = *Global::playerData;
    m_TextProgress.text->text = Zones::Percent(cfg->id(), player.GetZoneProgress(cfg->id()));
    EffectUtils::SetPlaying(*m_BoxIcon.animation, player.IsZoneCanReward(cfg->id()));
}

void TechAdventureZoneBoxItem::ZoneProgressChangeCheck(const std::vector<int>& zones) {
    // The event lists every zone changed, and only the box concerned redraws.
    if (std::ranges::find(zones, cfgZone->id()) != zones.end()) SetData(cfgZone);
}

void TechAdventureZoneBoxItem::CheckAndOpenZoneProgress() {
    SetData(cfgZone);
    // A closed zone leads to the prompt for the zone in front of it instead of the rewards.
    if (!Zones::IsOpen(cfgZone->id())) return Zones::AskToExplore(cfgZone->frontZoneId());
    UIManager::ShowPopup(PopupConst::TechAdventureAreaProgressPopup, {cfgZone->id(), m_BoxIcon.node});
}

}  // namespace VX
