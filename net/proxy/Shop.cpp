// Offers, the special shop and subscriptions. Money is paid on the phone, and the server then pushes the goods.
#include <algorithm>

#include "core/EventManager.h"
#include "data/WithId.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/OfferPopups.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "services/SdkPlugin.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// The id of the item whose arrival closes the popup for buying lottery tickets.
constexpr int kLottoTicket = 92;

bool Holds(const List<pb::Item>& items, int id) { return bool(items.Find(WithId(id))); }

// Offers are filed by their type. If that type was never loaded, or the offer is not among its
// own, nothing is stored and no refresh goes out.
void ReplaceOffer(const Record<pb::ShopItem>& offer) {
    auto& shop = Global::playerData->ShopDic;
    const auto offers = shop.find(offer->itemtype());
    if (offers == shop.end()) return;
    const auto own = std::ranges::find(offers->second, offer->id(), [](const auto& each) { return each->id(); });
    if (own == offers->second.end()) return;
    *own = offer;
    EventManager::Broadcast(EventIds::RefreshShopGift);
}

void NotifyShopPay(const Record<pb::STC_SHOP_PAY_NOTIFY_MSG>& push) {
    // This comes before the check for errors in all three handlers of paid goods, so that
    // SdkPlugin also learns of a push that brings an error.
    SdkPlugin::PurchaseArrived();
    if (!IsFine(push)) return;
    // A push without a shop id, which reads as 0, is not tracked as revenue.
    if (push->shopid() > 0) CoinAdjust::TrackRevenue(push->shopid());
    PlayerData& player = *Global::playerData;
    const auto items = LIST(push, items);
    // The popups for buying tickets close only when the goods hold what they sell. Another
    // purchase that arrives meanwhile leaves them open.
    if (Holds(items, kLottoTicket)) UIManager::ClosePopup(PopupConst::LotteryTicketBuyPopup);
    if (Holds(items, pb::BELONG_RAZUR_CARD)) UIManager::ClosePopup(PopupConst::RazurCardBuyPopup);
    // The offer, the growth plan and the carnival plan are independent of each other, and one push
    // may bring several of them. The reward popup comes last, when all of them are stored.
    if (push->has_shopitem()) ReplaceOffer(RECORD(push, shopitem));
    if (push->has_growthplan()) {
        LIST(player.PlayerGift, plans).ReplaceById(push->growthplan());
        EventManager::Broadcast(EventIds::RefreshBounty);
    }
    if (push->has_carnivalplan()) {
        player.UpdateCarnivalPlan(RECORD(push, carnivalplan));
        EventManager::Broadcast(EventIds::RefreshCarnival);
    }
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, items);
}

void ResShopQuery(const Record<pb::STC_SHOP_QUERY_MSG>& reply) {
    if (!IsFine(reply)) return;
    if (reply->has_shop()) {
        Global::playerData->UpdateShopData(RECORD(reply, shop));
        Global::playerData->SetVIPData(nullptr);  // it is looked up again
    }
    // Both events go out even when the reply held no shop, in which case the stored one is shown
    // again.
    EventManager::Broadcast(EventIds::RefreshShop);
    EventManager::Broadcast(EventIds::UpdateVIP);
}

// This reply only ends the wait. The goods come with NotifyShopPay, so nothing is given out here.
void ResShopBuy(const Record<pb::STC_SHOP_BUY_MSG>& reply) { CloseWait(reply); }

// Serves both the award and the payment push, which carry the changed box in a field of the same
// name. A message without a box leaves the shop as it is.
template <class Message>
void ReplaceGiftBox(const Record<Message>& message) {
    if (message->has_giftbox()) LIST(Global::playerData->UndineShop, boxes).ReplaceById(message->giftbox());
}

void onStcShopUndineAward(const Record<pb::STC_SHOP_UNDINE_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    ReplaceGiftBox(reply);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
    EventManager::Broadcast(EventIds::RefreshUndineShop);
}

