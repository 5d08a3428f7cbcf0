#pragma once
#include "data/Global.h"
#include "data/GuideConst.h"
#include "game/main/GameAssistantUtils.h"

namespace VX {

// The new-player guide leads to the village and raises its first buildings, once the player can pay for them.
inline bool IsGuideToBuild() {
    return Global::playerData->IsGuideBetween(GuideConst::Slot2, GuideConst::Home1) &&
           GameAssistantUtils::IsCanAutoLvUp();
}

}  // namespace VX
