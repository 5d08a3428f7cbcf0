#pragma once
#include "data/ISlotMachineController.h"

namespace VX {

struct ControllerManager {
    static inline engine::Ref<ISlotMachineController> SlotMachineController;  // the page made last, while it lives
};

}  // namespace VX
