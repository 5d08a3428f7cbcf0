/*
 * Shows the carnival's steps, score and offer, all drawn from one plan record. Start hooks the
 * buttons, listens for two events that both lead to SetData, fills the popup and starts the clock.
 * SetData takes a fresh plan into curPlan, which Row and BuyItem then read, and closes the popup
 * once there is none. Each row is a PlanRow, which handles the presses and calls back into Claim
 * to ask the server for a reward.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "game/shop/offers/PlanRow.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "ui/boxes/HelpBox.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A score, and what it brings: up to two rewards for who has paid.
class CarnivalItem : public PlanRow {
public:
    using PlanRow::PlanRow;
    // It must follow SetData of the base, because ShowPaid reads the step and the paid flag stored
    // there. Index 1 is the second extra reward, as PlanRow shows index 0 itself; for an empty
    // record the cell is hidden.
    void ShowScore(const Record<pb::PlanItem>& step, int score) {
        m_TextContent.text->text = std::to_string(score);
        ShowPaid(*m_ItemPay1.rewardItem, LIST(step, extraitems)[1]);
    }

private:
    void Claim(int step, Award award) override { NetProxy::ReqCarnivalAward(step, award); }

    Bound<RewardItem> m_ItemPay1{*this, "ItemPay1"};
};

COMPONENT(CarnivalItem);

}  // namespace

// The carnival: rewards for the points that the player scores while it lasts. It goes in stages.
class CarnivalPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void BuyItem();
    void ShowTip() { m_ImgHelp.helpBox->Show(CfgData::GetText(Row().helpInfo())); }
    engine::Routine CarnivalTime();
    static Record<pb::CarnivalPlan> Plan() { return RECORD(Global::playerData->PlayerGift, carnivalplan); }
    const CfgCarnivalItem& Row() const { return CfgData::CfgCarnival->Row(curPlan->carnivalid()); }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_ImgTip{*this, "ImgTip"}, m_BtnBuy{*this, "BtnBuy"}, m_TipsShow{*this, "TipsShow"};
    Bound<> m_ImgLock{*this, "ImgLock"}, m_Bought{*this, "Bought"};
    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_TxtDes{*this, "TxtDes"}, m_TxtLastTime{*this, "TxtLastTime"},
        m_TxtScore{*this, "TxtScore"}, m_TxtRebate{*this, "TxtRebate"}, m_TxtBuyPrice{*this, "TxtBuyPrice"};
    Bound<engine::Image> m_TitleBg{*this, "TitleBg"};
    Bound<HelpBox> m_ImgHelp{*this, "ImgHelp"};
    RowList<CarnivalItem> mBoxItems{*this, "CarnivalItem", "ContentMain"};
    Record<pb::CarnivalPlan> curPlan;
};

COMPONENT(CarnivalPopup);

void CarnivalPopup::Start() {
    for (ExButton* button : {m_BtnBuy.exButton, m_TipsShow.exButton})
        button->onClick += Call<&CarnivalPopup::BuyItem>(*this);
    m_ImgTip.exButton->onClick += Call<&CarnivalPopup::ShowTip>(*this);
    EventManager::Listen(EventIds::RefreshCarnival, Call<&CarnivalPopup::SetData>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&CarnivalPopup::SetData>(*this));
    SetData();
    StartRoutine(CarnivalTime());
}

void CarnivalPopup::SetData() {
    curPlan = Plan();
    if (!curPlan) return ClosePopup();  // the carnival is over
    const auto steps = LIST(curPlan, planitems);
    mBoxItems.Fill(steps, [this](CarnivalItem& row, const Record<pb::PlanItem>& step) {
        const int score = CfgData::CfgCarnivalAward->Row(step->id()).score();
        // The text with the score goes along as the condition, which the row uses for a step that
        // isn't reached.
        row.SetData(step, curPlan->ispay(), curPlan->shopid(), CfgData::GetText("carnival_score_text", score));
        row.ShowScore(step, score);
    });
    for (engine::Node* offer : {m_ImgLock.node, m_TxtRebate.node}) offer->SetActive(!curPlan->ispay());
    // A paid plan shows Bought, an unpaid one that is for sale shows the button, and an unpaid one
    // that isn't for sale shows neither.
    m_BtnBuy.node->SetActive(!curPlan->ispay() && CfgData::IsForSale(curPlan->shopid()));
    m_Bought.node->SetActive(curPlan->ispay());
    m_TxtBuyPrice.text->text = PriceText(CfgData::CfgShop->Row(curPlan->shopid()).price());
    // A plan at step 2 puts the numeral II into the title.
    m_TxtTitle.text->text = CfgData::GetText(Row().titleDes(), GameUtils::intToRoman(curPlan->step()));
    m_TxtDes.text->text = CfgData::GetText(Row().info());
    m_TxtScore.text->text = CfgData::GetText("current_score") + std::to_string(curPlan->score());
    // The rebate and the title picture come from the award row of the first step, so without steps
    // both keep what they had.
    if (steps.Empty()) return;
    const CfgCarnivalAwardItem& first = CfgData::CfgCarnivalAward->Row(steps[0]->id());
    m_TxtRebate.text->text = CfgData::GetText(first.rebate());
    Tool::LoadImage(*m_TitleBg.image, first.titleDes());  // the column holds a picture
}

// It asks for the plan anew on each tick instead of using curPlan, and ends when there is none;
// closing is left to SetData.
engine::Routine CarnivalPopup::CarnivalTime() {
    for (; const auto plan = Plan(); co_await engine::Seconds(1))
        m_TxtLastTime.text->text = CfgData::GetText("time_left_text", GameUtils::GetTimerString(plan->leftms(), true));
}

void CarnivalPopup::BuyItem() {
    // TipsShow leads here too and SetData doesn't hide it, so the paid flag is checked again.
    if (!curPlan->ispay()) Pay(curPlan->shopid());
}

}  // namespace VX
