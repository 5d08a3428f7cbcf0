// What the player picks when a spin wins a lucky event.
#include "core/EventManager.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "net/Request.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

Awaited luckyEvent;

void EndLuckyEvent() {
    Global::playerData->IsOverRandomEvent = false;
    SpinComplete();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void ResChoiceEvent(const Record<pb::STC_RANDOM_EVENT_MSG>& reply) {
    const bool fine = reply->errorcode() == pb::SUCCESS, coins = reply->item().id() == pb::BELONG_GOLD_COIN;
    if (fine && !coins && reply->has_civilization())
        Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    if (!luckyEvent.Arrived(fine ? Outcome::Fine : Outcome::Refused) || !fine) return;  // the spin has ended
    UIManager::ShowPopup(PopupConst::RewardEffectPopup, coins ? RewardEffectType::Coin : RewardEffectType::Leaf);
    CoroutineRunner::DelayCall(1, {*Global::playerData, EndLuckyEvent});
}

}  // namespace

void NetProxy::RegisterLuckyEvent() { Register(ResChoiceEvent); }

void NetProxy::ReqChoiceEvent(int itemId) {
    luckyEvent.AwaitOr(EndLuckyEvent);
    pb::CTS_RANDOM_EVENT_MSG request;
    request.set_itemid(itemId);
    Send(request);
}

}  // namespace VX
