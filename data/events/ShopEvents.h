/*
 * Declares events about the shop and its ads, mostly bare signals.
 */
#pragma once
#include "core/EventId.h"
#include "data/events/ItemTip.h"
#include "protocol/Protocol.h"

namespace VX::EventIds {

inline constexpr EventId<> RefreshShop{153000};
inline constexpr EventId<pb::ShopItemType> SkipShopAndScrollTo{2501};
inline constexpr EventId<> RefreshShopGift{150000};
inline constexpr EventId<> RefreshUndineShop{180000};
// Not a second name for RefreshUndineShop: the numbers differ, so these are two events.
inline constexpr EventId<> RefreshShopUndine{180002};
inline constexpr EventId<ItemTip> ShowRandomTip{180001};
inline constexpr EventId<> Event_Update_AdsData{20101};
// 30001 is RefreshSmeltRed.
inline constexpr EventId<> RefreshAdsRed{30002};

}  // namespace VX::EventIds
