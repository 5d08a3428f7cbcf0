#include "game/main/ActivityManager.h"

#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "net/NetProxy.h"
#include "ui/SwipeManager.h"

namespace VX {

using engine::Call, engine::Routine, engine::Seconds;

namespace {

constexpr int kTemplateCount = 2;

Record<pb::Activity> Find(int type) { return Global::playerData->GetFullActivityData(type); }

// Held while something is shown, whatever ends it.
class Lock {
public:
    explicit Lock(const char* key) : mKey(key) { SwipeManager::SetSwipeDisable(key); }
    ~Lock() { SwipeManager::SetSwipeEnable(mKey); }
    Lock(const Lock&) = delete;

private:
    const char* const mKey;
};

}  // namespace

void ActivityManager::Awake() {
    EventManager::Listen(EventIds::ActivityDataInit, Call<&ActivityManager::InitActivity>(*this));
    EventManager::Listen(EventIds::ActivityTimerUpdate, Call<&ActivityManager::InitActivity>(*this));
}

void ActivityManager::Ask4ActivityData() {
    if (mTemplates == kTemplateCount) return GetActData();
    mTemplates = 0;
    const auto load = [this](const char* name, auto place) {
        ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
            name, {*this, [this, place](std::shared_ptr<const engine::ObjectTemplate> asset) {
                       this->*place = asset;
                       if (++mTemplates == kTemplateCount) GetActData();
                   }});
    };
    load("ActivityIconItem", &ActivityManager::mActivityIconItem);
    load("AccumulationActItem", &ActivityManager::mAccumulationActItem);
}

void ActivityManager::GetActData() { NetProxy::ReqActivityInfo(ActivityClientScene::ReqInitAllActData); }

void ActivityManager::InitActivity() {
    ++mAnswers;
    for (const auto& icon : std::exchange(mIcons, {}))
        if (icon) icon->node.Destroy();
    const auto slot = ControllerManager::SlotMachineController;
    if (!slot || !mActivityIconItem) return;
    engine::Node& column = *slot->GetActItemContainer();
    for (const auto& activity : Global::playerData->PlayerActivityList) {
        constexpr int kFirst = 2;
        engine::Node& icon = engine::Node::Make(mActivityIconItem->layout, "ActivityIconItem", column);
        Tool::ResetLocalTrans(icon);
        icon.Get<ActivityIconItem>()->SetData(activity);
        if (activity->id() == kFirst) icon.SetAsFirstSibling();
        mIcons.push_back(icon.Get<ActivityIconItem>());
    }
    for (const char* last : {"BtnScoreBounty", "BtnLottery", "BtnMiaoSha"})
        if (engine::Node* button = column.Find(last)) button->SetAsLastSibling();
    SwitchAccumulationBar();
}

void ActivityManager::SwitchAccumulationBar() {
    if (!Find(ActivityType::AccumulationAct)) {
        if (mAccumulationBar) mAccumulationBar->Destroy();
        return;
    }
    if (!mAccumulationBar && mAccumulationActItem) {
        engine::Node& place = *ControllerManager::SlotMachineController->GetProgressContainer();
        mAccumulationBar = &engine::Node::Make(mAccumulationActItem->layout, "AccumulationActItem", place);
        Tool::ResetLocalTrans(*mAccumulationBar);
    }
    if (mAccumulationBar) mAccumulationBar->Get<IActivityBar>()->InitView();
}

void ActivityManager::DoActivityProgress(bool /*isAnim*/) {
    StopRoutine("Progress");
    StartRoutine(Progress(), "Progress");
}

Routine ActivityManager::Progress() {
    co_await AccumulationProgress();
    co_await ScoreRankProgress();
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->CheckAutoSpin();
}

Routine ActivityManager::AwaitData(int type) {
    constexpr double kMost = 12;
    Ask4ActivityData();
    const int known = mAnswers;
    co_await engine::Until([=, this, end = engine::Time::now + kMost] {
        return Find(type) || mAnswers > known || engine::Time::now >= end;
    });
}

Routine ActivityManager::AccumulationProgress() {
    const Lock lock(SwipeConst::AccumulationActAnim);
    const int change = Global::playerData->GetActivityChangeValue(ActivityType::AccumulationAct);
    if (change < 1) co_return;
    if (!Find(ActivityType::AccumulationAct)) co_await AwaitData(ActivityType::AccumulationAct);
    const auto activity = Find(ActivityType::AccumulationAct);
    if (!activity || !ControllerManager::SlotMachineController) co_return;
    co_await Seconds(ControllerManager::SlotMachineController->PlayAnimationWithName("Fx_Reward_Movein_Left", {},
                                                                                     change, activity->id()));
    if (mAccumulationBar) co_await mAccumulationBar->Get<IActivityBar>()->DoActivityProgress();
}

Routine ActivityManager::ScoreRankProgress() {
    const Lock lock(SwipeConst::RankActAni);
    const int change = Global::playerData->GetActivityChangeValue(ActivityType::ScoreRankAct);
    if (change > 0 && !Find(ActivityType::ScoreRankAct)) co_await AwaitData(ActivityType::ScoreRankAct);
    const auto activity = Find(ActivityType::ScoreRankAct);
    if (!activity) co_return;
    const auto step = Global::playerData->GetCurActItemByMainActId(activity->id());
    const bool claimable = step && step->state() == 1;
    if (change < 1 && !claimable) co_return;
    for (const auto& icon : mIcons) {
        if (!icon || icon->MainActType() != ActivityType::ScoreRankAct) continue;
        co_await icon->StartCheckScoreRankReward(change);
        co_return;
    }
}

}  // namespace VX
