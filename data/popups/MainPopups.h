#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"

namespace VX::PopupConst {

inline constexpr ScreenName<GuideParam> NewPlayerGuidePopup{"NewPlayerGuidePopup"};
inline constexpr ScreenName<> ExtendMenuPopup{"ExtendMenuPopup"};

}  // namespace VX::PopupConst
