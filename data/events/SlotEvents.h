#pragma once
#include <optional>

#include "core/EventId.h"

namespace VX::EventIds {

inline constexpr EventId<> NetEvent_Req_SlotMachine{9001};
inline constexpr EventId<bool> Event_Spin_Response{3001};  // the reply brought a result
inline constexpr EventId<> SlotComplete{20001};
inline constexpr EventId<std::optional<int>> Event_SpinResume_Notice{3010};  // spins added, if any were
inline constexpr EventId<> Event_PlaySpinCollectEffect{3101};
inline constexpr EventId<> Event_Update_KingPlayer{1101};
inline constexpr EventId<int> OverRandomChoice{40001};  // the item chosen
inline constexpr EventId<> HideSpinBtnFinger{100005};

}  // namespace VX::EventIds
