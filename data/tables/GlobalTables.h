#pragma once
#include "data/tables/Table.h"

namespace VX {

// Values that belong to no other table. Whoever reads one parses its text.
TABLE(CfgGlobalParam, (int, id), (int, dataType), (string, param));

TABLE(CfgFunctionOpen, (int, id), (int, openLv));

// In a configuration bundle: the tables that it replaces, those with the value 1.
TABLE(CfgManager, (string, id), (int, value));

}  // namespace VX
