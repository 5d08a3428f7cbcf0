#pragma once
#include "data/ControllerManager.h"
#include "ui/screens/SwipeManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

inline void StopAutoSpin(const char* source) {
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->DeactivateAutoSpin(source);
}

// For a button that leads away from the slot machine: auto-spin stops, and the button acts as soon as nothing holds the
// swipe lock.
//     LeaveBy(*m_BtnLottery.exButton, "Lottery_button", &NetProxy::ReqOpenLottery);
template <class Act>
void LeaveBy(ExButton& button, const char* source, Act act) {
    button.onClick += {button, [&button, source, act] {
                           StopAutoSpin(source);
                           SwipeManager::Press(button.node, {button, act});
                       }};
}

}  // namespace VX
