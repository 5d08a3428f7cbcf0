/*
 * Draws a step with its free and its paid reward and turns a press into a claim or a payment.
 * SetData keeps the step, the paid flag and the shop id, which ShowPaid and Press read later; the
 * claim itself is left to the subclass.
 */
#include "game/shop/offers/PlanRow.h"

#include "engine/scene/Need.h"
#include "game/shop/store/Purchase.h"

namespace VX {

void PlanRow::Start() {
    m_BoxFree.exButton->onClick += {*this, [this] { Press(Free); }};
    m_BoxPay.exButton->onClick += {*this, [this] { Press(Extra); }};
}

void PlanRow::SetData(const Record<pb::PlanItem>& step, bool isPay, int shopId, const std::string& condition) {
    curPlayItem = step;
    curIsPay = isPay;
    mShopId = shopId;
    Show(*m_ItemFree.rewardItem, LIST(step, freeitems)[0], step->freeplan(), false);
    ShowPaid(*m_ItemPay.rewardItem, LIST(step, extraitems)[0]);
    m_ImgLvBg.exButton->SetGray(step->freeplan() == pb::AWARD_INCOMPLETE);
    m_BoxFree.exButton->interactable = step->freeplan() != pb::AWARD_COLLECT;
    // Before the payment the paid box can be pressed only while the offer is for sale, as the
    // press leads there.
    m_BoxPay.exButton->interactable = step->extraplan() != pb::AWARD_COLLECT && (isPay || CfgData::IsForSale(shopId));
    m_BoxFree.exButton->SetObstacle(step->freeplan() == pb::AWARD_INCOMPLETE ? condition : "");
    // Without payment no condition is set, even for a step that isn't reached, so that the press
    // gets through to Pay.
    m_BoxPay.exButton->SetObstacle(isPay && step->extraplan() == pb::AWARD_INCOMPLETE ? condition : "");
}

void PlanRow::ShowPaid(RewardItem& cell, const Record<pb::Item>& item) {
    Show(cell, item, curPlayItem->extraplan(), !curIsPay);
}

void PlanRow::Show(RewardItem& cell, const Record<pb::Item>& item, pb::AwardState state, bool isLocked) {
    cell.node.SetActive(bool(item));
    if (!item) return;
    cell.SetBountyData(item, state == pb::AWARD_COMPLETE);
    engine::Need(cell.node, "ImageGet").SetActive(state == pb::AWARD_COLLECT);
    engine::Need(cell.node, "ImageLock").SetActive(isLocked);
    // This mark is optional: a cell without such a node is left as it is.
    if (auto* notYet = cell.node.Find("ImageNoOpen")) notYet->SetActive(state == pb::AWARD_INCOMPLETE);
}

// Who hasn't paid yet is led to the offer, also by a step that isn't reached.
void PlanRow::Press(Award award) {
    if (award == Extra && !curIsPay) return Pay(mShopId);
    const auto state = award == Free ? curPlayItem->freeplan() : curPlayItem->extraplan();
    // A reward that isn't reached or is already taken causes no request.
    if (state == pb::AWARD_COMPLETE) Claim(curPlayItem->id(), award);
}

}  // namespace VX
