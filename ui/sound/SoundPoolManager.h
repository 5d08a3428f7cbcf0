#pragma once
#include <memory>
#include <vector>

#include "ui/sound/SoundPoolItem.h"

namespace VX {

// Plays sound effects, each on a player of its own. It grows with the most that ever play at once.
class SoundPoolManager : public engine::Component {
public:
    using Component::Component;
    static inline engine::Ref<SoundPoolManager> Instance;

    void Awake() override;
    SoundPoolItem& PlaySound(std::shared_ptr<const engine::AudioClip> clip, bool loop);
    void StopAll();

private:
    std::vector<SoundPoolItem*> mSoundItems;
};

}  // namespace VX
