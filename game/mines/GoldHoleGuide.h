#pragma once
#include "data/Global.h"
#include "data/GuideConst.h"
#include "data/Mines.h"

namespace VX {

// The new-player guide leads through the mines in two parts: to the first upgrade, once the player can pay it, then
// to the first exchange.
inline bool IsGuideToMineUpgrade() {
    return Global::playerData->IsGuideBetween(GuideConst::Home0, GuideConst::OneGoldHole2) &&
           Global::playerData->Coin >= OwnMine(GoldHoleType::Gold).costcoin();
}
inline bool IsGuideToExchange() {
    return Global::playerData->IsGuideBetween(GuideConst::OneGoldHole2, GuideConst::OneGoldHoleExc8);
}

}  // namespace VX
