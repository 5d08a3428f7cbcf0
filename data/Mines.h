#pragma once
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/VillageTables.h"

namespace VX {

// The three mines of a player, by their ids.
struct GoldHoleType {
    enum { Gold = 1, Water, crystal };
};

inline const pb::MineObject& MineOf(const pb::PlayerMine& mines, int id) {
    return id == GoldHoleType::Gold    ? mines.coinmine()
           : id == GoldHoleType::Water ? mines.holywathermine()
                                       : mines.crystalmine();
}

// As it is now: each message of the server may bring another.
inline const pb::MineObject& OwnMine(int id) {
    const auto& village = Global::playerData->CivilizationData;
    return MineOf((village ? *village : pb::Civilization::default_instance()).playermine(), id);
}

// What its level gives and costs.
inline const CfgMineLevelItem& LevelRow(const pb::MineObject& mine) {
    return CfgData::CfgMineLevel->RowUpTo(CfgData::BuildingKey(mine.id(), 1),
                                          CfgData::BuildingKey(mine.id(), mine.level()));
}

}  // namespace VX
