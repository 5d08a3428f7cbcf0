#pragma once
#include "data/ControllerManager.h"
#include "ui/SwipeManager.h"

namespace VX {

inline void StopAutoSpin(const char* source) {
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->DeactivateAutoSpin(source);
}

// For the buttons that lead away from the slot machine: auto-spin stops, and unless something holds the
// swipe lock they act.
//     m_BtnQuest.exButton->onClick += Leaving(*this, "open_quest", &NetProxy::ReqGetQuestData);
template <class Act>
engine::Callback<> Leaving(const engine::Object& owner, const char* source, Act act) {
    return {owner, [source, act] {
                StopAutoSpin(source);
                if (SwipeManager::IsActive()) act();
            }};
}

}  // namespace VX
