#pragma once
#include "data/ISlotMachineController.h"

namespace VX {

struct ControllerManager {
    static inline engine::Ref<ISlotMachineController> SlotMachineController;  // the page made last, while it lives
};

// Ends the spin that won what is over now, or can't be played.
inline void SpinComplete() {
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->SpinComplete();
}

}  // namespace VX
