// What the player picks when a spin wins a lucky event.
#include "core/EventManager.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "net/Request.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Both ways out of the choice end here, the shown reward and the failed request. Leaving out
// either would keep the spin from being completed.
void EndLuckyEvent() {
    Global::playerData->IsOverRandomEvent = false;
    SpinComplete();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void ResChoiceEvent(const Record<pb::STC_RANDOM_EVENT_MSG>& reply) {
    if (!IsFineQuietly(reply)) return;
    const bool coins = reply->item().id() == pb::BELONG_GOLD_COIN;
    if (!coins && reply->has_civilization())
        Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    // The failure handler has already run EndLuckyEvent by now, so the reward is only shown and
    // the spin is not completed a second time.
    if (!IsAwaited()) return ShowLate(PopupConst::CommonRewardPopup, OneItem(reply->item()));  // the spin has ended
    UIManager::ShowPopup(PopupConst::RewardEffectPopup, coins ? RewardEffectType::Coin : RewardEffectType::Leaf);
    // Gives the effect a second on screen before the spin ends.
    CoroutineRunner::DelayCall(1, {*Global::playerData, EndLuckyEvent});
}

}  // namespace

void NetProxy::RegisterLuckyEvent() { Register(ResChoiceEvent); }

void NetProxy::ReqChoiceEvent(int itemId) {
    pb::CTS_RANDOM_EVENT_MSG request;
    request.set_itemid(itemId);
    Send(request).OnFailure(EndLuckyEvent);
}

}  // namespace VX
