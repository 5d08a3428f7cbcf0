/*
 * Fills a popup about the score-rank activity once at the start, with the score needed, the final
 * rewards and the points for each kind of action. Only the time left is written again in every
 * update. The activity is looked up each time and not kept, so both parts cope with its absence.
 */
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/tables/ActivityTables.h"
#include "game/main/ActivityManager.h"
#include "game/shop/activities/ActionPoints.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/ActRewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

using engine::Bound;

// Tells who hasn't joined the score-rank activity yet what it takes, and what can be won.
class RankActClockPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;
    void Update() override;

private:
    static Record<pb::Activity> Activity() {
        return Global::playerData->GetFullActivityData(ActivityType::ScoreRankAct);
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_Confirm{*this, "Confirm"};
    Bound<> m_ReawardsContainr{*this, "ReawardsContainr"}, m_RewardItem{*this, "RewardItem"};
    Bound<StaticLabel> m_TxtNeedNum{*this, "TxtNeedNum"};
    Bound<engine::Text> m_NeedNum{*this, "NeedNum"}, m_TxtLastTime{*this, "TxtLastTime"},
        m_BottomNum0{*this, "BottomNum0"}, m_BottomNum1{*this, "BottomNum1"}, m_BottomNum2{*this, "BottomNum2"};
};

COMPONENT(RankActClockPopup);

void RankActClockPopup::Start() {
    const auto activity = Activity();
    // Without an activity the texts and rewards stay as they are in the layout, while Update still
    // runs.
    if (!activity) return;
    const int startValue = CfgData::CfgActivity->Row(activity->id()).startValue();
    m_NeedNum.text->text = fmt::format("{} {}", CfgData::GetText("tips_huode"), startValue);
    m_TxtNeedNum.staticLabel->SetParameter(startValue);
    for (const auto& award : LIST(Global::playerData->GetActivityFinalItem(activity->id()), awards))
        AddCell<ActRewardItem>(*m_RewardItem.node, *m_ReawardsContainr.node).SetData(award);
    // The order of the texts matters: the second gets the points of kind 3 and the third those of
    // kind 2.
    ShowActionPoints(activity->id(), {m_BottomNum0.text, m_BottomNum1.text, m_BottomNum2.text});
}

void RankActClockPopup::Update() {
    const auto activity = Activity();
    // The countdown shows zero once the activity is gone from the player data.
    m_TxtLastTime.text->text =
        CfgData::GetText("rankAct_timeLeft", GameUtils::GetTimerString(activity ? activity->leftsecond() : 0, true));
}

}  // namespace VX
