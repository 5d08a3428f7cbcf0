/*
 * Looks a player up among the friends by id, so a different record of the same player matches too.
 */
#pragma once
#include "data/Global.h"

namespace VX {

inline bool IsFriend(const pb::PlayerSimpleInfo& player) {
    const auto isHim = [&player](const pb::Friend& each) { return each.info().playerid() == player.playerid(); };
    return LIST(Global::playerData->playerFriends, friends).IndexOf(isHim) >= 0;
}

}  // namespace VX
