/*
 * Declares bare signals about quests and the daily sign; QuestData raises the first after its
 * updates.
 */
#pragma once
#include "core/EventId.h"

namespace VX::EventIds {

inline constexpr EventId<> Event_Quest_RedDot{8100};
inline constexpr EventId<> Event_Quest_GetReward{8110};
inline constexpr EventId<> Event_Quest_GetBoxReward{8120};
inline constexpr EventId<> RefreshDailySign{130000};

}  // namespace VX::EventIds
