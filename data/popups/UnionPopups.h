#pragma once
#include "core/ScreenName.h"
#include "engine/base/Callback.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A member of a union. One of the player's own can be sent away by its leader.
struct UnionMemberParam {
    Record<pb::PlayerSimpleInfo> info;
    bool IsMineUnion = false;
};

// A set of cards to choose from for an ask.
struct AskCardParam {
    int groupId = 0;
    engine::Callback<int> onChosen;  // with the card
};

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<> UnionInfoPopup{"UnionInfoPopup"};
inline constexpr ScreenName<UnionMemberParam> UnionPlayerInfoPopup{"UnionPlayerInfoPopup"};
inline constexpr ScreenName<engine::Callback<int>> UnionReqCardGroupPopup{"UnionReqCardGroupPopup"};  // gets a card
inline constexpr ScreenName<AskCardParam> UnionReqCardPopup{"UnionReqCardPopup"};
inline constexpr ScreenName<List<pb::Guild>> UnionOtherPopup{"UnionOtherPopup"};
inline constexpr ScreenName<Record<pb::Guild>> ApplicationUnionPopup{"ApplicationUnionPopup"};
inline constexpr ScreenName<Record<pb::Guild>> CreateUnionPopup{"CreateUnionPopup"};  // null: a new union

}  // namespace VX::PopupConst
