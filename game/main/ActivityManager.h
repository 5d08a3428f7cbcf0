#pragma once
#include <vector>

#include "core/MonoSingleton.h"
#include "data/ActivityType.h"
#include "game/main/ActivityIconItem.h"

namespace VX {

// The activities on the slot page: an icon for each, and a bar for the one that collects points. After a spin
// that won points they are shown one after the other, and only then auto-spin goes on. Lives as long as the
// player is logged in.
class ActivityManager : public MonoSingleton<ActivityManager> {
public:
    using MonoSingleton::MonoSingleton;
    void Ask4ActivityData();
    void DoActivityProgress(bool isAnim);

    void Awake() override;

private:
    void End() { node.Destroy(); }
    void GetActData();
    void InitActivity();
    void OnEnd() { mCollects = 0, InitActivity(); }  // of one, which may begin anew
    void SwitchAccumulationBar();
    void ShowProgress();
    engine::Routine Progress();
    engine::Routine AccumulationProgress();
    engine::Routine ScoreRankProgress();
    engine::Routine AwaitData();

    std::shared_ptr<const engine::ObjectTemplate> mActivityIconItem, mAccumulationActItem;
    std::vector<engine::Ref<ActivityIconItem>> mIcons;
    engine::Ref<engine::Node> mAccumulationBar;
    int mCollects = 0;       // the id of the activity that the bar is for
    bool mIsBarNew = false;  // shows nothing of it yet
    bool mAsks = false;      // for the activities
    engine::RoutineHandle mProgress;
};

}  // namespace VX
