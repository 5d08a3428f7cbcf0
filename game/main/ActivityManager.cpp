/*
 * Keeps the icons and the collecting bar in step with the player's activity list, and plays what a
 * spin has won. Ask4ActivityData loads both templates and then requests the data; the event
 * ActivityDataInit rebuilds the icons through InitActivity, which ends by setting up the bar.
 * ShowProgress starts a single routine that shows the collecting bar first, then the score-rank
 * icon, and then has the slot machine check for auto-spin. The routine and the rebuild meet in
 * mIsBarNew, by which a bar that arrives during a run still gets its turn.
 */
#include "game/main/ActivityManager.h"

#include <algorithm>
#include <utility>

#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "data/events/ActivityEvents.h"
#include "data/events/ProgramEvents.h"
#include "data/tables/ActivityTables.h"
#include "net/NetProxy.h"
#include "ui/screens/SwipeManager.h"

namespace VX {

using engine::Call, engine::Routine, engine::Seconds;

namespace {

// Held while something is shown, whatever ends it.
class Lock {
public:
    explicit Lock(const char* key) : mKey(key) { SwipeManager::SetSwipeDisable(key); }
    ~Lock() { SwipeManager::SetSwipeEnable(mKey); }
    Lock(const Lock&) = delete;

private:
    // Just the pointer is kept, so the key must outlive the lock.
    const char* const mKey;
};

Record<pb::Activity> Find(int type) { return Global::playerData->GetFullActivityData(type); }
int PointsWon(int type) { return Global::playerData->GetActivityChangeValue(type); }

}  // namespace

void ActivityManager::Awake() {
    EventManager::Listen(EventIds::ActivityDataInit, Call<&ActivityManager::InitActivity>(*this));
    EventManager::Listen(EventIds::ActivityTimerUpdate, Call<&ActivityManager::OnEnd>(*this));
    EventManager::Listen(EventIds::Event_SDK_LogoutResult, Call<&ActivityManager::End>(*this));
}

void ActivityManager::Ask4ActivityData() {
    // Set before the loading starts, since AwaitData tests it right after this call and would
    // otherwise go on without the data.
    mAsks = true;
    // Shared by both callbacks, which may run after this method has returned. It falls from 2 to 1
    // to 0 whichever asset comes first, so the request goes out once, with both templates in
    // place.
    const auto awaited = std::make_shared<int>(2);
    const auto load = [this, awaited](const char* name, auto place) {
        ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
            name, {*this, [=, this](std::shared_ptr<const engine::ObjectTemplate> asset) {
                       this->*place = asset;
                       if (--*awaited == 0) GetActData();
                   }});
    };
    load("ActivityIconItem", &ActivityManager::mActivityIconItem);
    load("AccumulationActItem", &ActivityManager::mAccumulationActItem);
}

void ActivityManager::GetActData() {
    // The outcome is not looked at: a reply that reports failure clears mAsks too, or AwaitData
    // would go on waiting.
    NetProxy::ReqActivityInfo(ActivityClientScene::ReqInitAllActData, {*this, [this](Outcome) { mAsks = false; }});
}

// ---- What runs ----

void ActivityManager::InitActivity() {
    // The list is emptied here because its size gives the new icons their places further down.
    for (const auto& icon : std::exchange(mIcons, {}))
        if (icon) icon->node.Destroy();
    const auto slot = ControllerManager::SlotMachineController;
    if (!slot || !mActivityIconItem) return;
    engine::Node& column = *slot->GetActItemContainer();  // the buttons in it come last
    for (const auto& activity : Global::playerData->PlayerActivityList) {
        constexpr int kFirst = 2;
        if (CfgData::CfgActivity->Row(activity->id()).id() == 0) continue;  // only newer tables know it
        engine::Node& icon = engine::Node::Make(mActivityIconItem->layout, "ActivityIconItem", column);
        Tool::ResetLocalTrans(icon);
        icon.Get<ActivityIconItem>()->SetData(activity);
        // Icons keep the order of the list, except that kFirst goes to the top. With the ids 5, 2,
        // 7 the places asked for are 0, 0 and 2, which gives 2, 5, 7, all ahead of the buttons.
        icon.SetSiblingIndex(activity->id() == kFirst ? 0 : int(mIcons.size()));
        mIcons.push_back(icon.Get<ActivityIconItem>());
    }
    SwitchAccumulationBar();
}

