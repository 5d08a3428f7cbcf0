// Buildings and chapters.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kAll = -1;  // the id of no building: the server chooses
constexpr int kLevelsOfAChapter = 20;
constexpr int64_t kMinute = 60'000, kHour = 60 * kMinute, kLongestWork = 8 * kHour;

// The village stands at the level of its lowest building: 5, 7 and 6 make 5. Without buildings the
// result is the highest int, so this suits only a village that has some.
int LevelOf(const pb::Civilization& village) {
    int level = std::numeric_limits<int>::max();
    for (const auto& building : village.bulidings()) level = std::min(level, building.level());
    return level;
}

// A building waits for the others: only the lowest ones rise.
pb::RESULT_CODE WhyNot(Game& game, const pb::Building& building) {
    // A chapter allows one level beyond its twenty: in chapter 1 a building at 20 may still rise
    // to 21, one at 21 may not. Rows are keyed by building and level, so building 3 at 20 needs
    // row 30021.
    if (building.level() > game.Village().id() * kLevelsOfAChapter || building.level() > LevelOf(game.Village()) ||
        !game.tables.CfgBuilding.Get(building.id() * 10000 + building.level() + 1))
        return pb::BUILDING_UPGRADE_MAX_LEVEL;
    return game.Values().gold() < building.upgradecoin() ? pb::BUILDING_UPGRADE_COIN_LIMIT : pb::SUCCESS;
}

// One request raises a building once at most. With kAll the order counts, since WhyNot sees the
// levels as they are by then: buildings at 5 and 6 become 6 and 7, but at 6 and 5 the first is
// refused and the second becomes 6.
void Upgrade(Game& game, const pb::CTS_BUILDING_UPGRADE_MSG& request, pb::STC_BUILDING_UPGRADE_MSG& reply) {
    pb::RESULT_CODE reason = pb::PARAMETER_ERROR;
    const int64_t before = game.Values().gold();
    const int level = game.Village().level();
    for (auto& building : *game.Village().mutable_bulidings()) {
        if (request.id() != kAll && request.id() != building.id()) continue;
        const auto code = WhyNot(game, building);
        if (code != pb::SUCCESS) {
            if (reason != pb::BUILDING_UPGRADE_COIN_LIMIT) reason = code;
            continue;
        }
        // Paid before SetLevel, which writes the price of the next rise over this one.
        game.Give(pb::BELONG_GOLD_COIN, -building.upgradecoin());
        game.Give(pb::BELONG_STAR, 1);
        game.SetLevel(game.Village(), building, building.level() + 1);
        *reply.add_building() = building;
    }
    // Nothing has been paid or changed when this throws. If at least one building rose, the
    // refusals of the others are dropped.
    if (reply.building().empty()) throw Refusal{reason};
    game.Did(Deed::Build, reply.building_size());
    game.Reached(Deed::RaiseVillage, game.Village().level());
    if (game.Village().level() > level) {
        game.OpenQuests();
        game.Grow();
        game.OfferPack(Game::Pack::Level, game.Village().level());
    }
    reply.set_costcoin(before - game.Values().gold());
    *reply.mutable_civilization() = game.Village();
    // With 5 chapters this is level 101, the highest that WhyNot allows in chapter 5. Prize(30) is
    // coins and Prize(40) is 200 spins.
    if (game.Village().level() > level &&
        game.Village().level() > game.tables.Param(GlobalParam::Chapters) * kLevelsOfAChapter)
        game.SendMail("mail_all_built_title", "mail_all_built_text", {game.Prize(30), game.Prize(40)});
}

void OpenNext(Game& game, const pb::CTS_OPEN_CIVILIZATION_MSG&, pb::STC_OPEN_CIVILIZATION_MSG& reply) {
    const int chapter = game.Village().id();
    if (chapter >= game.tables.Param(GlobalParam::Chapters) || LevelOf(game.Village()) <= chapter * kLevelsOfAChapter)
        throw Refusal{pb::MAX_CIVILIZATION_LEVEL};
    game.OpenChapter(game.Village(), chapter + 1);
    // Takes the chapter that was left and reads the new one from the village, so OpenChapter must
    // come first.
    game.RaiseOffers(chapter);
    game.LayEggs();
    game.Reached(Deed::ReachChapter, chapter + 1);
    *reply.mutable_civilization() = game.Village();
}

// Each boost raises what the others make, so that twice as much is twice what the player sees. The time is that until
// the first one ends. True when one has ended.
bool CombineBoosts(Game& game) {
    auto& boosts = game.memory.boosts;
    // Ended boosts must go first: the rest then have time left, so a time of 0 can mean below that
    // none has been seen yet.
    const bool ended = std::erase_if(boosts, [](const auto& boost) { return boost.second <= 0; });
    double factor = 1;
    int64_t time = 0;
    for (const auto& [percent, left] : boosts) {
        factor *= 1 + percent / 100.0;
        time = time ? std::min(time, left) : left;
    }
    auto& village = game.Village();
    // Just the extra is kept here, as MakeCoins adds speedcoin to it. Boosts of 100 and 50 percent
    // make 2 * 1.5 = 3, so a speedcoin of 100 gets 200 more.
    village.set_speedvipcoin(int64_t(double(village.speedcoin()) * (factor - 1)));
    village.set_vipcoincdtimems(time);
    return ended;
}

