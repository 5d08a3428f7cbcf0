#pragma once
#include "data/CfgData.h"
#include "data/Global.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

// How many friends the player has, of as many as can be.
inline void ShowFriendCount(StaticLabel& label) {
    const auto& friends = Global::playerData->playerFriends;
    label.SetParameter(friends ? friends->friends_size() : 0, friends ? friends->maxfriendcount() : 0);
}

// Why there can't be one more, or "".
inline std::string FriendsObstacle() {
    const auto& friends = Global::playerData->playerFriends;
    const bool isFull = friends && friends->friends_size() >= friends->maxfriendcount();
    return isFull ? CfgData::GetText("error_code_204") : "";
}

}  // namespace VX
