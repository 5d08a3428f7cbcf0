/*
 * Names the popups around attacking and stealing, each with the type of the parameter it takes.
 * Attack results have two popups with the same parameter type, and AttackResultOf picks between
 * them from the server's message.
 */
#pragma once
#include <memory>

#include "core/ScreenName.h"
#include "engine/assets/Asset.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// Why a village is entered.
enum class EnterCivilizationType { Self, Attack, Revenge, Steal, Watch };

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<EnterCivilizationType> AttackPopup{"AttackPopup"};
inline constexpr ScreenName<Record<pb::STC_ATTACK_MSG>> AttackResultPopup{"AttackResultPopup"};
inline constexpr ScreenName<Record<pb::STC_ATTACK_MSG>> AttackDefenseResultPopup{"AttackDefenseResultPopup"};
inline constexpr ScreenName<EnterCivilizationType> AttackListPopup{"AttackListPopup"};
inline constexpr ScreenName<std::shared_ptr<const engine::Texture>> StealPopup{"StealPopup"};
inline constexpr ScreenName<> RandomEventPopup{"RandomEventPopup"};
inline constexpr ScreenName<int> AttackElfAnimationPopup{"AttackElfAnimationPopup"};  // the pet

}  // namespace VX::PopupConst

namespace VX {

// Returns just the name, so the caller still passes the message as the parameter. A
// defensepetstate of 2 gives AttackDefenseResultPopup; other values, such as 0 or 1, give
// AttackResultPopup.
inline ScreenName<Record<pb::STC_ATTACK_MSG>> AttackResultOf(const pb::STC_ATTACK_MSG& attack) {
    constexpr int kBlocked = 2;  // by the rival's pet
    return attack.defensepetstate() == kBlocked ? PopupConst::AttackDefenseResultPopup : PopupConst::AttackResultPopup;
}

}  // namespace VX
