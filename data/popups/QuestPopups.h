/*
 * Names the quest popup, which opens without a parameter.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> QuestPopup{"QuestPopup"};

}  // namespace VX::PopupConst
