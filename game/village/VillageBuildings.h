#pragma once
#include <fmt/format.h>

#include <array>
#include <string>

#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "protocol/Protocol.h"

namespace VX {

// The five buildings of a village. The first levels of a chapter raise each of them up to its roof; what is still to
// come shows as a plan, which is the chapter's picture behind them. Later ones fill its yard: what lies there says by
// "@fromLevel" when it comes, and without a picture of its own is a smaller one of the building.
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
        float built = 0, level = 0;  // of the chapter's levels, as it shows and as it is
    };
    bool SetLevels(const pb::Civilization& village);
    engine::Routine Rise();
    void SetBuilt(Building& building, float levels) const;

    std::array<Building, 5> mBuildings{
        // by their BuildingType
        {{*this, "Homes"}, {*this, "Tower"}, {*this, "Wall"}, {*this, "Market"}, {*this, "Landmark"}}};
    engine::Bound<engine::Image> m_Road{*this, "Road"};
    int mChapter = 0;
    float mLevels = 0;  // that the chapter has
};

}  // namespace VX
