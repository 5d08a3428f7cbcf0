#pragma once
#include <map>
#include <memory>

#include "engine/motion/Clip.h"
#include "engine/scene/Node.h"

namespace engine {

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

}  // namespace engine
