// The tech adventure: a roulette moves the player across the zones of an area.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/TravelPopups.h"
#include "net/Request.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// One spin can change the area played, open the next one, move the player and alter the diamonds.
// All of this is stored before the events go out, so that a listener reading the player's data
// finds the new state.
void ResTechAdventureSlot(const Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    const auto area = RECORD(reply, technologyarea);
    player.UpdateTechAdventureAdNum(reply->watchadlefttimes());
    player.UpdateAreaData(area);
    player.UpdateAreaData(RECORD(reply, opennextarea));
    player.SetTechAdventureAreaInfo(reply->areaid(), reply->zoneid(), reply->position());
    player.UpdateDiamond(reply->currentdiamond());
    // The reply may lack the area; then neither the technologies are updated nor RefreshTech sent,
    // while the rest of the spin still counts.
    if (area) {
        player.UpdateTechArea(area);
        EventManager::Broadcast(EventIds::RefreshTech);
    }
    if (reply->has_civilization()) player.UpdateSelfCivilizationData(RECORD(reply, civilization));
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    EventManager::Broadcast(EventIds::Event_TechAdventure_Slot, reply);
    // The won items join TechReward only after the Slot event, so a listener called during that
    // broadcast finds the list without them. Results without an item are skipped.
    for (const auto& result : LIST(reply, rouletteresults))
        if (result->has_item()) player.TechReward.push_back(RECORD(result, item));
}

// Serves both ways an area can change: the reply to ReqChangeMap, and a sync that finds the player
// elsewhere. The popups for choosing or unlocking an area are closed because the choice they offer
// is then out of date.
void ShowArea() {
    EventManager::Broadcast(EventIds::Event_TechAdventure_ChangeMap);
    UIManager::ClosePopup(PopupConst::TechAdventureAreaPopup);
    UIManager::ClosePopup(PopupConst::TechAdventureUnlockAreaPopup);
}

void ResChangeMap(const Record<pb::STC_TECHNOLOGY_CHANGE_AREA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // Without an area in the reply the player's position stays, yet the map is still announced and
    // the popups closed.
    if (reply->has_area())
        Global::playerData->SetTechAdventureAreaInfo(reply->area().id(), reply->zoneid(), reply->position());
    ShowArea();
}

void ResTechAdventureZoneAward(const Record<pb::STC_TECHNOLOGY_ZONE_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateTechnologyZone(RECORD(reply, technologyzone));
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
    // The progress event needs the zone's id, so it is sent only when the reply has a zone; the
    // award event below needs just the progress id and is sent either way.
    if (reply->has_technologyzone())
        EventManager::Broadcast(EventIds::Event_TechAdventure_ZoneProgressChanged, {reply->technologyzone().id()});
    EventManager::Broadcast(EventIds::Event_TechAdventure_ZoneProgressAward_Update, reply->progressid());
}

void ResRouletteDoubleReward(const Record<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>& reply) {
    if (!EndsWait(reply)) return;
    for (const auto& item : LIST(reply, item)) Global::playerData->TechReward.push_back(item);
    const auto isFragment = [](const pb::Item& item) { return CfgData::IsFragment(item.id()); };
    // One fragment among the items is enough, and several still cause a single request. The answer
    // goes through ResGetSyncData, which updates the whole player.
    if (LIST(reply, item).Find(isFragment)) NetProxy::ReqGetSyncData();  // the reply doesn't tell what they belong to
    EventManager::Broadcast(EventIds::Event_TechAdventure_Result_Double, reply);
    const bool isOpen = UIManager::ContainsOpenPopup(PopupConst::TechAdventureOneRewardPopup) ||
                        UIManager::ContainsOpenPopup(PopupConst::TechAdventureAdsRewardPopup);
    if (!isOpen) ShowLate(PopupConst::CommonRewardPopup, LIST(reply, item));
}

struct Listener : engine::Object {
    // The sync handler notes the old area before it overwrites the player. Going from area 3 to 4
    // shows the new one; 3 to 3 does nothing, so a routine sync leaves open popups alone.
    void OnRefreshed(const PlayerBefore& before) {
        if (Global::playerData->TechAdventureAreaId != before.travelArea) ShowArea();
    }
};

}  // namespace

void NetProxy::RegisterTechAdventureEvent() {
    // Static, because the registered call is used long after this function has returned.
    static Listener listener;
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
    Register(ResTechAdventureSlot);
    Register(ResChangeMap);
    Register(ResTechAdventureZoneAward);
    Register(ResRouletteDoubleReward);
}

void NetProxy::ReqTechAdventureSlot(int areaId, int bet, TechAdventureCostType costType) {
    pb::CTS_TECHNOLOGY_ROULETTE_MSG request;
    request.set_areaid(areaId);
    request.set_bet(bet);
    // The cost type travels as its number, so renumbering the enum would change what the server
    // reads.
    request.set_costtype(int(costType));
    Spend(request, 10, EventIds::NetEvent_Req_TechAdventureSlot);
}

void NetProxy::ReqTechAdventureZoneAward(int progressId) {
    pb::CTS_TECHNOLOGY_ZONE_AWARD_MSG request;
    request.set_progressid(progressId);
    SendAndWait(request);
}

void NetProxy::ReqChangeMap(int areaId) {
    pb::CTS_TECHNOLOGY_CHANGE_AREA_MSG request;
    request.set_areaid(areaId);
    SendAndWait(request);
}

void NetProxy::ReqRouletteDoubleReward(int adType) {
    pb::CTS_TECHNOLOGY_WATCH_ADS_MSG request;
    request.set_adtype(adType);
    SendAndWait(request);
}

}  // namespace VX
