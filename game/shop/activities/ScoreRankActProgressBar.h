#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Slider.h"
#include "game/shop/activities/ActivityBar.h"
#include "ui/boxes/Tip.h"
#include "ui/widgets/ExButton.h"

namespace VX {

class RankActPopup_ScoreRankGiftItem;

// A section of the score-rank activity's steps, with a gift at the end of each. On the slot page it slides in and out
// and its gifts can't be pressed.
class ScoreRankActProgressBar : public ActivityBar {
public:
    explicit ScoreRankActProgressBar(engine::Node& node)
        : ActivityBar(node, ActivityType::ScoreRankAct, ActivityClientScene::UpdateScoreRankActData) {}
    void InitView() override;  // on the slot page
    engine::Routine DoActivityProgress(bool isAnim) override;

    void Awake() override;

private:
    using Section = std::vector<Record<pb::ActivityItem>>;

    engine::Routine ShowStep(Record<pb::ActivityItem> step, bool isAnim) override;
    engine::Routine ShowGifts(Section section, bool isAnim);
    void OnClaimed(const pb::ActivityItem& step) override;
    void SetTopTip(RankActPopup_ScoreRankGiftItem& gift);

    std::vector<RankActPopup_ScoreRankGiftItem*> giftItems;
    Record<pb::ActivityItem> lastActItem;
    bool isNeedOutAnim = false, canClick = true;
    engine::Slider* const mSlider = node.Get<engine::Slider>();
    engine::Bound<> m_Value{*this, "Value"}, m_GiftContainer{*this, "GiftContainer"},
        m_ScoreRankGiftItem{*this, "ScoreRankGiftItem"}, m_TopTip{*this, "TopTip"},
        m_ReawardsContainr{*this, "ReawardsContainr"}, m_RewardCell{*this, "RewardCell"};
    Tip m_RewardPreviewNode{*this, "RewardPreviewNode"};
    engine::Bound<engine::Text> m_TopTipNum{*this, "TopTipNum"};
};

}  // namespace VX
