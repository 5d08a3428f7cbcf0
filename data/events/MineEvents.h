/*
 * Declares events about miners, attacks on mines and the gold hole. Where listeners need to know
 * which mine, whom or how much, the event brings it; the rest are bare signals.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> Event_Update_MinerData{3350};
inline constexpr EventId<> Event_Upgrade_Miner{3351};
inline constexpr EventId<List<pb::PlayerSimpleInfo>> Event_ChangeMySteryMine_AttackTarget{3401};  // may be empty
inline constexpr EventId<Record<pb::STC_SPIN_MINE_ATTACK_MSG>> Event_ChangeMySteryMine_AttackComplete{3402};
inline constexpr EventId<> Event_WaitMysteryMine_Attack_Msg{3403};
inline constexpr EventId<> Event_MineTask_Update{3404};
inline constexpr EventId<> Event_Mine_RedDot_Update{3405};
inline constexpr EventId<> RefreshGoldHole{170000};                   // as the server has the mines now
// Brings just the number of the mine, so its new state has to be read elsewhere.
inline constexpr EventId<int> GoldHoleUpgradeSuc{170001};             // the mine
inline constexpr EventId<List<pb::Item>> GoldHoleCollectSuc{170002};  // what was collected
inline constexpr EventId<> GoldHoleCombineSuc{170003};
inline constexpr EventId<> GoldHoleRefreshTask{170004};
// Stands outside the 170000s of the gold hole: 180010 before it is RefreshGlobalGift.
inline constexpr EventId<> MineCollectDiamond{180011};

}  // namespace VX::EventIds
