#pragma once
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/VillageTables.h"

namespace VX {

inline void ShowStill(const CfgCivilizationItem& chapter, engine::RawImage& still) {
    Tool::LoadImage(still, chapter.civiIcon(), true);
    still.node.transform.SetLocalPosition(Tool::Str2Vector3(chapter.iconOffset(), '|'));
}

// Shows the village of a chapter. The first one moves, the others have a still picture on their background.
inline void ShowVillage(const CfgCivilizationItem& chapter, engine::RawImage& background, engine::RawImage& still,
                        engine::Node& moving) {
    const bool moves = chapter.civiIconBg() == "gate_icon_bg_1";
    Tool::LoadImage(background, chapter.civiIconBg());
    moving.SetActive(moves);
    still.node.SetActive(!moves);
    if (!moves) ShowStill(chapter, still);
}

// Where a part of it stands, as CfgCivilization has it.
inline std::string PlaceText(const engine::Node& part) {
    const engine::Vector3 place = part.transform.LocalPosition();
    return fmt::format("{}|{}", place.x, place.y);
}

}  // namespace VX
