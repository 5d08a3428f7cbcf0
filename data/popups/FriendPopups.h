/*
 * Names the friend popups and the parameters they take. Sending a card goes from a friend's id
 * alone to SendCardParam, which adds the group of cards.
 */
#pragma once
#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A set of cards to choose from for a friend.
struct SendCardParam {
    // 64 bits wide, like the parameter of FriendsSendCardGroupPopup, so the id passes from one to
    // the other without being cut.
    int64_t playerId = 0;
    int groupId = 0;
};

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<> FriendsPopup{"FriendsPopup"};
inline constexpr ScreenName<Record<pb::PlayerSimpleInfo>> FriendsDeletePopup{"FriendsDeletePopup"};
inline constexpr ScreenName<> FriendsManagePopup{"FriendsManagePopup"};
inline constexpr ScreenName<int64_t> FriendsSendCardGroupPopup{"FriendsSendCardGroupPopup"};  // the friend
inline constexpr ScreenName<SendCardParam> FriendsSendCardPopup{"FriendsSendCardPopup"};
inline constexpr ScreenName<Record<pb::PlayerSimpleInfo>> FriendInfoPopup{"FriendInfoPopup"};
inline constexpr ScreenName<Record<pb::Card>> FriendsChoicePopup{"FriendsChoicePopup"};
inline constexpr ScreenName<> InviteFriendsPopup{"InviteFriendsPopup"};

}  // namespace VX::PopupConst
