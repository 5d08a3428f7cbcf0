/*
 * Names the daily sign popup, which opens without a parameter.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> DailySignPopup{"DailySignPopup"};

}  // namespace VX::PopupConst
