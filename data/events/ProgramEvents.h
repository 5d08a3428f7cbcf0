#pragma once
#include "core/EventId.h"

// What the phone, the account and the line to the server tell.
namespace VX::EventIds {

inline constexpr EventId<bool> Event_SDK_LoginResult{301};  // success
inline constexpr EventId<> Event_SDK_LogoutResult{302};
inline constexpr EventId<> LoginTimeOut{303};
inline constexpr EventId<bool> SDK_Share_Result{311};  // success
inline constexpr EventId<> Event_Binding{501};
inline constexpr EventId<> NetIsReconnect{100};
inline constexpr EventId<> Event_Net_Retry{601};
inline constexpr EventId<> NetEvent_NoAnswer{9004};  // to some request, in time

}  // namespace VX::EventIds
