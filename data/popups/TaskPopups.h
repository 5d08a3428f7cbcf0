/*
 * Names five popups that open without a parameter: quests, two for ranking events, pets and the
 * daily sign.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> QuestPopup{"QuestPopup"};
inline constexpr ScreenName<> RankActClockPopup{"RankActClockPopup"};
inline constexpr ScreenName<> RankActPopup{"RankActPopup"};
inline constexpr ScreenName<> PetsPopup{"PetsPopup"};
inline constexpr ScreenName<> DailySignPopup{"DailySignPopup"};

}  // namespace VX::PopupConst
