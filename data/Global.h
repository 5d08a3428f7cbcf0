#pragma once
#include <memory>

#include "data/BetData.h"
#include "data/PlatformData.h"
#include "data/PlayerData.h"
#include "data/QuestData.h"

namespace VX {

// What belongs to the player who is logged in, made anew by every restart, and a few switches that stay.
struct Global {
    static std::unique_ptr<PlayerData> playerData;
    static std::unique_ptr<BetData> betData;
    static std::unique_ptr<PlatformData> platformData;
    static std::unique_ptr<QuestData> questData;

    static inline bool IsSdkInitFinish = false;
    static inline bool isPurchaseOpen = true, isGuestPurchaseOpen = true;
    static inline std::string ShaderId;  // who invited the player, as the analytics service tells
    static constexpr float AutoSpinHoldTime = 1;

    static void Reset();
};

}  // namespace VX
