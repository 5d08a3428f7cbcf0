/*
 * Keeps for each feature whether the player's level has reached its opening level. Init must run
 * once tables and player data are there; until then IsOpen says false, as for unknown ids.
 */
#include "data/FunctionOpenManager.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/GlobalTables.h"

namespace VX {

void FunctionOpenManager::Init() {
    funcDic.clear();
    for (const auto& row : CfgData::CfgFunctionOpen->items())
        funcDic[row.id()] = Global::playerData->Level >= row.openLv();
}

void FunctionOpenManager::Refresh() {
    // The map is sorted, so this is the closed feature with the lowest id.
    const auto closed = std::ranges::find(funcDic, false, [](const auto& feature) { return feature.second; });
    if (closed == funcDic.end()) return;
    closed->second = Global::playerData->Level >= CfgData::CfgFunctionOpen->Row(closed->first).openLv();
    // Sent even if that feature stays closed.
    EventManager::Broadcast(EventIds::RefreshFunctionOpen);
}

bool FunctionOpenManager::IsOpen(int id) {
    const auto feature = funcDic.find(id);
    return feature != funcDic.end() && feature->second;
}

}  // namespace VX
