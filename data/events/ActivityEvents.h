/*
 * Declares events about activities, with the number of each and the type that it carries.
 */
#pragma once
#include "core/EventId.h"
#include "data/events/ItemTip.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

// The bool is the same whenever this event is raised, so it tells listeners nothing more. That
// goes for the other bool events here too.
inline constexpr EventId<bool> ActivityDataInit{4001};     // false
inline constexpr EventId<bool> ActivityDataUpdate{4002};   // true
inline constexpr EventId<bool> ActivityTimerUpdate{4003};  // true
inline constexpr EventId<Record<pb::STC_ACTIVITY_DRAW_AWARD_MSG>> ActivityRewardPush{4102};
inline constexpr EventId<bool> ActivityScoreRankDataUpdate{4202};  // true
inline constexpr EventId<> Event_Rank_Act_Ani0{8200};
inline constexpr EventId<> Event_Rank_Act_Ani1{8201};
inline constexpr EventId<> Event_Rank_Act_Ani0_Back{8202};
inline constexpr EventId<ItemTip> ShowRanActBox{20006};

}  // namespace VX::EventIds
