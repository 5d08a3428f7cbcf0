#pragma once
#include "ui/rewards/ActRewardCell.h"

namespace VX {

// A reward in the boxes and packs of activities and the shop: in a frame, and marked once the player has got it.
class ActRewardItem : public ActRewardCell {
public:
    using ActRewardCell::ActRewardCell;
    void SetData(const Record<pb::Item>& item);
    void SetBgAct(bool active) { m_ImgBg.node->SetActive(active); }
    void SetGetAct(bool active) { m_ImgGet.node->SetActive(active); }
    struct Slot {
        ActRewardItem* actRewardItem;
    };

private:
    engine::Bound<> m_ImgBg{*this, "ImgBg"}, m_ImgGet{*this, "ImgGet"};
};

}  // namespace VX
