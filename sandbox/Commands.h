#pragma once
#include <string>

#include "sandbox/Game.h"

namespace VX::sandbox {

// Does what whoever plays wants to happen, in words; what makes no sense is thrown. What changes the player makes one
// when there is none.
//
//     item 3 100                        100 of an item of CfgItem: here spins
//     coin 5000
//     award ATTACK                      of the next spin, a SpinAwardType
//     weight JACKPOT 50                 of an award, among those left to chance
//     reels 2 2 1                       of the next spin, which wins the coins (1) and sacks (2) among them
//     fights lost                       from now on: won, lost, or left to chance
//     cards 1                           all of a group, as cards of CfgCards belong to
//     refuse CTS_SPIN_START SPIN_LIMIT  the next request of this kind
//     drop CTS_SPIN_START               its reply is lost
//     hold CTS_SPIN_START               its reply waits for "release"
//     slow 800                          ms for each reply, as on a bad line
//     late 2000                         ms for each push, which so comes after the reply, as from other servers
//     push STC_SPIN_INCREASE {"spin": 60}
//     cut                               the connection
//     pass 60                           minutes, at once: 1440 begin a new day
//     attacked                          by another player, a mine too
//     grow 5                            past the guide, to this level; before a login
//     explore 299                       of travel's zones, 100 of each; before a login
//     friends 50                        no more and no fewer; before a login
//     union 30                          of this many members, who write; before a login
//     name 7 小明                        of a row of CfgRobot
//     score 100                         attacks' worth of points in running events
//     maintenance on                    in the server list, like the next one
//     version 2.0.0                     of clients
//     file serverlist_android.json {}   what is answered in the place of this one
void Command(Game& game, const std::string& line);

}  // namespace VX::sandbox