void TellBoosts(const pb::Civilization& village, pb::STC_ADD_VIP_COIN_TIME_MSG& to) {
    to.set_speedvipcoin(village.speedvipcoin());
    to.set_vipcoincdtimems(village.vipcoincdtimems());
    to.set_watchadtimes(village.watchadtimes());
}

void TellBoosts(Game& game) {
    pb::STC_ADD_VIP_COIN_TIME_MSG push;
    TellBoosts(game.Village(), push);
    game.Push(push);
}

// For a while the village makes twice as much.
void Boost(Game& game, const pb::CTS_ADD_VIP_COIN_TIME_MSG& request, pb::STC_ADD_VIP_COIN_TIME_MSG& reply) {
    enum { kVideo = 1, kDiamonds };
    constexpr int kPercent = 100;
    auto& village = game.Village();
    if (request.type() == kVideo) {
        if (village.watchadtimes() < 1) throw Refusal{pb::PARAMETER_ERROR};
        village.set_watchadtimes(village.watchadtimes() - 1);
        game.Did(Deed::WatchAd);
    } else {
        game.Pay(pb::BELONG_DIAMOND, game.tables.Param(GlobalParam::CoinBoostPrice), pb::COMMON_DIAMOND_LIMIT);
    }
    // Both ways of paying add to the same percent, so a second boost lasts longer instead of
    // making more. The reply is filled afterwards to hold the new state.
    game.BoostCoins(kPercent, game.tables.Param(GlobalParam::CoinBoostSeconds) * 1000LL);
    TellBoosts(village, reply);
}

void AllowVideos(Game& game) {
    constexpr int kADay = 3;
    // Set, not added: videos left from the day before don't pile up.
    game.Village().set_watchadtimes(kADay);
    game.Village().set_watchadmaxtimes(kADay);
}

void QueryOwn(Game& game, const pb::CTS_QUERY_OWN_CIVILIZATION_MSG&, pb::STC_QUERY_OWN_CIVILIZATION_MSG& reply) {
    *reply.mutable_civilization() = game.Village();
}

// The worked time goes back to 0 with the coins; if it stayed at its maximum, MakeCoins would add
// nothing more.
void Collect(Game& game, const pb::CTS_GET_BUILDING_COIN_MSG&, pb::STC_GET_BUILDING_COIN_MSG& reply) {
    auto& village = game.Village();
    reply.set_coin(village.collectcoin());
    game.Give(pb::BELONG_GOLD_COIN, village.collectcoin());
    village.set_collectcoin(0);
    village.set_coindurationms(0);
}

// By the buildings, in this time.
void MakeCoins(Game& game, int64_t ms) {
    auto& village = game.Village();
    const int64_t boosted = village.speedvipcoin();
    CombineBoosts(game);
    if (village.speedvipcoin() != boosted) TellBoosts(game);  // a building has raised what they multiply
    // Cuts the time where a boost ends: 10 minutes with 4 of a boost left are 4 faster ones and 6
    // at the plain speed. CombineBoosts drops ended boosts before each slice, so a slice is longer
    // than 0 and the loop ends.
    for (int64_t left = ms; left > 0;) {
        const int64_t evenly = game.memory.boosts.empty() ? left : std::min(left, village.vipcoincdtimems());
        // Beyond the longest work nothing is made: with 7.5 of 8 hours done, an hour more counts
        // as half. The boosts still run down by the whole slice.
        const int64_t worked = std::min(evenly, village.maxcoindurationms() - village.coindurationms());
        const double made = double(worked * (village.speedcoin() + village.speedvipcoin())) / kMinute;
        village.set_collectcoin(village.collectcoin() + game.begun.coins.Add(made));
        village.set_coindurationms(village.coindurationms() + worked);
        left -= evenly;
        for (auto& [percent, time] : game.memory.boosts) time -= evenly;
        if (CombineBoosts(game)) TellBoosts(game);
    }
    game.begun.offered += ms;
    // OfferCoins sets this count back only when it offers something; until then it is tried again
    // at each call.
    if (game.begun.offered >= kHour) game.OfferCoins();
}

void QueryOffline(Game& game, const pb::CTS_OFFLINE_QUERY_AWARD_MSG&, pb::STC_OFFLINE_QUERY_AWARD_MSG&) {
    // The reply stays empty; what there is to collect comes as OfferCoins' push.
    game.OfferCoins();
}

