#pragma once
#include <string>

#include "data/tables/TechnologyTables.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"

namespace VX {

// What the screens of the tech adventure show of technologies.
struct Technologies {
    static constexpr int kTopLevel = 5;

    static const CfgTechnologyUpgradeItem& Now(const pb::Technology& technology);   // the first level until it has one
    static const CfgTechnologyUpgradeItem& Next(const pb::Technology& technology);  // only below the top level
    static std::string WhereToFind(int id);

    static void ShowIcon(engine::Image& icon, int id, float scale = 1);
    static void ShowStars(const engine::Node& stars, int level);  // one for each level above the first
    // The pieces that there are for the next level. No more are needed at the top level.
    static void ShowPieces(const pb::Technology& technology, engine::Slider& bar, engine::Text& text,
                           const std::string& atTop);
};

}  // namespace VX
