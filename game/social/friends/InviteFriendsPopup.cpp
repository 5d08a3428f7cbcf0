/*
 * Offers buttons to share and to invite through FbShareUtils, and shows the reward state from the
 * player's AdjustShare record. Awake connects the buttons, while OnEnable redraws texts, progress
 * and visible groups whenever the popup is enabled. The box button opens a tip whose rewards are
 * filled in at the touch, from the record as it is then.
 */
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/widgets/Slider.h"
#include "services/FbShareUtils.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

// Invites friends to the game, and shows what the player gets for those who come.
class InviteFriendsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override;
    void OnEnable() override;

private:
    void ShowRewards();

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnShare{*this, "BtnShare"}, m_BtnInvite{*this, "BtnInvite"}, m_BtnBox{*this, "BtnBox"};
    Tip m_RewardTip{*this, "RewardTip"};
    Bound<> m_Reward{*this, "Reward"}, m_Goal{*this, "Goal"}, m_NoReward{*this, "NoReward"};
    Bound<engine::Text> m_TextReward{*this, "TextReward"}, m_TextProgress{*this, "TextProgress"};
    Bound<engine::Slider> m_Progress{*this, "Progress"};
    RowList<RewardItem> mRewardItems{*this, "RewardItem", "RewardTip/Content"};
};

COMPONENT(InviteFriendsPopup);

void InviteFriendsPopup::Awake() {
    m_BtnShare.exButton->onClick += {*this, [] { FbShareUtils::ShaderDynamic("fb_sharelink"); }};
    m_BtnInvite.exButton->onClick += {*this, [] { FbShareUtils::InviteFriends("fb_share_friend_link"); }};
    m_BtnBox.exButton->onClick += Call<&InviteFriendsPopup::ShowRewards>(*this);
}

// It promises only what the server has told.
void InviteFriendsPopup::OnEnable() {
    // A tip that was open when the popup was disabled does not reappear with it.
    m_RewardTip.node->SetActive(false);
    const auto& record = Global::playerData->AdjustShare;
    // Without a record the default message stands in. Its unset counts read as 0, so the lines
    // below need no null test and end up showing m_NoReward.
    const pb::AdjustShare& share = record ? *record : pb::AdjustShare::default_instance();
    const int64_t reward = share.shardoneaward().count();
    m_TextReward.text->text = std::to_string(reward);
    ShowProgress(*m_Progress.slider, *m_TextProgress.text, share.shardcount(), share.maxcount());
    m_Reward.node->SetActive(reward > 0);
    m_Goal.node->SetActive(share.maxcount() > 0);
    // The exact opposite of the two conditions above: a reward of 0 with a maxcount of 5 shows the
    // goal alone, and 0 with 0 shows this node alone.
    m_NoReward.node->SetActive(reward <= 0 && share.maxcount() <= 0);
}

void InviteFriendsPopup::ShowRewards() {
    const auto rewards = LIST(Global::playerData->AdjustShare, shardfinishaward);
    // With nothing to list, the tip stays closed instead of opening empty.
    if (rewards.Empty()) return;
    m_RewardTip.node->SetActive(true);
    mRewardItems.Fill(rewards, [](RewardItem& cell, const auto& item) { cell.SetBountyData(item, false); });
}

}  // namespace VX
