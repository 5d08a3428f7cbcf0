#pragma once
#include <vector>

#include "core/MonoSingleton.h"
#include "game/main/ActivityIconItem.h"

namespace VX {

struct ActivityType {
    enum { AccumulationAct = 1, ScoreRankAct, ThemeCardDiscountAct, ShopDiscounts };
};

// The activities on the slot page. After a spin that won points for some, it shows them one after the other,
// and only then auto-spin goes on. It belongs to one login.
class ActivityManager : public MonoSingleton<ActivityManager> {
public:
    using MonoSingleton::MonoSingleton;
    void Ask4ActivityData();
    void DoActivityProgress(bool isAnim);

    void Awake() override;

private:
    void GetActData();
    void InitActivity();
    void SwitchAccumulationBar();
    engine::Routine Progress();
    engine::Routine AccumulationProgress();
    engine::Routine ScoreRankProgress();
    engine::Routine AwaitData(int type);  // of an activity that isn't known yet

    std::shared_ptr<const engine::ObjectTemplate> mActivityIconItem, mAccumulationActItem;
    int mTemplates = 0;  // that have arrived or can't
    std::vector<engine::Ref<ActivityIconItem>> mIcons;
    engine::Ref<engine::Node> mAccumulationBar;
    int mAnswers = 0;  // of the server, with activities
};

}  // namespace VX
