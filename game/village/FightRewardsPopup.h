#pragma once
#include "game/village/FighterPanel.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Who won a fight for a mine or a floor of the tower, and the rewards.
class FightRewardsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

protected:
    void ShowFight(bool won, const Record<pb::FighterInfo>& attacker, const Record<pb::FighterInfo>& defender);
    void AddReward(const Record<pb::Item>& reward);
    virtual void OnCloseClick() = 0;

    engine::Bound<FighterPanel> m_SelfInfo{*this, "SelfInfo"}, m_EnemyInfo{*this, "EnemyInfo"};

private:
    engine::Bound<> m_Win{*this, "Win"}, m_Lose{*this, "Lose"}, m_ReawardsContainer{*this, "ReawardsContainer"},
        mRewardItem{*this, "RewardItem"};
    engine::Bound<ExButton> m_BtnSure{*this, "BtnSure"};
};

}  // namespace VX
