#pragma once
#include "core/ScreenName.h"
#include "engine/scene/Node.h"

namespace VX {

// Which step of the new-player guide to show.
struct GuideParam {
    int guideType = 0;
    engine::Ref<engine::Node> target;  // what it is about
};

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<GuideParam> NewPlayerGuidePopup{"NewPlayerGuidePopup"};
inline constexpr ScreenName<> ExtendMenuPopup{"ExtendMenuPopup"};

}  // namespace VX::PopupConst