// They cost and give what their levels do today. A level that is gone becomes the highest that there is: clients show
// no other. A building without any goes; one that the tables have added stands as high as the village.
void SetBuildings(Game& game) {
    auto& buildings = *game.Village().mutable_bulidings();
    const auto isGone = [&game](const pb::Building& building) {
        return !AtLevel(game.tables.CfgBuilding, building.id(), building.level());
    };
    for (const auto& building : buildings) {
        const int row = building.id() * 10000 + building.level();
        if (!game.tables.CfgBuilding.Get(row)) game.lost.insert(fmt::format("CfgBuilding {}", row));
    }
    const int level = game.Village().level();
    for (const int id : game.tables.Params(GlobalParam::BuildingOrder))
        if (auto& building = FindOrAdd(buildings, id); !building.level()) building.set_level(level);
    // SetLevel refuses a building without a row, so these must be gone before it runs.
    buildings.erase(std::remove_if(buildings.begin(), buildings.end(), isGone), buildings.end());
    for (auto& building : buildings) game.SetLevel(game.Village(), building, building.level());
}

const Topic villages([](Rules& rules) {
    rules.Answer(Upgrade);
    rules.Answer(OpenNext);
    rules.Answer(Boost);
    rules.Answer(QueryOwn);
    rules.Answer(Collect);
    rules.Answer(QueryOffline);
    rules.Provide(SetBuildings);
    rules.NewDay(AllowVideos);
    rules.Meanwhile(MakeCoins);
    rules.Tell([](Game& game) { game.TellPlayer(); });
});

}  // namespace

// Or else the next one that there is, or the last.
void Game::OpenChapter(pb::Civilization& village, int chapter) const {
    const auto chapters = tables.CfgCivilization.items();
    // The search needs the rows in the order of their ids, and at least one of them. With chapters
    // 1, 2 and 4, asking for 3 gives 4, and so does 9.
    const auto next = std::ranges::lower_bound(chapters, chapter, {}, &CfgCivilizationItem::id);
    const auto& row = next == chapters.end() ? chapters.back() : *next;
    village.set_id(row.id());
    village.set_maxspin(row.maxSpin());
    village.set_maxshield(row.shield());
}

pb::Civilization Game::MakeVillage(int chapter, int level) const {
    pb::Civilization village;
    OpenChapter(village, chapter);
    for (const int id : tables.Params(GlobalParam::BuildingOrder)) {
        auto& building = *village.add_bulidings();
        building.set_id(id);
        // A new building has given nothing yet, so its whole value is added to the village.
        SetLevel(village, building, level);
    }
    village.set_maxcoindurationms(kLongestWork);
    return village;
}

// A building gives the village the same for each of its levels. What other things gave it stays.
void Game::SetLevel(pb::Civilization& village, pb::Building& building, int level) const {
    const auto* row = AtLevel(tables.CfgBuilding, building.id(), level);
    if (!row) throw Refusal{pb::BUILDING_UPGRADE_MAX_LEVEL};
    // The row found may be of a lower level than asked for; the rest goes on with that one.
    level = row->level();
    const auto* next = tables.CfgBuilding.Get(row->id() + 1);
    const int value = row->attrValue() * level;
    // Adds the difference to what the building gave before, so this must precede the new
    // currentlevelattr. At 10 a level, going from 3 to 4 adds 40 - 30 = 10; setting the same level
    // again adds 0.
    Raise(village, pb::AttrType(row->type()), value - building.currentlevelattr());
    building.set_level(level);
    building.set_upgradecoin(row->upgradeCoin());
    building.set_currentlevelattr(value);
    building.set_nextlevelattr(next ? value + next->attrValue() : value);
    // Last, as it reads the level just set. The building must be one of this village's own.
    village.set_level(LevelOf(village));
}

void Game::BoostCoins(int percent, int64_t ms) {
    memory.boosts[percent] += ms;
    CombineBoosts(*this);
    TellBoosts(*this);
}

// From an hour's work on. New players are busy with their guide.
void Game::OfferCoins() {
    if (IsNew() || Village().coindurationms() < kHour || !Village().collectcoin()) return;
    begun.offered = 0;
    pb::STC_QUERY_OWN_CIVILIZATION_MSG push;
    *push.mutable_civilization() = Village();
    Push(push);
}

// The value may be negative, as when the tables now give less for a building.
void Game::Raise(pb::Civilization& village, pb::AttrType attribute, int value) {
    if (attribute == pb::AttrHp) village.set_hp(village.hp() + value);
    if (attribute == pb::AttrAttack) village.set_attact(village.attact() + value);
    if (attribute == pb::AttrDefense) village.set_defense(village.defense() + value);
    if (attribute == pb::AttrCoin) village.set_speedcoin(village.speedcoin() + value);
    if (attribute == pb::AttrLuck) village.set_lucky(village.lucky() + value);
    village.set_power(village.hp() + village.attact() + village.defense() + village.lucky());
}

void Game::TellPlayer() {
    pb::STC_SYNC_PLAYER_INFOMATION_MSG push;
    *push.mutable_player() = Player();
    Push(push);
}

}  // namespace VX::sandbox
