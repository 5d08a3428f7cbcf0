// The player's own three mines, and those of rivals.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// Ids without a gap: LoseMineFight draws one between the first and the last.
enum MineId { kCoins = 1, kWater, kCrystal };
// Hits until a mine stands still. LoseMineFight counts no further.
constexpr int kDamageLevels = 3;

// Gives the stored mine itself, so changes to it stay. Ids from requests come here unchecked, and
// an unknown one is refused.
pb::MineObject& Find(pb::PlayerMine& mines, int id) {
    if (id == kCoins) return *mines.mutable_coinmine();
    if (id == kWater) return *mines.mutable_holywathermine();
    if (id == kCrystal) return *mines.mutable_crystalmine();
    throw Refusal{pb::PARAMETER_ERROR};
}

// A damaged one has to be repaired before it rises, and stands still when it was hit too often.
void SetMine(const Tables& tables, pb::MineObject& mine, int level, int damage = 0) {
    // The row is found by the mine's id, which has to be set before. A level without a row is
    // refused before anything has changed.
    const auto* row = AtLevel(tables.CfgMineLevel, mine.id(), level);
    if (!row) throw Refusal{pb::MINE_MAX_LEVEL};
    mine.set_level(level);
    mine.set_damagelevel(damage);
    // Damage of 1 or 2 leaves the full speed, 3 stops the mine.
    mine.set_speed(damage < kDamageLevels ? row->upgradeValue() : 0);
    // The price shown is that of the next step: the repair while it is damaged, which takes no
    // diamonds, or else the next level.
    mine.set_costcoin(damage ? row->fixCostCoin() : row->costCoin());
    mine.set_costdiamond(damage ? 0 : row->costDiamond());
    mine.set_speeddiamond(level < tables.Param(GlobalParam::MerchantLevel) ? 0 : row->diamondSpeed());
}

void Query(Game& game, const pb::CTS_PLAYER_MINE_QUERY_MSG&, pb::STC_PLAYER_MINE_QUERY_MSG& reply) {
    *reply.mutable_playermine() = game.Village().playermine();
    reply.set_shield(game.Village().shield());
}

// Or repairs.
void Upgrade(Game& game, const pb::CTS_GOLD_HOLE_UPGRADE_MSG& request, pb::STC_GOLD_HOLE_UPGRADE_MSG& reply) {
    auto& mines = *game.Village().mutable_playermine();
    auto& mine = Find(mines, request.mineid());
    // The row of the present level holds the price for leaving it, and that of a repair.
    const auto* row = AtLevel(game.tables.CfgMineLevel, mine.id(), mine.level());
    if (mine.damagelevel() > 0) {
        game.Pay(pb::BELONG_GOLD_COIN, row->fixCostCoin(), pb::BUILDING_UPGRADE_COIN_LIMIT);
        // Without a damage given it is 0, so one payment mends all hits, and the level stays.
        SetMine(game.tables, mine, mine.level());
    } else {
        // The coin mine leads: the others can't rise until it has the level that their row asks
        // for.
        if (mines.coinmine().level() < row->needMineLevel()) throw Refusal{pb::MINE_COIN_LEVEL_LIMIT};
        if (!game.tables.CfgMineLevel.Get(row->id() + 1)) throw Refusal{pb::MINE_MAX_LEVEL};
        // Diamonds are only looked at here and taken after the coins. Whichever is short, the
        // refusal comes before either has been paid.
        if (game.Values().diamond() < row->costDiamond()) throw Refusal{pb::COMMON_DIAMOND_LIMIT};
        game.Pay(pb::BELONG_GOLD_COIN, row->costCoin(), pb::BUILDING_UPGRADE_COIN_LIMIT);
        game.Give(pb::BELONG_DIAMOND, -row->costDiamond());
        SetMine(game.tables, mine, mine.level() + 1);
        // Comes after SetMine, so the level reported is the new one.
        game.Reached(mine.id() == kCoins   ? Deed::RaiseGoldMine
                     : mine.id() == kWater ? Deed::RaiseSpring
                                           : Deed::RaiseCrystalMine,
                     mine.level());
    }
    *reply.mutable_mine() = mine;
}

void Collect(Game& game, const pb::CTS_GOLD_HOLE_COLLECT_MSG&, pb::STC_GOLD_HOLE_COLLECT_MSG& reply) {
    auto& mine = *game.Village().mutable_playermine()->mutable_coinmine();
    // The count is told and given before it is set to 0 below. An empty mine gives 0 and is no
    // deed.
    reply.set_coin(mine.count());
    game.Give(pb::BELONG_GOLD_COIN, mine.count());
    if (mine.count()) game.Did(Deed::CollectCoins);
    mine.set_count(0);
    *reply.mutable_mine() = mine;
}

void CollectDiamonds(Game& game, const pb::CTS_MINE_COLLECT_DIAMOND_MSG&, pb::STC_MINE_COLLECT_DIAMOND_MSG& reply) {
    auto& mine = *game.Village().mutable_playermine()->mutable_coinmine();
    reply.set_collectdiamond(mine.diamond());
    game.Give(pb::BELONG_DIAMOND, mine.diamond());
    mine.set_diamond(0);
}

