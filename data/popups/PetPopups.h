/*
 * Names the pets popup, which opens without a parameter.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> PetsPopup{"PetsPopup"};

}  // namespace VX::PopupConst
