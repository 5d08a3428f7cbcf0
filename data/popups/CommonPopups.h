#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

// The popups that any screen may open, each with the type of the parameter that it takes. Others stand with
// those of their area, so that a new one compiles little again.
namespace VX::PopupConst {

inline constexpr ScreenName<> SplashPopup{"SplashPopup"};
inline constexpr ScreenName<SureParam> MessageBoxPopup{"MessageBoxPopup"};
inline constexpr ScreenName<SureParam> CommonSurePopup{"CommonSurePopup"};
inline constexpr ScreenName<> ConnectionErrorPopup{"ConnectionErrorPopup"};
inline constexpr ScreenName<> ServerMaintainPopup{"ServerMaintainPopup"};
inline constexpr ScreenName<> PropertyHelpPopup{"PropertyHelpPopup"};
inline constexpr ScreenName<ToolTip> ToolTipPopup{"ToolTipPopup"};
inline constexpr ScreenName<List<pb::Item>> CommonRewardPopup{"CommonRewardPopup"};
inline constexpr ScreenName<int> RewardEffectPopup{"RewardEffectPopup"};
inline constexpr ScreenName<MessageTipBoxParameter> MessageTipBoxPopup{"MessageTipBoxPopup"};

}  // namespace VX::PopupConst
