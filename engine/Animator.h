#pragma once
#include <map>

#include "engine/Node.h"

namespace engine {

struct AnimationClip;

// What plays clips. They show nothing here, but take the seconds of game time that the layout gives them:
// "@clips": {"end_01": 0.5}.
class ClipPlayer : public Component {
public:
    float Length(const std::string& clip) const;  // 0: there is none
    void CopyFrom(const Component& original) override;

protected:
    explicit ClipPlayer(Node& node);
    void Begin(std::string clip, double played = 0);
    double Played() const { return Time::now - mStart; }

    std::map<std::string, float> mClips;
    std::string mClip;

private:
    double mStart = Time::now;
};

// Is always in one state, which plays the clip of its name if there is one. When it is hidden it goes back to
// the layout's "@state".
class Animator : public ClipPlayer {
public:
    explicit Animator(Node& node) : ClipPlayer(node) { mClip = OwnState(); }

    void Play(const std::string& state, double from = 0);  // from a part of its length
    const std::string& State() const { return mClip; }
    double NormalizedTime() const;  // 1: played once, and on from there

    void OnEnable() override;
    void OnDisable() override { mClip = OwnState(); }
    struct Slot {
        Animator* animator;
    };

private:
    std::string OwnState() const { return node.Setting<std::string>("state"); }
};

// Plays one clip at a time: the layout's "@clip", else the first, unless told otherwise.
class Animation : public ClipPlayer {
public:
    explicit Animation(Node& node) : ClipPlayer(node) {}
    bool playAutomatically = node.Setting("playAutomatically", true);  // whenever it is enabled
    bool loop = node.Setting("loop", false);

    std::string OwnClip() const;
    bool Play() { return Play(OwnClip()); }  // from its start; false: there is no such clip
    bool Play(const std::string& clip);
    void Stop() { mClip.clear(); }
    bool Playing() const;
    void AddClip(const AnimationClip& clip, const std::string& name);

    void OnEnable() override;
    void OnDisable() override { Stop(); }
    struct Slot {
        Animation* animation;
    };
};

}  // namespace engine
