#pragma once
#include "data/Global.h"
#include "ui/StaticLabel.h"

namespace VX {

// How many friends the player has, of as many as can be.
inline void ShowFriendCount(StaticLabel& label) {
    const auto& friends = Global::playerData->playerFriends;
    label.SetParameter(friends ? friends->friends_size() : 0, friends ? friends->maxfriendcount() : 0);
}

}  // namespace VX
