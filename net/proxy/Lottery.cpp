/*
 * Fetches the lottery board, uses tickets on it and reports the outcome through events and popups.
 * One query message serves both the opening of the popup and a refresh behind the scenes; its
 * handler tells them apart by whether the request is awaited. Each handler stores the board before
 * it opens or broadcasts anything, so the screens read the new state.
 */
#include "core/EventManager.h"
#include "data/events/OfferEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/OfferPopups.h"
#include "net/Request.h"

namespace VX {
namespace {

template <class Message>
void StoreBoard(const Record<Message>& message) {
    if (message->has_shoplotto()) Global::playerData->UpdateShopLottery(RECORD(message, shoplotto));
}

void ResOpenLottery(const Record<pb::STC_SHOP_LOTTO_QUERY_MSG>& reply) {
    if (!EndsWait(reply)) return;
    StoreBoard(reply);
    if (IsAwaited()) return Open(PopupConst::LotteryPopup);  // by the player
    // Listeners must accept a null payload here, while NotifyLotteryMsg sends its push with the
    // same event.
    EventManager::Broadcast(EventIds::Lottery_Ticket_Update, nullptr);
}

void ResStartLottery(const Record<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>& reply) {
    if (!EndsWait(reply)) return;
    StoreBoard(reply);
    // An open lottery popup can present the result from this event; the reward popup below stands
    // in when it is closed.
    EventManager::Broadcast(EventIds::Lottery_Result, reply);
    if (!UIManager::ContainsOpenPopup(PopupConst::LotteryPopup) && reply->has_grid())  // the player didn't wait
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(RECORD(reply, grid), awards));
}

void NotifyLotteryMsg(const Record<pb::STC_SHOP_LOTTO_TICKET_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    StoreBoard(push);
    EventManager::Broadcast(EventIds::Lottery_Ticket_Update, push);
}

}  // namespace

void NetProxy::RegisterLotteryEvent() {
    Register(ResOpenLottery);
    Register(ResStartLottery);
    Register(NotifyLotteryMsg);
}

void NetProxy::ReqOpenLottery() {
    SendAndWait(pb::CTS_SHOP_LOTTO_QUERY_MSG()).OnFailure([] {});  // awaited, unlike the next
}

void NetProxy::ReqFreshLottery() { Send(pb::CTS_SHOP_LOTTO_QUERY_MSG()); }

void NetProxy::ReqStartLottery() { Spend(pb::CTS_SHOP_LOTTO_USE_TICKET_MSG()); }

}  // namespace VX
