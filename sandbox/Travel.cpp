// The tech adventure: zone after zone has a roulette, whose pieces make up technologies.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// Each turn of the roulette adds kStepOfProgress to the zone's progress, which ends at 100.
// kEventPercent is drawn once for a whole request, however high the bet. kTicket is the kind of ad
// that is paid for with ad cards.
constexpr int kTopLevel = 5, kStepOfProgress = 1, kEventPercent = 20, kTicket = 2;

pb::PlayerTechnology& Travel(Game& game) { return *game.Player().mutable_bag()->mutable_playertechnology(); }

// Takes any list whose records have an id(), and gives null when none has this one. The result
// points into the list, so what is written through it is stored with the player.
template <class Records>
auto* Find(Records* records, int id) {
    const auto found = std::ranges::find(*records, id, [](const auto& each) { return each.id(); });
    return found == records->end() ? nullptr : &*found;
}

// A closed area is refused just like an unknown one, before the caller has changed anything.
pb::TechnologyArea& AreaOf(Game& game, int id) {
    auto* area = Find(Travel(game).mutable_areas(), id);
    if (!area || !area->isopen()) throw Refusal{pb::PARAMETER_ERROR};
    return *area;
}

// The table tells the zone, which is then looked for in all areas. A zone that has no record of
// the technology yet gets one, so asking can already change the player's data.
pb::Technology& FindTechnology(Game& game, int id) {
    const auto* row = game.tables.CfgTechnology.Get(id);
    if (!row) throw Refusal{pb::PARAMETER_ERROR};
    for (auto& area : *Travel(game).mutable_areas())
        if (auto* zone = Find(area.mutable_zones(), row->zoneId())) return FindOrAdd(*zone->mutable_technologies(), id);
    throw Refusal{pb::PARAMETER_ERROR};
}

// A row's id is the technology's id times 10 plus the level: technology 12 at level 3 looks for 12
// * 10 + 3 + 1 = 124. Null means that there is no higher level. The scheme has room for one digit
// of level.
const CfgTechnologyUpgradeItem* NextLevel(const Game& game, const pb::Technology& technology) {
    return game.tables.CfgTechnologyUpgrade.Get(technology.id() * 10 + technology.level() + 1);
}

// The village gets what the technology's level gives, in the place of what it gave until now.
void Strengthen(Game& game, const CfgTechnologyUpgradeItem& level) {
    // The memory holds what each technology has already added, so only the difference is given:
    // from 30 to 50 raises the attribute by 20, and the same level once more raises it by 0. A
    // technology that isn't in the memory yet counts from 0.
    int& given = game.memory.technologies[level.technologyId()];
    Game::Raise(game.Village(), pb::AttrType(level.attrType()), level.attrValue() - given);
    given = level.attrValue();
}

// Pays with pieces.
void Raise(Game& game, pb::Technology& technology) {
    // Used below without a check, so callers must first ask NextLevel whether there is one, as Win
    // and Upgrade do. It is looked up before the level rises, because afterwards NextLevel would
    // give the row after it.
    const auto* next = NextLevel(game, technology);
    technology.mutable_fragments()->set_count(technology.fragments().count() - next->fragmentsCount());
    technology.set_level(technology.level() + 1);
    Strengthen(game, *next);
}

// The technology that these are pieces of, which has them now. Null: they are something else.
pb::Technology* AddPieces(Game& game, const pb::Item& item) {
    const auto& upgrades = game.tables.CfgTechnologyUpgrade.items();
    const auto upgrade = std::ranges::find(upgrades, item.id(), &CfgTechnologyUpgradeItem::fragmentsId);
    // Both are checked before FindTechnology, which throws for an id without a row, while this
    // method has to return null for items that are no pieces.
    if (upgrade == upgrades.end() || !game.tables.CfgTechnology.Get(upgrade->technologyId())) return nullptr;
    auto& technology = FindTechnology(game, upgrade->technologyId());
    auto& pieces = *technology.mutable_fragments();
    // A technology that was only now added has no id on its pieces yet, and Smelt finds their
    // price by it.
    pieces.set_id(item.id());
    pieces.set_count(pieces.count() + int(item.count()));
    return &technology;
}

int CountZones(Game& game) {
    int open = 0;
    for (const auto& area : Travel(game).areas())
        open += int(std::ranges::count_if(area.zones(), &pb::TechnologyZone::isopen));
    return open;
}

