// Gift packs that are offered for a while, and the flash sale.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/WithId.h"
#include "data/events/MainEvents.h"
#include "data/events/OfferEvents.h"
#include "data/popups/OfferPopups.h"
#include "data/tables/ShopTables.h"
#include "net/Request.h"
#include "services/SdkPlugin.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Kinds of packs
enum { kQueued = 5, kQueuedToo, kNoSpins };

// Kept in GiftActionList by Offer rather than shown at once. Closing the popup broadcasts
// EnterGamePopupLogicKey.
void ShowGiftPopup(const Record<pb::STC_GIFT_NOTIFY_MSG>& push) {
    UIManager::ShowPopup(PopupConst::GiftPopup, RECORD(push, gift),
                         {*Global::playerData, [] { EventManager::Broadcast(EventIds::EnterGamePopupLogicKey); }});
}

// Decides what becomes of a pack after ResGiftNotify has stored it. A new pack of kind 5 pops up
// at once; the same pack, known and with buycount 0, is queued instead. Kind 7 goes to
// SetNoSpinGiftData either way and has no popup here.
void Offer(const Record<pb::STC_GIFT_NOTIFY_MSG>& push, bool isNew) {
    PlayerData& player = *Global::playerData;
    const auto gift = RECORD(push, gift);
    const CfgShopGiftItem& row = CfgData::CfgShopGift->Row(gift->id());
    const int kind = row.giftType();
    // Only the offer is dropped here: the pack is already in PlayerGift and the refresh still
    // follows.
    if (!CfgData::IsForSale(row.shopId())) return;
    if (isNew && kind != kNoSpins) return UIManager::ShowPopup(PopupConst::GiftPopup, gift);
    if (!isNew && gift->buycount() != 0) return;
    if (kind == kNoSpins) return player.SetNoSpinGiftData(gift);
    if (kind != kQueued && kind != kQueuedToo) return;
    // The two lists grow together, so the action and its push stand at matching positions. Add to
    // both or to neither.
    player.GiftActionList.push_back({player, ShowGiftPopup});
    player.GiftMesList.push_back(push);
}

void ResGiftNotify(const Record<pb::STC_GIFT_NOTIFY_MSG>& push) {
    if (!IsFine(push) || !push->has_gift()) return;
    auto& own = Global::playerData->PlayerGift;
    // A push may come before any query has filled PlayerGift, and the list below needs a record to
    // live in.
    if (!own) own = NewRecord<pb::PlayerGift>();
    auto gifts = LIST(own, gifts);
    const pb::Gift& gift = push->gift();
    const int known = gifts.IndexOf(WithId(gift.id()));
    // The first test keeps 0 of 0 from counting as bought, while 3 of 3 does count.
    const bool isBought = gift.buycount() > 0 && gift.buycount() == gift.maxbuycount();
    if (known < 0 && isBought) return;  // it was told before
    if (known < 0) {
        gifts.Add(gift);
    } else if (gift.buycount() == gift.maxbuycount()) {
        gifts.Remove(known);
    } else {
        gifts.Replace(known, gift);
    }
    // The index was taken before the list changed, so it still tells whether the pack was new to
    // this push.
    Offer(push, known < 0);
    EventManager::Broadcast(EventIds::RefreshGift);
}

void ResGiftQuery(const Record<pb::STC_GIFT_QUERY_MSG>& reply) {
    if (!IsFine(reply)) return;
    // A reply without playergift keeps the packs held so far, but the screens are refreshed all
    // the same.
    if (reply->has_playergift()) Global::playerData->PlayerGift = RECORD(reply, playergift);
    EventManager::Broadcast(EventIds::RefreshGift);
    EventManager::Broadcast(EventIds::RefreshBounty);
}

void StcMiaoshaQuery(const Record<pb::STC_MIAOSHA_QUERY_MSG>& reply) {
    if (!EndsWait(reply, QueryScene::OpenScreen)) return;
    Global::playerData->MiaoSha = RECORD(reply, miaosha);
    // The scene in the reply picks one of two ends: OpenScreen opens the popup, another scene only
    // refreshes what is already shown.
    if (reply->sceneid() == QueryScene::OpenScreen) return Open(PopupConst::GlobalGiftPopup);
    EventManager::Broadcast(EventIds::RefreshGlobalGift);
}

void StcMiaoshaNotify(const Record<pb::STC_MIAOSHA_NOTIFY_MSG>& push) {
    // Comes before the check, so the plugin hears of the purchase even when the push itself is
    // refused.
    SdkPlugin::PurchaseArrived();
    if (!EndsWait(push)) return;
    Global::playerData->MiaoSha = RECORD(push, miaosha);
    EventManager::Broadcast(EventIds::RefreshGlobalGift);
}

}  // namespace

void NetProxy::RegisterGiftEvent() {
    Register(ResGiftQuery);
    Register(ResGiftNotify);
}

void NetProxy::RegisterGlobalGiftEvent() {
    Register(StcMiaoshaQuery);
    Register(StcMiaoshaNotify);
}

void NetProxy::ReqMiaoShaQuery(int sceneId) {
    pb::CTS_MIAOSHA_QUERY_MSG request;
    request.set_sceneid(sceneId);
    // StcMiaoshaQuery hands the same scene to EndsWait, so change both together.
    Send(request, QueryScene::OpenScreen);
}

void NetProxy::ReqGiftQuery() { Send(pb::CTS_GIFT_QUERY_MSG()); }

}  // namespace VX
