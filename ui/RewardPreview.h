#pragma once
#include "ui/ActRewardItem.h"
#include "ui/RowList.h"

namespace VX {

// What a box holds, over its screen until it is touched.
//     "RewardPreviewNode": {"@use": "RewardPreview"}
class RewardPreview : public engine::Component {
public:
    using Component::Component;
    void Show(const List<pb::Item>& awards);
    void Show(const List<pb::Item>& awards, engine::Vector3 position);

    void Awake() override;
    struct Slot {
        RewardPreview* rewardPreview;
    };

private:
    void HideTip() { node.SetActive(false); }

    engine::Bound<> m_TopTip{*this, "TopTip"};
    RowList<ActRewardItem> mRewards{*this, "RewardCell", "ReawardsContainr"};
};

}  // namespace VX
