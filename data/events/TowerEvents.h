/*
 * Declares two tower events: one brings the reply to a challenge, the other is a bare signal.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<Record<pb::STC_PATA_CHALLENGE_MSG>> Event_ChallengeTowerAttack_Complete{3301};
inline constexpr EventId<> Event_ChallengeTower_Update{3302};

}  // namespace VX::EventIds
