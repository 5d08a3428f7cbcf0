#pragma once
#include "core/Tool.h"
#include "data/CfgData.h"
#include "engine/widgets/Text.h"

namespace VX {

// Whether a player has a place in a ranking.
inline bool IsPlaced(int64_t place) { return place != -1 && place != 999999; }

// A place in a ranking: a medal for the first three, else the number.
inline void ShowPlace(int64_t place, engine::Image& medal, engine::Text& number, const std::string& medals = "rank") {
    const bool isOnTop = IsPlaced(place) && place < 4;
    medal.node.SetActive(isOnTop);
    number.node.SetActive(!isOnTop);
    number.text = IsPlaced(place) ? std::to_string(place) : CfgData::GetText("paihangbang_tips_weishangbang");
    if (isOnTop) Tool::LoadImage(medal, medals + number.text);
}

}  // namespace VX
