#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "game/main/ActivityManager.h"
#include "game/shop/activities/RankActItem.h"
#include "ui/AddCell.h"
#include "ui/PopupBase.h"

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
    void SetHelpData();
    void SetTopData();
    void DoShowRanActBox(const ItemTip& box);

    Record<pb::Activity> curAct;
    IActivityBar* scoreRankActProgressBar = nullptr;
    engine::RoutineHandle mProgress;

    Bound<ExButton> m_CloseBtn{*this, "CloseBtn"}, m_HelpBtn{*this, "HelpBtn"}, m_HelpTipNode{*this, "HelpTipNode"},
        m_BoxTipNode{*this, "BoxTipNode"};
    Bound<> m_Content{*this, "Content"}, m_RankActItem{*this, "RankActItem"},
        m_ScoreProgressBox{*this, "ScoreProgressBox"}, m_BoxTip{*this, "BoxTip"};
    Bound<RankActPopup_RankActItem> m_MyRank{*this, "MyRank"};
    Bound<engine::Text> m_TextCollectedNum{*this, "TextCollectedNum"}, m_HelpTipNum0{*this, "HelpTipNum0"},
        m_HelpTipNum1{*this, "HelpTipNum1"}, m_HelpTipNum2{*this, "HelpTipNum2"}, m_BoxTipNum0{*this, "BoxTipNum0"},
        m_BoxTipNum1{*this, "BoxTipNum1"};
    Bound<engine::Image> m_BoxTipIcon0{*this, "BoxTipIcon0"}, m_BoxTipIcon1{*this, "BoxTipIcon1"};
};

COMPONENT(RankActPopup);

void RankActPopup::Awake() {
    ShowOpenEffect();
    const auto make = [this](std::shared_ptr<const engine::ObjectTemplate> asset) {
        if (!asset) return;
        engine::Node& bar = engine::Node::Make(asset->layout, asset->name, *m_ScoreProgressBox.node);
        scoreRankActProgressBar = bar.Get<IActivityBar>();
        SetTopData();
    };
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>("ScoreRankActProgressBar", {*this, make});
}

void RankActPopup::Start() {
    for (auto* tip : {&m_HelpTipNode, &m_BoxTipNode}) {
        tip->node->SetActive(false);
        tip->exButton->onClick += {*tip->node, [tip = tip->node] { tip->SetActive(false); }};
    }
    m_HelpBtn.exButton->onClick += {*this, [this] { m_HelpTipNode.node->SetActive(true); }};
    m_CloseBtn.exButton->onClick += Call<&RankActPopup::ClosePopup>(*this);
    EventManager::Listen(EventIds::ActivityRewardPush, Call<&RankActPopup::SetData>(*this));
    EventManager::Listen(EventIds::ShowRanActBox, Call<&RankActPopup::DoShowRanActBox>(*this));
    curAct = Global::playerData->GetFullActivityData(ActivityType::ScoreRankAct);
    if (!curAct) return;
    SetData();
    SetHelpData();
}

void RankActPopup::SetData() {
    if (!curAct) return;
    const auto members = Global::playerData->GetRankTeamMembers(curAct->id());
    m_Content.node->DestroyChildren();
    if (members.Empty()) return;
    for (const auto& member : members)
        AddCell<RankActPopup_RankActItem>(*m_RankActItem.node, *m_Content.node).SetData(member, curAct->id());
    m_MyRank.rankActItem->SetOwn(Global::playerData->GetMyRank(curAct->id()), curAct->id());
    SetTopData();
}

// Once there is a team and its bar has loaded.
void RankActPopup::SetTopData() {
    if (!curAct || Global::playerData->GetRankTeamMembers(curAct->id()).Empty()) return;
    m_TextCollectedNum.text->text = Global::playerData->GetRankActBoxProgress();
    if (scoreRankActProgressBar && !mProgress.Running())
        mProgress = StartRoutine(scoreRankActProgressBar->DoActivityProgress(false));
}

void RankActPopup::SetHelpData() {
    const auto points = [this](int kind) {
        return std::to_string(Global::playerData->GetActIntegralSore(curAct->id(), kind));
    };
    m_HelpTipNum0.text->text = points(1);
    m_HelpTipNum1.text->text = points(3);
    m_HelpTipNum2.text->text = points(2);
}

void RankActPopup::DoShowRanActBox(const ItemTip& box) {
    constexpr float kOfItsOwnSize = 0.5f;
    const auto show = [](auto& icon, auto& label, int itemId, const std::string& text) {
        const CfgItemItem& item = CfgData::CfgItem->Row(itemId);
        Tool::LoadImage(*icon.image, item.icon(), true);
        icon.node->transform.localScale = engine::Vector3(1, 1, 1) * item.iconScale() * kOfItsOwnSize;
        label.text->text = text;
    };
    const auto content = [](int itemId) { return CfgData::CfgItem->Row(itemId).param1(); };
    enum { kCoins = 1, kBronze = 23, kSilver = 24 };
    const int first = box.itemId == kBronze ? 19 : box.itemId == kSilver ? 20 : 29;
    const int second = box.itemId == kBronze ? 22 : box.itemId == kSilver ? 21 : kCoins;
    show(m_BoxTipIcon0, m_BoxTipNum0, first, content(first));
    show(m_BoxTipIcon1, m_BoxTipNum1, second,
         second == kCoins ? GameUtils::GetFormatAmountString(std::atoll(content(second).c_str()))
                          : CfgData::GetText(content(second)));
    m_BoxTipNode.node->SetActive(true);
    m_BoxTip.node->transform.SetPosition(box.position);
}

}  // namespace VX
