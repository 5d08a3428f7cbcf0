/*
 * Shows one growth plan at a time: a row per level, the progress to the next reward, the totals
 * and the offer to buy it. Start chooses between a single plan and two tabs, and both ways end in
 * ShowPlan, which sets curPage and fills everything from it. Update events call SetData alone, so
 * the content is renewed without scrolling the list. Claims go from a row to the server, and the
 * popup is filled again when a refresh event comes.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "engine/widgets/LayoutGroup.h"
#include "engine/widgets/ScrollRect.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"
#include "game/shop/offers/PlanRow.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "ui/boxes/HelpBox.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/RedDot.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A level, and what it brings.
class BountyItem : public PlanRow {
public:
    using PlanRow::PlanRow;
    void ShowLevel(int level, bool isFirst, bool isLast) {
        m_TextContent.text->text = fmt::format("Lv {}", level);
        m_ImgLvLine0.node->SetActive(isFirst);
        m_ImgLvLine1.node->SetActive(!isFirst && !isLast);
        m_ImgLvLine2.node->SetActive(!isFirst && isLast);
    }

private:
    // Supplies the request for this kind of plan; step and award come from the base row.
    void Claim(int step, Award award) override { NetProxy::ReqGrowthPlanAward(step, award); }

    // Of the line that joins the levels
    Bound<> m_ImgLvLine0{*this, "ImgLvLine0"}, m_ImgLvLine1{*this, "ImgLvLine1"}, m_ImgLvLine2{*this, "ImgLvLine2"};
};

COMPONENT(BountyItem);

}  // namespace

// The growth plans: rewards for the levels that the village reaches. After the first plan there are two beside each
// other, on tabs.
class BountyPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    // Ids of plans in the player data and the tables, not positions of the tabs.
    enum { kFirstPlan = 1, kLeftTab = 102, kRightTab = 101 };

    void ShowTabs(bool areThere);
    void ShowPlan(int id);
    void SetData();
    void ShowSteps();
    void ShowLevel();
    void ShowTotalSpin();
    void ShowTotal(RewardItem& cell, int itemId) const;
    void OnUpdateRedDot();
    void BuyItem();
    void ShowTip() { m_ImgHelp.helpBox->Show(CfgData::GetText("chengzhangjihua_tips_shuoming")); }
    int GetNextRewardLvCfg() const;
    const CfgGrowthPlanItem& Row() const { return CfgData::CfgGrowthPlan->Row(curPage); }

    RowList<BountyItem> mBoxItems{*this, "BountyItem", "ContentMain"};
    Bound<> m_Main{*this, "Main"}, m_ImgLock{*this, "ImgLock"}, m_ImgDiaBg{*this, "ImgDiaBg"},
        m_Bottom{*this, "Bottom"}, m_Bought{*this, "Bought"};
    Bound<engine::ScrollRect> m_ScrollViewMain{*this, "ScrollViewMain"};
    Bound<engine::Image> m_TitleBg{*this, "TitleBg"};
    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_TxtRebate{*this, "TxtRebate"},
        m_TextProgress{*this, "TextProgress"}, m_TextCurLv{*this, "TextCurLv"}, m_TextNextLv{*this, "TextNextLv"},
        m_TxtBuyPrice{*this, "TxtBuyPrice"};
    Bound<engine::Slider> m_MainProgress{*this, "MainProgress"};
    Bound<RewardItem> m_ItemAllSpin{*this, "ItemAllSpin"}, m_ItemAllDia{*this, "ItemAllDia"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"}, m_TipsShow{*this, "TipsShow"}, m_ImgTip{*this, "ImgTip"};
    Bound<engine::Toggle> m_Toggle0{*this, "Toggle0"}, m_Toggle1{*this, "Toggle1"};
    Bound<HelpBox> m_ImgHelp{*this, "ImgHelp"};
    int curPage = 0;  // the plan shown
    Record<pb::GrowthPlan> curGrowthPlan;
    const engine::Node* mNextStep = nullptr;  // that has something left to give, without being bought
};

COMPONENT(BountyPopup);

void BountyPopup::Start() {
    m_ImgTip.exButton->onClick += Call<&BountyPopup::ShowTip>(*this);
    m_BtnBuy.exButton->onClick += Call<&BountyPopup::BuyItem>(*this);
    m_TipsShow.exButton->onClick += Call<&BountyPopup::BuyItem>(*this);
    EventManager::Listen(EventIds::RefreshBounty, Call<&BountyPopup::SetData>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&BountyPopup::SetData>(*this));

    const PlayerData& player = *Global::playerData;
    const auto current = player.GetCurrentBounty();
    // The layout isn't filled without a current plan, since everything below needs its id.
    if (!current) return ClosePopup();
    const int plan = current->id();
    // Tabs need both plans to be there; if one is missing, the current plan is shown alone.
    const bool hasTabs =
        (plan == kLeftTab || plan == kRightTab) && player.GetBounty(kLeftTab) && player.GetBounty(kRightTab);
    ShowTabs(hasTabs);  // the left one then shows its plan
    if (!hasTabs) ShowPlan(plan);
}

void BountyPopup::ShowTabs(bool areThere) {
    constexpr float kHeight = 104;
    engine::Transform& main = m_Main.node->transform;
    // The lower edge moves up by the height of the tabs, or back to 0 without them, and the other
    // offsets stay.
    main.SetOffsets({main.OffsetMin().x, areThere ? kHeight : 0}, main.OffsetMax());
    m_Bottom.node->SetActive(areThere);
    if (!areThere) return;
    const auto leadTo = [this](engine::Toggle& tab, int plan) {
        tab.onSwitchedOn += {*this, [this, plan] { ShowPlan(plan); }};
    };
    leadTo(*m_Toggle0.toggle, kLeftTab);
    leadTo(*m_Toggle1.toggle, kRightTab);
    // Comes after the handlers are added, because this switch is what calls ShowPlan for the left
    // plan.
    m_Toggle0.toggle->SetIsOn(true);
}

void BountyPopup::ShowPlan(int id) {
    // Set before SetData, which finds the plan and its table row by this id.
    curPage = id;
    SetData();
    // The rows are new, so they are laid out before the list can scroll to one of them.
    engine::LayoutGroup::Rebuild(*m_ScrollViewMain.node);
    if (mNextStep) m_ScrollViewMain.scrollRect->Reveal(*mNextStep);
}

void BountyPopup::SetData() {
    curGrowthPlan = Global::playerData->GetBounty(curPage);
    // An event may come after the plan has gone from the player data.
    if (!curGrowthPlan) return ClosePopup();
    ShowSteps();
    ShowLevel();
    ShowTotalSpin();
    OnUpdateRedDot();
    m_ImgLock.node->SetActive(!curGrowthPlan->ispay());
    // A plan that isn't for sale hides the button even when it is unpaid, while the lock depends
    // on payment alone.
    m_BtnBuy.node->SetActive(!curGrowthPlan->ispay() && CfgData::IsForSale(Row().shopId()));
    m_Bought.node->SetActive(curGrowthPlan->ispay());
    m_TxtBuyPrice.text->text = PriceText(CfgData::CfgShop->Row(Row().shopId()).price());
    m_TxtTitle.text->text = CfgData::GetText(Row().title());
    m_TxtRebate.text->text = CfgData::GetText(Row().rate());
    Tool::LoadImage(*m_TitleBg.image, Row().bg());
}

void BountyPopup::ShowSteps() {
    mBoxItems.Clear();
    // It points into a row that has just been cleared, so it must not outlive the old rows.
    mNextStep = nullptr;
    const auto steps = LIST(curGrowthPlan, planitems);
    for (int i = 0; i < steps.Size(); ++i) {
        BountyItem& row = mBoxItems.Add();
        const int level = CfgData::CfgGrowthPlanAward->Row(steps[i]->id()).value();
        // The level comes from the award table and also fills the text about unlocking.
        row.SetData(steps[i], curGrowthPlan->ispay(), Row().shopId(), CfgData::GetText("jiesuo_tips", level));
        row.ShowLevel(level, i == 0, i == steps.Size() - 1);
        // A free reward counts until it is collected, even if its level isn't reached yet, but an
        // extra one only when it is ready to claim. With levels 5 and 10 fully collected, the list
        // therefore opens at 15.
        const bool isNext = steps[i]->freeplan() != pb::AWARD_COLLECT || steps[i]->extraplan() == pb::AWARD_COMPLETE;
        // Only the first such row is kept, so the earliest reward left is the one revealed.
        if (!mNextStep && isNext) mNextStep = &row.node;
    }
}

void BountyPopup::ShowLevel() {
    const int level = Global::playerData->Level, next = GetNextRewardLvCfg();
    m_TextCurLv.text->text = fmt::format("Lv {}", level);
    m_TextNextLv.text->text = fmt::format("Lv {}", next);
    // The level is capped so the bar can't overrun: level 12 with 15 next gives 12 of 15, and
    // level 40 after a last reward at 35 gives 35 of 35.
    ShowProgress(*m_MainProgress.slider, *m_TextProgress.text, std::min(level, next), next);
}

// The next level with a reward, or the last one when all are reached.
int BountyPopup::GetNextRewardLvCfg() const {
    int value = 0;
    // Relies on the rows of a plan being in rising order of level. At level 12, rows of 5, 10 and
    // 15 stop at 15; at level 10 a row of 10 counts as reached. A plan without rows gives 0.
    for (const auto& step : CfgData::CfgGrowthPlanAward->items()) {
        if (step.packId() != curPage) continue;
        value = step.value();
        if (value > Global::playerData->Level) break;
    }
    return value;
}

void BountyPopup::ShowTotalSpin() {
    // Only the first plan has a total for diamonds; the others show spins alone.
    const bool hasDiamonds = curPage == kFirstPlan;
    m_ItemAllDia.node->SetActive(hasDiamonds);
    m_ImgDiaBg.node->SetActive(hasDiamonds);
    ShowTotal(*m_ItemAllSpin.rewardItem, pb::BELONG_SPINS);
    if (hasDiamonds) ShowTotal(*m_ItemAllDia.rewardItem, pb::BELONG_DIAMOND);
}

// All of an item that the plan has to give.
void BountyPopup::ShowTotal(RewardItem& cell, int itemId) const {
    const auto total = NewRecord<pb::Item>();
    total->set_id(itemId);
    // Free and extra rewards are added together whether or not they are paid for or collected. A
    // step with 10 free and 40 extra and one with 20 free make 70.
    for (const auto& step : curGrowthPlan->planitems())
        for (const auto* items : {&step.freeitems(), &step.extraitems()})
            for (const auto& item : *items)
                if (item.id() == itemId) total->set_count(total->count() + item.count());
    cell.SetBountyData(total, false);
}

void BountyPopup::OnUpdateRedDot() {
    // Both tabs are marked whichever plan is shown, so the one not open can still call for
    // attention.
    ShowRedDot(*m_Toggle0.node, Global::playerData->GetBountyItemRed(kLeftTab));
    ShowRedDot(*m_Toggle1.node, Global::playerData->GetBountyItemRed(kRightTab));
}

void BountyPopup::BuyItem() {
    // Two buttons lead here, and a plan that is already paid for isn't bought again.
    if (!curGrowthPlan->ispay()) Pay(Row().shopId());
}

}  // namespace VX
