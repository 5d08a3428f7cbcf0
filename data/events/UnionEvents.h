/*
 * Declares events about the union, its members and its messages.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> UpDateUnion{200000};
inline constexpr EventId<> UnionRedDotUpdaste{6007};
inline constexpr EventId<Record<pb::GuildMessage>> UnionMsgUpdate{200001};
inline constexpr EventId<> UnionMsgClear{200002};
// Brings the id alone, in 64 bits, which an int would cut short.
inline constexpr EventId<int64_t> UnionMsgRemove{200003};  // the message
inline constexpr EventId<> RefreshUnionChatMsg{200004};
// One event under two names: raising either reaches the listeners of both.
inline constexpr auto RefreshUnionMember = RefreshUnionChatMsg;
inline constexpr EventId<> QuitUnion{200010};

}  // namespace VX::EventIds
