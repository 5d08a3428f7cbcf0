/*
 * Declares the tables for activities, tasks, signing in, ads and pets. TABLE turns each column
 * into a getter and a key of the file, so a column added here makes loading fail until the file
 * has it too. In CfgPetLevel, type 2 at level 15 has the id 2015, which keeps ids apart while
 * levels stay below 1000.
 */
#pragma once
#include "data/tables/Table.h"

namespace VX {

TABLE(CfgActivity, (int, id), (int, type), (string, uiPreview), (string, uiEnter), (string, icon), (string, iconBg),
      (string, progressIcon), (int, startType), (int, startValue), (int, test1), (int, test2));

TABLE(CfgActivityAward, (int, id), (int, mainActId), (int, subActId), (int, integral), (int, dropId),
      (int, sectionIndex), (int, needScore));

TABLE(CfgActivityIntegral, (int, id), (int, mainActId), (int, type), (int, integral));

TABLE(CfgTask, (int, id), (string, taskDesc), (int, countType), (int, sortId), (int, lv), (int, limitType));

// taskValueN is 64 bits wide and so can go beyond 2147483647, where an int column would be
// refused.
TABLE(CfgTaskDetail, (int, id), (int, type), (int, taskIndex), (int, taskDetailId), (int64, taskValueN), (int, dropId));

TABLE(CfgSignRound, (int, id), (int, days), (int, dropId), (int, itemId));

TABLE(CfgSignWeek, (int, id), (int, days), (int, dropId));

TABLE(CfgAdvertisement, (int, id), (int, type), (int, sortId), (int, limit), (int, dropId));

TABLE(CfgPet, (int, id), (string, name), (int, type), (int, unlockType), (int, unlockValue), (int, maxLevel),
      (string, eggIconName), (string, spriteName), (string, animEggIdleName), (string, animEggActiveName),
      (string, animEggHatchName), (string, animElfActive), (string, animElfUnactive), (string, animElfLevelUp),
      (string, animElfEat), (string, animAttackResPath), (string, animElfAttack));

// id: type of the pet × 1000 + level; value: in hundredths
TABLE(CfgPetLevel, (int, id), (int, level), (int, type), (int, value), (int, exp), (int, addExpFree), (int, addExp),
      (int, attackExp), (int, raidExp), (int, defenseExp), (int, star));

}  // namespace VX
