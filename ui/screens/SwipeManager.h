#pragma once
#include <map>
#include <string>

#include "core/MonoSingleton.h"
#include "engine/motion/Clip.h"

namespace VX {

// Who holds the swipe lock.
struct SwipeConst {
    static constexpr const char *StartSpin = "StartSpin", *AccumulationActAnim = "AccumulationActAnim",
                                *RankActAni = "RankActAni", *Ftue = "Ftue", *Build = "Build";
};

// Whether the player may act on the main screens now. A spin and what follows it hold the lock, each by a key of
// its own; buttons that leave the slot page, change the bet or start a spin act when it ends:
//     SwipeManager::Press(*m_BetButton.node, Call<&MysteryMachineWindow::ChangeBet>(*this));
class SwipeManager : public MonoSingleton<SwipeManager> {
public:
    using MonoSingleton::MonoSingleton;

    static bool IsActive();  // nothing holds the lock

    // Acts now, or once the lock has ended: until then the button beckons, and what holds the lock runs faster. The
    // last press counts, and none when something covers its button meanwhile.
    static void Press(engine::Node& button, engine::Callback<> act);

    static void SetSwipeDisable(const std::string& key);
    static void SetSwipeEnable(const std::string& key);  // however often it was taken
    static void ClearAll();

    // These count: what was taken twice is given back twice.
    static void DisableSwipeMultiple(const std::string& key);
    static void EnableSwipeMultiple(const std::string& key);

    static void ShowSwipeStatus();  // as a toast: who holds the lock

private:
    engine::Routine Await(engine::Callback<> act);
    void Forget();

    engine::Ref<engine::Node> mPressed;
    engine::Pose mBeckons;
    engine::RoutineHandle mAwaits;
    std::map<std::string, int> mLockTable;  // how often each key was taken
};

}  // namespace VX
