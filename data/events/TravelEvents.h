/*
 * Declares events about the tech adventure and about technologies. They bring server replies, ids
 * of areas or zones, or the item on the screen that was clicked; the rest are bare signals.
 */
#pragma once
#include <vector>

#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// Naming these classes is enough, as the events carry pointers to them. It spares those who
// include this header the screens' own headers.
class TechAdventureEventItem;
class TechAdventureZoneProgressRewardItem;
class TechGridItem;

}  // namespace VX

namespace VX::EventIds {

// 9001 and 9003, the requests beside it, stand with the slot and the fight events.
inline constexpr EventId<> NetEvent_Req_TechAdventureSlot{9002};
inline constexpr EventId<Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>> Event_TechAdventure_Slot{5310};
inline constexpr EventId<> Event_TechAdventure_ChangeMap{5311};
inline constexpr EventId<int> Event_TechAdventure_ZoneProgressAward_Update{5312};  // the progress
// A plain pointer doesn't keep the item alive, so a listener that stores it must not outlast the
// item.
inline constexpr EventId<TechAdventureEventItem*> Event_TechAdventure_EventItem_Click{5313};
inline constexpr EventId<TechAdventureZoneProgressRewardItem*> Event_TechAdventure_ZoneProgressBox_Click{5314};
inline constexpr EventId<Record<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>> Event_TechAdventure_Result_Double{5315};
// A list, so that one event can tell of several areas at once.
inline constexpr EventId<std::vector<int>> Event_TechAdventure_AreaStateChanged{5316};     // areas
inline constexpr EventId<std::vector<int>> Event_TechAdventure_AreaProgressChanged{5317};  // areas
inline constexpr EventId<std::vector<int>> Event_TechAdventure_ZoneStateChanged{5318};     // zones
inline constexpr EventId<std::vector<int>> Event_TechAdventure_ZoneProgressChanged{5319};  // zones
inline constexpr EventId<TechGridItem*> Event_TechAdventure_CardItem_Click{5320};
inline constexpr EventId<> TechGachaInfo{5100};
inline constexpr EventId<> ScienceUpgrade{5101};
inline constexpr EventId<Record<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>> ScienceExchange{5102};
inline constexpr EventId<Record<pb::Technology>> RefreshTechUpgrade{160001};
inline constexpr EventId<> RefreshTech{160002};
inline constexpr EventId<> RefreshSmeltRed{30001};
inline constexpr EventId<> RefreshAdventureTechRed{160023};
// 210001 and 210002 are taken by the VIP events of the player.
inline constexpr EventId<> RefreshAdventureShopRed{210000};

}  // namespace VX::EventIds
