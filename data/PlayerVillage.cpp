/*
 * Holds the player's village and derives the player's level from its buildings.
 * UpdateSelfCivilizationData takes over a whole village, while UpdateBuildingInfo replaces single
 * buildings and then checks whether the chapter is finished. Countdown updates are written into
 * the village record as well, when there is one.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "data/GlobalParam.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/Villages.h"
#include "data/events/SlotEvents.h"
#include "data/popups/VillagePopups.h"
#include "engine/base/Random.h"
#include "engine/program/Log.h"

namespace VX {

// The lowest level of the village's buildings. One that is missing keeps the player at level 1.
int PlayerData::GetCiviUpdateLv() const {
    // Buildings at levels 3, 2 and 5 give 2, so the weakest one holds the player back.
    std::vector<int> levels;
    for (const int type : CfgDataEx::buildingOrderList) {
        const auto building = GetBuildingByType(type);
        if (!building) return 1;
        levels.push_back(building->level());
    }
    return levels.empty() ? 1 : std::ranges::min(levels);
}

// A building record is matched through its level row, which holds the type. Null if the village
// has none of that type.
Record<pb::Building> PlayerData::GetBuildingByType(int type) const {
    return LIST(CivilizationData, bulidings).Find([type](const pb::Building& building) {
        return LevelRow(building).type() == type;
    });
}

void PlayerData::UpdateSelfCivilizationData(const Record<pb::Civilization>& data) {
    if (!data) {
        engine::Log::Error("文明信息为空");
        return;
    }
    CivilizationId = data->id();
    CivilizationData = data;
    isSpinDataRequesting = false;  // it brings the new spin countdown
    // Must follow the assignment of CivilizationData, which the calculation reads.
    Level = GetCiviUpdateLv();
}

// Replaces by id and then checks, so the check sees the new levels.
void PlayerData::UpdateBuildingInfo(const List<pb::Building>& buildings) {
    for (const auto& changed : buildings) LIST(CivilizationData, bulidings).ReplaceById(*changed);
    OpenNextCivilizationCheck();
}

// With every building at the chapter's top level the next chapter is offered.
bool PlayerData::OpenNextCivilizationCheck() {
    const int64_t top = CfgData::GetEndLv(CivilizationId);
    // One building below or above the top level ends the check before any popup is touched.
    for (const auto& building : LIST(CivilizationData, bulidings))
        if (building->level() != top) return false;
    Services().ClosePopup(PopupConst::BuildingShopPopup.name);
    const int chapters = CfgData::GetParamInt(GlobalParam::Chapters);
    // With 10 chapters, a player in chapter 9 gets the offer; in chapter 10 the shop still closes
    // but nothing is offered.
    if (CivilizationData && CivilizationData->id() < chapters) Services().ShowPopup(PopupConst::AlertNextTimesPopup);
    return true;
}

void PlayerData::InitCoinDurationMs(int64_t coinDurationMs, int64_t maxCoinDurationMs) {
    CoinDurationMs = coinDurationMs;
    MaxCoinDurationMs = maxCoinDurationMs;
}

void PlayerData::UpdateBuildingRewardTime(int64_t coinDurationMs) {
    if (CivilizationData) CivilizationData->set_coindurationms(coinDurationMs);
    CoinDurationMs = coinDurationMs;
}

void PlayerData::UpdateSpinCDTime(int64_t cdTime) {
    // Cleared even without a village, so that a new request can be made.
    isSpinDataRequesting = false;
    if (CivilizationData) CivilizationData->set_spincdtimems(cdTime);
}

void PlayerData::UpdateKingPlayer(const Record<pb::Richling>& info) {
    if (!info) return;
    RichlingData = info;
    if (info->playername().empty())
        info->set_playername("ClientName_" + std::to_string(engine::Random::Between(0, 9999)));
    EventManager::Broadcast(EventIds::Event_Update_KingPlayer);
}

}  // namespace VX
