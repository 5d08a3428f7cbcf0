/*
 * Holds the mine state that arrives in records, works out how many exchanges the mined material
 * pays for, and builds icon paths. The exchange counts rest on two tables: the mine's type row
 * names a shop row, which gives the price.
 */
#include <algorithm>

#include "core/ResNameConst.h"
#include "data/CfgData.h"
#include "data/Mines.h"

namespace VX {
namespace {

// Twice this is 2,000,000,000, below the int limit of 2,147,483,647, so GetGoldHoleExchangeNum can
// add two results.
constexpr int64_t kMost = 1'000'000'000;  // and two of them still fit

int Exchanges(const Record<pb::MineObject>& mine) {
    const auto* type = mine ? CfgData::CfgMineType->Get(mine->id()) : nullptr;
    const auto* price = type ? CfgData::CfgMineShop->Get(type->shopId()) : nullptr;
    // A missing row or a price of zero or less means no exchange, which also keeps the division
    // below from dividing by zero.
    if (!price || price->materialCount() <= 0) return 0;
    return int(std::clamp<int64_t>(mine->count() / price->materialCount(), 0, kMost));
}

}  // namespace

void PlayerData::UpdateMysteryMineSpinShield(const Record<pb::SpinShield>& shield) {
    SpinShieldData = shield;
    if (shield) UpdateShieldData(shield->currentshield());
}

void PlayerData::UpdateShieldData(int shield) {
    if (CivilizationData) CivilizationData->set_shield(shield);
}

void PlayerData::UpdateMineTask(const Record<pb::TaskPack>& pack) { UpdateMineTask(LIST(pack, tasks)); }
void PlayerData::UpdateMineTask(const List<pb::Task>& tasks) { MineTask = tasks[0]; }

int PlayerData::GetWaterChangeNum() const {
    return Exchanges(RECORD(RECORD(CivilizationData, playermine), holywathermine));
}
int PlayerData::GetCrystalChangeNum() const {
    return Exchanges(RECORD(RECORD(CivilizationData, playermine), crystalmine));
}
int PlayerData::GetGoldHoleExchangeNum() const { return isLogin ? GetWaterChangeNum() + GetCrystalChangeNum() : 0; }

// Each 100 levels bring the next picture, from 1 to 10: level 99 gives 1, level 250 gives 3, level
// 900 and above give 10.
int PlayerData::GetMineIndex(int level) const { return std::clamp(level / 100 + 1, 1, 10); }

std::string PlayerData::GetMineIconPath(int mineType, int level) const {
    const char* picture = mineType == GoldHoleType::Gold      ? "goldHole_gold"
                          : mineType == GoldHoleType::Water   ? "goldHole_tree"
                          : mineType == GoldHoleType::crystal ? "goldHole_mine"
                                                              : nullptr;
    return picture ? std::string(PathConst::GoldHoleText) + picture + std::to_string(GetMineIndex(level)) : "";
}

}  // namespace VX