// Having pieces isn't enough: a technology counts as owned from level 1 on.
int CountTechnologies(Game& game) {
    int owned = 0;
    for (const auto& area : Travel(game).areas())
        for (const auto& zone : area.zones())
            owned += int(std::ranges::count_if(zone.technologies(), [](auto& each) { return each.level() > 0; }));
    return owned;
}

// What the progress in a zone has reached: its chests, and the zones behind it. The first of another area opens that,
// which is returned. Null: none has opened.
const pb::TechnologyArea* Reach(Game& game, pb::TechnologyZone& zone) {
    // Only chests that are still incomplete change, so calling this again with the same progress
    // leaves a collected one collected.
    for (auto& award : *zone.mutable_awards())
        if (award.state() == pb::AWARD_INCOMPLETE &&
            zone.progress() >= game.tables.CfgTechnologyZoneProgress.Get(award.id())->progressValue())
            award.set_state(pb::AWARD_COMPLETE);
    const pb::TechnologyArea* openedArea = nullptr;
    bool opened = false;
    for (auto& area : *Travel(game).mutable_areas()) {
        for (auto& other : *area.mutable_zones()) {
            const auto* row = game.tables.CfgTechnologyZone.Get(other.id());
            // A zone behind this one opens as soon as the progress reaches its frontZoneValue:
            // with 60, at 60 but not yet at 59. All areas are searched, since the way on may lead
            // into another one.
            if (other.isopen() || row->frontZoneId() != zone.id() || zone.progress() < row->frontZoneValue()) continue;
            other.set_isopen(true);
            opened = true;
            if (!area.isopen()) {
                area.set_isopen(true);
                openedArea = &area;
            }
        }
    }
    // Told once after the loops and with the total of open zones, so two zones that open together
    // make a single report.
    if (opened) game.Reached(Deed::OpenZones, CountZones(game));
    return openedArea;
}

void Progress(Game& game, pb::TechnologyZone& zone, pb::STC_TECHNOLOGY_ROULETTE_MSG& reply) {
    // Progress stops at 100, where NextZone passes the zone over: 99 becomes 100, and 100 stays.
    zone.set_progress(std::min(zone.progress() + kStepOfProgress, 100));
    if (const auto* area = Reach(game, zone)) *reply.mutable_opennextarea() = *area;
}

// Once all its chests are collected, the area is visited again from the start, for the same rewards.
void VisitAgain(pb::TechnologyArea& area) {
    for (const auto& zone : area.zones())
        for (const auto& award : zone.awards())
            if (award.state() != pb::AWARD_COLLECT) return;
    // Only progress, chests and events begin anew. Zones stay open, and technologies keep their
    // levels and pieces.
    for (auto& zone : *area.mutable_zones()) {
        zone.set_progress(0);
        for (auto& award : *zone.mutable_awards()) award.set_state(pb::AWARD_INCOMPLETE);
        for (auto& event : *zone.mutable_events()) {
            event.set_count(0);
            event.set_state(pb::AWARD_INCOMPLETE);
        }
    }
}

// The first that isn't explored, or where the next visit begins.
int NextZone(const pb::TechnologyArea& area) {
    // When all open zones stand at 100 the first zone of the area is taken, so the area must have
    // at least one.
    const auto next =
        std::ranges::find_if(area.zones(), [](auto& zone) { return zone.isopen() && zone.progress() < 100; });
    return (next == area.zones().end() ? area.zones(0) : *next).id();
}

// Brings the first unfinished event one step further, and later ones wait for it. With a maxcount
// of 3 the first two meetings are only reported, while the third also gives the awards and lists
// the event as completed. The copy in the reply's events is made before the state changes, and the
// one in completeevents after it.
void MeetEvent(Game& game, pb::TechnologyZone& zone, pb::STC_TECHNOLOGY_ROULETTE_MSG& reply) {
    for (auto& event : *zone.mutable_events()) {
        if (event.count() >= event.maxcount()) continue;
        event.set_count(event.count() + 1);
        *reply.add_events() = event;
        if (event.count() < event.maxcount()) return;
        event.set_state(pb::AWARD_COLLECT);
        for (const auto& award : event.awards()) game.Give(award);
        *reply.add_completeevents() = event;
        game.Did(Deed::FinishTravelEvent);
        return;
    }
}

