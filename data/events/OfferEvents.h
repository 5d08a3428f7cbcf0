/*
 * Declares events about gifts, bounty, carnival, lottery and Razur. Three bring data, the others
 * are bare signals.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> RefreshGift{140000};
inline constexpr EventId<> RefreshGlobalGift{180010};
inline constexpr EventId<> RefreshBounty{152000};
inline constexpr EventId<> RefreshCarnival{152001};
inline constexpr EventId<> RefreshCarnivalRedPoint{160006};
// The lottery's 8101 to 8104 lie between two quest events, 8100 and 8110.
inline constexpr EventId<Record<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>> Lottery_Result{8101};
inline constexpr EventId<> Lottery_Grid_EffectEnd{8102};
inline constexpr EventId<Record<pb::STC_SHOP_LOTTO_TICKET_NOTIFY_MSG>> Lottery_Ticket_Update{8103};
inline constexpr EventId<> Lottery_RedDot_Update{8104};
inline constexpr EventId<List<pb::RazurAward>> RefreshRazur{160020};  // the cells won
inline constexpr EventId<> RefreshRazurCardNum{160021};
inline constexpr EventId<> RefreshRazurCardEffectEnd{160022};
// 160023, in the gap before it, is RefreshAdventureTechRed among the travel events.
inline constexpr EventId<> RefreshRazurRed{160025};

}  // namespace VX::EventIds
