#pragma once
#include <memory>

#include "engine/Node.h"

namespace engine {

struct AudioClip;

// Plays a sound. Nothing is heard, but it takes its time, which is real time.
class AudioSource : public Component {
public:
    using Component::Component;
    bool playOnAwake = node.Setting("playOnAwake", true);  // whenever it is enabled
    bool loop = node.Setting("loop", false);
    bool mute = false;
    float volume = 1;

    const std::shared_ptr<const AudioClip>& Clip() const { return mClip; }
    void SetClip(std::shared_ptr<const AudioClip> clip);  // another one ends what plays
    void Play();                                          // from the start
    void Stop() { mStarted = false; }
    bool Playing() const;

    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void CopyFrom(const Component& original) override;
    struct Slot {
        AudioSource* audioSource;
    };

private:
    std::shared_ptr<const AudioClip> mClip;
    bool mStarted = false;
    double mStart = 0;
};

}  // namespace engine
