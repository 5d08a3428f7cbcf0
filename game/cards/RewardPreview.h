#pragma once
#include "engine/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What a box holds, over its screen until it is touched.
//     "RewardPreviewNode": {"@use": "RewardPreview"}
class RewardPreview : public engine::Component {
public:
    using Component::Component;
    void Show(const List<pb::Item>& awards);
    void Show(const List<pb::Item>& awards, const engine::Node& box);  // at the box

    void Awake() override;
    struct Slot {
        RewardPreview* rewardPreview;
    };

private:
    void HideTip() { node.SetActive(false); }

    engine::Bound<> m_TopTip{*this, "TopTip"}, m_ReawardsContainr{*this, "ReawardsContainr"},
        mRewardCell{*this, "RewardCell"};
};

}  // namespace VX
