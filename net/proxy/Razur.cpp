// The Razur board, a grid of prizes that tickets are played on.
#include "core/EventManager.h"
#include "data/RazurPrizes.h"
#include "data/WithId.h"
#include "data/events/OfferEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/OfferPopups.h"
#include "net/Request.h"

namespace VX {
namespace {

void ResStcRazurQuery(const Record<pb::STC_RAZUR_QUERY_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // A reply without a board keeps the one that is stored.
    if (reply->has_razur()) Global::playerData->MyRazur = RECORD(reply, razur);
    if (reply->sceneid() == QueryScene::OpenScreen) Open(PopupConst::RazurPopup);
}

void ResStcRazurSpin(const Record<pb::STC_RAZUR_SPIN_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    player.UpdateRazurCard(reply->razurcard());
    const auto won = LIST(reply, awards);
    // While a following board is already waiting in NewRazur, the prizes belong to that one,
    // otherwise to MyRazur. Each is matched by id and put back at its own index, so the grid keeps
    // its order.
    auto places = LIST(player.NewRazur ? player.NewRazur : player.MyRazur, awards);
    for (int i = 0; i < places.Size(); ++i)
        if (const auto award = won.Find(WithId(places[i]->id()))) places.Replace(i, *award);
    // A new board is stored only after the prizes were entered in the old one. It is kept apart
    // from MyRazur, so an open popup can still show the old board with what was won.
    if (reply->has_razur()) player.NewRazur = RECORD(reply, razur);
    if (UIManager::ContainsOpenPopup(PopupConst::RazurPopup))
        return EventManager::Broadcast(EventIds::RefreshRazur, won);
    // With the popup closed nobody has to see the old board any more, so the new one takes its
    // place at once. The exchange also empties NewRazur, so the next spin writes to MyRazur again.
    if (player.NewRazur) player.MyRazur = std::exchange(player.NewRazur, nullptr);
    if (!won.Empty()) UIManager::ShowPopup(PopupConst::CommonRewardPopup, RazurPrizes(won));
}

}  // namespace

void NetProxy::RegisterRazurEvent() {
    Register(ResStcRazurQuery);
    Register(ResStcRazurSpin);
}

void NetProxy::ReqRazurSpin(int bet) {
    pb::CTS_RAZUR_SPIN_MSG request;
    request.set_bet(bet);
    Spend(request);
}

void NetProxy::ReqRazurQuery(int sceneId) {
    pb::CTS_RAZUR_QUERY_MSG request;
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

}  // namespace VX
