/*
 * Declares the row that the ranking list and the player's own line share, so that place, name,
 * score and rewards are laid out by the same code.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A player in the team of the score-rank activity, with what the place gives.
class RankActPopup_RankActItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::RankMember>& member, int activityId);
    void SetOwn(const Record<pb::RankMember>& member, int activityId);  // null: in no team
    // Gives a Bound of this type its named pointer, as in m_MyRank.rankActItem.
    struct Slot {
        RankActPopup_RankActItem* rankActItem;
    };

private:
    // Replaces the rewards already shown; opensBoxes decides whether those known to BoxTip can be
    // pressed.
    void ShowRewards(int activityId, int rank, bool opensBoxes);

    engine::Bound<> m_ImgItemBg{*this, "ImgItemBg"}, m_RankActItemBox{*this, "RankActItemBox"},
        m_RewardCell{*this, "RewardCell"};
    engine::Bound<engine::Image> m_ImgRank{*this, "ImgRank"}, m_Icon{*this, "Icon"};
    engine::Bound<engine::Text> m_TextMyRank{*this, "TextMyRank"}, m_TextMyRanName{*this, "TextMyRanName"},
        m_TextScore{*this, "TextScore"};
    engine::Bound<ExButton> m_PlayerInfo{*this, "PlayerInfo"};
};

}  // namespace VX
