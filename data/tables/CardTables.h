/*
 * Declares the tables for cards, their groups and recycling, and the Razur awards. A card with
 * times 1, group 12 and index 3 has the id 201123, so an index above 9 would run into the next
 * group.
 */
#pragma once
#include "data/tables/Table.h"

namespace VX {

// id: 200000 + times of the group × 1000 + group × 10 + index
TABLE(CfgCards, (int, id), (int, times), (int, index), (int, groupId), (int, star), (int, quality), (string, name),
      (string, icon), (int, weigh));

TABLE(CfgCardGroup, (int, id), (string, name), (string, resName), (int, cardNum), (int, color), (int, times),
      (int, dropId), (int, attrType1), (int, attrValue1), (int, attrType2), (int, attrValue2), (int, isVisible));

TABLE(CfgCardRecycle, (int, id), (int, cdTime), (int, star), (int, dropId), (int, level), (string, boxIcon));

TABLE(CfgRazurAward, (int, id), (int, grid), (int, razurId), (int, weight), (int, dropId), (int, type), (int, round));

}  // namespace VX