void Win(Game& game, const CfgTechnologyRouletteItem& cell, pb::STC_TECHNOLOGY_ROULETTE_MSG& reply) {
    auto& result = *reply.add_rouletteresults();
    result.set_position(cell.position());
    result.set_zoneid(cell.zoneId());
    result.set_canwatchads(cell.canAds() == 1);
    result.mutable_item()->set_id(cell.dropId());
    result.mutable_item()->set_count(cell.num());
    // Pieces are kept with their technology and everything else goes through Give, so a prize is
    // never booked twice.
    auto* technology = AddPieces(game, result.item());
    if (!technology) return game.Give(result.item());
    // Only a technology at level 0 is put together by itself. For the levels above it the pieces
    // gather until the player asks for Upgrade.
    if (technology->level() > 0 || !NextLevel(game, *technology)) return;
    Raise(game, *technology);
    *reply.add_composetechnology() = *technology;
    game.Reached(Deed::OwnTechnologies, CountTechnologies(game));
}

void Play(Game& game, const pb::CTS_TECHNOLOGY_ROULETTE_MSG& request, pb::STC_TECHNOLOGY_ROULETTE_MSG& reply) {
    auto& travel = Travel(game);
    auto& area = AreaOf(game, travel.currentareaid());
    const auto bets = game.tables.Params(GlobalParam::TravelBets);
    // Not checked for null: AddPlaces and GoTo see to it that zoneid names a zone of the current
    // area.
    auto& zone = *Find(area.mutable_zones(), travel.zoneid());
    std::vector<const CfgTechnologyRouletteItem*> cells;
    for (const auto& row : game.tables.CfgTechnologyRoulette.items())
        if (row.zoneId() == zone.id()) cells.push_back(&row);
    // Only the bets listed in the table are taken. This comes before the payment, so a refused
    // request costs nothing, and the draw below can rely on at least one cell.
    if (cells.empty() || std::ranges::find(bets, request.bet()) == bets.end()) throw Refusal{pb::PARAMETER_ERROR};
    // Travel cards are used up first and diamonds pay for the rest: a bet of 10 with 4 cards costs
    // the 4 cards and 6 times TravelPrice. The cards go last, so they are still there if Pay
    // throws.
    const int cards = std::min(request.bet(), game.Values().travelcard());
    game.Pay(pb::BELONG_DIAMOND, (request.bet() - cards) * game.tables.Param(GlobalParam::TravelPrice),
             pb::COMMON_DIAMOND_LIMIT);
    game.Give(pb::BELONG_TRAVEL_CARD, -cards);

    // Has to come before the turns, since the reset would otherwise wipe out the progress that
    // they make.
    VisitAgain(area);
    for (int i = 0; i < request.bet(); ++i) {
        // Each cell of the zone has the same chance, whatever lies on it.
        const auto& cell = *cells[size_t(game.Between(0, int(cells.size()) - 1))];
        Win(game, cell, reply);
        Progress(game, zone, reply);
        travel.set_position(cell.position());
    }
    if (game.Between(1, 100) <= kEventPercent) MeetEvent(game, zone, reply);
    game.Did(Deed::Travel, request.bet());
    // Kept for Double. The next play replaces the list, and with it the chance to double these
    // results.
    game.lastTravel.assign(reply.rouletteresults().begin(), reply.rouletteresults().end());

    // The zone changes only after the last turn, so the whole bet is played in one zone: from 98 a
    // bet of 5 reaches 100 with the second turn, and the other three still win prizes but no
    // progress.
    if (zone.progress() >= 100) travel.set_zoneid(NextZone(area));
    reply.set_areaid(area.id());
    reply.set_zoneid(travel.zoneid());
    reply.set_position(travel.position());
    *reply.mutable_technologyarea() = area;
    *reply.mutable_civilization() = game.Village();
}

