#pragma once
#include <functional>

#include "core/MonoSingleton.h"

namespace VX {

// Drives the player's model once a frame, from the first login on.
class GlobalUpdater : public MonoSingleton<GlobalUpdater> {
public:
    using MonoSingleton::MonoSingleton;

    static inline std::function<void()> updatePlayerData;  // set by the model's folder

    void Update() override {
        if (updatePlayerData) updatePlayerData();
    }
    int UpdateOrder() const override { return -2; }
};

}  // namespace VX
