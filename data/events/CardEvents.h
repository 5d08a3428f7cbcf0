/*
 * Declares card events. Two bring a record; the others are bare signals, whose listeners have to
 * get the cards elsewhere.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<Record<pb::STC_CARD_LOTTO_MSG>> CardGachaInfo{5200};
inline constexpr EventId<> CardsGroupInfoUpdate{5201};
inline constexpr EventId<Record<pb::Card>> ChangeCardRecycleNum{160030};
inline constexpr EventId<> RefreshSendCard{160008};
inline constexpr EventId<> RefreshAskCard{160009};

}  // namespace VX::EventIds
