/*
 * Fills the three image parts of a tower floor from its config row; part, picture and place belong
 * together by index, so all three arrays must keep the same order.
 */
#pragma once
#include <array>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/VillageTables.h"
#include "engine/scene/Bound.h"

namespace VX {

// The parts of a floor's picture, and where each stands: x, y and its scale.
using TowerFloorParts = std::array<engine::Bound<engine::RawImage>, 3>;
inline void ShowTowerFloor(const CfgPataItem& floor, const TowerFloorParts& parts,
                           const std::array<std::string, 3>& places) {
    const std::string pictures[] = {floor.layerIcon1(), floor.layerIcon2(), floor.layerIcon3()};
    for (size_t i = 0; i < parts.size(); ++i) {
        engine::RawImage& part = *parts[i].rawImage;
        // A place of "10|20|0.5" puts the part at 10, 20 and at half its size.
        const auto arrange = [&part, place = Tool::Str2Vector3(places[i], '|')] {
            part.node.transform.SetLocalPosition({place.x, place.y});
            part.node.transform.localScale = engine::Vector3(1, 1, 1) * place.z;
        };
        // Cleared before the load is asked for, so that no earlier floor's picture stays.
        part.texture = nullptr;
        Tool::LoadImage(part, pictures[i], true, {part, arrange});
    }
}

}  // namespace VX
