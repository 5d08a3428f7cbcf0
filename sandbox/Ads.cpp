// Rewarded ads, and the tickets that pay for one without watching it.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

void Query(Game& game, const pb::CTS_ADVERTISEMENT_DATA_MSG&, pb::STC_ADVERTISEMENT_DATA_MSG& reply) {
    *reply.mutable_playeradvertisement() = game.ads;
}

// The checks come before the first change, so a refused claim leaves the counter alone. With a
// value of 2 and a maximum of 3 a claim passes and makes it 3; the next one is refused.
void Claim(Game& game, const pb::CTS_ADVERTISEMENT_AWARD_MSG& request, pb::STC_ADVERTISEMENT_AWARD_MSG& reply) {
    auto& ads = *game.ads.mutable_advertisements();
    const auto ad = std::ranges::find(ads, request.adid(), &pb::Advertisement::id);
    if (ad == ads.end()) throw Refusal{pb::PARAMETER_ERROR};
    if (ad->value() >= ad->maxvalue()) throw Refusal{pb::TODAY_TIMES_LIMIT};
    ad->set_value(ad->value() + 1);
    game.Give(ad->item());
    game.Did(Deed::WatchAd);
    // An ad that pays in diamonds counts as two deeds, this one besides the plain one above.
    if (ad->item().id() == pb::BELONG_DIAMOND) game.Did(Deed::WatchAdForDiamonds);
    *reply.mutable_item() = ad->item();
    *reply.mutable_playeradvertisement() = game.ads;
}

void UseTickets(Game& game, const pb::CTS_DELETE_AD_CARD_MSG& request, pb::STC_DELETE_AD_CARD_MSG& reply) {
    if (request.count() < 1) throw Refusal{pb::PARAMETER_ERROR};
    game.Pay(pb::BELONG_AD_CARD, request.count(), pb::AD_CARD_LIMIT);
    reply.set_currentvalue(game.Values().adcard());
}

// Rows are matched by id and the counter isn't written here, so an ad that is already there keeps
// what was watched of it, while its limit and item follow the table.
void AddAds(Game& game) {
    static constexpr std::pair<int, int> kItems[] = {
        {}, {pb::BELONG_SPINS, 10}, {pb::BELONG_DIAMOND, 5}, {pb::BELONG_PET_FOOD, 1}, {pb::BELONG_GOLD_COIN, 15'000}};
    for (const auto& row : game.tables.CfgAdvertisement.items()) {
        auto& ad = FindOrAdd(*game.ads.mutable_advertisements(), row.id());
        ad.set_maxvalue(row.limit());
        // The clamp keeps any type inside the array: 0 pays spins like 1, and 7 pays coins like 4.
        // The empty entry 0 is never used.
        const auto [item, count] = kItems[std::clamp(row.type(), 1, 4)];
        ad.mutable_item()->set_id(item);
        ad.mutable_item()->set_count(item == pb::BELONG_GOLD_COIN ? game.CoinsOf(count) : count);
    }
}

void BeginDay(Game& game) {
    for (auto& ad : *game.ads.mutable_advertisements()) ad.set_value(0);
}

void Tell(Game& game) {
    pb::STC_ADVERTISEMENT_DATA_MSG push;
    Query(game, {}, push);
    game.Push(push);
}

const Topic ads([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Claim);
    rules.Answer(UseTickets);
    rules.Provide(AddAds);
    rules.NewDay(BeginDay);
    rules.Tell(Tell);
});

}  // namespace

}  // namespace VX::sandbox
