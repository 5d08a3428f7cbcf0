/*
 * Plays a spin from the bet to its award, and refills spins as time passes. Start takes the bet,
 * settles what the last spin still owes, draws an award and lays out the reels; PlayOut then gives
 * it at once or prepares what the player has to do for it. In that second case memory.owed holds a
 * sum in coins: ChooseEvent clears it when the choice is made, and Settle mails it if another spin
 * comes first. Settle therefore has to run before the new award sets its own debt.
 */
#include <numeric>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// The order counts: SpinForCoins draws from ranges of these, with the two that win coins first and
// those above kSteal drawn again.
enum Symbol { kCoin = 1, kSack, kAttack, kSteal, kEvent, kSpins, kJackpot, kMine, kShield };

struct Award {
    pb::SpinAwardType type;
    int weight;
    int symbol;  // three of it
};
// The weights are relative and add up to 99, so coins come in 60 of 99 spins when nothing else is
// set.
constexpr Award kAwards[] = {
    {pb::SPIN_AWARD_COIN, 60, kCoin},  {pb::SPIN_AWARD_ATTACK, 10, kAttack}, {pb::SPIN_AWARD_STEAL, 8, kSteal},
    {pb::SPIN_AWARD_EVENT, 4, kEvent}, {pb::SPIN_AWARD_SPINS, 5, kSpins},    {pb::SPIN_AWARD_JACKPOT, 2, kJackpot},
    {pb::SPIN_AWARD_MINE, 4, kMine},   {pb::SPIN_AWARD_SHIELD, 6, kShield},
};
// After these, Start notes a debt in memory.owed, which lasts until the award is played out or
// settled.
constexpr pb::SpinAwardType kPlayedOut[] = {pb::SPIN_AWARD_ATTACK, pb::SPIN_AWARD_STEAL, pb::SPIN_AWARD_EVENT,
                                            pb::SPIN_AWARD_MINE};  // by the player
constexpr int64_t kCoinValue = 500, kSackValue = 1800;             // of one symbol, in the first chapter
constexpr int64_t kJackpotValue = 20'000;                          // of all three, likewise
// 9000 before WinningsOf and the bet. It is both what the lucky event offers in coins and what an
// award left unfinished is worth at first.
constexpr int64_t kEventValue = 5 * kSackValue;
constexpr int kSpinsWon = 10;      // a bet
constexpr int kAttributeItem = 3;  // type in CfgItem

// New players meet the awards one by one, in the order of the table; chance takes over after that.
pb::SpinAwardType Planned(Game& game) {
    // Spincounter is the number of spins already finished, so a plan of 8 covers counters 0 to 7.
    // Once any weights are set the plan is off, and SPIN_AWARD_NULL leaves the draw to chance.
    const auto plan = game.tables.Params(GlobalParam::GuidedSpins);
    const auto spins = size_t(game.Values().spincounter());
    return game.weights.empty() && spins < plan.size() ? pb::SpinAwardType(plan[spins]) : pb::SPIN_AWARD_NULL;
}

// An award asked for in nextAward comes before the plan, and the plan before chance. A wanted type
// gets weight 1 and all others 0, so the draw can only end there.
const Award& Draw(Game& game) {
    const auto wanted = game.nextAward ? game.nextAward : Planned(game);
    const auto weight = [&](const Award& award) {
        if (wanted) return award.type == wanted ? 1 : 0;
        // Weights that were set replace those of the table type by type; a type not among them
        // keeps its own.
        const auto set = game.weights.find(award.type);
        return set == game.weights.end() ? award.weight : set->second;
    };
    std::vector<int> weights;
    for (const Award& award : kAwards) weights.push_back(weight(award));
    // The distribution needs a sum above 0. There is none when the wanted type isn't in the table
    // or all weights were set to 0; the spin then brings coins.
    if (std::accumulate(weights.begin(), weights.end(), 0) <= 0) return kAwards[0];
    return kAwards[std::discrete_distribution<size_t>(weights.begin(), weights.end())(game.random)];
}

// Symbols that win coins, or nothing: any but three of another award.
void SpinForCoins(Game& game, pb::SpinResult& result) {
    // Good for one spin only. It must hold a symbol for each of the three reels, or be empty.
    const auto wanted = std::exchange(game.nextReels, {});
    int64_t coins = 0;
    const bool first = game.Values().spincounter() == 0;  // wins the most
    for (int reel = 0; reel < 3; ++reel) {
        // Three sacks on the first spin: 3 * 1800 = 5400 before WinningsOf and the bet.
        int symbol = first ? int(kSack) : game.Between(kCoin, kShield);
        // A 3 or 4 stays as drawn, while 5 and above become a coin or a sack, which makes those
        // two more frequent.
        if (symbol == kJackpot || symbol > kSteal) symbol = game.Between(kCoin, kSack);
        // After two attacks a third would look like the attack award, so it becomes a coin.
        // Symbols set through nextReels come later and aren't changed by this.
        if (reel == 2 && symbol > kSack && symbol == result.slotid(0) && symbol == result.slotid(1)) symbol = kCoin;
        if (!wanted.empty()) symbol = wanted[size_t(reel)];
        result.add_slotid(symbol);
        coins += symbol == kCoin ? kCoinValue : symbol == kSack ? kSackValue : 0;
    }
    // A coin, a sack and an attack count 500 + 1800 + 0 = 2300. The bet multiplies what WinningsOf
    // makes of that.
    result.set_awardvalue(game.WinningsOf(coins) * result.bet());
    game.Give(pb::BELONG_GOLD_COIN, result.awardvalue());
    game.Did(Deed::WinCoins, result.awardvalue());
}

