/*
 * Declares events about friends and ranks. Some bring a reply or a player's record, the others
 * just signal a change.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<Record<pb::STC_FRIEND_SEARCH_MSG>> UpdateFriendsSearchContent{6001};
// Apart from the search event because an event has one payload type, and the two replies differ in
// theirs.
inline constexpr EventId<Record<pb::STC_FRIEND_RECOMMEND_MSG>> UpdateFriendsRecommendContent{6002};
inline constexpr EventId<Record<pb::Friend>> Event_Friends_Update_RequestList{6014};  // may be null
inline constexpr EventId<Record<pb::PlayerSimpleInfo>> Event_Update_FriendState{6015};
inline constexpr EventId<> RefreshFriendsList{6004};
inline constexpr EventId<> FriendsRedDotUpdaste{6005};
// The next number, 6007, is taken by UnionRedDotUpdaste.
inline constexpr EventId<> RefreshFriendsCardCollect{6006};
inline constexpr EventId<> RefreshChoiceFriend{160007};
inline constexpr EventId<> FriendDonateCardSucc{160010};
inline constexpr EventId<> ReFreshFriendsRank{50002};
inline constexpr EventId<Record<pb::STC_QUERY_RANK_MSG>> RefreshRank{120000};

}  // namespace VX::EventIds
