// The tech adventure: areas of zones, each zone with its technologies, awards and events.
#include <algorithm>
#include <sstream>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/events/TravelEvents.h"
#include "data/tables/TechnologyTables.h"

namespace VX {
namespace {

// Reaching this level ends upgrading: CheckTechCanUpgrade refuses from here on, and
// GetCanSmeltTech starts to accept leftover fragments.
constexpr int kTopLevel = 5;

// What a reply changed, to be told once it is stored.
struct Changes {
    // Ids are kept, not values; listeners have to read the new values back from the player data.
    std::vector<int> areaStates, areaProgress, zoneStates, zoneProgress;

    // A switch in either direction counts, opening as well as closing. With stored progress 3 and
    // received progress 4 the zone's id lands in zoneProgress; with 4 and 4 nothing is noted.
    void Compare(const pb::TechnologyZone& stored, const pb::TechnologyZone& now) {
        if (stored.isopen() != now.isopen()) zoneStates.push_back(now.id());
        if (stored.progress() != now.progress()) zoneProgress.push_back(now.id());
    }
    // Besides its own two fields the area compares its zones, paired by id because their order may
    // differ. A zone found on just one side has nothing to be compared with and is not reported.
    void Compare(const pb::TechnologyArea& stored, const pb::TechnologyArea& now) {
        if (stored.isopen() != now.isopen()) areaStates.push_back(now.id());
        if (stored.progress() != now.progress()) areaProgress.push_back(now.id());
        for (const auto& zone : stored.zones())
            for (const auto& other : now.zones())
                if (zone.id() == other.id()) Compare(zone, other);
    }
    // Call this after the new record is stored, or listeners that read the player data would still
    // find the old values. Each list goes out as one event, and an empty list sends none.
    void Tell() const {
        using Ids = std::pair<EventId<std::vector<int>>, const std::vector<int>&>;
        // The pairs refer to the member lists instead of copying them, which works because this
        // object outlives the loop.
        for (const auto& [event, ids] : {Ids{EventIds::Event_TechAdventure_AreaStateChanged, areaStates},
                                         Ids{EventIds::Event_TechAdventure_AreaProgressChanged, areaProgress},
                                         Ids{EventIds::Event_TechAdventure_ZoneStateChanged, zoneStates},
                                         Ids{EventIds::Event_TechAdventure_ZoneProgressChanged, zoneProgress}})
            if (!ids.empty()) EventManager::Broadcast(event, ids);
    }
};

// Upgrade rows are keyed by technology id times ten plus level. Technology 12 at level 3 looks up
// 12 * 10 + 3 + 1 = 124. Levels must stay below ten, since level 10 of technology 12 would share
// key 130 with level 0 of technology 13.
const CfgTechnologyUpgradeItem* NextLevel(const pb::Technology& technology) {
    return CfgData::CfgTechnologyUpgrade->Get(technology.id() * 10 + technology.level() + 1);
}

// Holding exactly the required number is enough. Without a row for the next level the answer is
// false, whatever the count.
bool HasFragmentsForNextLevel(const pb::Technology& technology) {
    const auto* next = NextLevel(technology);
    return next && technology.fragments().count() >= next->fragmentsCount();
}

// A technology without a row gets 0, so SortTech can still rank it.
int Quality(const pb::Technology& technology) {
    const auto* row = CfgData::CfgTechnology->Get(technology.id());
    return row ? row->quality() : 0;
}

// Takes a getter of the row type as the column and returns pointers into the table, in table
// order. The rows are not copied, so the pointers hold only as long as the table keeps its items.
template <class Rows, class Column>
auto RowsWith(const Rows& table, Column column, int value) {
    std::vector<decltype(&table.items().front())> rows;
    for (const auto& row : table.items())
        if ((row.*column)() == value) rows.push_back(&row);
    return rows;
}

// "10,20"; a number that is missing is 0.
engine::Vector2 Point(const std::string& text) {
    std::istringstream numbers(text);
    engine::Vector2 point;
    char comma;
    // Reading into a char takes whatever single character stands between the numbers. After a
    // failed read the stream leaves the later targets alone, so y then keeps the value that
    // Vector2 starts with.
    numbers >> point.x >> comma >> point.y;
    return point;
}

}  // namespace

// Takes the record over whole and compares nothing, so no change events are sent from here. The
// base cost is read before the null check because it comes from the configuration and is needed
// without a record too.
void PlayerData::InitPlayerTech(const Record<pb::PlayerTechnology>& technology) {
    TechAdventureBaseCost = CfgData::GetParamInt(GlobalParam::TravelPrice);
    if (!technology) return;
    PlayerTechnology = technology;
    SetTechAdventureAreaInfo(technology->currentareaid(), technology->zoneid(), technology->position());
    UpdateTechAdventureAdNum(technology->watchadlefttimes());
    // Has to follow the assignment above, as it walks PlayerTechnology.
    UpdateTechDict();
}

// Merges into the stored record area by area, so areas that the reply leaves out stay as they are.
// The changes are told by UpdateAreaData.
void PlayerData::UpdatePlayerTech(const Record<pb::PlayerTechnology>& technology) {
    if (!technology) return;
    SetTechAdventureAreaInfo(technology->currentareaid(), technology->zoneid(), technology->position());
    UpdateTechAdventureAdNum(technology->watchadlefttimes());
    UpdateTechDict();
    for (const auto& area : LIST(technology, areas)) UpdateAreaData(area);
}

// The order matters: compare while the old area is still stored, replace it, regroup the
// technologies, then tell. Comparing after the replacement would find no difference.
void PlayerData::UpdateAreaData(const Record<pb::TechnologyArea>& area) {
    if (!PlayerTechnology || !area) return;
    Changes changes;
    auto areas = LIST(PlayerTechnology, areas);
    // An area not held has no earlier values, so it causes no event.
    if (const auto own = areas.Find(WithId(area->id()))) changes.Compare(*own, *area);
    areas.ReplaceById(*area);
    UpdateTechDict();
    changes.Tell();
}

// Hands the zones on first, so that UpdateTechnologyZone can compare them with the stored ones and
// tell their changes. Replacing the area first would overwrite those old zones. The area's own
// state and progress are stored without an event, unlike in UpdateAreaData.
void PlayerData::UpdateTechArea(const Record<pb::TechnologyArea>& area) {
    if (!PlayerTechnology || !area) return;
    auto areas = LIST(PlayerTechnology, areas);
    // For an area not held, its zones are not passed on either.
    if (!areas.Find(WithId(area->id()))) return;
    for (const auto& zone : LIST(area, zones)) UpdateTechnologyZone(zone);
    areas.ReplaceById(*area);
    UpdateTechDict();
}

// The caller doesn't say which area the zone belongs to, so the zones of every held area are
// searched by id.
void PlayerData::UpdateTechnologyZone(const Record<pb::TechnologyZone>& zone) {
    if (!PlayerTechnology || !zone) return;
    Changes changes;
    for (const auto& area : LIST(PlayerTechnology, areas)) {
        auto zones = LIST(area, zones);
        if (const auto own = zones.Find(WithId(zone->id()))) changes.Compare(*own, *zone);
        zones.ReplaceById(*zone);
    }
    UpdateTechDict();
    changes.Tell();
}

// Groups the technologies of all zones by kind, each once, the one seen last at the end.
void PlayerData::UpdateTechDict() {
    for (const auto& area : LIST(PlayerTechnology, areas))
        for (const auto& zone : LIST(area, zones))
            for (const auto& technology : LIST(zone, technologies)) {
                // The kind comes from the table, so a technology without a row can't be grouped
                // and is left out.
                const auto* row = CfgData::CfgTechnology->Get(technology->id());
                if (!row) continue;
                auto& kind = TechDict[row->type()];
                // Removes the entry left by an earlier pass or by another zone. If a kind holds 7
                // and 8 and 7 comes again, the result is 8, 7.
                std::erase_if(kind, [&technology](const auto& other) { return other->id() == technology->id(); });
                kind.push_back(technology);
            }
}

void PlayerData::SetTechAdventureAreaInfo(int areaId, int zoneId, int gridIndex) {
    TechAdventureAreaId = areaId;
    TechAdventureZoneId = zoneId;
    TechAdventureLastGridIndex = gridIndex;
}

// The first match in area and zone order wins; null if the technology isn't held.
Record<pb::Technology> PlayerData::GetTechnology(int id) const {
    for (const auto& area : LIST(PlayerTechnology, areas))
        for (const auto& zone : LIST(area, zones))
            if (auto technology = LIST(zone, technologies).Find(WithId(id))) return technology;
    return nullptr;
}

// Goes through all areas without stopping, so if two held the same zone the later one would win.
// Null if no area has it.
Record<pb::TechnologyZone> PlayerData::GetZoneData(int zoneId) const {
    Record<pb::TechnologyZone> last;
    for (const auto& area : LIST(PlayerTechnology, areas))
        if (auto zone = LIST(area, zones).Find(WithId(zoneId))) last = zone;
    return last;
}

// An area not held counts as progress 0, so the result can't tell it from one not begun.
int PlayerData::GetAreaProgress(int areaId) const {
    int progress = 0;
    for (const auto& area : LIST(PlayerTechnology, areas))
        if (area->id() == areaId) progress = area->progress();
    return progress;
}

int PlayerData::GetZoneProgress(int zoneId) const {
    const auto zone = GetZoneData(zoneId);
    return zone ? zone->progress() : 0;
}

// One award that is complete but not yet collected is enough.
bool PlayerData::IsZoneCanReward(int zoneId) const {
    return bool(
        LIST(GetZoneData(zoneId), awards).Find([](auto& award) { return award.state() == pb::AWARD_COMPLETE; }));
}

// Award ids are searched across all zones, and the first match is returned.
Record<pb::TechnologyZoneAward> PlayerData::GetTechnologyZoneAward(int progressId) const {
    for (const auto& area : LIST(PlayerTechnology, areas))
        for (const auto& zone : LIST(area, zones))
            if (auto award = LIST(zone, awards).Find(WithId(progressId))) return award;
    return nullptr;
}

// Looks only within the given zone; an event id from another zone gives null.
Record<pb::TechnologyEvent> PlayerData::GetTechnologyEventData(int zoneId, int eventId) const {
    return LIST(GetZoneData(zoneId), events).Find(WithId(eventId));
}

// One for each event that the zone can have; those the player hasn't met read as collected.
std::vector<Record<pb::TechnologyEvent>> PlayerData::GetEventsDataByZoneId(int zoneId) const {
    // The table decides length and order, so a stored event without a row for this zone doesn't
    // appear.
    std::vector<Record<pb::TechnologyEvent>> events;
    for (const auto* row : RowsWith(*CfgData::CfgTechnologyEvent, &CfgTechnologyEventItem::zoneId, zoneId)) {
        events.push_back(GetTechnologyEventData(zoneId, row->id()));
        if (events.back()) continue;
        events.back() = NewRecord<pb::TechnologyEvent>();
        events.back()->set_id(row->id());
        events.back()->set_state(pb::AWARD_COLLECT);
        // The limit comes from the table, and fields not set here keep their protobuf defaults.
        events.back()->set_maxcount(row->max());
    }
    return events;
}

std::vector<const CfgTechnologyItem*> PlayerData::GetTechCardsByZoneId(int zoneId) const {
    return RowsWith(*CfgData::CfgTechnology, &CfgTechnologyItem::zoneId, zoneId);
}

std::vector<const CfgTechnologyZoneItem*> PlayerData::GetZoneItems(int areaId) const {
    return RowsWith(*CfgData::CfgTechnologyZone, &CfgTechnologyZoneItem::areaId, areaId);
}

// Looks at every row, so their order doesn't matter: 10, 30, 20 gives 30. A zone without rows
// gives 0.
int PlayerData::GetZoneMaxProgress(int zoneId) const {
    int most = 0;
    for (const auto* row :
         RowsWith(*CfgData::CfgTechnologyZoneProgress, &CfgTechnologyZoneProgressItem::zoneId, zoneId))
        most = std::max(most, row->progressValue());
    return most;
}

std::vector<engine::Vector2> PlayerData::GetZoneMapPositions(int zoneId) const {
    std::vector<engine::Vector2> points;
    const auto* row = CfgData::CfgTechnologyZone->Get(zoneId);
    if (!row) return points;
    std::istringstream pieces(row->position());
    // "1,2|3,4" becomes the points (1, 2) and (3, 4). An empty text gives no points, and a "|" at
    // the very end adds none.
    for (std::string piece; std::getline(pieces, piece, '|');) points.push_back(Point(piece));
    return points;
}

std::vector<const CfgTechnologyRouletteItem*> PlayerData::GetRouletteItemList(int zoneId) const {
    return RowsWith(*CfgData::CfgTechnologyRoulette, &CfgTechnologyRouletteItem::zoneId, zoneId);
}

// Null when no row of the zone sits at that position.
const CfgTechnologyRouletteItem* PlayerData::GetRouletteItem(int zoneId, int gridIndex) const {
    for (const auto* row : GetRouletteItemList(zoneId))
        if (row->position() == gridIndex) return row;
    return nullptr;
}

std::vector<int> PlayerData::GetTechAdventureBetList() const { return CfgData::GetParamInts(GlobalParam::TravelBets); }

// Level 0 can pass as well, which is why UpPlayerTechRed tests the level separately.
bool PlayerData::CheckTechCanUpgrade(const pb::Technology& technology) const {
    return technology.level() < kTopLevel && HasFragmentsForNextLevel(technology);
}

// How many can be upgraded, by kind. Those still to be discovered don't count.
std::map<int, int> PlayerData::UpPlayerTechRed() const {
    // Listing the kinds up front lets a caller find a 0 for each of them. Any other kind is added
    // when first counted.
    std::map<int, int> counts{{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}};
    for (const auto& [kind, technologies] : TechDict)
        for (const auto& technology : technologies)
            if (technology->level() >= 1 && CheckTechCanUpgrade(*technology)) ++counts[kind];
    return counts;
}

// An ordering for sorting; neither record may be null. False sorts before true, so upgradable ones
// come first, then higher quality, then higher level through the negated numbers. The lower id
// settles ties. Of two upgradable ones, quality 3 at level 1 precedes quality 2 at level 4.
bool PlayerData::SortTech(const Record<pb::Technology>& a, const Record<pb::Technology>& b) const {
    const auto rank = [this](const pb::Technology& technology) {
        return std::tuple(!CheckTechCanUpgrade(technology), -Quality(technology), -technology.level(), technology.id());
    };
    return rank(*a) < rank(*b);
}

// At the top level fragments serve no further upgrade, so a single one left makes a technology
// eligible. The result stays grouped by kind.
std::vector<Record<pb::Technology>> PlayerData::GetCanSmeltTech() const {
    std::vector<Record<pb::Technology>> smeltable;
    for (const auto& [kind, technologies] : TechDict)
        for (const auto& technology : technologies)
            if (technology->level() == kTopLevel && technology->fragments().count() >= 1)
                smeltable.push_back(technology);
    return smeltable;
}

}  // namespace VX
