// What is on sale, and what paid orders bring.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

void Query(Game& game, const pb::CTS_SHOP_QUERY_MSG&, pb::STC_SHOP_QUERY_MSG& reply) {
    *reply.mutable_shop() = game.information.shop();
}

// The flag is taken down before anything is given, so a second request on the same day ends in
// AWARD_COLLECTED. BeginDay raises it again for as long as paid days are left.
void ClaimSubscription(Game& game, const pb::CTS_SHOP_COLLECT_SUBSCRIBE_AWARD_MSG& request,
                       pb::STC_SHOP_COLLECT_SUBSCRIBE_AWARD_MSG& reply) {
    auto& subscribes = *game.information.mutable_shop()->mutable_subscribes();
    const auto item = std::ranges::find(subscribes, request.subscribeid(), &pb::SubscribeItem::id);
    if (item == subscribes.end()) throw Refusal{pb::PARAMETER_ERROR};
    if (!item->cancollect()) throw Refusal{pb::AWARD_COLLECTED};
    item->set_cancollect(false);
    item->set_collectday(item->collectday() + 1);
    for (const auto& award : item->awards()) game.Give(award);
    *reply.mutable_awards() = item->awards();
    *reply.mutable_subscribeitem() = *item;
}

// Paying again while days are left adds to them: 5 left and a maxday of 30 make 35. The first
// awards can be collected at once, on the day of the payment; BeginDay sees to the later ones.
void Subscribe(Game& game, const CfgShopItem& row) {
    for (auto& item : *game.information.mutable_shop()->mutable_subscribes()) {
        if (item.shopid() != row.id()) continue;
        item.set_ispay(true);
        item.set_cancollect(true);
        item.set_leftday(item.leftday() + item.maxday());
        game.Values().set_vip(true);
        pb::STC_SHOP_SUBSCRIBE_PAY_NOTIFY_MSG push;
        *push.mutable_subscribeitem() = item;
        game.Push(push);
    }
}

// Puts the offer into the push with the new count already in it. When no offer has the row's id,
// nothing is counted and the push goes without one.
void CountOffer(Game& game, const CfgShopItem& row, pb::STC_SHOP_PAY_NOTIFY_MSG& push) {
    for (auto& offer : *game.information.mutable_shop()->mutable_items()) {
        if (offer.id() != row.id()) continue;
        offer.set_buycount(offer.buycount() + 1);
        *push.mutable_shopitem() = offer;
    }
}

// Works on an empty shop as well as on one that already has offers: FindOrAdd gives back the entry
// with that id, and the table's values are written over it.
void AddOffers(Game& game) {
    auto& shop = *game.information.mutable_shop();
    for (const auto& row : game.tables.CfgShop.items()) {
        // The first two types are laid out by Begin in Specials.cpp, which keeps them in lists of
        // their own.
        if (row.itemType() == pb::SHOP_UNDINE || row.itemType() == pb::SHOP_MIAOSHA || row.itemId() == 0) continue;
        auto& offer = FindOrAdd(*shop.mutable_items(), row.id());
        // Read before the assignment below, which replaces the whole message, count included;
        // otherwise buying limits would start again.
        const int bought = offer.buycount();
        offer = game.Offer(row);
        offer.set_buycount(bought);
    }
    for (const auto& row : game.tables.CfgSubscribe.items()) {
        auto& item = FindOrAdd(*shop.mutable_subscribes(), row.id());
        item.set_shopid(row.shopId());
        item.set_maxday(row.day());
        // The awards are chosen once and then stay, while shopid and maxday follow the table each
        // time.
        if (!item.awards().empty()) continue;
        for (const int size : {9, 10, 11}) *item.add_awards() = game.Prize(size);
    }
}

template <pb::ShopItemType type>
void Restock(Game& game) {
    for (auto& offer : *game.information.mutable_shop()->mutable_items())
        if (offer.itemtype() == type) offer.set_buycount(0);
}

