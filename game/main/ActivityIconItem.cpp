/*
 * Drives the icon of one activity: its name, pictures and remaining time, plus a progress bar for
 * ScoreRankAct. SetData stores the activity, starts the countdown and begins loading the bar,
 * which arrives later. StartCheckScoreRankReward therefore waits for that load before it slides
 * the bar in and runs its progress. A press goes through LeaveBy to OpenActUI, which acts by the
 * type in the activity table.
 */
#include "game/main/ActivityIconItem.h"

#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/ActivityTables.h"
#include "engine/tween/Tween.h"
#include "game/main/ActivityManager.h"
#include "game/main/Leaving.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(ActivityIconItem);

int ActivityIconItem::MainActType() const { return CfgData::CfgActivity->Row(ActId()).type(); }

void ActivityIconItem::Start() {
    LeaveBy(*node.Get<ExButton>(), "open_act", [this] { OpenActUI(); });
}

void ActivityIconItem::SetData(const Record<pb::Activity>& activity) {
    mActivity = activity;
    const CfgActivityItem& row = CfgData::CfgActivity->Row(ActId());
    m_Name.staticLabel->textId = fmt::format("activity_name_{}", ActId());
    m_Name.staticLabel->SetText();
    Tool::LoadImage(*m_ImgIcon.image, row.icon());
    // Without a background name the node is hidden and no load is started.
    m_ImgIconBg.node->SetActive(!row.iconBg().empty());
    if (!row.iconBg().empty()) {
        constexpr float kHighest = 100;
        ResourceManager::LoadAssetAsync<engine::Sprite>(
            row.iconBg(),
            {*this, [this](const auto& sprite) { Tool::SetImage(*m_ImgIconBg.image, sprite, kHighest); }});
    }
    StartRoutine(CountDown());
    if (MainActType() == ActivityType::ScoreRankAct) LoadScoreRankBar();
}

engine::Routine ActivityIconItem::CountDown() {
    for (;; co_await engine::Seconds(1)) {
        // Looked up by id each second instead of read from mActivity, so the time follows the
        // player data. If the activity is gone the text is hidden, but the loop runs on and shows
        // it again should it return.
        const auto activity = Global::playerData->GetActivity(ActId());
        m_TextTime.node->SetActive(bool(activity));
        if (activity) m_TextTime.text->text = GameUtils::GetTimerString(activity->leftsecond(), true);
    }
}

void ActivityIconItem::LoadScoreRankBar() {
    // Set before the request, so a reward check that comes in the meantime knows it has to wait.
    mLoadsBar = true;
    const auto make = [this](std::shared_ptr<const engine::ObjectTemplate> asset) {
        // Cleared before the test for null, as a failed load must also end the wait in
        // StartCheckScoreRankReward.
        mLoadsBar = false;
        if (!asset) return;
        mBar = &engine::Node::Make(asset->layout, asset->name, *m_ProgressContainer.node);
        Tool::ResetLocalTrans(*mBar);
        mBar->transform.localScale = engine::Vector3(1, 1, 1) * 0.6f;
        // Starts in the hidden position and stays there until a reward check moves it.
        mBar->transform.SetLocalPosition({IActivityBar::kBarHidden, 0});
        mBar->Get<IActivityBar>()->InitView();
    };
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>("ScoreRankActProgressBar", {*this, make});
}

engine::Routine ActivityIconItem::StartCheckScoreRankReward(int points) {
    if (mLoadsBar) co_await engine::Until([this] { return !mLoadsBar; });
    // No bar means that its load failed or that none was requested, and there is nothing to play.
    if (!mBar) co_return;
    // The routine waits for as many seconds as the effect reports. With 0 points or no slot
    // machine the effect is skipped, yet the bar still slides in.
    if (points > 0 && ControllerManager::SlotMachineController)
        co_await engine::Seconds(ControllerManager::SlotMachineController->PlayAnimationWithName(
            "Fx_Reward_Movein_Top", node.transform.Position(), points, ActId()));
    // An earlier run leaves the bar shown, so it is put back before sliding in again.
    mBar->transform.SetLocalPosition({IActivityBar::kBarHidden, 0});
    co_await engine::Tween::MoveX(*mBar, IActivityBar::kBarShown, 0.6);
    co_await mBar->Get<IActivityBar>()->DoActivityProgress(true);
}

void ActivityIconItem::OpenActUI() {
    const CfgActivityItem& row = CfgData::CfgActivity->Row(ActId());
    // ScoreRankAct asks the server for the team instead of opening a popup, ShopDiscounts hands
    // its activity record to the popup, and types not listed do nothing.
    switch (row.type()) {
        case ActivityType::AccumulationAct:
            return UIManager::ShowPopup(row.uiEnter(), {}, {});
        case ActivityType::ScoreRankAct:
            return NetProxy::ReqRankActTeam();
        case ActivityType::ShopDiscounts:
            return UIManager::ShowPopup(row.uiEnter(), engine::Payload(mActivity), {});
        default:
            return;
    }
}

}  // namespace VX
