#pragma once
#include <map>
#include <string>

#include "core/MonoSingleton.h"

namespace VX {

// Who holds the swipe lock.
struct SwipeConst {
    static constexpr const char *StartSpin = "StartSpin", *AccumulationActAnim = "AccumulationActAnim",
                                *RankActAni = "RankActAni", *Ftue = "Ftue", *Build = "Build";
};

// Whether the player may act on the main screens now. A spin and what follows it hold the lock, each by a key of
// its own; buttons ask it before they leave the slot page, change the bet or start a spin:
//     if (!SwipeManager::IsActive()) return;
class SwipeManager : public MonoSingleton<SwipeManager> {
public:
    using MonoSingleton::MonoSingleton;

    static bool IsActive();  // nothing holds the lock
    static void SetSwipeDisable(const std::string& key);
    static void SetSwipeEnable(const std::string& key);  // however often it was taken
    static void ClearAll();

    // These count: what was taken twice is given back twice.
    static void DisableSwipeMultiple(const std::string& key);
    static void EnableSwipeMultiple(const std::string& key);

    static void ShowSwipeStatus();  // as a toast: who holds the lock

private:
    std::map<std::string, int> mLockTable;  // how often each key was taken
};

}  // namespace VX