// A village attribute or coins, as the player chooses.
pb::RandomEvent LuckyEvent(Game& game, int bet) {
    std::vector<int> attributes;
    for (const auto& row : game.tables.CfgItem.items())
        if (row.type() == kAttributeItem) attributes.push_back(row.id());
    // Shuffled so that the first two are a random pair without repeats; with fewer in the table,
    // fewer are offered.
    std::ranges::shuffle(attributes, game.random);
    pb::RandomEvent event;
    const auto offer = [&](int id, int64_t count) {
        auto& item = *event.add_items();
        item.set_id(id);
        item.set_count(count);
    };
    offer(pb::BELONG_GOLD_COIN, game.WinningsOf(kEventValue) * bet);
    // The amount grows with the village and not with the bet: village 4 offers 40 of each.
    for (size_t i = 0; i < std::min<size_t>(attributes.size(), 2); ++i) offer(attributes[i], 10 * game.Village().id());
    return event;
}

// What the award gives at once, and what it takes to play it out.
void PlayOut(Game& game, pb::STC_SPIN_START_MSG& reply) {
    auto& result = *reply.mutable_spinresult();
    auto& village = game.Village();
    const int bet = result.bet();
    // Coins have no case here, as SpinForCoins has already given them.
    switch (result.awardtype()) {
        case pb::SPIN_AWARD_ATTACK:
            // Kept in the game because the attack is played after this reply. Settle puts it back
            // to 0 if it never is.
            game.attackBet = bet;
            *reply.mutable_attacktarget() = game.AttackTarget(game.MeetRival());
            return;
        case pb::SPIN_AWARD_STEAL:
            game.StartRaid(bet);
            *reply.mutable_raidtarget() = game.Rival(game.Values().richling().playerid());
            return;
        case pb::SPIN_AWARD_EVENT:
            *reply.mutable_event() = game.luckyEvent = LuckyEvent(game, bet);
            return;
        case pb::SPIN_AWARD_SPINS:
            result.set_awardvalue(kSpinsWon * bet);
            // Not cut at maxspin: a bet of 3 brings 30 spins even to a full village, and Refill
            // adds none until the number has fallen below the limit.
            village.set_spin(village.spin() + kSpinsWon * bet);
            return;
        case pb::SPIN_AWARD_JACKPOT:
            result.set_awardvalue(game.WinningsOf(kJackpotValue) * bet);
            game.Give(pb::BELONG_GOLD_COIN, result.awardvalue());
            game.Did(Deed::WinCoins, result.awardvalue());
            *reply.mutable_changedactivities() = game.Score(Deed::Jackpot, bet);
            game.Did(Deed::Jackpot);
            return;
        case pb::SPIN_AWARD_MINE:
            game.mineAttackBet = bet;
            *reply.mutable_spinmineattack()->mutable_targetplayer() = game.MineTarget(game.MeetRival());
            return;
        case pb::SPIN_AWARD_SHIELD: {  // spins come back for those that find no room
            auto& shield = *reply.mutable_spinshield();
            // With a bet of 3, 3 shields and room for 4, one shield is added and 2 spins come
            // back.
            shield.set_addshield(std::min(bet, village.maxshield() - village.shield()));
            shield.set_backspin(bet - shield.addshield());
            village.set_shield(village.shield() + shield.addshield());
            village.set_spin(village.spin() + shield.backspin());
            shield.set_currentshield(village.shield());
            game.Did(Deed::WinShield, bet);
            return;
        }
    }
}

