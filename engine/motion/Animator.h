#pragma once
#include "engine/motion/ClipPlayer.h"

namespace engine {

// Is always in one state, which plays the clip of its name if there is one. When it is hidden it goes back to
// the layout's "@state".
class Animator : public ClipPlayer {
public:
    explicit Animator(Node& node) : ClipPlayer(node) { mClip = OwnState(); }

    void Play(const std::string& state, double from = 0);  // from a part of its length
    const std::string& State() const { return mClip; }
    double NormalizedTime() const;  // 1: played once, and on from there

    void OnEnable() override;
    void OnDisable() override;
    struct Slot {
        Animator* animator;
    };

private:
    std::string OwnState() const { return node.Setting<std::string>("state"); }
};

}  // namespace engine
