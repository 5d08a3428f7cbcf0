// Offers for a while: the special shop and the flash sale.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// kOpen is 0, the default of the field, so a gift just added is open without being told so. kPaid
// means ready to be taken, which a free gift becomes too.
enum GiftState { kOpen, kPaid, kTaken };
constexpr int kRandomBox = 3, kStock = 500;
constexpr int64_t kDay = 24 * 3'600'000LL;

pb::UndineShop& Specials(Game& game) { return *game.information.mutable_shop()->mutable_undineshop(); }

// Starts the special shop and the flash sale together, whichever of them has run out, so both
// always begin with the same time left. Gifts that were paid for but not taken are mailed first,
// since Clear would lose them.
void Begin(Game& game) {
    auto& shop = Specials(game);
    for (const auto& box : shop.boxes())
        for (const auto& gift : box.gifts())
            if (gift.state() == kPaid) game.MailLeft(gift.awards());
    shop.Clear();
    shop.set_id(1);
    shop.set_leftms(kDay);
    game.sale.Clear();
    game.sale.set_leftms(kDay);
    for (const auto& row : game.tables.CfgUndineShop.items()) {
        auto& box = *shop.add_boxes();
        box.set_id(row.id());
        box.set_type(row.giftType());
        box.set_maxbuycount(row.buyCount());
    }
    for (const auto& row : game.tables.CfgShop.items()) {
        if (row.itemType() == pb::SHOP_UNDINE && shop.boxes_size()) {  // one a box, and what is left in the box of many
            auto& boxes = *shop.mutable_boxes();
            // With three boxes and five rows, the first three rows fill a box each, and the fourth
            // and fifth find none empty and join the third.
            const auto empty = std::ranges::find_if(boxes, [](auto& box) { return box.gifts().empty(); });
            auto& gift = *(empty == boxes.end() ? boxes[boxes.size() - 1] : *empty).add_gifts();
            gift.set_id(row.id());
            gift.set_shopid(row.id());
            *gift.add_awards() = game.Goods(row);
        } else if (row.itemType() == pb::SHOP_MIAOSHA) {
            auto& item = *game.sale.add_items();
            item.set_sysmaxbuycount(kStock);
            item.set_selfmaxbuy(1);
            *item.mutable_shopitem() = game.Offer(row);
        }
    }
    game.sale.set_selfmaxbuycount(game.sale.items_size());
    // Without a box there is no last one to add the free gift to, so this has to return before it.
    if (shop.boxes().empty()) return shop.clear_id();  // clients then show no shop
    // It has no shopid, and by that OpenFreeGifts tells it from those for sale.
    auto& free = *shop.mutable_boxes()->rbegin()->add_gifts();
    free.set_id(1);
    *free.add_awards() = game.Prize(8);
}

// What is still on offer costs and brings what it does today.
void SetOffers(Game& game) {
    const auto& rows = game.tables.CfgShop;
    for (auto& box : *Specials(game).mutable_boxes()) {
        // Get isn't checked here: this relies on Character::Read having left out the boxes whose
        // row is gone.
        box.set_maxbuycount(game.tables.CfgUndineShop.Get(box.id())->buyCount());
        for (auto& gift : *box.mutable_gifts()) {
            const auto* row = rows.Get(gift.shopid());
            // A gift that is paid or taken keeps the awards it was bought with, even if the table
            // has changed since.
            if (!row || gift.state() != kOpen) continue;
            gift.clear_awards();
            *gift.add_awards() = game.Goods(*row);
        }
    }
    // Only the offer inside is replaced. The counts of what was bought stand beside it and stay.
    for (auto& item : *game.sale.mutable_items())
        *item.mutable_shopitem() = game.Offer(*rows.Get(item.shopitem().id()));
}

void Query(Game& game, const pb::CTS_SHOP_UNDINE_QUERY_MSG&, pb::STC_SHOP_UNDINE_QUERY_MSG& reply) {
    // A new round begins only when somebody asks after the time is up.
    if (Specials(game).leftms() == 0) Begin(game);
    *reply.mutable_undineshop() = Specials(game);
}

// Looks for the gift's id through all boxes. One that is still open is refused like one that
// doesn't exist.
void Take(Game& game, const pb::CTS_SHOP_UNDINE_AWARD_MSG& request, pb::STC_SHOP_UNDINE_AWARD_MSG& reply) {
    for (auto& box : *Specials(game).mutable_boxes()) {
        for (auto& gift : *box.mutable_gifts()) {
            if (gift.id() != request.giftid()) continue;
            if (gift.state() == kTaken) throw Refusal{pb::AWARD_COLLECTED};
            if (gift.state() != kPaid) throw Refusal{pb::PARAMETER_ERROR};
            // Set before the box is copied into the reply, so that the client gets the gift as
            // taken.
            gift.set_state(kTaken);
            for (const auto& award : gift.awards()) game.Give(award);
            *reply.mutable_items() = gift.awards();
            *reply.mutable_giftbox() = box;
            return;
        }
    }
    throw Refusal{pb::PARAMETER_ERROR};
}

void QuerySale(Game& game, const pb::CTS_MIAOSHA_QUERY_MSG&, pb::STC_MIAOSHA_QUERY_MSG& reply) {
    if (game.sale.leftms() == 0) Begin(game);
    *reply.mutable_miaosha() = game.sale;
}

const Topic specials([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Take);
    rules.Answer(QuerySale);
    rules.NewPlayer(Begin);
    rules.Provide(SetOffers);
});

// With the last of the paid ones.
void OpenFreeGifts(pb::UndineGiftBox& box) {
    auto& gifts = *box.mutable_gifts();
    // With two gifts for sale and a free one, the first payment leaves one open and this returns;
    // the second opens the free one, which Take then hands out.
    if (std::ranges::any_of(gifts, [](auto& gift) { return gift.shopid() && gift.state() == kOpen; })) return;
    for (auto& gift : gifts)
        if (!gift.shopid() && gift.state() == kOpen) gift.set_state(kPaid);
}

}  // namespace

// The random box keeps what was paid for until the player takes it. What is paid for twice comes at once.
bool Game::PaidSpecial(int shopId) {
    // Returns true only when Paid must not give the goods itself. A gift that is no longer open is
    // passed over, so a second payment for it ends in false and Paid gives the goods directly.
    for (auto& box : *Specials(*this).mutable_boxes()) {
        for (auto& gift : *box.mutable_gifts()) {
            if (gift.shopid() != shopId || gift.state() != kOpen) continue;
            // Outside the random box the gift counts as taken at once, because Paid gives the
            // goods right after this returns false.
            gift.set_state(box.type() == kRandomBox ? kPaid : kTaken);
            box.set_buycount(box.buycount() + 1);
            // Needs the new state of the gift just paid; before that line it would still count as
            // open and hold the free one back.
            OpenFreeGifts(box);
            pb::STC_SHOP_UNDINE_PAY_NOTIFY_MSG push;
            *push.mutable_giftbox() = box;
            Push(push);
            return box.type() == kRandomBox;
        }
    }
    // The sale is only counted here. The goods come from Paid, hence the false at the end.
    for (auto& item : *sale.mutable_items()) {
        if (item.shopitem().id() != shopId) continue;
        item.set_selfbuycount(1);
        item.set_sysbuycount(item.sysbuycount() + 1);
        sale.set_selfbuycount(sale.selfbuycount() + 1);
        pb::STC_MIAOSHA_NOTIFY_MSG push;
        *push.mutable_miaosha() = sale;
        Push(push);
    }
    return false;
}

}  // namespace VX::sandbox
