/*
 * Keeps the shop's offers, plans and gifts, counts awards ready to claim, and picks the popups for
 * gifts and ads. UpdateShopData rebuilds ShopDic, which GetGiftCanBuy then searches by type. Two
 * flows pause halfway: a gift waits in mNoSpinGiftData until NoSpinGistCheck takes it, and an ad
 * action waits in AdCardUseBack while a ticket popup is up.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/events/OfferEvents.h"
#include "data/popups/OfferPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/tables/ShopTables.h"

namespace VX {
namespace {

constexpr int kFirstGrowthPlan = 101, kSecondGrowthPlan = 102;  // shown as one

template <class Items>
int Claimable(const Items& planItems) {
    int count = 0;
    for (const pb::PlanItem& item : planItems)
        count += (item.freeplan() == pb::AWARD_COMPLETE) + (item.extraplan() == pb::AWARD_COMPLETE);
    return count;
}

bool Holds(const pb::ShopItem& offer, int itemId) {
    // An offer without sub-items is judged by its own item id; with them, only the parts are
    // compared.
    if (!offer.item().subitems_size()) return offer.item().id() == itemId;
    return std::ranges::any_of(offer.item().subitems(), WithId(itemId));
}

}  // namespace

void PlayerData::UpdateShopData(const Record<pb::Shop>& shop) {
    ShopDic.clear();
    const bool inReview = CfgData::GameConfig.NetType == VX_WWW_BanShuEnv;
    for (const auto& item : LIST(shop, items)) {
        // The entry is made before the filter below, so a hidden type still has a key, with an
        // empty list.
        auto& offers = ShopDic[item->itemtype()];
        if (inReview && item->itemtype() != pb::SHOP_SPIN && item->itemtype() != pb::SHOP_COIN) continue;
        offers.push_back(item);
    }
    // Sorted once everything is in; offers with equal ids keep the order in which they came.
    for (auto& [type, offers] : ShopDic) std::ranges::stable_sort(offers, SortShopItemById);
    UndineShop = RECORD(shop, undineshop);
    SubscribeItems = LIST(shop, subscribes);
}

bool PlayerData::SortShopItemById(const Record<pb::ShopItem>& a, const Record<pb::ShopItem>& b) {
    return a->id() < b->id();
}

void PlayerData::UpdateShopLottery(const Record<pb::ShopLotto>& lotto) {
    if (!lotto) return;  // who tells of the player needn't tell of the board
    // Stored before the broadcast, so a listener that reads ShopLotto finds the new board.
    ShopLotto = lotto;
    EventManager::Broadcast(EventIds::Lottery_RedDot_Update);
}

Record<pb::SubscribeItem> PlayerData::TryGetSubscribeItem(int id) const { return SubscribeItems.Find(WithId(id)); }
Record<pb::Gift> PlayerData::GetGift(int id) const { return LIST(PlayerGift, gifts).Find(WithId(id)); }
Record<pb::GrowthPlan> PlayerData::GetBounty(int id) const { return LIST(PlayerGift, plans).Find(WithId(id)); }

// The first growth plan with an award that isn't claimed yet, else the last, of those that the tables know.
Record<pb::GrowthPlan> PlayerData::GetCurrentBounty() const {
    Record<pb::GrowthPlan> current;
    for (const auto& plan : LIST(PlayerGift, plans)) {
        if (CfgData::CfgGrowthPlan->Row(plan->id()).id() == 0) continue;
        // Remembered before the check, so when every plan is fully claimed the last known one is
        // left as the result.
        current = plan;
        const bool isLeft = std::ranges::any_of(plan->planitems(), [](const pb::PlanItem& item) {
            return item.freeplan() != pb::AWARD_COLLECT || item.extraplan() != pb::AWARD_COLLECT;
        });
        if (isLeft) break;
    }
    return current;
}

int PlayerData::GetBountyItemRed(int id) const {
    const auto plan = GetBounty(id);
    return plan ? Claimable(plan->planitems()) : 0;
}

int PlayerData::GetBountyRed() const {
    const auto current = GetCurrentBounty();
    if (!current) return 0;
    // The second plan is added only while the first is current: 2 claimable awards in plan 101 and
    // 1 in plan 102 give 3.
    const int second = current->id() == kFirstGrowthPlan ? GetBountyItemRed(kSecondGrowthPlan) : 0;
    return GetBountyItemRed(current->id()) + second;
}

int PlayerData::GetCarnivalRed() const {
    const auto plan = RECORD(PlayerGift, carnivalplan);
    return plan ? Claimable(plan->planitems()) : 0;
}

// Into a new record: an open screen may hold the old one.
void PlayerData::UpdateCarnivalPlan(const Record<pb::CarnivalPlan>& plan) {
    if (!PlayerGift) PlayerGift = NewRecord<pb::PlayerGift>();
    // Cleared even when the new plan is null, so an ended carnival doesn't linger and
    // GetCarnivalRed falls to 0.
    PlayerGift->clear_carnivalplan();
    if (plan) *PlayerGift->mutable_carnivalplan() = *plan;
}

Record<pb::UndineGiftBox> PlayerData::GetUndineGiftBox(int type) const {
    return LIST(UndineShop, boxes).Find([type](const pb::UndineGiftBox& box) { return box.type() == type; });
}

// Whether a daily, weekly or monthly offer with that item can still be bought.
bool PlayerData::GetGiftCanBuy(int itemId) const {
    for (const int type : {pb::SHOP_DAILY, pb::SHOP_WEEK, pb::SHOP_MONTH}) {
        // A type without offers is skipped; find adds no empty entry to ShopDic, as indexing
        // would.
        const auto offers = ShopDic.find(type);
        if (offers == ShopDic.end()) continue;
        for (const auto& offer : offers->second)
            if (offer->buycount() < offer->buylimit() && Holds(*offer, itemId)) return true;
    }
    return false;
}

void PlayerData::SetNoSpinGiftData(const Record<pb::Gift>& gift) {
    mNoSpinGiftData = gift;
    // Without an active swipe the gift stays parked until NoSpinGistCheck is called; a newer gift
    // replaces it.
    if (Services().IsSwipeActive()) NoSpinGistCheck();
}

void PlayerData::NoSpinGistCheck() {
    // Taking the gift out empties the field first, so one gift leads to at most one popup. If a
    // daily, weekly or monthly spin offer can still be bought, that popup is shown and the gift is
    // dropped.
    const auto gift = std::exchange(mNoSpinGiftData, nullptr);
    if (!gift) return;
    if (GetGiftCanBuy(pb::BELONG_SPINS)) return Services().ShowPopup(PopupConst::DailyDealPopup);
    Services().ShowPopup(PopupConst::GiftNoSpinPopup, gift);
}

// The gate of every rewarded ad: a ticket may stand in for the video.
void PlayerData::CheckAdCard(const AdTicketParam& param, engine::Callback<AdTicketUseType> action) {
    if (AdCard > 0) {
        // The action is stored before the popup opens, so it's in place when the ticket is used.
        // Without a ticket it goes along with the video instead and is told WatchAds.
        AdCardUseBack = std::move(action);
        return Services().ShowPopup(PopupConst::CommonAdTicketCostPopup, param);
    }
    Services().ShowRewardedVideo({*this, [action] { action(AdTicketUseType::WatchAds); }});
}

void PlayerData::CheckUseMultAdCard(const AdTicketParam& param, engine::Callback<AdTicketUseType> action) {
    // There is no video to fall back on here: too few tickets end in a toast, and the action isn't
    // kept.
    if (!isEnoughAdTicekt(param.costNum)) return Services().ShowToastWithTextKey("adticket_not_enough");
    AdCardUseBack = std::move(action);
    Services().ShowPopup(PopupConst::TravelAdTicketCostPopup, param);
}

int PlayerData::GetAdvRedDot() const {
    int left = 0;
    // Each ad below its maximum adds 1, however many views it has left.
    for (const auto& ad : LIST(mAdsData, advertisements)) left += ad->value() < ad->maxvalue();
    return left;
}

}  // namespace VX