void onStcShopUndinePayNotify(const Record<pb::STC_SHOP_UNDINE_PAY_NOTIFY_MSG>& push) {
    SdkPlugin::PurchaseArrived();
    if (!IsFine(push)) return;
    ReplaceGiftBox(push);
    EventManager::Broadcast(EventIds::RefreshUndineShop);
}

void StcShopUndineQuery(const Record<pb::STC_SHOP_UNDINE_QUERY_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UndineShop = RECORD(reply, undineshop);
    EventManager::Broadcast(EventIds::RefreshShopUndine);
}

void RecGetVipItem(const Record<pb::STC_SHOP_COLLECT_SUBSCRIBE_AWARD_MSG>& reply) {
    if (!IsFine(reply)) return;
    // Without a subscription in the reply nothing is stored and no reward is shown, though the
    // events still go out.
    if (reply->has_subscribeitem()) {
        Global::playerData->SetVIPData(RECORD(reply, subscribeitem));
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
    }
    EventManager::Broadcast(EventIds::UpdateVIP);
    EventManager::Broadcast(EventIds::RefreshAdventureShopRed);
}

void RecBuyVIPNotify(const Record<pb::STC_SHOP_SUBSCRIBE_PAY_NOTIFY_MSG>& push) {
    SdkPlugin::PurchaseArrived();
    if (!IsFine(push) || !push->has_subscribeitem()) return;
    PlayerData& player = *Global::playerData;
    // The subscription has to be in place before the spins are set again below. Their number does
    // not change there: the call is made for the bet that depends on them.
    player.UpdateVIP(push->subscribeitem().ispay());
    player.SetVIPData(RECORD(push, subscribeitem));
    if (player.CivilizationData) player.UpdateSpins(player.CivilizationData->spin());  // the top bet is for subscribers
    EventManager::Broadcast(EventIds::UpdateVIP);
    EventManager::Broadcast(EventIds::UpdateVIPCrown);
    EventManager::Broadcast(EventIds::RefreshAdventureShopRed);
}

}  // namespace

void NetProxy::RegisterShopEvent() {
    Register(ResShopQuery);
    Register(ResShopBuy);
    Register(NotifyShopPay);
    Register(onStcShopUndineAward);
    Register(onStcShopUndinePayNotify);
    Register(StcShopUndineQuery);
    Register(RecGetVipItem);
    Register(RecBuyVIPNotify);
}

void NetProxy::ReqUndineShopQuery() { Send(pb::CTS_SHOP_UNDINE_QUERY_MSG()); }

void NetProxy::ReqUndineRandomShop(int id) {
    pb::CTS_SHOP_UNDINE_AWARD_MSG request;
    request.set_giftid(id);
    // If the reply was lost, the award may have been given all the same. The shop is then asked
    // for again, to show how the box stands now.
    SendAndWait(request).InDoubt(&ReqUndineShopQuery);
}

void NetProxy::ReqGetVipItem(int subscribeid) {
    pb::CTS_SHOP_COLLECT_SUBSCRIBE_AWARD_MSG request;
    request.set_subscribeid(subscribeid);
    // The lambda picks the overload without arguments, as the bare name ReqShopQuery would be
    // ambiguous.
    Send(request).InDoubt([] { ReqShopQuery(); });
}

void NetProxy::ReqShopBuy(int shopItemId) {
    pb::CTS_SHOP_BUY_MSG request;
    request.set_shopitemid(shopItemId);
    Spend(request);
}

void NetProxy::ReqShopQuery(pb::ShopItemType itemType) {
    // The type is not sent. It is remembered in playerData, and the request below asks for the
    // whole shop.
    Global::playerData->ShopItemType = itemType;
    ReqShopQuery();
}

void NetProxy::ReqShopQuery() { Send(pb::CTS_SHOP_QUERY_MSG()); }

}  // namespace VX
