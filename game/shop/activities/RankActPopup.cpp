/*
 * Shows the ranking of the player's team with a progress bar that is loaded separately. Start and
 * the bar's loading may finish in either order, so both lead to SetTopData, which waits until
 * activity, team and bar are all there. Later events run SetData again, which refills the rows and
 * restarts the bar's routine if it has ended.
 */
#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/events/ActivityEvents.h"
#include "game/main/ActivityManager.h"
#include "game/shop/activities/ActionPoints.h"
#include "game/shop/activities/RankActItem.h"
#include "ui/boxes/BoxTip.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound, engine::Call;

// The team of the score-rank activity, and how far the player's own steps are.
class RankActPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override;
    void Start() override;

private:
    void SetData();
    void SetTopData();

    Record<pb::Activity> curAct;
    IActivityBar* scoreRankActProgressBar = nullptr;
    engine::RoutineHandle mProgress;

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_HelpBtn{*this, "HelpBtn"};
    Tip m_HelpTipNode{*this, "HelpTipNode"};
    RowList<RankActPopup_RankActItem> m_Members{*this, "RankActItem", "Content"};
    Bound<> m_ScoreProgressBox{*this, "ScoreProgressBox"};
    Bound<BoxTip> m_BoxTipNode{*this, "BoxTipNode"};
    Bound<RankActPopup_RankActItem> m_MyRank{*this, "MyRank"};
    Bound<engine::Text> m_TextCollectedNum{*this, "TextCollectedNum"}, m_HelpTipNum0{*this, "HelpTipNum0"},
        m_HelpTipNum1{*this, "HelpTipNum1"}, m_HelpTipNum2{*this, "HelpTipNum2"};
};

COMPONENT(RankActPopup);

void RankActPopup::Awake() {
    ShowOpenEffect();
    const auto make = [this](std::shared_ptr<const engine::ObjectTemplate> asset) {
        // If loading fails the popup works on without a bar.
        if (!asset) return;
        engine::Node& bar = engine::Node::Make(asset->layout, asset->name, *m_ScoreProgressBox.node);
        // The bar is known only by its interface, so its own type isn't needed here.
        scoreRankActProgressBar = bar.Get<IActivityBar>();
        SetTopData();
    };
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>("ScoreRankActProgressBar", {*this, make});
}

void RankActPopup::Start() {
    m_HelpBtn.exButton->onClick += {*this, [this] { m_HelpTipNode.node->SetActive(true); }};
    EventManager::Listen(EventIds::ActivityRewardPush, Call<&RankActPopup::SetData>(*this));
    EventManager::Listen(EventIds::ActivityScoreRankDataUpdate, Call<&RankActPopup::SetData>(*this));
    // Sent by the member rows when one of their boxes is pressed.
    EventManager::Listen(EventIds::ShowRanActBox, Call<&BoxTip::Show>(*m_BoxTipNode.boxTip));
    curAct = Global::playerData->GetFullActivityData(ActivityType::ScoreRankAct);
    // The listeners are in place already, but SetData does nothing while curAct is null.
    if (!curAct) return;
    SetData();
    ShowActionPoints(curAct->id(), {m_HelpTipNum0.text, m_HelpTipNum1.text, m_HelpTipNum2.text});
}

void RankActPopup::SetData() {
    if (!curAct) return;
    const auto members = Global::playerData->GetRankTeamMembers(curAct->id());
    m_Members.Fill(members, [this](auto& row, const auto& member) { row.SetData(member, curAct->id()); });
    // With no team the list is emptied, and the player's own line and the progress are left
    // untouched.
    if (members.Empty()) return;
    m_MyRank.rankActItem->SetOwn(Global::playerData->GetMyRank(curAct->id()), curAct->id());
    SetTopData();
}

// Once there is a team and its bar has loaded.
void RankActPopup::SetTopData() {
    if (!curAct || Global::playerData->GetRankTeamMembers(curAct->id()).Empty()) return;
    m_TextCollectedNum.text->text = Global::playerData->GetRankActBoxProgress();
    // A claim by the bar sends the reward event that leads back here while its routine still
    // waits. Without the check for a running one, a second routine could claim the same step.
    if (scoreRankActProgressBar && !mProgress.Running())
        mProgress = StartRoutine(scoreRankActProgressBar->DoActivityProgress(false));
}

}  // namespace VX
