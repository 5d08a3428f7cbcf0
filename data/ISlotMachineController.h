#pragma once
#include <string>

#include "engine/scene/Node.h"

namespace VX {

// The page that runs a slot machine. The screens that a spin leads to call it back.
class ISlotMachineController {
public:
    virtual engine::Node* GetProgressContainer() = 0;
    virtual engine::Node* GetActItemContainer() = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    virtual void CheckAutoSpin() = 0;
    virtual void SpinComplete() = 0;
    virtual void DeactivateAutoSpin(const std::string& source) = 0;
    virtual float PlayAnimationWithName(const std::string& name, engine::Vector3 worldPos, int changeValue,
                                        int actId) = 0;  // returns its seconds
    virtual void PlayNextSpinSound() = 0;

protected:
    ~ISlotMachineController() = default;
};

}  // namespace VX
