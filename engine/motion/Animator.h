#pragma once
#include <map>
#include <memory>

#include "engine/motion/Clip.h"
#include "engine/scene/Node.h"

namespace engine {

struct AnimationClip;

// What plays clips, in game time. "@clips" of its node names each with its keyframes, or with the name of one that
// many screens share. A clip that has ended stays as it is at its end, until another begins or the player is hidden.
class ClipPlayer : public Component {
public:
    explicit ClipPlayer(Node& node);

    float Length(const std::string& clip) const;  // 0: there is none
    void CopyFrom(const Component& original) override;
    void OnEnable() override { Show(); }
    void OnDisable() override { Leave(); }
    void Update() override;

protected:
    void Begin(std::string clip, double played = 0);
    double Played() const { return Time::now - mStart; }
    virtual bool Loops() const { return mPlaying && mPlaying->loop; }

    std::map<std::string, std::shared_ptr<const Clip>> mClips;
    std::string mClip;

private:
    struct Moved {
        Ref<Node> node;
        const Clip::Part* part;
        Pose pose;
        std::optional<bool> wasActive;  // before the clip changed that
    };
    void Show();
    void Take();
    void Leave();  // all is seen as if nothing had played

    std::shared_ptr<const Clip> mPlaying;
    std::vector<Moved> mMoved;
    double mStart = Time::now;
    bool mRests = false;  // at its end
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
    void OnDisable() override;
    struct Slot {
        Animator* animator;
    };

private:
    std::string OwnState() const { return node.Setting<std::string>("state"); }
};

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
