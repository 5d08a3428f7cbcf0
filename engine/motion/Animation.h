#pragma once
#include "engine/motion/ClipPlayer.h"

namespace engine {

struct AnimationClip;

// Plays one clip at a time: the layout's "@clip", else the first, unless told otherwise. One that "@loop" repeats keeps
// time with all others of that kind: whatever beckons does so in one moment, and then the screen rests.
class Animation : public ClipPlayer {
public:
    using ClipPlayer::ClipPlayer;
    bool playAutomatically = node.Setting("playAutomatically", true);  // whenever it is enabled
    bool loop = node.Setting("loop", false);

    std::string OwnClip() const;
    bool Play() { return Play(OwnClip()); }  // from its start; false: there is no such clip
    bool Play(const std::string& clip);
    void Stop() { Begin({}); }
    bool Playing() const;
    void AddClip(const AnimationClip& clip, const std::string& name);

    void OnEnable() override;
    void OnDisable() override { Stop(); }
    struct Slot {
        Animation* animation;
    };

protected:
    bool Loops() const override { return loop || ClipPlayer::Loops(); }
};

}  // namespace engine
