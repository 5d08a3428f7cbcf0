/*
 * Declares three bare signals about news and mail, and one event that brings the friend message
 * itself.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> RefreshNews{20008};
inline constexpr EventId<> RefreshMail{60000};
inline constexpr EventId<> ShowMailBoxTip{110000};
inline constexpr EventId<Record<pb::FriendMessage>> RefreshFriendMessage{200020};

}  // namespace VX::EventIds
