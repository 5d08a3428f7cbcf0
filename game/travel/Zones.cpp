/*
 * Answers what screens ask about a zone, with names from the tables and the open state and highest
 * progress from the player's data.
 */
#include "game/travel/Zones.h"

#include <cmath>

#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/TechnologyTables.h"
#include "ui/boxes/ToastManager.h"

namespace VX {

bool Zones::IsOpen(int zoneId) {
    const auto zone = Global::playerData->GetZoneData(zoneId);
    return zone && zone->isopen();
}

std::string Zones::NameOf(int zoneId) { return CfgData::GetText(CfgData::CfgTechnologyZone->Row(zoneId).zoneName()); }

float Zones::Part(int zoneId, int progress) {
    const int most = Global::playerData->GetZoneMaxProgress(zoneId);
    // A zone without a highest progress gives 0 instead of dividing by zero; 30 of 120 gives 0.25.
    return most > 0 ? float(progress) / float(most) : 0;
}

std::string Zones::Percent(int zoneId, int progress) {
    const int most = Global::playerData->GetZoneMaxProgress(zoneId);
    // Rounded to a whole number, so 2 of 3 reads 67%.
    return fmt::format("{}%", most > 0 ? std::lrint(progress * 100.0 / most) : 0);
}

void Zones::AskToExplore(int zoneId) { ToastManager::ShowToast(CfgData::GetText("yiji_jiesuo", NameOf(zoneId))); }

}  // namespace VX
