#pragma once
#include "game/main/ActivityManager.h"
#include "game/main/IActivityBar.h"
#include "net/NetProxy.h"

namespace VX {

// What the bars of both activities do: they fill, claim the step that is full, show what it gave, and go on with
// the next one.
class ActivityBar : public engine::Component, public IActivityBar {
public:
    engine::Routine DoActivityProgress(bool isAnim) override;

protected:
    ActivityBar(engine::Node& node, int type, ActivityClientScene scene)
        : Component(node), mType(type), mScene(scene) {}
    virtual engine::Routine ShowStep(Record<pb::ActivityItem> step, bool isAnim) = 0;
    virtual void OnClaimed(const pb::ActivityItem&) {}
    Record<pb::Activity> Activity() const;
    Record<pb::ActivityItem> CurrentStep() const;

    void Start() override;

private:
    engine::Routine Claim(int stepId);
    void OnReward(const Record<pb::STC_ACTIVITY_DRAW_AWARD_MSG>& reply);

    const int mType;
    const ActivityClientScene mScene;
    List<pb::Item> mAwards;  // of the last claim
    bool mGoesOn = false;
};

}  // namespace VX
