/*
 * Lists the columns of the tables for buildings, civilizations, spins and mines, among others.
 * Level 12 of building 3 has the id 30012, and mine levels are numbered alike, so levels have to
 * stay below 10000. Here '|' stands between the numbers of one position, while CfgTechnologyZone
 * has it between whole positions, so the two can't share a way of splitting.
 */
#pragma once
#include "data/tables/Table.h"

// Positions are up to three numbers with '|' between them.
namespace VX {

// id: building × 10000 + level
TABLE(CfgBuilding, (int, id), (int, level), (int, type), (int64, upgradeCoin), (int, attrValue), (int, star));

// The attack and steal targets are numbered columns with one position each, so a further target
// takes a new column, not a longer text.
TABLE(CfgCivilization, (int, id), (int, dropId), (int, maxSpin), (int, speedSpin), (string, civiName),
      (string, civiIcon), (string, civiIconBg), (string, iconOffset), (string, attackTargetPos1),
      (string, attackTargetPos2), (string, attackTargetPos3), (string, stealTargetPos1), (string, stealTargetPos2),
      (string, stealTargetPos3), (string, stealTargetPos4), (string, storyLang), (int, storyIsOn), (int, shield));

// The last row is for paying subscribers.
TABLE(CfgSpinLv, (int, id), (int, openNum), (string, bets), (int, type));

TABLE(CfgFortuneWheel, (int, id), (int, type), (int, pos));

TABLE(CfgPata, (int, id), (int, hp), (int, attack), (int, defense), (int, luck), (int, power), (int, itemId),
      (int, itemValue), (string, layerIcon1), (string, layerIcon2), (string, layerIcon3), (string, layerIconPos1),
      (string, layerIconPos2), (string, layerIconPos3), (string, layerPos1), (string, layerPos2), (string, layerPos3),
      (string, attackPos), (string, bgPath), (string, bossIcon), (string, layerBg));

// id: mine × 10000 + level
TABLE(CfgMineLevel, (int, id), (int, mineId), (int, level), (int64, costCoin), (int, costDiamond), (int, upgradeType),
      (int64, upgradeValue), (int64, fixCostCoin), (int64, maxValue), (int, needMineLevel), (float, diamondSpeed),
      (int, maxDiamond));

// The raid values and retain are int64 because an int ends at 2,147,483,647.
TABLE(CfgMineType, (int, id), (string, desc), (string, name), (int, lockType), (int, lockValue), (int, itemId),
      (int, speed), (int64, minRaidValue), (int64, maxRaidValue), (int64, retain), (int, shopId),
      (int64, loseRaidValue));

TABLE(CfgMineShop, (int, id), (string, name), (int, itemId), (int, materialId), (int, materialCount));

}  // namespace VX
