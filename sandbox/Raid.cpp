// Three digs for the coins of the richest rival.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kHoles = 4, kDigs = 3, kCoins = 1;

void Dig(Game& game, const pb::CTS_STEAL_DIG_MSG& request, pb::STC_STEAL_DIG_MSG& reply) {
    auto& raid = game.raid;
    const auto hole = raid.holes.find(request.posid());
    // Each dug hole is erased below, so digging the same one twice is refused just like a number
    // that never existed.
    if (hole == raid.holes.end()) throw Refusal{pb::SPIN_DIG_OUT_OF_BOUNDS};
    raid.coins += hole->second;
    reply.mutable_digitem()->set_type(kCoins);
    reply.mutable_digitem()->set_value(hole->second);
    raid.holes.erase(hole);
    // Counts the digs so far: the first erase leaves 3 of 4 holes, which gives 1.
    reply.set_digid(kHoles - int(raid.holes.size()));
    reply.set_totalcoin(raid.coins);
    reply.set_bet(raid.bet);
    game.Promise(raid.coins * raid.bet);
    if (reply.digid() < kDigs) return;

    reply.set_raidpetcoin(raid.coins * game.PetPercent(Game::PetKind::Raid) / 100);
    game.Give(pb::BELONG_GOLD_COIN, (raid.coins + reply.raidpetcoin()) * raid.bet);
    *reply.mutable_changedactivities() = game.Score(Deed::Raid, raid.bet);
    game.Did(Deed::Raid);
    // The rival loses only what was dug, without the bet or the pet's share. This has to precede
    // the reset of raid, and also ChooseRichling, which compares what the rivals have left.
    game.Rob(game.Values().richling().playerid(), raid.coins);
    raid = {};
    game.memory.owed = 0;
    game.ChooseRichling();
    *reply.mutable_richling() = game.Values().richling();
}

const Topic raids([](Rules& rules) { rules.Answer(Dig); });

}  // namespace

void Game::StartRaid(int bet) {
    raid = {};
    raid.bet = bet;
    const int64_t treasure = Values().richling().totalcoin() / 9;
    // A richling with 9000 coins gives a treasure of 1000 and finds of 250, 500, 1000 and 0, so
    // three digs bring 1750 at most.
    std::vector<int64_t> finds = {treasure / 4, treasure / 2, treasure, 0};
    if (!IsNew()) std::ranges::shuffle(finds, random);
    for (int hole = 1; hole <= kHoles; ++hole) raid.holes[hole] = finds[size_t(hole - 1)];
}

}  // namespace VX::sandbox
