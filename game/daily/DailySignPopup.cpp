/*
 * Shows the week's sign-in rewards and a progress bar with boxes for the whole round, both read
 * from PlayerSign. Start wires the presses and calls Refresh, which the two events call again
 * later. Refresh works out the current day, fills the day items that already exist in the layout
 * and builds the boxes anew. A press on a box shows its contents, while a press on a day or the
 * background closes the popup and sends the claim.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/tables/ActivityTables.h"
#include "data/tables/PresentationTables.h"
#include "engine/widgets/Slider.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardItem.h"
#include "ui/rewards/RewardPreview.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A day of the week and what it gives.
class DailySignItem : public engine::Component {
public:
    using Component::Component;
    engine::Callback<> OnClickAction;
    void Start() override {
        // The lambda reads OnClickAction at the moment of the press, so the popup may set it
        // before or after this Start.
        node.Get<ExButton>()->onClick += {*this, [this] { OnClickAction(); }};
    }
    void SetData(const Record<pb::SignDayReward>& reward, int curDay);

private:
    float ScaleOf(int rewards) const;

    Bound<> m_LightBg{*this, "LightBg"}, m_ItemBox{*this, "ItemBox"}, m_RewardItem{*this, "RewardItem"},
        m_ImgGot{*this, "ImgGot"}, m_Mask{*this, "Mask"}, m_ImgCollect{*this, "ImgCollect"};
    Bound<engine::Image> m_ImgLight{*this, "ImgLight"}, m_DayBg{*this, "DayBg"};
    Bound<engine::Text> m_TextDay{*this, "TextDay"};
};

COMPONENT(DailySignItem);

void DailySignItem::SetData(const Record<pb::SignDayReward>& reward, int curDay) {
    // A signed day gets the tick and the mask, today gets the collect mark until it is signed, and
    // any other day gets neither.
    const bool isSigned = reward->state() == pb::SIGNED, isToday = reward->id() == curDay;
    m_TextDay.text->text = CfgData::GetText("qiandao_tips_tian", reward->id());
    m_ImgGot.node->SetActive(isSigned);
    m_Mask.node->SetActive(isSigned);
    m_ImgCollect.node->SetActive(isToday && !isSigned);

    // The same item is filled again at every refresh, so the earlier reward cells would otherwise
    // pile up.
    m_ItemBox.node->DestroyChildren();
    const auto items = LIST(reward, items);
    for (const auto& item : items) {
        auto& cell = AddCell<RewardItem>(*m_RewardItem.node, *m_ItemBox.node);
        cell.SetData(item, isToday, false);
        cell.SetScaleSize(ScaleOf(items.Size()));
    }

    // For other days the light goes out only in the callback of the image load, so it stays until
    // the new background has arrived.
    if (isToday)
        m_LightBg.node->SetActive(true);
    else
        Tool::LoadImage(*m_DayBg.image, "signsds", false,
                        {*m_LightBg.node, [light = m_LightBg.node] { light->SetActive(false); }});
    // The first item alone decides the picture. A day without items takes the second one, and the
    // test for empty must come before items[0].
    const bool givesCoins = !items.Empty() && items[0]->id() == pb::BELONG_GOLD_COIN;
    Tool::LoadImage(*m_ImgLight.image, givesCoins ? "jinbihg" : "zhuanshig");
}

// Side by side they are no wider than the day.
float DailySignItem::ScaleOf(int rewards) const {
    constexpr float kOfOne = 1.16f;
    // The day's width is converted to the units of the scaled box. A day 200 wide with a box scale
    // of 0.5 leaves 400. Rewards 100 wide then get 400 / 500 = 0.8 for five of them, while two
    // would get 2 and are held at 1.16. The count is at least 1, as the method is called from the
    // loop over the items.
    const float room = node.transform.Size().x / m_ItemBox.node->transform.localScale.x;
    return std::min(kOfOne, room / (m_RewardItem.node->transform.Size().x * float(rewards)));
}

// A box on the bar of the whole round.
class DailySignBoxItem : public engine::Component {
public:
    using Component::Component;
    engine::Callback<DailySignBoxItem&> OnClickAction;
    // Kept after drawing because ShowBoxTip reads the box's items from it when pressed.
    Record<pb::SignRoundNode> CurNode;
    void Start() override {
        node.Get<ExButton>()->onClick += {*this, [this] { OnClickAction(*this); }};
    }
    void SetData(const Record<pb::SignRoundNode>& box);

private:
    Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    Bound<> m_ImgGot{*this, "ImgGot"};
};

COMPONENT(DailySignBoxItem);

void DailySignBoxItem::SetData(const Record<pb::SignRoundNode>& box) {
    constexpr float kOfItsOwnSize = 0.3f;
    CurNode = box;
    const bool isOpen = box->state() == pb::AWARD_COLLECT;
    m_TextProgress.text->text = std::to_string(box->maxvalue());
    m_ImgGot.node->SetActive(isOpen);
    // The box id leads to a round row, whose item id leads to the item with the icon and its
    // scale.
    const CfgItemItem& item = CfgData::CfgItem->Row(CfgData::CfgSignRound->Row(box->id()).itemId());
    // An icon "box" becomes "box_open" once the award is collected.
    Tool::LoadImage(*m_ImgIcon.image, item.icon() + (isOpen ? "_open" : ""), true,
                    {*this, [this, scale = item.iconScale() * kOfItsOwnSize] {
                         // Applied after the image has loaded. An iconScale of 1.5 gives 0.45; the
                         // value is captured by copy, so the callback does not depend on the row.
                         m_ImgIcon.node->transform.localScale = engine::Vector3(1, 1, 1) * scale;
                     }});
}

}  // namespace

// The rewards of the week, and those for signing in on many days. Any press claims today's.
class DailySignPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void Refresh();
    void ShowBoxTip(DailySignBoxItem& box);
    void Claim();

    Bound<ExButton> m_ClickArea{*this, "ClickArea"};
    Bound<engine::Slider> m_Progress{*this, "Progress"};
    Bound<> m_Days{*this, "Days"}, m_Boxes{*this, "Boxes"}, m_BoxItem{*this, "BoxItem"};
    Bound<RewardPreview> m_TipMask{*this, "TipMask"};
};

COMPONENT(DailySignPopup);

void DailySignPopup::Start() {
    m_ClickArea.exButton->onClick += Call<&DailySignPopup::Claim>(*this);
    // The days lie over the click area as buttons of their own, so each needs the same action for
    // a press anywhere to claim.
    for (auto* day : m_Days.node->GetAll<DailySignItem>()) day->OnClickAction = Call<&DailySignPopup::Claim>(*this);
    EventManager::Listen(EventIds::RefreshDailySign, Call<&DailySignPopup::Refresh>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&DailySignPopup::Refresh>(*this));
    Refresh();
}

void DailySignPopup::Refresh() {
    const auto& sign = Global::playerData->PlayerSign;
    const auto days = LIST(RECORD(sign, signweek), dayrewards);
    // The last day that is not SIGN_CANNOT wins: with days 1 and 2 signed, 3 open and 4 to 7 not
    // yet possible, curDay is 3. If every day is SIGN_CANNOT it stays 0.
    int curDay = 0;
    for (const auto& day : days)
        if (day->state() != pb::SIGN_CANNOT) curDay = day->id();
    const auto slots = m_Days.node->GetAll<DailySignItem>();
    // Stops at the shorter of the two lists, so spare slots keep what they had and surplus days
    // are not shown.
    for (int i = 0; i < int(slots.size()) && i < days.Size(); ++i) slots[size_t(i)]->SetData(days[i], curDay);

    const auto round = RECORD(sign, signroundprogress);
    // Cleared before the test for a round, so that no old boxes remain when the record is absent.
    m_Boxes.node->DestroyChildren();
    if (!round) return;
    ShowProgress(*m_Progress.slider, round->value(), round->maxvalue());
    for (const auto& box : LIST(round, nodes)) {
        auto& cell = AddCell<DailySignBoxItem>(*m_BoxItem.node, *m_Boxes.node);
        cell.SetData(box);
        cell.OnClickAction = Call<&DailySignPopup::ShowBoxTip>(*this);
    }
}

void DailySignPopup::ShowBoxTip(DailySignBoxItem& box) {
    // The tip is set off from the box by -0.3 in x and 1 in y, so it does not cover the box's own
    // position.
    m_TipMask.rewardPreview->Show(LIST(box.CurNode, items),
                                  box.node.transform.Position() + engine::Vector3(-0.3f, 1, 0));
}

// Whether there is something to claim is for the server to say.
void DailySignPopup::Claim() {
    // Closes without waiting for an answer, and also when today has been signed already.
    ClosePopup();
    NetProxy::ReqDailySignReward(1);
}

}  // namespace VX
