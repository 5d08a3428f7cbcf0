#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

struct AudioClip;

// Plays a sound, which takes its time: real time, however fast the game runs. A speaker lets it be heard.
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
    void Stop() { mPlay = 0; }
    bool Playing() const;

    static const std::vector<Ref<AudioSource>>& Started();  // among them all that play
    long CurrentPlay() const { return mPlay; }              // no two plays have the same number

    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void CopyFrom(const Component& original) override;
    struct Slot {
        AudioSource* audioSource;
    };

private:
    std::shared_ptr<const AudioClip> mClip;
    long mPlay = 0;  // 0: none
    double mStart = 0;
};

}  // namespace engine
