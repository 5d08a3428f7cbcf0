#pragma once
#include "data/Global.h"
#include "data/GuideConst.h"

namespace VX {

// The new-player guide leads to the village and raises its first buildings.
inline bool IsGuideToBuild() { return Global::playerData->IsGuideBetween(GuideConst::Slot2, GuideConst::Home1); }

}  // namespace VX
