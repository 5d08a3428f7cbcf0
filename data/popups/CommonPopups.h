#pragma once
#include <string>

#include "core/ScreenName.h"
#include "engine/base/Callback.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A question with an OK button and perhaps a Cancel button. Empty texts stand for the usual ones.
struct MessageTipBoxParameter {
    enum BtnType { OK, OKAndCancel };
    enum class Click { OK, Cancel };
    BtnType SelBtnType = OK;
    std::string Title, Context, BtnOkName, BtnCancelName;
    engine::Callback<Click> OnClickCallback;
};

// A text with one action behind its OK button.
struct SureParam {
    engine::Callback<> action;
    std::string contentStr;
    bool isCallbackAndClose = false;  // OK closes the box too
};

// What flies to its counter, beside the items 1 to 3.
struct RewardEffectType {
    enum { Coin = 1'000'000, Leaf = 2'000'000 };
};

// What a tip is about.
struct ToolTip {
    enum Kind { None, Tech, Card, Item } kind = None;
    int id = 0;
};

}  // namespace VX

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
