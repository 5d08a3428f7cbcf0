#include "game/travel/Zones.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "ui/ToastManager.h"

namespace VX {

bool Zones::IsOpen(int zoneId) {
    const auto zone = Global::playerData->GetZoneData(zoneId);
    return zone && zone->isopen();
}

std::string Zones::NameOf(int zoneId) { return CfgData::GetText(CfgData::CfgTechnologyZone->Row(zoneId).zoneName()); }

void Zones::AskToExplore(int zoneId) { ToastManager::ShowToast(CfgData::GetText("yiji_jiesuo", NameOf(zoneId))); }

}  // namespace VX
