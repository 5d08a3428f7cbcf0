/*
 * Fills one row of a member list from a guild member record and, on a press, passes that member's
 * info to the player popup.
 */
#include "game/social/union/MemberItem.h"

#include "data/CfgData.h"
#include "data/popups/UnionPopups.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(MemberItem);

void MemberItem::Awake() { mRow.onClick += engine::Call<&MemberItem::OnClick>(*this); }

void MemberItem::SetDate(const Record<pb::GuildMember>& member) {
    constexpr int kChairman = 1, kOneMember = 1;
    mInfo = {member, member->mutable_info()};
    ShowPlayer(mInfo, m_Head.image, m_HeadBox.image, m_MemberName.text);
    const bool isOwn = mInfo->playerid() == Global::playerData->PlayerId;
    m_Own.node->SetActive(isOwn);
    // Title 1 gets the chairman text; every other title gets the member text, with 1 as its
    // argument.
    m_Post.text->text = member->title() == kChairman ? CfgData::GetText("gonghui_huizhang")
                                                     : CfgData::GetText("gonghui_chengyuan", kOneMember);
    m_LV.text->text = std::to_string(mInfo->level());
    m_CupLV.text->text = std::to_string(mInfo->star());
    ShowOnline(*mInfo, *m_Line.text, mOnlineTextCol, mOfflineCol);
    mRow.UpdateTextsColor();
    // The player's own row takes no press, so OnClick serves the other members.
    mRow.interactable = !isOwn;
}

// mIsMineUnion comes from the node's setting, not from the record.
void MemberItem::OnClick() { UIManager::ShowPopup(PopupConst::UnionPlayerInfoPopup, {mInfo, mIsMineUnion}); }

}  // namespace VX