void Double(Game& game, const pb::CTS_TECHNOLOGY_WATCH_ADS_MSG& request, pb::STC_TECHNOLOGY_WATCH_ADS_MSG& reply) {
    // What can't be doubled is dropped first, so the price below counts only the results that are
    // really given again.
    std::erase_if(game.lastTravel, [](const auto& result) { return !result.canwatchads(); });
    if (game.lastTravel.empty()) throw Refusal{pb::AWARD_COLLECTED};
    // One ad card for each result: three results cost three cards. The list is still filled here,
    // so a payment that throws leaves it for another try.
    if (request.adtype() == kTicket) game.Pay(pb::BELONG_AD_CARD, int64_t(game.lastTravel.size()), pb::AD_CARD_LIMIT);
    // The exchange empties the list while the loop goes over its old contents, so the same results
    // can't be doubled a second time.
    for (const auto& result : std::exchange(game.lastTravel, {})) {
        const auto& item = *reply.add_item() = result.item();
        // Pieces are only added here. Unlike in Win, no technology is put together from them.
        if (!AddPieces(game, item)) game.Give(item);
    }
    game.Did(Deed::WatchAd);
    pb::STC_TECHNOLOGY_UPGRADE_MSG push;  // the reply can't tell how many pieces there are now
    *push.mutable_currentarea() = AreaOf(game, Travel(game).currentareaid());
    game.Push(push);
}

void Upgrade(Game& game, const pb::CTS_TECHNOLOGY_UPGRADE_MSG& request, pb::STC_TECHNOLOGY_UPGRADE_MSG& reply) {
    auto& technology = FindTechnology(game, request.technologyid());
    const auto* next = NextLevel(game, technology);
    // The top level and too few pieces are refused alike, and both must be ruled out before Raise,
    // which checks neither.
    if (!next || technology.fragments().count() < next->fragmentsCount()) throw Refusal{pb::ITEM_LIMIT};
    Raise(game, technology);
    game.Did(Deed::RaiseTechnology);
    *reply.mutable_technology() = technology;
    const int zoneId = game.tables.CfgTechnology.Get(technology.id())->zoneId();
    *reply.mutable_currentarea() = AreaOf(game, game.tables.CfgTechnologyZone.Get(zoneId)->areaId());
    *reply.mutable_civilization() = game.Village();
}

void Claim(Game& game, const pb::CTS_TECHNOLOGY_ZONE_AWARD_MSG& request, pb::STC_TECHNOLOGY_ZONE_AWARD_MSG& reply) {
    for (auto& area : *Travel(game).mutable_areas()) {
        for (auto& zone : *area.mutable_zones()) {
            // The request names just the chest, so every zone is searched for its id.
            auto* award = Find(zone.mutable_awards(), request.progressid());
            // A chest that isn't reached yet or is already collected is passed over, and the
            // search then ends in the refusal below. Thus each visit pays a chest once.
            if (!award || award->state() != pb::AWARD_COMPLETE) continue;
            award->set_state(pb::AWARD_COLLECT);
            for (const auto& item : award->awards()) game.Give(item);
            *reply.mutable_awards() = award->awards();
            *reply.mutable_technologyzone() = zone;
            reply.set_progressid(award->id());
            return;
        }
    }
    throw Refusal{pb::PARAMETER_ERROR};
}

// Pieces of what is at its top level become diamonds.
void Smelt(Game& game, const pb::CTS_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG&,
           pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG& reply) {
    int diamonds = 0;
    for (auto& area : *Travel(game).mutable_areas())
        for (auto& zone : *area.mutable_zones())
            for (auto& technology : *zone.mutable_technologies()) {
                if (technology.level() < kTopLevel) continue;
                auto& pieces = *technology.mutable_fragments();
                const auto* row = game.tables.CfgTechnologyFragments.Get(pieces.id());
                // Seven pieces at 3 diamonds each add 21. The count is then set to 0, so smelting
                // again gives nothing for them.
                diamonds += pieces.count() * (row ? row->diamond() : 0);
                pieces.set_count(0);
            }
    game.Give(pb::BELONG_DIAMOND, diamonds);
    reply.set_recyclediamond(diamonds);
    *reply.mutable_playertechnology() = Travel(game);
}

// Needs an area with zones, since NextZone falls back to the first one. The position starts at 1
// because the old one belonged to another roulette.
void GoTo(pb::PlayerTechnology& travel, const pb::TechnologyArea& area) {
    travel.set_currentareaid(area.id());
    travel.set_zoneid(NextZone(area));
    travel.set_position(1);
}

void Move(Game& game, const pb::CTS_TECHNOLOGY_CHANGE_AREA_MSG& request, pb::STC_TECHNOLOGY_CHANGE_AREA_MSG& reply) {
    const auto& area = AreaOf(game, request.areaid());
    auto& travel = Travel(game);
    GoTo(travel, area);
    *reply.mutable_area() = area;
    reply.set_zoneid(travel.zoneid());
    reply.set_position(travel.position());
}

