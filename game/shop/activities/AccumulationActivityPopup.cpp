/*
 * Shows the great prize of an activity, whether it has been collected, and a countdown. The base
 * popup does all this in Start and leaves three choices to virtual methods: which activity it is
 * about, what the prize is and what the confirm button does. The variant for shop discounts
 * overrides all three. It takes its discount from the record passed to SetParameter, so that has
 * to be called before Start asks for the prize.
 */
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "game/main/ActivityManager.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// What an activity that collects points is about: the great prize, and the time left. Each kind has its own layout.
class AccumulationActivityPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override {
        ShowOpenEffect();
        m_TextActValue.text->text = "";
    }
    void Start() override;

protected:
    virtual int Type() const { return ActivityType::AccumulationAct; }
    virtual pb::Item GrandPrize(const pb::Activity& activity) const {
        const auto last = Global::playerData->GetActivityFinalItem(activity.id());
        // With no final step, or one without awards, this is an empty item whose id and count are
        // 0.
        return last && last->awards_size() ? last->awards(0) : pb::Item();
    }
    virtual void OnConfirm() { ClosePopup(); }

private:
    engine::Routine UpdateLeftTime();

    Bound<StaticLabel> m_LeftTime{*this, "LeftTime"};
    Bound<StaticLabel, engine::Text> m_TextGrandPrizeValue{*this, "TextGrandPrizeValue"};
    Bound<engine::Image> m_ImgPrize{*this, "ImgPrize"};
    Bound<engine::Text> m_TextActValue{*this, "TextActValue"};
    Bound<> m_Done{*this, "Done"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_Confirm{*this, "Confirm"};
};

COMPONENT(AccumulationActivityPopup);

void AccumulationActivityPopup::Start() {
    // Bound before the early return, so the button works even when the activity is not there.
    m_Confirm.exButton->onClick += Call<&AccumulationActivityPopup::OnConfirm>(*this);
    const auto activity = Global::playerData->GetFullActivityData(Type());
    if (!activity) return;
    const auto last = Global::playerData->GetActivityFinalItem(activity->id());
    m_Done.node->SetActive(last && last->state() == pb::AWARD_COLLECT);
    const pb::Item prize = GrandPrize(*activity);
    m_TextGrandPrizeValue.staticLabel->SetParameter(prize.count());
    // An id of 0 means that there is no item to picture, and the image stays as the layout has it.
    if (prize.id()) Tool::LoadImage(*m_ImgPrize.image, RewardItem::IconOf(prize.id()));
    // The text has to hold its number before it is measured. A text 120 wide moves the picture 60
    // to the left, which keeps the pair centred; the shift adds to the present place, so it may be
    // made only once.
    m_ImgPrize.node->transform.anchoredPosition.x -= m_TextGrandPrizeValue.text->PreferredWidth() / 2;
    StartRoutine(UpdateLeftTime());
}

engine::Routine AccumulationActivityPopup::UpdateLeftTime() {
    constexpr int kFramesBetween = 20;
    // The activity is looked up again on each pass, so the time is current and the loop ends by
    // itself once the activity is gone. Type is virtual, so the countdown follows the variant's
    // own activity.
    while (const auto activity = Global::playerData->GetFullActivityData(Type())) {
        m_LeftTime.staticLabel->SetParameter(GameUtils::GetTimerString(activity->leftsecond(), true));
        co_await engine::Frames(kFramesBetween);
    }
}

// Coins are cheaper in the shop.
class AccumulationActivityPopup4 : public AccumulationActivityPopup {
public:
    using AccumulationActivityPopup::AccumulationActivityPopup;
    void SetParameter(const engine::Payload& activity) override {
        // The payload has to hold exactly a Record<pb::Activity>, or any_cast throws.
        curAct = std::any_cast<Record<pb::Activity>>(activity);
    }

private:
    int Type() const override { return ActivityType::ShopDiscounts; }
    pb::Item GrandPrize(const pb::Activity&) const override {  // percent, of no item
        pb::Item discount;
        // Only the count is set. The id stays 0, so Start writes the number but loads no picture.
        discount.set_count(curAct->score());
        return discount;
    }
    void OnConfirm() override {
        ClosePopup();
        ScrollViewNevigation::DoScrollTo(pb::SHOP_COIN);
    }

    Record<pb::Activity> curAct;
};

COMPONENT(AccumulationActivityPopup4);

}  // namespace VX
