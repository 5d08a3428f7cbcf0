// Gift packs: offered for a while when something happens, and only so many times.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

auto& Packs(Game& game) { return *game.Values().mutable_playergift()->mutable_gifts(); }

void Tell(Game& game, const pb::Gift& pack) {
    pb::STC_GIFT_NOTIFY_MSG push;
    *push.mutable_gift() = pack;
    game.Push(push);
}

// The test is a plain function pointer, so it can't capture anything: it judges a pack by its own
// fields alone.
void Remove(Game& game, bool (*isOver)(const pb::Gift&)) {
    auto& packs = Packs(game);
    packs.erase(std::remove_if(packs.begin(), packs.end(), isOver), packs.end());
}

// Limit and goods come from the tables each time, not from what was stored. Its id has to be in
// CfgShopGift. Without a row in CfgShop the goods stay empty, by which Provide knows what to drop.
void Fill(const Game& game, pb::Gift& pack) {
    const auto& row = *game.tables.CfgShopGift.Get(pack.id());
    pack.set_maxbuycount(row.buyLimit());
    pack.clear_items();
    if (const auto* goods = game.tables.CfgShop.Get(row.shopId())) *pack.add_items() = game.Goods(*goods);
}

const Topic gifts([](Rules& rules) {
    rules.Provide([](Game& game) {
        for (auto& pack : Packs(game)) Fill(game, pack);
        Remove(game, [](const pb::Gift& pack) { return pack.items().empty(); });  // nobody sells it any more
    });
    rules.Meanwhile([](Game& game, int64_t) { Remove(game, [](const pb::Gift& pack) { return pack.leftms() <= 0; }); });
});

}  // namespace

void Game::OfferPack(Pack kind, int value) {
    for (const auto& row : tables.CfgShopGift.items()) {
        // Both ends of the range belong to it: with 5 to 10, a value of 10 is offered and 11 is
        // not.
        if (row.giftType() != int(kind) || value < row.triggerMinValue() || value > row.triggerMaxValue()) continue;
        if (!tables.CfgShop.Get(row.shopId())) continue;
        // One that is still on offer keeps its time and its purchases.
        if (std::ranges::find(Packs(*this), row.id(), &pb::Gift::id) != Packs(*this).end()) continue;
        auto& pack = *Packs(*this).Add();
        pack.set_id(row.id());
        // The table counts in seconds: 3600 become 3,600,000 ms.
        pack.set_leftms(row.duration() * 1000LL);
        Fill(*this, pack);
        Tell(*this, pack);
    }
}

void Game::PaidPack(int shopId) {
    for (auto& pack : Packs(*this)) {
        if (tables.CfgShopGift.Get(pack.id())->shopId() != shopId) continue;
        pack.set_buycount(pack.buycount() + 1);
        // Told before the removal below, so that the client also hears of the last purchase: 1 of
        // 1, and then it goes.
        Tell(*this, pack);
        break;  // others may sell the same
    }
    Remove(*this, [](const pb::Gift& pack) { return pack.buycount() >= pack.maxbuycount(); });
}

}  // namespace VX::sandbox
