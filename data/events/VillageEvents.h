/*
 * Declares events about buildings, the village and VIP coins.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> Event_Update_BuildingInfo{2000};
// A list, so one event can cover several buildings.
inline constexpr EventId<List<pb::Building>> Event_Building_Upgrade{2001};
inline constexpr EventId<> Event_Building_Fix{2002};
// 2003 to 2005 are taken by the fight events.
inline constexpr EventId<> Event_Civilization_Changed{2010};
inline constexpr EventId<Record<pb::STC_ADD_VIP_COIN_TIME_MSG>> AddVipCoin{10000};
inline constexpr EventId<> RefreshVipCoin{10001};

}  // namespace VX::EventIds