void ActivityManager::SwitchAccumulationBar() {
    const auto activity = Find(ActivityType::AccumulationAct);
    // OnEnd sets mCollects to 0 beforehand, so that an activity that returns with the same id
    // still differs from before and counts as new.
    const int before = std::exchange(mCollects, activity ? activity->id() : 0);
    if (!activity) {
        if (mAccumulationBar) mAccumulationBar->Destroy();
        return;
    }
    if (mAccumulationBar) {
        mAccumulationBar->Get<IActivityBar>()->InitView();
        if (before == mCollects) return;
    } else {
        if (!mAccumulationActItem) return;
        // The controller needs no check here, as InitActivity, the one caller, returns early
        // without it.
        mAccumulationBar = &engine::Node::Make(mAccumulationActItem->layout, "AccumulationActItem",
                                               *ControllerManager::SlotMachineController->GetProgressContainer());
        Tool::ResetLocalTrans(*mAccumulationBar);
    }
    mIsBarNew = true;
    ShowProgress();  // claims what was reached before
}

// ---- What a spin has won ----

void ActivityManager::DoActivityProgress(bool /*isAnim*/) { ShowProgress(); }

void ActivityManager::ShowProgress() {
    // A call during a run starts nothing, so two runs never compete for the bar and the icons.
    if (!mProgress.Running()) mProgress = StartRoutine(Progress());
}

Routine ActivityManager::Progress() {
    co_await AccumulationProgress();
    co_await ScoreRankProgress();
    if (mIsBarNew) co_await AccumulationProgress();  // it came meanwhile
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->CheckAutoSpin();
}

// Points can be won for an activity that has begun since the last reply.
Routine ActivityManager::AwaitData() {
    Ask4ActivityData();
    co_await engine::Until([this] { return !mAsks; });
}

Routine ActivityManager::AccumulationProgress() {
    const Lock lock(SwipeConst::AccumulationActAnim);
    const int points = PointsWon(ActivityType::AccumulationAct);
    const bool isBegun = points > 0 && !Find(ActivityType::AccumulationAct);  // by these points
    if (isBegun) co_await AwaitData();
    // The flag is cleared in either case, as the exchange is evaluated first. A bar that is new
    // without points just catches up, with isAnim false; if these points began the activity, they
    // fly in although the bar is new.
    const bool isAnim = !std::exchange(mIsBarNew, false) || isBegun;
    if (isAnim) {
        const auto activity = Find(ActivityType::AccumulationAct);
        const auto slot = ControllerManager::SlotMachineController;
        if (points < 1 || !activity || !slot) co_return;
        // The call returns the length of the flight in seconds, so the bar moves once the points
        // have arrived.
        co_await Seconds(slot->PlayAnimationWithName("Fx_Reward_Movein_Left", {}, points, activity->id()));
    }
    if (mAccumulationBar) co_await mAccumulationBar->Get<IActivityBar>()->DoActivityProgress(isAnim);
}

Routine ActivityManager::ScoreRankProgress() {
    const Lock lock(SwipeConst::RankActAni);
    const int points = PointsWon(ActivityType::ScoreRankAct);
    if (points > 0 && !Find(ActivityType::ScoreRankAct)) co_await AwaitData();
    const auto activity = Find(ActivityType::ScoreRankAct);
    if (!activity) co_return;
    const auto step = Global::playerData->GetCurActItemByMainActId(activity->id());
    // Without new points there is still something to show if the current step is complete.
    if (points < 1 && !(step && step->state() == pb::AWARD_COMPLETE)) co_return;
    // Looked up this late because the icons may have been rebuilt during AwaitData.
    const auto icon = std::ranges::find_if(
        mIcons, [](const auto& icon) { return icon && icon->MainActType() == ActivityType::ScoreRankAct; });
    if (icon != mIcons.end()) co_await (*icon)->StartCheckScoreRankReward(points);
}

}  // namespace VX
