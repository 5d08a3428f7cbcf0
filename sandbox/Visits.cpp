// Rivals come to the player's village as the player goes to theirs: whoever has shields, a high defence and a fed pet
// loses less.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int64_t kHour = 3'600'000;
constexpr int kFirstLevel = 4;               // before that nobody knows the village
constexpr int64_t kLongestAgo = 24 * kHour;  // however long the player has been away
constexpr int kCups = 5;

// A part of the player's coins, and never more than a few spins bring back.
int64_t Loot(Game& game) {
    return std::min(game.Values().gold() / game.Between(40, 80), game.WinningsOf(100 * game.Between(50, 150)));
}

// Those who came in this time.
void ReceiveRivals(Game& game, int64_t ms) {
    if (game.Village().level() < kFirstLevel) return;
    auto& untilVisit = game.memory.untilVisit;
    untilVisit = std::max(untilVisit - ms, -kLongestAgo);
    while (untilVisit <= 0) {
        const auto rival = game.AnyRival();
        const int kind = game.Between(1, 4);
        if (kind == 1) game.SufferRaid(rival);
        if (kind == 2) game.LoseMineFight(rival, game.Wins(rival.civilization(), game.Village()));
        if (kind > 2) game.SufferAttack(rival);
        untilVisit += game.Between(4, 8) * kHour;
    }
}

const Topic visits([](Rules& rules) { rules.Meanwhile(ReceiveRivals); });

}  // namespace

void Game::SufferRaid(const pb::PlayerSimpleInfo& rival) {
    pb::News news;
    news.set_type(pb::NEWS_RAID);
    news.set_coin(Loot(*this));
    Give(pb::BELONG_GOLD_COIN, -news.coin());
    AddNews(news, rival);
}

void Game::SufferAttack(const pb::PlayerSimpleInfo& rival) {
    pb::News news;
    news.set_type(pb::NEWS_ATTACK);
    if (Between(1, 100) <= PetPercent(PetKind::Protect)) {
        news.set_type(pb::NEWS_PET_DEFENSE);
    } else if (Wins(rival.civilization(), Village())) {
        news.set_coin(Loot(*this));
        news.set_cup(-std::min(kCups, Values().cup()));
    } else {
        news.set_cup(kCups);
    }
    Give(pb::BELONG_GOLD_COIN, -news.coin());
    Give(pb::BELONG_CUP, news.cup());
    AddNews(news, rival);
}

}  // namespace VX::sandbox
