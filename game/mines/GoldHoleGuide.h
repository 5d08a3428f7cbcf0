#pragma once
#include "data/Global.h"
#include "data/GuideConst.h"
#include "data/Mines.h"

namespace VX {

// The new-player guide leads through the mines in two parts: to the first upgrade, then to the first exchange. Each
// waits until the player can pay for it.
inline bool IsGuideToMineUpgrade() {
    return Global::playerData->IsGuideBetween(GuideConst::Home0, GuideConst::OneGoldHole2) &&
           Global::playerData->Coin >= OwnMine(GoldHoleType::Gold).costcoin();
}
inline bool IsExchangeNew() {
    return Global::playerData->IsGuideBetween(GuideConst::OneGoldHole2, GuideConst::OneGoldHoleExc8);
}
inline bool IsGuideToExchange() { return IsExchangeNew() && Global::playerData->GetWaterChangeNum() > 0; }

}  // namespace VX
