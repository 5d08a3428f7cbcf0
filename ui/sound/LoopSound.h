#pragma once
#include "ui/sound/SoundPoolItem.h"

namespace VX {

// A sound that goes on until it is stopped or its node is hidden.
class LoopSound : public engine::Component {
public:
    using Component::Component;
    void Play(int id);
    void Stop();

    void OnDisable() override { Stop(); }
    struct Slot {
        LoopSound* loopSound;
    };

private:
    engine::Ref<SoundPoolItem> mPlaying;
    int mTurn = 0;
};

}  // namespace VX
