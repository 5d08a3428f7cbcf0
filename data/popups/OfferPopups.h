/*
 * Names the popups for gifts, bounty, carnival, lottery and the like; just the two gift popups
 * take a parameter.
 */
#pragma once
#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

// Has the same parameter type as GiftNoSpinPopup, so the compiler can't notice when one is used
// for the other.
inline constexpr ScreenName<Record<pb::Gift>> GiftPopup{"GiftPopup"};
inline constexpr ScreenName<Record<pb::Gift>> GiftNoSpinPopup{"GiftNoSpinPopup"};
inline constexpr ScreenName<> BountyPopup{"BountyPopup"};
inline constexpr ScreenName<> CarnivalPopup{"CarnivalPopup"};
inline constexpr ScreenName<> LotteryPopup{"LotteryPopup"};
inline constexpr ScreenName<> LotteryTicketBuyPopup{"LotteryTicketBuyPopup"};
inline constexpr ScreenName<> RazurPopup{"RazurPopup"};
inline constexpr ScreenName<> RazurCardBuyPopup{"RazurCardBuyPopup"};
inline constexpr ScreenName<> GlobalGiftPopup{"GlobalGiftPopup"};

}  // namespace VX::PopupConst