// Brings the stored areas, zones, chests and events in line with the tables. It can run again on
// the same player, as FindOrAdd keeps what is there and prizes are filled in only where there are
// none. Areas must come before the zones that are put into them, and Reach after all of these.
void AddPlaces(Game& game) {
    auto& travel = Travel(game);
    auto& areas = *travel.mutable_areas();
    for (const auto& row : game.tables.CfgTechnologyArea.items()) {
        auto& area = FindOrAdd(areas, row.id());
        if (row.frontId() == 0) area.set_isopen(true);
    }
    for (const auto& row : game.tables.CfgTechnologyZone.items()) {
        auto* area = Find(&areas, row.areaId());
        if (!area) continue;
        auto& zone = FindOrAdd(*area->mutable_zones(), row.id());
        if (row.frontZoneId() == 0) zone.set_isopen(true);
        for (const auto& step : game.tables.CfgTechnologyZoneProgress.items()) {
            if (step.zoneId() != row.id()) continue;
            auto& award = FindOrAdd(*zone.mutable_awards(), step.id());
            // The size already includes this chest, so in a new zone the first one gets Prize(2)
            // and the second Prize(3).
            if (award.awards().empty()) *award.add_awards() = game.Prize(1 + zone.awards_size());
        }
        for (const auto& each : game.tables.CfgTechnologyEvent.items()) {
            if (each.zoneId() != row.id()) continue;
            auto& event = FindOrAdd(*zone.mutable_events(), each.id());
            event.set_maxcount(each.max());  // who isn't done yet needs at least one more
            // A finished event follows the table's maximum, and any other stays below it: a count
            // of 4 becomes 2 when the maximum is now 3. At the maximum MeetEvent would pass it
            // over and its awards would never be given.
            event.set_count(event.state() == pb::AWARD_COLLECT ? each.max() : std::min(event.count(), each.max() - 1));
            if (event.awards().empty()) *event.add_awards() = game.Prize(each.max());
        }
    }
    for (auto& area : areas)
        for (auto& zone : *area.mutable_zones()) Reach(game, zone);  // also what has only now come there
    const auto* area = Find(&areas, travel.currentareaid());
    // The result of the search is used without a check, so the tables must give at least one area
    // a zone.
    if (!area || area->zones().empty())
        area = &*std::ranges::find_if(areas, [](const auto& each) { return !each.zones().empty(); });
    // A zone that is still there is kept. Otherwise GoTo chooses one, which works only after the
    // loops above, because NextZone looks for zones that are open.
    if (!Find(&area->zones(), travel.zoneid())) GoTo(travel, *area);
}

void SetTechnologies(Game& game) {
    for (const auto& area : Travel(game).areas())
        for (const auto& zone : area.zones())
            for (const auto& technology : zone.technologies()) {
                // Without the + 1 of NextLevel this is the row of the level already reached. Where
                // there is no such row, nothing is given.
                const auto* level = game.tables.CfgTechnologyUpgrade.Get(technology.id() * 10 + technology.level());
                if (!level) continue;
                // Without an entry the village is taken to have this value already, and Strengthen
                // adds 0. With an entry the difference is made up: 20 remembered and 25 in the
                // table now raise the attribute by 5.
                game.memory.technologies.try_emplace(technology.id(), level->attrValue());  // the file may be older
                Strengthen(game, *level);
            }
}

const Topic travel([](Rules& rules) {
    rules.Answer(Play);
    rules.Answer(Double);
    rules.Answer(Upgrade);
    rules.Answer(Claim);
    rules.Answer(Smelt);
    rules.Answer(Move);
    rules.Provide(AddPlaces);
    rules.Provide(SetTechnologies);
});

}  // namespace

// Spends the percent zone by zone, at most 100 on each: on a new player 250 fills two zones and
// brings the third to 50. Chests and zones open as they do in play, but nothing is paid or won,
// and the reply is thrown away. The player is left in the last zone that got any.
void Game::Explore(int percent) {
    pb::STC_TECHNOLOGY_ROULETTE_MSG untold;
    auto& travel = Travel(*this);
    for (auto& area : *travel.mutable_areas())
        for (auto& zone : *area.mutable_zones()) {
            if (percent <= 0) return;
            travel.set_currentareaid(area.id());
            travel.set_zoneid(zone.id());
            for (int step = 0; step < 100 && percent > 0; ++step, --percent) Progress(*this, zone, untold);
        }
}

}  // namespace VX::sandbox
