/*
 * Names the popups for settings, help and information about the game, none with a parameter.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> GameHelpPopup{"GameHelpPopup"};
inline constexpr ScreenName<> GmPopup{"GmPopup"};
inline constexpr ScreenName<> SettingPopup{"SettingPopup"};
inline constexpr ScreenName<> AboutUsPopup{"AboutUsPopup"};

}  // namespace VX::PopupConst
