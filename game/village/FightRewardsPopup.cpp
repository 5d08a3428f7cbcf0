/*
 * Fills the result screen of a fight for the popups derived from it: they call ShowFight with the
 * outcome, AddReward for each reward, and settle in OnCloseClick what the button does.
 */
#include "game/village/FightRewardsPopup.h"

#include "core/Tool.h"
#include "data/Global.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardItem.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

void FightRewardsPopup::Start() {
    m_BtnSure.exButton->onClick += engine::Call<&FightRewardsPopup::OnCloseClick>(*this);
}

void FightRewardsPopup::ShowFight(bool won, const Record<pb::FighterInfo>& attacker,
                                  const Record<pb::FighterInfo>& defender) {
    SoundManager::PlayFxDelay(won ? SoundConst::Won : SoundConst::Lost, 0.2f);
    m_Win.node->SetActive(won);
    m_Lose.node->SetActive(!won);
    m_SelfInfo.fighterPanel->SetData(attacker);
    m_EnemyInfo.fighterPanel->SetData(defender);
    // Has to follow SetData, which loads a picture into the same icon. The attacker is thus taken
    // to be the player.
    Global::playerData->LoadMyHeadImg(&m_SelfInfo.fighterPanel->Icon());
}

void FightRewardsPopup::AddReward(const Record<pb::Item>& reward) {
    auto& cell = AddCell<RewardItem>(*mRewardItem.node, *m_ReawardsContainer.node);
    Tool::ResetLocalTrans(cell.node);
    cell.SetData(reward, true, true);
}

}  // namespace VX
