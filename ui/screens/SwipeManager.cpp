/*
 * Keeps a table of named locks and holds back button presses while it has entries. A press made
 * under lock speeds up the game, makes the button pulse and starts a routine that acts once the
 * lock has stayed away for a few frames. There is one waiting press at a time, and Forget undoes
 * all that it set up.
 */
#include "ui/screens/SwipeManager.h"

#include <cmath>

#include "data/CfgData.h"
#include "engine/touch/Touch.h"
#include "ui/boxes/ToastManager.h"

namespace VX {

static constexpr float kHurry = 3;  // of the game's time while a press waits

bool SwipeManager::IsActive() {
    const auto* manager = Instance();
    return !manager || manager->mLockTable.empty();
}

void SwipeManager::Press(engine::Node& button, engine::Callback<> act) {
    auto* manager = Instance();
    if (manager) manager->Forget();
    // Without a manager IsActive is true, so past this line the manager exists.
    if (IsActive()) return act();
    button.poses.push_back(&manager->mBeckons);
    CfgData::SetTimeScale(kHurry);
    manager->mPressed = &button;
    manager->mAwaits = manager->StartRoutine(manager->Await(std::move(act)));
}

engine::Routine SwipeManager::Await(engine::Callback<> act) {
    constexpr int kFirstForOthers = 6;  // frames, in which a guide or an offer may open
    const double pressed = engine::Time::real;
    // Counts free frames in a row: after four free ones, a new lock sets it back to 0 and six more
    // are needed.
    for (int free = 0; free < kFirstForOthers; free = IsActive() ? free + 1 : 0) {
        const double beat = std::sin((engine::Time::real - pressed) * 10);
        // The scale swings between 0.9 and 1, about every 0.63 s of real time, so the faster game
        // doesn't quicken it.
        mBeckons.scale = engine::Vector2{1, 1} * float(0.95 + 0.05 * beat);
        co_await engine::Frames(1);
        // The press lapses without acting when its button is gone or covered.
        if (!mPressed || !engine::Touch::Obstacle(*mPressed).empty()) co_return Forget();
    }
    // Must come before act, which may itself call Press: forgetting afterwards would drop that new
    // press.
    Forget();
    act();
}

void SwipeManager::Forget() {
    mAwaits.Stop();
    if (mPressed) std::erase(mPressed->poses, &mBeckons);
    mPressed = nullptr;
    if (engine::Time::scale == kHurry) CfgData::SetTimeScale(1);  // else auto-spin has begun
}

void SwipeManager::SetSwipeDisable(const std::string& key) {
    // A key already in the table keeps its count: emplace doesn't overwrite.
    if (auto* manager = Instance()) manager->mLockTable.emplace(key, 1);
}

void SwipeManager::SetSwipeEnable(const std::string& key) {
    if (auto* manager = Instance()) manager->mLockTable.erase(key);
}

void SwipeManager::ClearAll() {
    auto* manager = Instance();
    if (!manager) return;
    manager->Forget();
    manager->mLockTable.clear();
}

void SwipeManager::DisableSwipeMultiple(const std::string& key) {
    if (auto* manager = Instance()) ++manager->mLockTable[key];
}

void SwipeManager::EnableSwipeMultiple(const std::string& key) {
    auto* manager = Instance();
    if (!manager) return;
    const auto lock = manager->mLockTable.find(key);
    // Giving back a key that isn't held changes nothing. Taken twice, a key goes from 2 to 1 and
    // stays in the table until the second return.
    if (lock != manager->mLockTable.end() && --lock->second < 1) manager->mLockTable.erase(lock);
}

void SwipeManager::ShowSwipeStatus() {
    std::string status = "Swipe status --> ";
    if (IsActive()) {
        status += "Swipe is unlocked! You should be able to swipe";
    } else {
        status += "Swipe is locked by: ";
        for (const auto& [key, count] : Instance()->mLockTable) status += "\n" + key;
    }
    ToastManager::ShowToast(status);
}

}  // namespace VX
