#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/PopupConst.h"
#include "game/village/FighterPanel.h"
#include "ui/ExButton.h"
#include "ui/PopupBase.h"
#include "ui/RewardItem.h"
#include "ui/SoundManager.h"
#include "ui/UIManager.h"

namespace VX {

// Who won the fight for a floor of the challenge tower, and what it brought.
class ChallengeTowerAttackResultPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& reply) override;
    void Start() override;

private:
    void ShowFighters();
    void ShowRewards();
    void OnCloseClick();

    engine::Bound<> m_Win{*this, "Win"}, m_Lose{*this, "Lose"}, m_ReawardsContainer{*this, "ReawardsContainer"},
        mRewardItem{*this, "RewardItem"};
    engine::Bound<FighterPanel> m_SelfInfo{*this, "SelfInfo"}, m_EnemyInfo{*this, "EnemyInfo"};
    engine::Bound<ExButton> m_BtnSure{*this, "BtnSure"};
    Record<pb::STC_PATA_CHALLENGE_MSG> data;
};

COMPONENT(ChallengeTowerAttackResultPopup);

// Both names are the client's own: the guard's is a text.
void ChallengeTowerAttackResultPopup::SetParameter(const engine::Payload& reply) {
    data = std::any_cast<const Record<pb::STC_PATA_CHALLENGE_MSG>&>(reply);
    data->mutable_attacker()->set_playername(Global::playerData->PlayerName);
    data->mutable_defender()->set_playername(CfgData::GetText("tips_boss"));
}

void ChallengeTowerAttackResultPopup::Start() {
    constexpr int kWon = 1;
    const bool won = data->fightresult() == kWon;
    m_BtnSure.exButton->onClick += engine::Call<&ChallengeTowerAttackResultPopup::OnCloseClick>(*this);
    SoundManager::PlayFxDelay(won ? 1508 : 1204, 0.2f);
    m_Win.node->SetActive(won);
    m_Lose.node->SetActive(!won);
    ShowRewards();
    ShowFighters();
}

void ChallengeTowerAttackResultPopup::ShowRewards() {
    for (const auto& award : LIST(data, awards)) {
        engine::Node& reward = engine::Node::Copy(*mRewardItem.node, *m_ReawardsContainer.node);
        Tool::ResetLocalTrans(reward);
        reward.SetActive(true);
        reward.Get<RewardItem>()->SetData(award, true, true);
    }
}

void ChallengeTowerAttackResultPopup::ShowFighters() {
    m_SelfInfo.fighterPanel->SetData(RECORD(data, attacker));
    m_EnemyInfo.fighterPanel->SetData(RECORD(data, defender));
    Global::playerData->LoadMyHeadImg(&m_SelfInfo.fighterPanel->Icon());
    if (const auto* floor = CfgData::CfgPata->Get(data->patalayer().id()))
        Tool::LoadImage(m_EnemyInfo.fighterPanel->Icon(), floor->bossIcon());
}

void ChallengeTowerAttackResultPopup::OnCloseClick() {
    ClosePopup();
    UIManager::ClosePopup(PopupConst::ChallengeTowerAttackPopup);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

}  // namespace VX
