#pragma once
#include <array>

#include "data/Global.h"
#include "engine/widgets/Text.h"

namespace VX {

// What each kind of action gives in an activity, in the order in which its screens list them.
inline void ShowActionPoints(int activityId, const std::array<engine::Text*, 3>& numbers) {
    constexpr std::array kKinds{1, 3, 2};
    for (size_t i = 0; i < numbers.size(); ++i)
        numbers[i]->text = std::to_string(Global::playerData->GetActIntegralSore(activityId, kKinds[i]));
}

}  // namespace VX
