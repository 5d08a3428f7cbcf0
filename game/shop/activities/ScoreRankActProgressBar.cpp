/*
 * Draws one section of steps as a single slider with a gift at the end of each step. The base
 * class drives it: ShowStep builds the gifts when the section changes and moves the slider, and
 * OnClaimed hides a gift once its reward has come. InitView switches to the sliding form without
 * clicks, and has to run before gifts are built, since they read canClick then.
 */
#include "game/shop/activities/ScoreRankActProgressBar.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/ActivityTables.h"
#include "engine/tween/Tween.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/ActRewardCell.h"

namespace VX {

using engine::Bound, engine::Seconds, engine::Tween;

// The mark at the end of a step.
class RankActPopup_ScoreRankGiftItem : public engine::Component {
public:
    using Component::Component;
    Record<pb::ActivityItem> activityItem;
    int needValue = 0;

    void Awake() override {
        constexpr float kHighest = 60;
        for (auto* picture : {m_ImgGift1.image, m_ImgGift2.image, m_ImgGift3.image})
            Tool::SetImage(*picture, picture->sprite, kHighest);
    }
    void SetData(const Record<pb::ActivityItem>& step, size_t index) {
        activityItem = step;
        needValue = CfgData::CfgActivityAward->Row(step->id()).needScore();
        // Index 0 gets the first picture, 1 the second, and 2 and above the third.
        m_ImgGift1.node->SetActive(index == 0);
        m_ImgGift2.node->SetActive(index == 1);
        m_ImgGift3.node->SetActive(index > 1);
    }

private:
    Bound<engine::Image> m_ImgGift1{*this, "ImgGift1"}, m_ImgGift2{*this, "ImgGift2"}, m_ImgGift3{*this, "ImgGift3"};
};

COMPONENT(RankActPopup_ScoreRankGiftItem);
COMPONENT(ScoreRankActProgressBar);

void ScoreRankActProgressBar::Awake() { mSlider->SetValue(0); }

void ScoreRankActProgressBar::InitView() {
    canClick = false;
    isNeedOutAnim = true;
    // Remembered so that ShowStep finds the section unchanged and doesn't build the gifts again.
    lastActItem = CurrentStep();
    if (lastActItem) StartRoutine(ShowGifts(Global::playerData->GetScoreRankSectionData(lastActItem->id()), false));
}

engine::Routine ScoreRankActProgressBar::DoActivityProgress(bool isAnim) {
    co_await ActivityBar::DoActivityProgress(isAnim);
    if (!isNeedOutAnim) co_return;
    Tween::MoveX(node, kBarHidden, 1);
    // The slide lasts 1 second but isn't waited for, so the routine ends slightly before it does.
    co_await Seconds(0.9);
}

engine::Routine ScoreRankActProgressBar::ShowStep(Record<pb::ActivityItem> step, bool isAnim) {
    const auto sectionOf = [](const pb::ActivityItem& item) {
        return CfgData::CfgActivityAward->Row(item.id()).sectionIndex();
    };
    const Section section = Global::playerData->GetScoreRankSectionData(step->id());
    // No last step means nothing has been built yet, which is how the bar begins without InitView.
    if (!lastActItem || sectionOf(*lastActItem) != sectionOf(*step)) {
        // The old gifts are removed while the bar is out of sight, and the new ones are added
        // after it has come back.
        if (isNeedOutAnim) {
            co_await Tween::MoveX(node, kBarHidden, 0.6);
            m_GiftContainer.node->DestroyChildren();
            giftItems.clear();
            mSlider->SetValue(0);
            co_await Tween::MoveX(node, kBarShown, 0.6);
        }
        co_await ShowGifts(section, isAnim);
    }
    lastActItem = step;

    // The target is the end of the first step whose reward waits. With values 100 collected, 200
    // complete and 300 complete, it stops at 300 and not at 600, so the slider rests at the gift
    // about to be claimed.
    float target = 0;
    for (const auto& item : section) {
        target += float(item->value());
        if (item->state() == pb::AWARD_COMPLETE) break;
    }
    if (isAnim)
        co_await Tween::Value(mSlider->Value(), target, 0.6,
                              {*this, [this](double value) { mSlider->SetValue(float(value)); }});
    else
        mSlider->SetValue(target);
}

// The section is a copy because the routine pauses between gifts and still needs it afterwards.
engine::Routine ScoreRankActProgressBar::ShowGifts(Section section, bool isAnim) {
    m_GiftContainer.node->DestroyChildren();
    // These pointers lead to the children just destroyed, so both are cleared together.
    giftItems.clear();
    float total = 0, filled = 0, reached = 0;
    bool waits = false;  // for its reward
    for (const auto& step : section) {
        total += float(step->maxvalue());
        waits |= step->state() == pb::AWARD_COMPLETE;
        // Steps from the first waiting one on are left out: with 100 collected and 200 complete
        // the slider starts at 100, and ShowStep then moves it to 300.
        if (!waits) filled += float(step->value());
    }
    mSlider->SetMaxValue(total);
    mSlider->SetValue(filled);

    const engine::Transform& track = m_Value.node->transform;
    for (size_t i = 0; i < section.size(); ++i) {
        if (isAnim) co_await Seconds(0.5);
        reached += float(section[i]->maxvalue());
        auto& gift = AddCell<RankActPopup_ScoreRankGiftItem>(*m_ScoreRankGiftItem.node, *m_GiftContainer.node);
        // Gifts stand in proportion to the sum so far: steps of 100, 200 and 300 put them at a
        // sixth, a half and the full width. A total of zero puts them at the start of the track.
        const float x = track.LocalPosition().x + track.Size().x * (total > 0 ? reached / total : 0);
        gift.node.transform.SetLocalPosition({x, m_ScoreRankGiftItem.node->transform.LocalPosition().y});
        gift.SetData(section[i], i);
        // A collected step still gets its gift, only hidden, so the list matches the section.
        gift.node.SetActive(section[i]->state() != pb::AWARD_COLLECT);
        auto& giftBtn = *gift.node.Get<ExButton>();
        if (canClick)
            giftBtn.onClick += {*this, [this, &gift] { SetTopTip(gift); }};
        else
            gift.node.Remove(giftBtn);
        giftItems.push_back(&gift);
    }
}

void ScoreRankActProgressBar::OnClaimed(const pb::ActivityItem& step) {
    for (auto* gift : giftItems)
        if (gift->activityItem->id() == step.id()) gift->node.SetActive(false);
}

void ScoreRankActProgressBar::SetTopTip(RankActPopup_ScoreRankGiftItem& gift) {
    constexpr float kCellScale = 0.8f;
    m_RewardPreviewNode.node->SetActive(true);
    m_TopTipNum.text->text = std::to_string(gift.needValue);
    m_ReawardsContainr.node->DestroyChildren();
    for (const auto& award : LIST(gift.activityItem, awards)) {
        auto& cell = AddCell<ActRewardCell>(*m_RewardCell.node, *m_ReawardsContainr.node);
        cell.node.transform.localScale = engine::Vector3(1, 1, 1) * kCellScale;
        cell.SetData(award);
    }
    engine::Vector3 place = m_TopTip.node->transform.Position();
    // Only the x follows the gift; the tip keeps its own height.
    place.x = gift.node.transform.Position().x;
    m_TopTip.node->transform.SetPosition(place);
}

}  // namespace VX
