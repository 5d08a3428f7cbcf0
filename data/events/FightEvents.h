#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<> Event_Change_AttackTarget{2031};
inline constexpr EventId<> Event_Get_AttackList{2004};
inline constexpr EventId<Record<pb::STC_ATTACK_MSG>> Event_Attack_Complete{2005};
// One event: who listens under one name hears both. It may come with null.
inline constexpr EventId<Record<pb::STC_ADVERTISEMENT_ATTACK_MSG>> Event_AttackResult_AdsRewards{2011};
inline constexpr auto Event_Update_GateInfo = Event_AttackResult_AdsRewards;
inline constexpr EventId<int> Elf_Animation_Complete{2012};  // the elf
inline constexpr EventId<> NetEvent_Req_StealDig{9003};
inline constexpr EventId<Record<pb::STC_STEAL_DIG_MSG>> Event_Steal_Success{2003};

}  // namespace VX::EventIds
