#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"
#include "engine/base/Callback.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> UnionInfoPopup{"UnionInfoPopup"};
inline constexpr ScreenName<UnionMemberParam> UnionPlayerInfoPopup{"UnionPlayerInfoPopup"};
inline constexpr ScreenName<engine::Callback<int>> UnionReqCardGroupPopup{"UnionReqCardGroupPopup"};  // gets a card
inline constexpr ScreenName<AskCardParam> UnionReqCardPopup{"UnionReqCardPopup"};
inline constexpr ScreenName<List<pb::Guild>> UnionOtherPopup{"UnionOtherPopup"};
inline constexpr ScreenName<Record<pb::Guild>> ApplicationUnionPopup{"ApplicationUnionPopup"};
inline constexpr ScreenName<Record<pb::Guild>> CreateUnionPopup{"CreateUnionPopup"};  // null: a new union

}  // namespace VX::PopupConst
