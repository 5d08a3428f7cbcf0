/*
 * Names the popups of the mine and the gold hole. Most open without a parameter; the others take
 * an attack's result, a list of players or a text.
 */
#pragma once
#include <string>

#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> MysteryMineAttackPopup{"MysteryMineAttackPopup"};
inline constexpr ScreenName<Record<pb::STC_SPIN_MINE_ATTACK_MSG>> MysteryMineAttackResultPopup{
    "MysteryMineAttackResultPopup"};
// Takes a List, not a Record as the result popup above does, because there can be several players
// to choose from.
inline constexpr ScreenName<List<pb::PlayerSimpleInfo>> MysteryMineRevengeListPopup{"MysteryMineRevengeListPopup"};
inline constexpr ScreenName<> MinerUpgradePopup{"MinerUpgradePopup"};
inline constexpr ScreenName<> MinerPopup{"MinerPopup"};
inline constexpr ScreenName<> MinerSpeedPopup{"MinerSpeedPopup"};
inline constexpr ScreenName<> GoldHolePopup{"GoldHolePopup"};
inline constexpr ScreenName<> GoldHoleLvUpPopup{"GoldHoleLvUpPopup"};
inline constexpr ScreenName<> GoldHoleExchangePopup{"GoldHoleExchangePopup"};
inline constexpr ScreenName<> GoldHoleNoticePopup{"GoldHoleNoticePopup"};
inline constexpr ScreenName<std::string> MinerDiamondTipPopup{"MinerDiamondTipPopup"};

}  // namespace VX::PopupConst
