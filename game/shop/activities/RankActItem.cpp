/*
 * Fills a row of the ranking in one of two ways: for a member of the team, or for the player's own
 * place, which may be missing. Both end in ShowRewards, which makes a cell for each reward of the
 * rank. Only member rows let a box be pressed, and the press is broadcast with its position for a
 * listener to show the contents.
 */
#include "game/shop/activities/RankActItem.h"

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/ActivityEvents.h"
#include "net/NetProxy.h"
#include "ui/boxes/BoxTip.h"
#include "ui/lists/AddCell.h"
#include "ui/players/ShowPlace.h"
#include "ui/rewards/ActRewardCell.h"

namespace VX {

COMPONENT(RankActPopup_RankActItem);

void RankActPopup_RankActItem::SetData(const Record<pb::RankMember>& member, int activityId) {
    ShowPlace(member->rank(), *m_ImgRank.image, *m_TextMyRank.text);
    m_ImgItemBg.node->SetActive(member->playerid() == Global::playerData->PlayerId);
    m_TextMyRanName.text->text = member->playername();
    m_TextScore.text->text = std::to_string(member->score());
    ShowRewards(activityId, member->rank(), true);
    Global::playerData->LoadOtherHeadImg(RECORD(member, headimage), m_Icon.image);
    // Assigned and not added, so a row that is filled again keeps a single handler, with the new
    // id.
    m_PlayerInfo.exButton->onClick = {*this, [id = member->playerid()] { NetProxy::ReqGetPlayerInfo(id); }};
}

void RankActPopup_RankActItem::SetOwn(const Record<pb::RankMember>& member, int activityId) {
    // Cleared before the checks below, so that old rewards don't stay when there is no member or
    // no place.
    m_RankActItemBox.node->DestroyChildren();
    m_TextMyRanName.text->text = Global::playerData->PlayerName;
    m_ImgRank.node->SetActive(false);
    m_TextMyRank.text->text = m_TextScore.text->text = "";
    if (!member) return;

    m_TextScore.text->text = std::to_string(member->score());
    Global::playerData->LoadMyHeadImg(m_Icon.image);
    ShowPlace(member->rank(), *m_ImgRank.image, *m_TextMyRank.text);
    if (IsPlaced(member->rank())) ShowRewards(activityId, member->rank(), false);
}

void RankActPopup_RankActItem::ShowRewards(int activityId, int rank, bool opensBoxes) {
    m_RankActItemBox.node->DestroyChildren();
    for (const auto& item : Global::playerData->GetRankActReward(activityId, rank)) {
        auto& cell = AddCell<ActRewardCell>(*m_RewardCell.node, *m_RankActItemBox.node);
        cell.SetData(item);
        if (!opensBoxes || !BoxTip::Knows(item->id())) continue;
        cell.node.Add<engine::Button>().onClick +=
            {*this, [&cell, id = item->id()] {
                 // The position is read at the press, so it is right even after the list has
                 // scrolled.
                 EventManager::Broadcast(EventIds::ShowRanActBox, {cell.node.transform.Position(), id});
             }};
    }
}

}  // namespace VX
