#pragma once
#include "data/tables/Table.h"

namespace VX {

TABLE(CfgLang, (string, id), (string, CN), (string, EN), (string, TC), (string, DE), (string, ES), (string, FR));

// The texts of the loading screens, which show before the other tables are there.
TABLE(CfgLoadingLang, (string, id), (string, CN), (string, EN), (string, TC), (string, DE), (string, ES), (string, FR));

// The languages that the player may choose.
TABLE(CfgLanguageParam, (int, id), (string, text), (int, weight));

}  // namespace VX
