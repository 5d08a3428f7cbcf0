#pragma once
#include <fmt/format.h>

#include <array>
#include <string>

#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "protocol/Protocol.h"

namespace VX {

// The five buildings of a village. Each is as high as its levels in the chapter have built it; what is still to come
// shows as a plan, which is the chapter's picture behind them.
class VillageBuildings : public engine::Component {
public:
    using Component::Component;
    static std::string PictureOf(int chapter, int buildingType) {
        return fmt::format("village_{}_{}", chapter, buildingType);
    }
    void Show(int chapter, const pb::Civilization& village);
    void RiseTo(const pb::Civilization& village);  // once the player sees it
    struct Slot {
        VillageBuildings* villageBuildings;
    };

private:
    struct Building : engine::Bound<engine::Image> {
        using Bound::Bound;
        float built = 0, level = 0;  // parts of the whole, as it shows and as it is
    };
    void SetLevels(const pb::Civilization& village);
    engine::Routine Rise();
    static void SetBuilt(Building& building, float part);

    std::array<Building, 5> mBuildings{
        // by their BuildingType
        {{*this, "Homes"}, {*this, "Tower"}, {*this, "Wall"}, {*this, "Market"}, {*this, "Landmark"}}};
    engine::Bound<engine::Image> m_Road{*this, "Road"};
    int mChapter = 0;
};

}  // namespace VX
