/*
 * Looks up and draws what several technology screens have in common: level rows, finding place,
 * icon, stars and the progress of pieces. It keeps no state, and works from the id and level it is
 * given.
 */
#include "game/travel/Technologies.h"

#include <algorithm>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "game/travel/Zones.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

const CfgTechnologyUpgradeItem& Technologies::Now(const pb::Technology& technology) {
    // The keys are id * 10 + level, so id 12 at level 3 searches from 121 to 123. At level 0 the
    // upper key, 120, lies below the lower one.
    return CfgData::CfgTechnologyUpgrade->RowUpTo(technology.id() * 10 + 1, technology.id() * 10 + technology.level());
}

const CfgTechnologyUpgradeItem& Technologies::Next(const pb::Technology& technology) {
    // Id 12 at level 3 gives 124. Level 5 would ask for 126, beyond the top level, so callers
    // check the level first.
    return CfgData::CfgTechnologyUpgrade->Row(technology.id() * 10 + technology.level() + 1);
}

std::string Technologies::WhereToFind(int id) {
    const int zoneId = CfgData::CfgTechnology->Row(id).zoneId();
    const auto& area = CfgData::CfgTechnologyArea->Row(CfgData::CfgTechnologyZone->Row(zoneId).areaId());
    return CfgData::GetText("yiji_suipianhuode", CfgData::GetText(area.areaName()), Zones::NameOf(zoneId));
}

void Technologies::ShowIcon(engine::Image& icon, int id, float scale) {
    Tool::LoadImage(icon, CfgData::GetItemIconPath(id), true);
    // The scale is set anew, not multiplied onto the old one, so repeated calls don't shrink the
    // icon further.
    icon.node.transform.localScale = engine::Vector3(1, 1, 1) * (CfgData::CfgItem->Row(id).iconScale() * scale);
}

void Technologies::ShowStars(const engine::Node& stars, int level) {
    // There are four stars, 0 to 3: level 3 lights 0 and 1, and levels 0 and 1 light none.
    for (int i = 0; i < kTopLevel - 1; ++i) stars.Find(fmt::format("ImgStar{}", i))->SetActive(i < level - 1);
}

void Technologies::ShowPieces(const pb::Technology& technology, engine::Slider& bar, engine::Text& text,
                              const std::string& atTop) {
    if (technology.level() < kTopLevel)
        return ShowProgress(bar, text, technology.fragments().count(), Next(technology).fragmentsCount());
    ShowProgress(bar, 1, 1);
    text.text = atTop;
}

}  // namespace VX
