// Attacks on the mines of other players, which a spin wins. Whatever becomes of one, it ends that spin.
#include "core/EventManager.h"
#include "data/events/MainEvents.h"
#include "data/events/MineEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MinePopups.h"
#include "net/Request.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Both ways in which an attack can fail meet here: an error reply while the attack popup is still
// open, and the event that ReqAttackMysteryMine hands to its wait. The spin is completed last,
// after both mine popups were told to close.
void GiveUp() {
    UIManager::ClosePopup(PopupConst::MysteryMineRevengeListPopup);
    UIManager::ClosePopup(PopupConst::MysteryMineAttackPopup);
    SpinComplete();
}

// What comes after the attack was given up ends no other spin.
void ResAttackMysteryMine(const Record<pb::STC_SPIN_MINE_ATTACK_MSG>& reply) {
    // Whether the popup is open is read before the broadcast below. A listener that closes the
    // popup in answer to the event can then not make this reply look late and bring up the result
    // a second time.
    const bool isFine = EndsWait(reply), isOpen = UIManager::ContainsOpenPopup(PopupConst::MysteryMineAttackPopup);
    if (!isFine) return isOpen ? GiveUp() : void();
    EventManager::Broadcast(EventIds::Event_ChangeMySteryMine_AttackComplete, reply);
    if (!isOpen) ShowLate(PopupConst::MysteryMineAttackResultPopup, reply);
}

void ResMysteryMineRevengeList(const Record<pb::STC_QUERY_MINE_REVENGE_LIST_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Open(PopupConst::MysteryMineRevengeListPopup, LIST(reply, players));
}

void ResUpdateMysteryMineTarget(const Record<pb::STC_QUERY_MINE_ATTACT_LIST_MSG>& reply) {
    if (!EndsWait(reply)) return;
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);  // who pays for it
    const auto players = LIST(reply, players);
    // The first player of the list becomes the target. An empty list keeps the target that is
    // stored, yet the list is broadcast in either case.
    if (!players.Empty()) Global::playerData->UpdateMysteryMineTarget(players[0]);
    EventManager::Broadcast(EventIds::Event_ChangeMySteryMine_AttackTarget, players);
}

void ResAdvertisementMineAttack(const Record<pb::STC_ADVERTISEMENT_MINE_ATTACK_MSG>& reply) {
    // A fine reply may come without an item. The wait is over then too, but there is no reward to
    // show.
    if (!EndsWait(reply) || !reply->has_watchaditem()) return;
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(reply->watchaditem()));
}

struct Listener : engine::Object {
    void OnWaitMysteryMineHandler() {
        ToastManager::ShowToastWithTextKey("yichang_tips");
        GiveUp();
    }
};

}  // namespace

void NetProxy::RegisterMysteryMinerEvent() {
    // It is static because the callback given to Listen refers to it long after this function has
    // returned.
    static Listener listener;
    Register(ResAttackMysteryMine);
    Register(ResMysteryMineRevengeList);
    Register(ResUpdateMysteryMineTarget);
    Register(ResAdvertisementMineAttack);
    EventManager::Listen(EventIds::Event_WaitMysteryMine_Attack_Msg,
                         engine::Call<&Listener::OnWaitMysteryMineHandler>(listener));
}

void NetProxy::ReqUpdateMysteryMineTarget() { Spend(pb::CTS_QUERY_MINE_ATTACT_LIST_MSG()); }

void NetProxy::ReqMysteryMineRevengeList() { SendAndWait(pb::CTS_QUERY_MINE_REVENGE_LIST_MSG()); }

void NetProxy::ReqAttackMysteryMine(int64_t playerId, int mineId) {
    pb::CTS_SPIN_MINE_ATTACK_MSG request;
    request.set_targetid(playerId);
    request.set_mineid(mineId);
    // The event named here is the one that Listener hears, so it leads to a toast and to GiveUp,
    // and the spin does not hang on a missing reply.
    SendAndWait(request, 20, EventIds::Event_WaitMysteryMine_Attack_Msg);
}

void NetProxy::ReqAdvertisementMineAttack(AdTicketUseType adTicketUseType) {
    pb::CTS_ADVERTISEMENT_MINE_ATTACK_MSG request;
    request.set_watchtype(int(adTicketUseType));
    SendAndWait(request);
}

}  // namespace VX
