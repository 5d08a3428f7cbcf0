#pragma once
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/rewards/RewardItem.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A step on the way of a plan: a reward for everybody, and more for who has paid for the plan.
class PlanRow : public engine::Component {
public:
    using Component::Component;
    // With the offer that opens the paid rewards, and what a step wants that isn't reached.
    void SetData(const Record<pb::PlanItem>& step, bool isPay, int shopId, const std::string& condition);
    void Start() override;

protected:
    enum Award { Free, Extra };
    virtual void Claim(int step, Award award) = 0;
    void ShowPaid(RewardItem& cell, const Record<pb::Item>& item);

    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};

private:
    static void Show(RewardItem& cell, const Record<pb::Item>& item, pb::AwardState state, bool isLocked);
    void Press(Award award);

    engine::Bound<ExButton> m_ImgLvBg{*this, "ImgLvBg"}, m_BoxFree{*this, "BoxFree"}, m_BoxPay{*this, "BoxPay"};
    engine::Bound<RewardItem> m_ItemFree{*this, "ItemFree"}, m_ItemPay{*this, "ItemPay0"};
    Record<pb::PlanItem> curPlayItem;
    bool curIsPay = false;
    int mShopId = 0;
};

}  // namespace VX
