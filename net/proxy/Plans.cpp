// The growth plan and the carnival plan.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/OfferEvents.h"
#include "data/popups/CommonPopups.h"
#include "net/Request.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

void ResCarnivalStcAward(const Record<pb::STC_CARNIVAL_PLAN_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The reply either brings a whole new plan, which replaces the old one and whose step the
    // toast names, or only the item that was claimed. In the second case just the entry with the
    // same id is exchanged in the stored plan, and the others stay.
    if (const auto next = RECORD(reply, carnivalplan)) {
        Global::playerData->UpdateCarnivalPlan(next);
        ToastManager::ShowToast(CfgData::GetText("shangjin_jieduan2", next->step()));
    } else {
        LIST(RECORD(Global::playerData->PlayerGift, carnivalplan), planitems).ReplaceById(reply->planitem());
    }
    // The reward is shown in both cases, with the plan already up to date.
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
    EventManager::Broadcast(EventIds::RefreshCarnival);
}

void ResCarnivalStcNotify(const Record<pb::STC_CARNIVAL_PLAN_NOTIFY_MSG>& push) {
    if (!EndsWait(push)) return;
    Global::playerData->UpdateCarnivalPlan(RECORD(push, carnivalplan));
    EventManager::Broadcast(EventIds::RefreshCarnival);
}

void ResCarnivalQuery(const Record<pb::STC_CARNIVAL_QUERY_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateCarnivalPlan(RECORD(reply, carnivalplan));
    // A reply without a plan has handed null to UpdateCarnivalPlan, and it is only for this case
    // that the refresh is broadcast here.
    if (!reply->has_carnivalplan()) EventManager::Broadcast(EventIds::RefreshCarnival);
}

void ResStcGrowthPlanAward(const Record<pb::STC_GROWTH_PLAN_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The plan that holds the item is not looked up. The exchange is tried in each plan and goes
    // by the item's id, so an id that two plans shared would be replaced in both.
    for (const auto& plan : LIST(Global::playerData->PlayerGift, plans))
        LIST(plan, planitems).ReplaceById(reply->planitem());
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
    EventManager::Broadcast(EventIds::RefreshBounty);
}

}  // namespace

void NetProxy::RegisterCarnivalEvent() {
    Register(ResCarnivalStcAward);
    Register(ResCarnivalStcNotify);
    Register(ResCarnivalQuery);
}

void NetProxy::ReqCarnivalQuery() { SendAndWait(pb::CTS_CARNIVAL_QUERY_MSG()); }

void NetProxy::ReqCarnivalAward(int planItemId, int awardType) {
    pb::CTS_CARNIVAL_PLAN_AWARD_MSG request;
    request.set_planitemid(planItemId);
    request.set_awardtype(awardType);
    SendAndWait(request);
}

// The growth plan goes by the name of bounty in its events: NotifyShopPay broadcasts the same
// RefreshBounty when a purchase changes such a plan.
void NetProxy::RegisterBountyEvent() { Register(ResStcGrowthPlanAward); }

void NetProxy::ReqGrowthPlanAward(int planItemId, int awardType) {
    pb::CTS_GROWTH_PLAN_AWARD_MSG request;
    request.set_planitemid(planItemId);
    request.set_awardtype(awardType);
    SendAndWait(request);
}

}  // namespace VX
