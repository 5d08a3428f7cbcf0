/*
 * Names the popups where players see and change how they appear, and the ranking among friends.
 */
#pragma once
#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// Why the player is asked for a name.
enum class ChangeNickNameType { ChangeNickname, CreateNickname };

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<Record<pb::STC_USER_ALL_PLAYER_MSG>> ChangeRolePopup{"ChangeRolePopup"};
inline constexpr ScreenName<> PlayerInfoPopup{"PlayerInfoPopup"};
// One popup serves both cases of ChangeNickNameType, so whoever opens it has to say which one
// applies.
inline constexpr ScreenName<ChangeNickNameType> ChangePlayerNamePopup{"ChangePlayerNamePopup"};
inline constexpr ScreenName<Record<pb::STC_QUERY_RANK_MSG>> RankBranchFriendPopup{"RankBranchFriendPopup"};
inline constexpr ScreenName<> RoleHeadChoicePopup{"RoleHeadChoicePopup"};

}  // namespace VX::PopupConst
