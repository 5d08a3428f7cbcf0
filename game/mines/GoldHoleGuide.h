#pragma once
#include "data/Global.h"
#include "data/GuideConst.h"

namespace VX {

// The new-player guide leads through the mines in two parts: to the first upgrade, then to the first exchange.
inline bool IsGuideToMineUpgrade() {
    return Global::playerData->IsGuideBetween(GuideConst::Home0, GuideConst::OneGoldHole2);
}
inline bool IsGuideToExchange() {
    return Global::playerData->IsGuideBetween(GuideConst::OneGoldHole2, GuideConst::OneGoldHoleExc8);
}

}  // namespace VX