void Exchange(Game& game, const pb::CTS_GOLD_HOLE_COMBINE_MSG& request, pb::STC_GOLD_HOLE_COMBINE_MSG& reply) {
    auto& mine = Find(*game.Village().mutable_playermine(), request.mineid());
    const auto* type = game.tables.CfgMineType.Get(mine.id());
    const auto* offer = type ? game.tables.CfgMineShop.Get(type->shopId()) : nullptr;
    // A count below one would make the cost zero or negative, and the mine would grow by it.
    if (!offer || request.count() < 1) throw Refusal{pb::PARAMETER_ERROR};
    // Widened before multiplying, so that a large count doesn't overflow. With 50 for one, a count
    // of 3 costs 150.
    const int64_t cost = int64_t(offer->materialCount()) * request.count();
    if (mine.count() < cost) throw Refusal{mine.id() == kWater ? pb::MINE_HOLY_WATER_LIMIT : pb::MINE_CRYSTAL_LIMIT};
    mine.set_count(mine.count() - cost);
    auto& item = *reply.add_items();
    item.set_id(offer->itemId());
    // Water brings ten items for each one counted: a count of 3 gives 30, while crystals give 3.
    item.set_count(request.count() * (mine.id() == kWater ? 10 : 1));
    game.Give(item);
    *reply.mutable_mine() = mine;
}

// Coins go to the player, water and crystals to the player's own mines.
void Win(Game& game, const pb::Item& loot) {
    // The loot has to be an item of CfgMineType, as what Attack makes of it is; the search has no
    // answer for others.
    const auto& types = game.tables.CfgMineType.items();
    const int mineId = std::ranges::find(types, loot.id(), &CfgMineTypeItem::itemId)->id();
    if (mineId == kCoins) return game.Give(loot);
    auto& mine = Find(*game.Village().mutable_playermine(), mineId);
    // Not held to the row's maxValue: loot may fill a mine beyond what it makes by itself.
    mine.set_count(mine.count() + loot.count());
}

void Search(Game& game, const pb::CTS_QUERY_MINE_ATTACT_LIST_MSG&, pb::STC_QUERY_MINE_ATTACT_LIST_MSG& reply) {
    const int price = game.tables.Param(GlobalParam::MineSearchPrice);
    // Pay throws when diamonds are short, so no rival is looked for and no coins are promised.
    game.Pay(pb::BELONG_DIAMOND, price, pb::COMMON_DIAMOND_LIMIT);
    *reply.add_players() = game.MineTarget(game.MeetRival());
    reply.set_costdiamond(price);
}

void ListAttackers(Game& game, const pb::CTS_QUERY_MINE_REVENGE_LIST_MSG&, pb::STC_QUERY_MINE_REVENGE_LIST_MSG& reply) {
    for (const auto& attacker : game.Attackers(pb::NEWS_MINE_ATTACK)) *reply.add_players() = game.MineTarget(attacker);
}

// Of a rival's mine, for a bet of one.
int64_t Loot(const Game& game, const pb::MineObject& mine) {
    const auto* type = game.tables.CfgMineType.Get(mine.id());
    // A third of what is there, within the type's limits. With 100 to 1000, a mine of 900 yields
    // 300, and one of 150 yields 100 rather than 50.
    return std::clamp(mine.count() / 3, type->minRaidValue(), type->maxRaidValue());
}

void Attack(Game& game, const pb::CTS_SPIN_MINE_ATTACK_MSG& request, pb::STC_SPIN_MINE_ATTACK_MSG& reply) {
    if (!game.mineAttackBet) throw Refusal{pb::FAILURE};
    auto rival = game.Rival(request.targetid());
    const auto& mine = Find(*rival.mutable_civilization()->mutable_playermine(), request.mineid());
    const auto* type = game.tables.CfgMineType.Get(mine.id());
    // The bet is taken once, and only after the rival and the mine have been found: a request
    // refused above leaves it for another try.
    const int bet = std::exchange(game.mineAttackBet, 0);
    // The promise of MineTarget ends here, as the loot is given below. Left standing, Settle would
    // still find it owed.
    game.memory.owed = 0;
    // A new player wins without Wins being asked. A shield is the reason for half of the lost
    // fights, never for a won one.
    const bool won = game.IsNew() || game.Wins(game.Village(), rival.civilization()),
               shield = !won && game.Between(1, 2) == 1;
    reply.set_win(won);
    reply.set_defenseshield(shield);
    reply.set_bet(bet);
    auto& item = *reply.mutable_winitem();
    item.set_id(type->itemId());
    // The bet multiplies both outcomes: loot of 300 at a bet of 5 gives 1500, and a lost fight 5
    // times loseRaidValue.
    item.set_count(bet * (won ? Loot(game, mine) : type->loseRaidValue()));
    game.Fight(won, *reply.mutable_attacker(), rival, *reply.mutable_defender());
    *reply.mutable_defenderplayer() = rival;
    *reply.mutable_watchaditem() = game.mineAttackAd = item;
    Win(game, item);
}