// With leftday 30 from a payment, the awards can be collected on that day and after the next 29
// calls; the 30th brings leftday to 0 and ends the subscription.
void BeginDay(Game& game) {
    for (auto& item : *game.information.mutable_shop()->mutable_subscribes()) {
        if (!item.ispay()) continue;
        // Has to come before the flag is set anew below, as the flag is the only sign that the
        // last day's awards are still due.
        if (item.cancollect()) game.MailLeft(item.awards());
        item.set_leftday(item.leftday() - 1);
        item.set_ispay(item.leftday() > 0);
        item.set_cancollect(item.ispay());
        game.Values().set_vip(item.ispay());
    }
}

// A month is 30 day numbers, not one of the calendar: days 60 and 90 restock, day 61 doesn't.
void BeginMonth(Game& game) {
    constexpr int kDays = 30;
    if (game.Today() % kDays == 0) Restock<pb::SHOP_MONTH>(game);
}

// Uses Query with an empty request, so the push holds just what an answer would. Each subscription
// follows in a message of its own, paid or not.
void Tell(Game& game) {
    pb::STC_SHOP_QUERY_MSG push;
    Query(game, {}, push);
    game.Push(push);
    for (const auto& item : game.information.shop().subscribes()) {
        pb::STC_SHOP_SUBSCRIBE_PAY_NOTIFY_MSG subscription;
        *subscription.mutable_subscribeitem() = item;
        game.Push(subscription);
    }
}

const Topic shop([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(ClaimSubscription);
    rules.Provide(AddOffers);
    rules.NewDay(BeginDay);
    rules.NewDay(Restock<pb::SHOP_DAILY>);
    rules.NewWeek(Restock<pb::SHOP_WEEK>);
    rules.NewDay(BeginMonth);
    rules.Tell(Tell);
});

}  // namespace

pb::Item Game::Goods(const CfgShopItem& row) const {
    pb::Item item;
    item.set_id(row.itemId());
    item.set_count(row.itemId() == pb::BELONG_GOLD_COIN ? CoinsOf(row.itemCount()) : row.itemCount());
    return item;
}

// Leaves the buy count at 0. Whoever replaces an offer that has been bought must carry the count
// over, as AddOffers does.
pb::ShopItem Game::Offer(const CfgShopItem& row) const {
    pb::ShopItem offer;
    offer.set_id(row.id());
    offer.set_itemtype(pb::ShopItemType(row.itemType()));
    *offer.mutable_item() = Goods(row);
    offer.set_costtype(pb::ShopCostType(row.costType()));
    offer.set_price(row.costType() == pb::COST_COIN ? CoinsOf(row.price()) : row.price());
    offer.set_buylimit(row.buyLimit());
    return offer;
}

// One of three ways is taken: a subscription sends its own message and is done, a gift of the
// random box waits for the player, and all else is given here.
void Game::Paid(int shopId) {
    const auto* row = tables.CfgShop.Get(shopId);
    // Refuses before mChanged is set, so an unknown id, a row that isn't paid for with money or a
    // missing player changes nothing.
    if (!row || row->costType() != pb::COST_PAY || !HasPlayer()) throw Refusal{pb::PARAMETER_ERROR};
    mChanged = true;
    if (row->itemType() == pb::SHOP_SUBSCRIBE) return Subscribe(*this, *row);
    // True means that the goods are kept back until Take hands them out; giving them here as well
    // would bring them twice.
    if (PaidSpecial(shopId)) return;
    pb::STC_SHOP_PAY_NOTIFY_MSG push;
    push.set_shopid(shopId);
    PaidPlan(shopId, push);
    CountOffer(*this, *row, push);
    // The push is filled first and the giving goes by it, so the player is told of just what
    // arrives. A row with itemId 0 and adCard 5 adds only the 5 tickets.
    if (row->itemId()) *push.add_items() = Goods(*row);
    if (row->adCard()) {
        auto& tickets = *push.add_items();
        tickets.set_id(pb::BELONG_AD_CARD);
        tickets.set_count(row->adCard());
    }
    for (const auto& item : push.items()) Give(item);
    Push(push);
    PaidPack(shopId);
}

}  // namespace VX::sandbox
