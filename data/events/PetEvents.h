/*
 * Declares events about pets. Four bring the pet's record and one the reply to a feeding.
 */
#pragma once
#include "core/EventId.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::EventIds {

inline constexpr EventId<Record<pb::Pet>> Event_Pet_Unlock{7001};
// Brings an int instead of the record, so listeners have to look the pet up.
inline constexpr EventId<int> Event_Pet_Selected_Change{7011};  // the pet
inline constexpr EventId<Record<pb::STC_PET_FEED_MSG>> Event_Pet_Feed_Update{7021};
inline constexpr EventId<Record<pb::Pet>> Event_Pet_Upgrade{7031};
inline constexpr EventId<Record<pb::Pet>> Event_Pet_Egg_Notify{7041};
inline constexpr EventId<Record<pb::Pet>> Event_PetEnterHungry{7051};

}  // namespace VX::EventIds
