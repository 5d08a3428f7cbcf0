/*
 * Sends a tower fight and turns its reply into stored layers, events and a result popup. The data
 * is updated first in either case; then the path splits by whether the player still awaits the
 * result. If so, the fight's screen is told and the popup gets the tower update as a callback; if
 * not, the update goes out at once and the result is shown late.
 */
#include "core/EventManager.h"
#include "data/events/TowerEvents.h"
#include "data/popups/TowerPopups.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

constexpr int kWon = 1;

void LeaveTowerFight() { UIManager::ClosePopup(PopupConst::ChallengeTowerAttackPopup); }

void ResChallengeTowerResult(const Record<pb::STC_PATA_CHALLENGE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    if (reply->has_patalayer() && reply->fightresult() == kWon)
        CoinAdjust::TrackChallengeTowerPass(reply->patalayer().id());
    if (reply->has_civilization()) Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    // Either layer may be absent; those present are unlocked before being stored.
    for (const auto& layer : {RECORD(reply, patalayer), RECORD(reply, nextlayer)}) {
        if (!layer) continue;
        layer->set_isunlock(true);
        Global::playerData->UpdateChallengeTowerData(layer);
    }
    if (!IsAwaited()) {  // the fight was left
        EventManager::Broadcast(EventIds::Event_ChallengeTower_Update);
        return ShowLate(PopupConst::ChallengeTowerAttackResultPopup, reply);
    }
    EventManager::Broadcast(EventIds::Event_ChallengeTowerAttack_Complete, reply);
    UIManager::ShowPopup(PopupConst::ChallengeTowerAttackResultPopup, reply,
                         {*Global::playerData, [] { EventManager::Broadcast(EventIds::Event_ChallengeTower_Update); }});
}

}  // namespace

void NetProxy::RegisterChallengeTowerEvent() { Register(ResChallengeTowerResult); }

void NetProxy::ReqChallengeTowerResult(int layer) {
    pb::CTS_PATA_CHALLENGE_MSG request;
    request.set_layer(layer);
    // Without this, a failed request would leave the attack popup open.
    SendAndWait(request).OnFailure(LeaveTowerFight);
}

}  // namespace VX
