/*
 * Names popups for ranking events, ads, daily deals and special offers; the two about ad tickets
 * take a parameter.
 */
#pragma once
#include "core/ScreenName.h"
#include "data/AdTicket.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> RankActClockPopup{"RankActClockPopup"};
inline constexpr ScreenName<> RankActPopup{"RankActPopup"};
inline constexpr ScreenName<> AdsPopup{"AdsPopup"};
inline constexpr ScreenName<> DailyDealPopup{"DailyDealPopup"};
// Shares AdTicketParam with TravelAdTicketCostPopup, so the compiler accepts either name where the
// other is meant.
inline constexpr ScreenName<AdTicketParam> CommonAdTicketCostPopup{"CommonAdTicketCostPopup"};
inline constexpr ScreenName<AdTicketParam> TravelAdTicketCostPopup{"TravelAdTicketCostPopup"};
inline constexpr ScreenName<> ShopSpecialBuffPopup{"ShopSpecialBuffPopup"};
inline constexpr ScreenName<> ShopSpecialRandomPopup{"ShopSpecialRandomPopup"};
inline constexpr ScreenName<> ShopSpecialGiftPopup{"ShopSpecialGiftPopup"};

}  // namespace VX::PopupConst
