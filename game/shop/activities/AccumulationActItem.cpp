/*
 * Shows the running step of a points activity: its first award, its count and a bar. The
 * constructor tells ActivityBar which activity type and client scene this bar is for; InitView
 * loads the activity's own icon and ShowStep draws a step. The last step drawn is kept between
 * calls, so the bar can tell more points in the same step from the start of another.
 */
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/ActivityTables.h"
#include "data/tables/PresentationTables.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Slider.h"
#include "game/shop/activities/ActivityBar.h"
#include "ui/rewards/RewardItem.h"

namespace VX {

using engine::Bound;

// The running step of the activity that collects points, beside the slot machine.
class AccumulationActItem : public ActivityBar {
public:
    explicit AccumulationActItem(engine::Node& node)
        : ActivityBar(node, ActivityType::AccumulationAct, ActivityClientScene::UpdateAccumulationActData) {}
    void Start() override {
        ActivityBar::Start();
        InitView();
    }
    void InitView() override {
        if (const auto activity = Activity())
            Tool::LoadImage(*m_ActivityIcon.image, CfgData::CfgActivity->Row(activity->id()).icon());
    }

private:
    engine::Routine ShowStep(Record<pb::ActivityItem> step, bool isAnim) override;

    Record<pb::ActivityItem> lastActItem;
    Bound<engine::Slider> m_Progress{*this, "Progress"};
    Bound<engine::Image> m_ActivityIcon{*this, "ActivityIcon"}, m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TextNum{*this, "TextNum"}, m_ActivityProgress{*this, "ActivityProgress"};
};

COMPONENT(AccumulationActItem);

// The step is taken by value, so the coroutine keeps its own record while it waits for the tween.
engine::Routine AccumulationActItem::ShowStep(Record<pb::ActivityItem> step, bool isAnim) {
    // A step without awards leaves the former picture and amount in place.
    if (step->awards_size()) {
        const pb::Item& award = step->awards(0);
        Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgItem->Row(award.id()).icon());
        m_TextNum.text->text = RewardItem::AmountOf(award);
    }
    m_ActivityProgress.text->text = fmt::format("{}/{}", step->value(), step->maxvalue());

    engine::Slider& bar = *m_Progress.slider;
    bar.SetMaxValue(float(step->maxvalue()));
    // Another step fills the bar from 0, the same one goes on from where the bar stands. Going
    // from 30 to 50 points in a step moves it from 30 to 50; a new step at 50 moves it from 0.
    if (!lastActItem || lastActItem->id() != step->id()) bar.SetValue(0);
    lastActItem = step;
    if (isAnim && step->value() != 0)
        co_await engine::Tween::Value(bar.Value(), step->value(), 1,
                                      {*this, [&bar](double value) { bar.SetValue(float(value)); }});
    else
        bar.SetValue(float(step->value()));
}

}  // namespace VX
