#pragma once
#include "data/Global.h"

namespace VX {

// A friend as the model has them now, null for any other player.
inline Record<pb::Friend> FindFriend(int64_t playerId) {
    const auto isWanted = [playerId](const pb::Friend& each) { return each.playerid() == playerId; };
    return LIST(Global::playerData->playerFriends, friends).Find(isWanted);
}

}  // namespace VX
