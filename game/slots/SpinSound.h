#pragma once
#include "ui/sound/SoundPoolItem.h"

namespace VX {

// The sound of the turning reels, which changes with each that stops and ends with the last.
class SpinSound : public engine::Component {
public:
    using Component::Component;
    void Begin();
    void Next();
    void Stop();
    void OnDestroy() override { Stop(); }
    struct Slot {
        SpinSound* spinSound;
    };

private:
    void Switch(int id);

    engine::Ref<SoundPoolItem> mPlaying;
    int mStopped = 0;  // reels
    long mTurn = 0;
};

}  // namespace VX
