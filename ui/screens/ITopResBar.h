#pragma once
#include "engine/base/Math.h"
#include "engine/base/Object.h"

namespace VX {

// The bar with the player's coins and diamonds, to which rewards fly. There is one while the main window is open.
class ITopResBar {
public:
    static inline engine::Ref<ITopResBar> Instance;

    virtual engine::Vector3 GetCoinIconPosition() const = 0;  // in the world
    virtual engine::Vector3 GetDiamondIconPosition() const = 0;
    virtual engine::Vector3 GetPlayerIconPosition() const = 0;
    virtual void PlayCoinCollect() = 0;

protected:
    ~ITopResBar() = default;
};

}  // namespace VX
