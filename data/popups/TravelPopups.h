#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> CollegeSmeltPopup{"CollegeSmeltPopup"};
inline constexpr ScreenName<> TechAdventurePopup{"TechAdventurePopup"};
inline constexpr ScreenName<> TechAdventureAreaPopup{"TechAdventureAreaPopup"};
inline constexpr ScreenName<Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>> TechAdventureRewardPopup{
    "TechAdventureRewardPopup"};
inline constexpr ScreenName<List<pb::Item>> TechAdventureAdsRewardPopup{"TechAdventureAdsRewardPopup"};
inline constexpr ScreenName<ZoneProgressParam> TechAdventureAreaProgressPopup{"TechAdventureAreaProgressPopup"};
inline constexpr ScreenName<SpecialItem> TechAdventureShowSpecialItemPopup{"TechAdventureShowSpecialItemPopup"};
inline constexpr ScreenName<int> TechAdventureEventsPopup{"TechAdventureEventsPopup"};  // the area
inline constexpr ScreenName<Record<pb::TechnologyEvent>> TechAdventureEventRewardPopup{"TechAdventureEventRewardPopup"};
inline constexpr ScreenName<Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>> TechAdventureOneRewardPopup{
    "TechAdventureOneRewardPopup"};
inline constexpr ScreenName<UnlockedPlace> TechAdventureUnlockAreaPopup{"TechAdventureUnlockAreaPopup"};
inline constexpr ScreenName<> TechPopup{"TechPopup"};
inline constexpr ScreenName<Record<pb::Technology>> TechLvUpPopup{"TechLvUpPopup"};
inline constexpr ScreenName<> TechPiecePopup{"TechPiecePopup"};
inline constexpr ScreenName<> TechRewardPopup{"TechRewardPopup"};

}  // namespace VX::PopupConst