void WatchAd(Game& game, const pb::CTS_ADVERTISEMENT_MINE_ATTACK_MSG&, pb::STC_ADVERTISEMENT_MINE_ATTACK_MSG& reply) {
    // The loot of the last attack is given a second time, once: taking it empties the store, and
    // the next request is refused.
    if (!game.mineAttackAd.id()) throw Refusal{pb::FAILURE};
    *reply.mutable_watchaditem() = std::exchange(game.mineAttackAd, {});
    Win(game, reply.watchaditem());
    game.Did(Deed::WatchAd);
}

// What they make in this time, and the diamonds that a merchant brings to the coin mine.
void Work(Game& game, int64_t ms) {
    // Kept as a fraction, since little time may pass at once: 1500 ms are 0.025 minutes, which at
    // a speed of 40 make 1.
    const double minutes = double(ms) / 60'000;
    auto& mines = *game.Village().mutable_playermine();
    for (const int id : {kCoins, kWater, kCrystal}) {
        auto& mine = Find(mines, id);
        const auto* row = AtLevel(game.tables.CfgMineLevel, id, mine.level());
        // A level that the table doesn't have leaves the mine alone; SetMine would throw for it.
        if (!row) continue;
        SetMine(game.tables, mine, mine.level(), mine.damagelevel());  // also one that was stored by older rules
        const int64_t made = game.begun.mined[id].Add(mine.speed() * minutes);
        // Work fills up to maxValue but never takes away. With a limit of 1000, 950 and 100 made
        // give 1000, while 1200 after a won fight stay 1200.
        mine.set_count(std::max(mine.count(), std::min(mine.count() + made, row->maxValue())));
        const int64_t brought = game.begun.diamonds[id].Add(mine.speeddiamond() * minutes);
        mine.set_diamond(int(std::min<int64_t>(mine.diamond() + brought, row->maxDiamond())));
    }
}

const Topic mines([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Upgrade);
    rules.Answer(Collect);
    rules.Answer(CollectDiamonds);
    rules.Answer(Exchange);
    rules.Answer(Search);
    rules.Answer(ListAttackers);
    rules.Answer(Attack);
    rules.Answer(WatchAd);
    rules.Meanwhile(Work);
});

}  // namespace

pb::PlayerMine Game::MakeMines(int level, int minutes) const {
    pb::PlayerMine mines;
    for (const int id : {kCoins, kWater, kCrystal}) {
        auto& mine = Find(mines, id);
        // SetMine finds its row by this id, so it comes first.
        mine.set_id(id);
        SetMine(tables, mine, level);
        // No more than the mine can hold: a speed of 20 for 60 minutes makes 1200, of which a
        // limit of 1000 leaves 1000. The row exists, or SetMine would have thrown.
        mine.set_count(std::min(mine.speed() * minutes, AtLevel(tables.CfgMineLevel, id, level)->maxValue()));
    }
    return mines;
}

pb::PlayerSimpleInfo Game::MineTarget(pb::PlayerSimpleInfo rival) {
    auto& mines = *rival.mutable_civilization()->mutable_playermine();
    for (const int id : {kCoins, kWater, kCrystal}) {
        auto& mine = Find(mines, id);
        // The copy's stores are replaced by what can be won, so it must not pass through here
        // twice. Without a bet it counts as one: loot of 300 shows 300, at a bet of 5 it shows
        // 1500.
        mine.set_count(Loot(*this, mine) * std::max(mineAttackBet, 1));
    }
    rival.set_maxattackcoin(mines.coinmine().count());
    // Only coins are owed, not water or crystals.
    Promise(rival.maxattackcoin());
    return rival;
}

// At any of the mines. A shield stands it; a lost one costs a part of what is stored, and a repair.
void Game::LoseMineFight(const pb::PlayerSimpleInfo& attacker, bool lost) {
    auto& mine = Find(*Village().mutable_playermine(), Between(kCoins, kCrystal));
    const auto* type = tables.CfgMineType.Get(mine.id());
    pb::News news;
    news.set_type(pb::NEWS_MINE_ATTACK);
    auto& outcome = *news.mutable_mineattackdata();
    outcome.set_mineid(mine.id());
    // Asked before the outcome, so a shield is spent even on a fight that strength would have
    // stood.
    if (Village().shield() > 0) {
        Village().set_shield(Village().shield() - 1);
        outcome.set_shield(1);
    } else if (lost) {
        // The win is the attacker's.
        outcome.set_win(true);
        outcome.mutable_item()->set_id(type->itemId());
        // A quarter, up to the type's limit: of 1000 that is 250, or 200 if no more may be taken.
        outcome.mutable_item()->set_count(std::min(mine.count() / 4, type->maxRaidValue()));
        mine.set_count(mine.count() - outcome.item().count());
        SetMine(tables, mine, mine.level(), std::min(mine.damagelevel() + 1, kDamageLevels));
    }
    AddNews(news, attacker);
    pb::STC_PLAYER_MINE_QUERY_MSG push;
    // Query is called as a plain function with an empty request, so the push holds the mines and
    // shields as they are after the fight.
    Query(*this, {}, push);
    Push(push);
}

}  // namespace VX::sandbox
