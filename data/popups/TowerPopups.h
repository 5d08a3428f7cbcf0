#pragma once
#include <memory>

#include "core/ScreenName.h"
#include "engine/assets/Asset.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The floor of the challenge tower to fight for, and what is behind it.
struct TowerFight {
    int layer = 0;
    std::shared_ptr<const engine::Texture> texture;
};

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<> ChallengeTowerPopup{"ChallengeTowerPopup"};
inline constexpr ScreenName<TowerFight> ChallengeTowerAttackPopup{"ChallengeTowerAttackPopup"};
inline constexpr ScreenName<Record<pb::STC_PATA_CHALLENGE_MSG>> ChallengeTowerAttackResultPopup{
    "ChallengeTowerAttackResultPopup"};

}  // namespace VX::PopupConst
