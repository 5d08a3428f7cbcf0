#include "game/main/ActivityIconItem.h"

#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/tween/Tween.h"
#include "game/main/ActivityManager.h"
#include "game/main/Leaving.h"
#include "net/NetProxy.h"
#include "ui/UIManager.h"

namespace VX {

COMPONENT(ActivityIconItem);

constexpr float kBarHidden = 400, kBarShown = 66;

int ActivityIconItem::MainActType() const { return CfgData::CfgActivity->Row(ActId()).type(); }

void ActivityIconItem::Start() {
    node.Get<ExButton>()->onClick += Leaving(*this, "open_act", [this] { OpenActUI(); });
}

void ActivityIconItem::SetData(const Record<pb::Activity>& activity) {
    mActivity = activity;
    const CfgActivityItem& row = CfgData::CfgActivity->Row(ActId());
    Tool::LoadImage(*m_ImgIcon.image, row.icon());
    m_ImgIconBg.node->SetActive(!row.iconBg().empty());
    if (!row.iconBg().empty()) Tool::LoadImage(*m_ImgIconBg.image, row.iconBg(), true);
    StopRoutines();
    StartRoutine(CountDown());
    if (MainActType() == ActivityType::ScoreRankAct && !mBar) LoadScoreRankBar();
}

engine::Routine ActivityIconItem::CountDown() {
    for (;; co_await engine::Seconds(1)) {
        const auto activity = Global::playerData->GetActivity(ActId());
        m_TextTime.node->SetActive(bool(activity));
        if (activity) m_TextTime.text->text = GameUtils::GetTimerString(activity->leftsecond(), true);
    }
}

void ActivityIconItem::LoadScoreRankBar() {
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        "ScoreRankActProgressBar", {*this, [this](std::shared_ptr<const engine::ObjectTemplate> asset) {
                                        if (!asset || mBar) return;
                                        engine::Node& bar =
                                            engine::Node::Make(asset->layout, asset->name, *m_ProgressContainer.node);
                                        Tool::ResetLocalTrans(bar);
                                        bar.transform.localScale = engine::Vector3(1, 1, 1) * 0.6f;
                                        bar.transform.SetLocalPosition({kBarHidden, 0});
                                        bar.Get<IActivityBar>()->InitView();
                                        mBar = &bar;
                                    }});
}

engine::Routine ActivityIconItem::StartCheckScoreRankReward(int change) {
    if (!mBar) co_return;
    if (change >= 1 && ControllerManager::SlotMachineController)
        co_await engine::Seconds(ControllerManager::SlotMachineController->PlayAnimationWithName(
            "Fx_Reward_Movein_Top", node.transform.Position(), change, ActId()));
    if (!mBar) co_return;
    constexpr double kSlide = 0.6;
    mBar->transform.SetLocalPosition({kBarHidden, 0});
    engine::Tween::MoveX(*mBar, kBarShown, kSlide);
    co_await engine::Seconds(kSlide);
    if (mBar) co_await mBar->Get<IActivityBar>()->DoActivityProgress();
}

void ActivityIconItem::OpenActUI() {
    const CfgActivityItem& row = CfgData::CfgActivity->Row(ActId());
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
