#pragma once
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/rewards/ActRewardItem.h"

namespace VX {

// What a box holds, over its screen until it is touched.
//     "RewardPreviewNode": {"@use": "RewardPreview"}
class RewardPreview : public engine::Component {
public:
    using Component::Component;
    void Show(const List<pb::Item>& awards);
    void Show(const List<pb::Item>& awards, engine::Vector3 position);  // within the screen

    void Awake() override { HideWhenTouched(node); }
    struct Slot {
        RewardPreview* rewardPreview;
    };

private:
    engine::Bound<> m_TopTip{*this, "TopTip"};
    RowList<ActRewardItem> m_Rewards{*this, "RewardCell", "ReawardsContainr"};
};

}  // namespace VX
