#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

inline constexpr ScreenName<> ChallengeTowerPopup{"ChallengeTowerPopup"};
inline constexpr ScreenName<TowerFight> ChallengeTowerAttackPopup{"ChallengeTowerAttackPopup"};
inline constexpr ScreenName<Record<pb::STC_PATA_CHALLENGE_MSG>> ChallengeTowerAttackResultPopup{
    "ChallengeTowerAttackResultPopup"};

}  // namespace VX::PopupConst
