/*
 * Walks an activity step by step: a step is drawn, and once it is full its reward is claimed and
 * shown, then new activity data is fetched before the next round. mAwards carries the awards from
 * the server's push to the reply of the claim, so the popup appears only if the push has come by
 * then. mGoesOn carries the outcome back to the loop.
 */
#include "game/shop/activities/ActivityBar.h"

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/ActivityEvents.h"
#include "data/popups/CommonPopups.h"
#include "engine/scene/Pending.h"
#include "ui/screens/UIManager.h"

namespace VX {

void ActivityBar::Start() {
    EventManager::Listen(EventIds::ActivityRewardPush, engine::Call<&ActivityBar::OnReward>(*this));
}

Record<pb::Activity> ActivityBar::Activity() const { return Global::playerData->GetFullActivityData(mType); }

Record<pb::ActivityItem> ActivityBar::CurrentStep() const {
    const auto activity = Activity();
    return activity ? Global::playerData->GetCurActItemByMainActId(activity->id()) : nullptr;
}

engine::Routine ActivityBar::DoActivityProgress(bool isAnim) {
    // Only the first step follows the caller's isAnim; those after a claim are animated.
    for (mGoesOn = true; mGoesOn; isAnim = true) {
        const auto step = CurrentStep();
        if (!step) break;
        co_await ShowStep(step, isAnim);
        if (step->state() != pb::AWARD_COMPLETE) break;
        co_await Claim(step->id());
    }
}

engine::Routine ActivityBar::Claim(int stepId) {
    // Emptied first, so that awards of an earlier claim can't be shown for this one.
    mAwards = {};
    engine::Pending<Outcome> claimed, updated;
    // The reward shows at once: a new list of activities can end this bar in the same frame.
    NetProxy::ReqActivityReward(stepId, {*this, [this, claimed](Outcome outcome) mutable {
                                             // A fine outcome without awards skips the popup but
                                             // still lets the loop go on.
                                             if (outcome != Outcome::Fine || mAwards.Empty())
                                                 return claimed.Succeed(outcome);
                                             UIManager::ShowPopup(PopupConst::CommonRewardPopup, mAwards,
                                                                  {*this, [=]() mutable { claimed.Succeed(outcome); }});
                                         }});
    co_await claimed.Wait();
    mGoesOn = claimed.Result() == Outcome::Fine;
    if (!mGoesOn) co_return;
    NetProxy::ReqActivityInfo(mScene, {*this, [updated](Outcome outcome) mutable { updated.Succeed(outcome); }});
    co_await updated.Wait();
    mGoesOn = updated.Result() == Outcome::Fine;
}

void ActivityBar::OnReward(const Record<pb::STC_ACTIVITY_DRAW_AWARD_MSG>& reply) {
    const auto activity = Activity();
    // The event is shared, so pushes for another activity are dropped here.
    if (!activity || reply->activityid() != activity->id()) return;
    mAwards = LIST(reply, awards);
    OnClaimed(reply->activityitem());
}

}  // namespace VX
