// The carnival plan, and the challenge tower.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/PopupConst.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/ToastManager.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

// The value of fightresult that counts as a victory.
constexpr int kWon = 1;

// Tells whether the player is still waiting for the fight's result. The request sets it and the
// reply takes it back.
Pending towerFight;

// Leaves the fight without a result, either after a refusal or as the callback given to Await.
void LeaveTowerFight() { UIManager::ClosePopup(PopupConst::ChallengeTowerAttackPopup); }

// The reply comes in two forms. With a plan, a new step has begun: the whole plan is replaced and
// a toast names the step. Without one, only the claimed item is exchanged within the plan that is
// already stored.
void ResCarnivalStcAward(const Record<pb::STC_CARNIVAL_PLAN_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    if (const auto next = RECORD(reply, carnivalplan)) {
        Global::playerData->UpdateCarnivalPlan(next);
        ToastManager::ShowToast(CfgData::GetText("shangjin_jieduan2", next->step()));
    } else {
        LIST(RECORD(Global::playerData->PlayerGift, carnivalplan), planitems).ReplaceById(reply->planitem());
    }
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
    if (!reply->has_carnivalplan()) EventManager::Broadcast(EventIds::RefreshCarnival);
}

void ResChallengeTowerResult(const Record<pb::STC_PATA_CHALLENGE_MSG>& reply) {
    // Arrived is asked for a refused reply too, so that the fight doesn't stay pending. A refusal
    // closes the attack popup only if the player is still waiting there.
    const bool fine = EndsWait(reply), awaited = towerFight.Arrived();
    if (!fine) {
        if (awaited) LeaveTowerFight();
        return;
    }
    // A layer in the reply isn't enough to track a pass; the fight must have been won as well.
    if (reply->has_patalayer() && reply->fightresult() == kWon)
        CoinAdjust::TrackChallengeTowerPass(reply->patalayer().id());
    if (reply->has_civilization()) Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    // Both the fought layer and the next one are marked as unlocked before they are stored. Either
    // may be absent and is then skipped.
    for (const auto& layer : {RECORD(reply, patalayer), RECORD(reply, nextlayer)}) {
        if (!layer) continue;
        layer->set_isunlock(true);
        Global::playerData->UpdateChallengeTowerData(layer);
    }
    if (!awaited) return EventManager::Broadcast(EventIds::Event_ChallengeTower_Update);  // the fight was left
    EventManager::Broadcast(EventIds::Event_ChallengeTowerAttack_Complete, reply);
    // The tower's update is handed to the popup as a callback instead of being broadcast here,
    // whereas a fight that was left broadcasts it directly.
    UIManager::ShowPopup(PopupConst::ChallengeTowerAttackResultPopup, reply,
                         {*Global::playerData, [] { EventManager::Broadcast(EventIds::Event_ChallengeTower_Update); }});
}

}  // namespace

void NetProxy::RegisterCarnivalEvent() {
    Register(ResCarnivalStcAward);
    Register(ResCarnivalStcNotify);
    Register(ResCarnivalQuery);
}

void NetProxy::RegisterChallengeTowerEvent() { Register(ResChallengeTowerResult); }

void NetProxy::ReqCarnivalQuery() {
    MaskManager::ShowNetWaiting();
    Send(pb::CTS_CARNIVAL_QUERY_MSG());
}

void NetProxy::ReqCarnivalAward(int planItemId, int awardType) {
    // The waiting mask is raised by hand, as plain Send is used here.
    MaskManager::ShowNetWaiting();
    pb::CTS_CARNIVAL_PLAN_AWARD_MSG request;
    request.set_planitemid(planItemId);
    request.set_awardtype(awardType);
    Send(request);
}

void NetProxy::ReqChallengeTowerResult(int layer) {
    MaskManager::ShowNetWaiting();
    // Set before the request goes out, so that the reply finds the fight awaited.
    towerFight.Await(LeaveTowerFight);
    pb::CTS_PATA_CHALLENGE_MSG request;
    request.set_layer(layer);
    Send(request);
}

}  // namespace VX
