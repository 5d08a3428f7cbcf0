/*
 * Names the popups for buildings, chapters and gold production. Two take a plain int, whose
 * meaning the type can't check.
 */
#pragma once
#include "core/ScreenName.h"

namespace VX::PopupConst {

inline constexpr ScreenName<int> BuildingShopPopup{"BuildingShopPopup"};
inline constexpr ScreenName<> AlertNextTimesPopup{"AlertNextTimesPopup"};
inline constexpr ScreenName<> ChapterChoicePopup{"ChapterChoicePopup"};
inline constexpr ScreenName<int> SectionStoryPopup{"SectionStoryPopup"};  // the chapter
inline constexpr ScreenName<> GoldProductPopup{"GoldProductPopup"};

}  // namespace VX::PopupConst
