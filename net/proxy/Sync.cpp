// What follows a sync: after a refusal, after a while away, or when the server tells what no reply has told.
#include <fmt/format.h>

#include "core/EventManager.h"
#include "data/FunctionOpenManager.h"
#include "data/Mines.h"
#include "data/events/CardEvents.h"
#include "data/events/MineEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/TowerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/VillagePopups.h"
#include "net/Request.h"

namespace VX {
namespace {

template <class T>
std::string Bytes(const Record<T>& record) {
    return record ? record->SerializeAsString() : "";
}
template <class T>
std::string Bytes(const List<T>& records) {
    std::string bytes;
    for (const auto& record : records) bytes += Bytes(record);
    return bytes;
}

std::string Pets(const PlayerData& player) {
    std::string state = std::to_string(player.playerPet ? player.playerPet->selectpetid() : 0);
    for (const auto& pet : LIST(player.playerPet, pets))
        state += fmt::format(" {} {} {}", pet->lock(), pet->level(), pet->exp());
    return state;
}

std::string Place(const PlayerData& player) {
    return fmt::format("{} {} {}", player.TechAdventureAreaId, player.TechAdventureZoneId,
                       player.TechAdventureLastGridIndex);
}

template <int mine>
std::string Mine(const PlayerData&) {
    return fmt::format("{} {}", OwnMine(mine).level(), OwnMine(mine).damagelevel());
}
template <int mine>
void ShowMine() {
    EventManager::Broadcast(EventIds::GoldHoleUpgradeSuc, mine);
}

template <EventId<>... events>
void Tell() {
    (EventManager::Broadcast(events), ...);
}

void ShowCards() {
    Tell<EventIds::CardsGroupInfoUpdate, EventIds::RefreshSendCard>();
    Global::playerData->CheckCardGroupReward();
}

void ShowPets() {
    const auto& pets = Global::playerData->playerPet;
    for (const auto& pet : LIST(pets, pets)) EventManager::Broadcast(EventIds::Event_Pet_Egg_Notify, pet);
    if (pets) EventManager::Broadcast(EventIds::Event_Pet_Selected_Change, pets->selectpetid());
}

void ShowZones() {
    Tell<EventIds::RefreshTech>();
    for (const auto& area : LIST(Global::playerData->PlayerTechnology, areas))
        for (const auto& zone : LIST(area, zones)) {
            EventManager::Broadcast(EventIds::Event_TechAdventure_ZoneProgressChanged, {zone->id()});
            for (const auto& award : LIST(zone, awards))
                EventManager::Broadcast(EventIds::Event_TechAdventure_ZoneProgressAward_Update, award->id());
        }
}

void ShowBuildings() {
    FunctionOpenManager::Refresh();
    if (UIManager::ContainsOpenPopup(PopupConst::BuildingShopPopup)) Global::playerData->OpenNextCivilizationCheck();
    EventManager::Broadcast(EventIds::Event_Building_Upgrade, List<pb::Building>());
}

void ShowChapter() {
    RefreshShop();
    UIManager::ClosePopup(PopupConst::AlertNextTimesPopup);
    ShowNextChapter();
}

// The parts of a player that have screens, and what shows them anew. What stayed as it was is left alone: lists keep
// their place, and what moves goes on.
const struct {
    std::string (*state)(const PlayerData&);
    void (*show)();
} kParts[] = {
    {[](const PlayerData& player) { return Bytes(LIST(player.Bag, cardpackages)); }, ShowCards},
    {[](const PlayerData& player) { return Bytes(player.pataData); }, Tell<EventIds::Event_ChallengeTower_Update>},
    {[](const PlayerData& player) { return Bytes(LIST(player.PlayerGift, plans)); }, Tell<EventIds::RefreshBounty>},
    {[](const PlayerData& player) { return Bytes(RECORD(player.PlayerGift, carnivalplan)); },
     Tell<EventIds::RefreshCarnival>},
    {[](const PlayerData& player) { return Bytes(player.PlayerSign); }, Tell<EventIds::RefreshDailySign>},
    {[](const PlayerData& player) { return Bytes(LIST(player.PlayerTechnology, areas)); }, ShowZones},
    {Place, Tell<EventIds::Event_TechAdventure_ChangeMap>},
    {Mine<GoldHoleType::Gold>, ShowMine<GoldHoleType::Gold>},
    {Mine<GoldHoleType::Water>, ShowMine<GoldHoleType::Water>},
    {Mine<GoldHoleType::crystal>, ShowMine<GoldHoleType::crystal>},
    {Pets, ShowPets},
    {[](const PlayerData& player) { return Bytes(LIST(player.CivilizationData, bulidings)); }, ShowBuildings},
    {[](const PlayerData& player) { return Bytes(RECORD(player.CivilizationData, playermine)); },
     Tell<EventIds::RefreshGoldHole>},
    {[](const PlayerData& player) { return std::to_string(player.CivilizationId); }, ShowChapter},
    {[](const PlayerData& player) { return std::to_string(player.UnionId); },
     [] { NetProxy::ReqJoinUnion(UnionScene::FillPage); }},
    {[](const PlayerData& player) { return std::to_string(player.VIP); }, Tell<EventIds::UpdateVIPCrown>},
};

}  // namespace

void TakeOver(const Record<pb::Player>& player) {
    std::vector<std::string> before;
    for (const auto& part : kParts) before.push_back(part.state(*Global::playerData));
    Global::playerData->UpdatePlayerData(player);
    for (size_t i = 0; i < before.size(); ++i)
        if (kParts[i].state(*Global::playerData) != before[i]) kParts[i].show();
    UseTicketTaken();
}

}  // namespace VX
