/*
 * Keeps a table of keys that hold the swipe lock; swiping is allowed while the table is empty.
 * Without a manager the calls that change it do nothing and swiping counts as allowed.
 */
#include "ui/SwipeManager.h"

#include "ui/ToastManager.h"

namespace VX {

bool SwipeManager::IsActive() {
    const auto* manager = Instance();
    return !manager || manager->mLockTable.empty();
}

void SwipeManager::SetSwipeDisable(const std::string& key) {
    // A key already there keeps its count, unlike in DisableSwipeMultiple.
    if (auto* manager = Instance()) manager->mLockTable.emplace(key, 1);
}

void SwipeManager::SetSwipeEnable(const std::string& key) {
    if (auto* manager = Instance()) manager->mLockTable.erase(key);
}

void SwipeManager::ClearAll() {
    if (auto* manager = Instance()) manager->mLockTable.clear();
}

void SwipeManager::DisableSwipeMultiple(const std::string& key) {
    if (auto* manager = Instance()) ++manager->mLockTable[key];
}

void SwipeManager::EnableSwipeMultiple(const std::string& key) {
    auto* manager = Instance();
    if (!manager) return;
    const auto lock = manager->mLockTable.find(key);
    // A count of 2 drops to 1 and stays; 1 drops to 0 and the key goes, since IsActive asks only
    // whether entries exist.
    if (lock != manager->mLockTable.end() && --lock->second < 1) manager->mLockTable.erase(lock);
}

void SwipeManager::ShowSwipeStatus() {
    std::string status = "Swipe status --> ";
    if (IsActive()) {
        status += "Swipe is unlocked! You should be able to swipe";
    } else {
        status += "Swipe is locked by: ";
        // IsActive was false, which takes a manager, so Instance() is not null here.
        for (const auto& [key, count] : Instance()->mLockTable) status += "\n" + key;
    }
    ToastManager::ShowToast(status);
}

}  // namespace VX
