#pragma once
#include "core/EventId.h"

// What many screens show of the player.
namespace VX {

// What a sync may change for good, as it was before.
struct PlayerBefore {
    int chapter = 0, travelArea = 0, guild = 0;
    bool hadDailyGift = false;  // which waited
};

}  // namespace VX

namespace VX::EventIds {

inline constexpr EventId<PlayerBefore> PlayerRefreshed{1202};  // screens draw themselves anew, without a feast
inline constexpr EventId<> ForceUpdateInfo{1201};
inline constexpr EventId<> Event_Update_PalyerInfo{1000};
inline constexpr EventId<> Player_LevelUp{2101};
inline constexpr EventId<> Event_Name_Change_Update{8010};
inline constexpr EventId<> ChangeName{20002};
inline constexpr EventId<> ChoiceHeadIcon{160004};
inline constexpr EventId<> RefreshHeadIcon{160005};
inline constexpr EventId<> Event_Language_Change{8001};
inline constexpr EventId<> RefreshFunctionOpen{151000};
inline constexpr EventId<> UpdateVIP{210001};
inline constexpr EventId<> UpdateVIPCrown{210002};
inline constexpr EventId<> Event_ShareData_Update{9101};

}  // namespace VX::EventIds
