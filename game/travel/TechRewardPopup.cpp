/*
 * Fills a grid with the player's collected tech rewards once, when the popup starts, or shows
 * another node in its place if there are none.
 */
#include "data/Global.h"
#include "game/travel/RewardGrid.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// What the player has won since coming to the tech adventure.
class TechRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    engine::Bound<RewardGrid> m_Content{*this, "Rewards"};
    engine::Bound<> m_TetNoSmelt{*this, "TetNoSmelt"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(TechRewardPopup);

void TechRewardPopup::Start() {
    const auto& rewards = Global::playerData->TechReward;
    for (const auto& reward : rewards) m_Content.rewardGrid->Add(*reward, true);
    // Both nodes follow the same test with opposite results, so exactly one of them is active.
    m_Content.node->SetActive(!rewards.empty());
    m_TetNoSmelt.node->SetActive(rewards.empty());
}

}  // namespace VX
