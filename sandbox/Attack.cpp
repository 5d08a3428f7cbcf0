/*
 * Plays attacks on rivals, from the choice of a target to the ad that improves the result. Targets
 * are shown with the coins that the pending bet could bring. An attack uses up that bet, draws the
 * outcome, settles coins and cups and keeps its reply in the game. The ad request then takes that
 * reply out again, so it has to come after an attack and works once for it.
 */
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

enum { kWon = 1, kLost = 2 };     // winFlag
constexpr int kBlockedByPet = 2;  // defensePetState
constexpr int kBlockedPercent = 40;
constexpr int kAdFactor = 3;  // by which an ad raises the coins of a lost attack

void Search(Game& game, const pb::CTS_QUERY_ATTACT_LIST_MSG&, pb::STC_QUERY_ATTACT_LIST_MSG& reply) {
    const int price = game.tables.Param(GlobalParam::RivalSearchPrice);
    game.Pay(pb::BELONG_DIAMOND, price, pb::COMMON_DIAMOND_LIMIT);
    *reply.add_players() = game.AttackTarget(game.MeetRival());
    reply.set_costdiamond(price);
}

void ListAttackers(Game& game, const pb::CTS_QUERY_REVENGE_LIST_MSG&, pb::STC_QUERY_REVENGE_LIST_MSG& reply) {
    for (const auto& attacker : game.Attackers(pb::NEWS_ATTACK)) *reply.add_players() = game.AttackTarget(attacker);
}

void Attack(Game& game, const pb::CTS_ATTACK_MSG& request, pb::STC_ATTACK_MSG& reply) {
    if (!game.attackBet) throw Refusal{pb::FAILURE};
    const auto rival = game.Rival(request.playerid());
    // The bet is taken out and set to 0 in one step, so a repeated request fails the check above.
    const int bet = std::exchange(game.attackBet, 0);
    game.memory.owed = 0;
    const bool won = game.IsNew() || game.Wins(game.Village(), rival.civilization());
    // Drawn only for a lost attack. A blocked one leaves the cups of the reply at 0, so none are
    // lost.
    const bool blocked = !won && game.Between(1, 100) <= kBlockedPercent;
    reply.set_winflag(won ? kWon : kLost);
    reply.set_defensepetstate(blocked ? kBlockedByPet : 0);
    // Neither side can go below zero: a rival with 4 cups yields 4 instead of 10, and a player
    // with 3 loses 3 instead of 5.
    if (!blocked) reply.set_wincup(won ? std::min(10, rival.cup()) : -std::min(5, game.Values().cup()));
    reply.set_wincoin(won ? rival.maxattackcoin() * game.Between(50, 100) / 100 : rival.maxattackcoin() / 10);
    reply.set_attacepetcoin(reply.wincoin() * game.PetPercent(Game::PetKind::Attack) / 100);
    reply.set_bet(bet);
    game.Fight(won, *reply.mutable_attacker(), rival, *reply.mutable_defender());
    *reply.mutable_defenderplayer() = rival;
    if (won) *reply.mutable_watchaditem() = game.Prize(game.Village().id());

    // The reply has the coins for a bet of 1, and the bet comes in here: 1000 coins and 200 of the
    // pet at a bet of 3 give 3600. The rival is robbed of the 1000 alone.
    game.Give(pb::BELONG_GOLD_COIN, (reply.wincoin() + reply.attacepetcoin()) * bet);
    game.Rob(rival.playerid(), reply.wincoin());
    game.Give(pb::BELONG_CUP, reply.wincup());
    reply.set_coin(game.Values().gold());
    reply.set_cup(game.Values().cup());
    *reply.mutable_changedactivities() = game.Score(Deed::Attack, bet);
    game.Did(Deed::Attack);
    game.lastAttack = reply;
}

void WatchAd(Game& game, const pb::CTS_ADVERTISEMENT_ATTACK_MSG&, pb::STC_ADVERTISEMENT_ATTACK_MSG& reply) {
    // Both outcomes are non-zero, so 0 means that no attack is waiting for an ad.
    if (!game.lastAttack.winflag()) throw Refusal{pb::FAILURE};
    const auto attack = std::exchange(game.lastAttack, {});
    game.Did(Deed::WatchAd);
    reply.set_winflag(attack.winflag());
    if (attack.winflag() == kWon) {
        *reply.mutable_watchaditem() = attack.watchaditem();
        return game.Give(attack.watchaditem());
    }
    const int64_t coins = attack.wincoin() * attack.bet(), petCoins = attack.attacepetcoin() * attack.bet();
    reply.set_wincoin(coins * kAdFactor);
    reply.set_petcoin(petCoins * kAdFactor);
    // The attack has already paid once, so only the rest is due. With 200 coins and 40 of the pet
    // the reply says 600 and 120, and 480 are added to the 240 from before.
    game.Give(pb::BELONG_GOLD_COIN, (coins + petCoins) * (kAdFactor - 1));
}

const Topic attacks([](Rules& rules) {
    rules.Answer(Search);
    rules.Answer(ListAttackers);
    rules.Answer(Attack);
    rules.Answer(WatchAd);
});

}  // namespace

pb::PlayerSimpleInfo Game::AttackTarget(pb::PlayerSimpleInfo rival) {
    const int64_t most = rival.maxattackcoin() * (100 + PetPercent(PetKind::Attack)) / 100;
    // Without a pending bet, as when attackers are merely listed, the amount is shown for a bet of
    // 1.
    rival.set_maxattackcoin(most * std::max(attackBet, 1));
    Promise(rival.maxattackcoin());
    return rival;
}

// Against an equal one the attacker wins three times of four.
bool Game::Wins(const pb::Civilization& attacker, const pb::Civilization& defender) {
    if (fightsWon) return *fightsWon;
    const double attack = 1.5 * attacker.attact() + attacker.lucky(), defense = defender.defense() + defender.lucky();
    // The lower bound of 1 avoids dividing zero by zero when both sides have no values at all. The
    // chance is then 0, which the clamp raises to 0.2.
    const double chance = attack * attack / std::max(attack * attack + defense * defense, 1.0);
    return std::bernoulli_distribution(std::clamp(chance, 0.2, 0.95))(random);
}

// Both sides as they stand afterwards: the loser has no hit points left, and the winner the more the weaker that was.
void Game::Fight(bool won, pb::FighterInfo& attacker, const pb::PlayerSimpleInfo& rival, pb::FighterInfo& defender) {
    const auto strength = [](const pb::Civilization& village) {
        return std::sqrt(double(village.hp()) * village.attact());
    };
    const double own = strength(Village()), other = strength(rival.civilization());
    // The loser's strength as a share of the winner's, at most 1 even if the weaker side won.
    // Strengths of 200 and 100 with a win of the stronger make 0.5, which leaves a winner of 1000
    // hit points with 600.
    const double lost = std::min(won ? other / std::max(own, 1.0) : own / std::max(other, 1.0), 1.0);
    const auto fill = [&](pb::FighterInfo& fighter, const pb::PlayerSimpleInfo& player, bool stands) {
        const auto& village = player.civilization();
        fighter.set_playerid(player.playerid());
        fighter.set_playername(player.playername());
        *fighter.mutable_headimage() = player.headimage();
        fighter.set_attack(village.attact());
        fighter.set_defense(village.defense());
        fighter.set_sumhp(village.hp());
        fighter.set_hp(stands ? std::max(1, int(village.hp() * (1 - 0.8 * lost))) : 0);
    };
    fill(attacker, Self(), won);
    fill(defender, rival, !won);
}

}  // namespace VX::sandbox
