/*
 * Declares tables for items, sounds, texts, icons, the guide and robots.
 */
#pragma once
#include "data/tables/Table.h"

namespace VX {

// iconScale accepts whole numbers as well, so the file can say 1 or 1.0.
TABLE(CfgItem, (int, id), (int, type), (int, dropId), (int, attribute), (string, param1), (string, icon),
      (float, iconScale), (string, name));

TABLE(CfgAudio, (int, id), (int, type), (string, path));

TABLE(CfgHelp, (int, id), (string, title), (string, info));

TABLE(CfgMail, (int, id), (int, type), (string, title), (string, info));

TABLE(CfgRoleHeadIcon, (int, id), (string, icon));

// Positions and sizes are two integers with '|' between them.
TABLE(CfgNewPlayerGuide, (int, id), (int, type), (string, key), (int, node), (string, lightPosition), (string, size),
      (string, boxPosition));

// The id is a text, so Get and Row take a string here and the rows are sorted by its bytes.
TABLE(CfgShare, (string, id), (int, status), (string, url));

// Just the first letter of a column is raised for the file, so its keys are _Gp_token and
// _Ios_token.
TABLE(CfgAdjust, (string, id), (string, gp_token), (string, ios_token));

TABLE(CfgGameAssistant, (int, id), (string, icon), (string, noticeKey), (int, startCheckLv), (int, checkInterval),
      (string, param1));

TABLE(CfgRobot, (int, id), (string, name), (int, civilization), (int, buildingLevel), (int, star), (int, cup),
      (int, coin), (int, resetTime), (int, teckLevel), (int, preTeckLevel), (int, attrPercent));

}  // namespace VX
