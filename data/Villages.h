#pragma once
#include "data/CfgData.h"
#include "data/DebugConfig.h"
#include "data/tables/VillageTables.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What the tables have of a village. One that is ahead of them, as after an update that isn't here yet, looks like the
// last that they know.

inline int ShownChapter(const Record<pb::Civilization>& village) {
    return CfgData::CfgCivilization->RowUpTo(1, village ? village->id() : 1).id();
}

// Whose village attack and raid screens show.
inline int RivalChapter(const Record<pb::PlayerSimpleInfo>& rival) {
    return DebugConfig::lockGateNum >= 1 ? DebugConfig::lockGateNum : ShownChapter(RECORD(rival, civilization));
}

inline const CfgBuildingItem& LevelRow(const pb::Building& building) {
    return CfgData::CfgBuilding->RowUpTo(CfgData::BuildingKey(building.id(), 1),
                                         CfgData::BuildingKey(building.id(), building.level()));
}

// Of the next level. The server tells it of levels that the tables don't have.
inline int64_t UpgradeCost(const pb::Building& building) {
    const auto& row = LevelRow(building);
    return row.level() < building.level() ? building.upgradecoin() : row.upgradeCoin();
}

}  // namespace VX
