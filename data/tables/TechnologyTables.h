/*
 * Lists the columns of the tables for technologies, their areas and zones, and sciences, giving
 * each column a type and a name. Rows point to one another through int columns such as zoneId,
 * technologyId, scienceId and groupId. The composite ids keep their parts apart only while the
 * lower part stays below its factor: position 7 of zone 3 is 307 and level 4 of technology 12 is
 * 124, so positions have to stay below 100 and levels below 10.
 */
#pragma once
#include "data/tables/Table.h"

// Positions are up to three numbers with ',' between them.
namespace VX {

TABLE(CfgTechnologyArea, (int, id), (int, frontId), (int, frontValue), (string, areaName), (int, isVisible));

// position: several, with '|' between them
TABLE(CfgTechnologyZone, (int, id), (int, areaId), (int, weight), (int, frontZoneId), (int, frontZoneValue),
      (int, playerLevel), (string, zoneName), (string, zoneNamePos), (string, icon), (string, boxPos),
      (string, position), (string, inAreaMapRes), (string, inAreaMapPos), (string, mapSeamRes), (string, mapSeamPos));

// id: zone × 100 + position
TABLE(CfgTechnologyRoulette, (int, id), (int, position), (int, zoneId), (int, dropId), (int, weight), (int, eventType),
      (int, quality), (int, canAds), (int, num), (string, icon), (int, gridFrame), (int, showType));

TABLE(CfgTechnologyEvent, (int, id), (int, quality), (int, zoneId), (int, max), (int, dropId), (int, completeDropId),
      (int, weight), (int, numbers), (int, score), (string, key), (string, icon));

TABLE(CfgTechnologyZoneProgress, (int, id), (int, zoneId), (int, progressValue), (int, dropId), (string, awardIcon));

TABLE(CfgTechnology, (int, id), (int, quality), (int, type), (int, zoneId), (int, weight), (int, index), (int, maxLv),
      (string, language));

// id: technology × 10 + level
TABLE(CfgTechnologyUpgrade, (int, id), (int, technologyId), (int, level), (int, attrType), (int, attrValue),
      (int, fragmentsId), (int, fragmentsCount), (int, score));

TABLE(CfgTechnologyFragments, (int, id), (string, name), (int, quality), (int, diamond), (string, language));

TABLE(CfgScience, (int, id), (int, groupId), (int, quality), (int, index), (string, desc), (string, name),
      (string, icon), (string, icon_laya));

TABLE(CfgScienceGroup, (int, id), (string, name), (int, civilization), (int, num), (int, price1x), (int, price10x),
      (int, dropId));

// Here level is text, unlike the int level of CfgTechnologyUpgrade, so comparing two of them goes
// by characters: "10" comes before "9".
TABLE(CfgScienceLevel, (int, id), (int, scienceId), (string, level), (int, type), (int, attrValue), (int, note1),
      (int, note2), (int, note3), (int, num));

}  // namespace VX
