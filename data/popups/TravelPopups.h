#pragma once
#include <variant>

#include "core/ScreenName.h"
#include "engine/scene/Node.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What the roulette of the tech adventure brought beside rewards.
using SpecialItem = std::variant<Record<pb::Technology>, Record<pb::TechnologyEvent>>;

// What the tech adventure has opened: an area, or a zone of the area where the player is.
struct UnlockedPlace {
    int areaId = 0, zoneId = 0;
};

// The zone whose progress to show, and its box on the map.
struct ZoneProgressParam {
    int zoneId = 0;
    engine::Ref<engine::Node> box;
};

}  // namespace VX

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