void Start(Game& game, const pb::CTS_SPIN_START_MSG& request, pb::STC_SPIN_START_MSG& reply) {
    auto& village = game.Village();
    // Both checks stand before any change, so a refused spin costs nothing and leaves the last
    // award still to be played.
    if (request.bet() < 1) throw Refusal{pb::PARAMETER_ERROR};
    if (village.spin() < request.bet()) throw Refusal{pb::SPIN_LIMIT};
    village.set_spin(village.spin() - request.bet());
    game.Settle();

    const Award& award = Draw(game);
    // Cleared only after Draw has read it, so that it holds for a single spin.
    game.nextAward = pb::SPIN_AWARD_NULL;
    auto& result = *reply.mutable_spinresult();
    result.set_spinuuid(fmt::format("{:08x}{:08x}", game.random(), game.random()));
    result.set_awardtype(award.type);
    result.set_bet(request.bet());
    if (award.type == pb::SPIN_AWARD_COIN) {
        SpinForCoins(game, result);
    } else {
        for (int reel = 0; reel < 3; ++reel) result.add_slotid(award.symbol);
    }
    // Has to be set before the player can play on, because Promise only raises a debt that is
    // already there.
    if (std::ranges::find(kPlayedOut, award.type) != std::end(kPlayedOut))
        game.memory.owed = game.WinningsOf(kEventValue) * request.bet();
    PlayOut(game, reply);

    game.Did(Deed::Spin);
    // Goes up only now, since Planned and SpinForCoins need the number of spins before this one.
    game.Values().set_spincounter(game.Values().spincounter() + 1);
    // Read after all awards, so what was won at once is included.
    result.set_currentvalue(game.Values().gold());
    reply.set_spincounter(game.Values().spincounter());
    reply.set_leftspin(village.spin());
    reply.set_spincdtimems(village.spincdtimems());
    if (village.spin() < request.bet()) game.OfferPack(Game::Pack::NoSpins);
}

void ChooseEvent(Game& game, const pb::CTS_RANDOM_EVENT_MSG& request, pb::STC_RANDOM_EVENT_MSG& reply) {
    // Taken out of the game before the check, so there is one try at an event. If that is refused,
    // or there was no event, owed stays as it was and Settle mails what is in it.
    const auto event = std::exchange(game.luckyEvent, {});
    const auto item = std::ranges::find(event.items(), request.itemid(), &pb::Item::id);
    if (item == event.items().end()) throw Refusal{pb::PARAMETER_ERROR};
    *reply.mutable_item() = *item;
    // The choice pays the debt; left standing, it would be mailed as well at the next spin.
    game.memory.owed = 0;
    game.Did(Deed::MeetLuckyEvent);
    if (item->id() == pb::BELONG_GOLD_COIN) return game.Give(*item);
    game.Raise(game.Village(), pb::AttrType(game.tables.CfgItem.Get(item->id())->attribute()), int(item->count()));
    *reply.mutable_civilization() = game.Village();
}

// Some each hour, as long as there are too few.
void Refill(Game& game, int64_t ms) {
    constexpr int64_t kHour = 3'600'000;
    auto& village = game.Village();
    // A full village keeps the clock at a whole hour, so the first refill comes an hour after it
    // drops below the limit.
    if (village.spin() >= village.maxspin()) return village.set_spincdtimems(kHour);
    village.set_spincdtimems(village.spincdtimems() - ms);
    if (village.spincdtimems() > 0) return;

    // With 10 minutes left and 150 gone by, the clock stands at -140. The division cuts that to -2
    // hours, so there are 3 refills, and adding 3 hours leaves 40 minutes to the next.
    const int64_t refills = 1 - village.spincdtimems() / kHour;
    const int added = int(refills) * game.tables.CfgCivilization.Get(village.id())->speedSpin();
    pb::STC_SPIN_INCREASE_MSG push;
    // Cut at the limit, and the increase is worked out from the result, so the client hears of
    // what was really added.
    push.set_spin(std::min(village.maxspin(), village.spin() + added));
    push.set_increased(push.spin() - village.spin());
    push.set_cdtime(village.spincdtimems() + refills * kHour);
    village.set_spin(push.spin());
    village.set_spincdtimems(push.cdtime());
    game.Push(push);
}

const Topic spins([](Rules& rules) {
    rules.Answer(Start);
    rules.Answer(ChooseEvent);
    rules.Meanwhile(Refill);
});

}  // namespace

// Raises a debt but never lowers it: with 9000 owed, a promise of 5000 changes nothing and one of
// 12000 makes it 12000. Without a debt there is nothing to raise.
void Game::Promise(int64_t coins) {
    if (memory.owed) memory.owed = std::max(memory.owed, coins);
}

void Game::Settle() {
    pb::Item loot;
    loot.set_id(pb::BELONG_GOLD_COIN);
    loot.set_count(std::exchange(memory.owed, 0));
    // Without a debt the bets, the raid and the event are left as they are.
    if (!loot.count()) return;
    // What was still to be played goes away with the debt, or the player could have the mail and
    // the award too.
    attackBet = mineAttackBet = 0;
    raid = {};
    luckyEvent = {};
    SendMail("mail_unfinished_title", "mail_unfinished_text", {loot});
}

// Still true when the counter equals the plan's length, so with a plan of 8 it ends with the ninth
// spin.
bool Game::IsNew() const {
    const auto plan = tables.Params(GlobalParam::GuidedSpins);
    return size_t(information.player().values().spincounter()) <= plan.size();
}

}  // namespace VX::sandbox
