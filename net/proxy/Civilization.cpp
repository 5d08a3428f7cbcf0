// The village's buildings and chapters.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/events/CardEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/ShopTables.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Shared by the reply that opens a chapter and by a refresh that brings one. Both have the new
// chapter stored before they call it, as the listeners read the player data.
void ShowNextChapter() {
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
    EventManager::Broadcast(EventIds::Event_Civilization_Changed);
    Open(PopupConst::ChapterChoicePopup);
}

// Servers needn't tell of it.
bool HasReachedPlanStep() {
    // A step counts if its free award is still marked incomplete here although the level suffices.
    // With a row value of 20, level 20 counts and level 19 doesn't. One such step is enough.
    for (const auto& plan : LIST(Global::playerData->PlayerGift, plans))
        for (const auto& step : plan->planitems())
            if (step.freeplan() == pb::AWARD_INCOMPLETE &&
                CfgData::CfgGrowthPlanAward->Row(step.id()).value() <= Global::playerData->Level)
                return true;
    return false;
}

void ResBuildingUpgrade(const Record<pb::STC_BUILDING_UPGRADE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    // Must be read before the update below, which can raise the level.
    const int before = player.Level;
    player.UpdateSelfCivilizationData(RECORD(reply, civilization));
    // A sync is requested only if the level rose and a plan step is now reached, so ordinary
    // upgrades cost no extra request.
    if (player.Level > before && HasReachedPlanStep()) NetProxy::ReqGetSyncData();
    player.UpdateCoin(reply->currentcoin());
    player.UpdateBuildingInfo(LIST(reply, building));
    // Tracks the level from the civilization data stored above, so it has to follow that update.
    CoinAdjust::TrackLevel(player.CivilizationData.get());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    EventManager::Broadcast(EventIds::Event_Building_Upgrade, LIST(reply, building));
    // Comes last, when the new level and buildings are in place.
    FunctionOpenManager::Refresh();
}

void ResOpenNextCivilization(const Record<pb::STC_OPEN_CIVILIZATION_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    ShowNextChapter();
}

// Collecting is sent without a wait, so there is none to end here. The reply holds two amounts:
// currentcoin is the new total and is stored, while coin is what was collected and is only shown.
void ResBuildingRewardCollect(const Record<pb::STC_GET_BUILDING_COIN_MSG>& reply) {
    if (!IsFine(reply)) return;
    Global::playerData->UpdateBuildingRewardTime(reply->coindurationms());
    Global::playerData->UpdateCoin(reply->currentcoin());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(pb::BELONG_GOLD_COIN, reply->coin()));
}

void ResBuildingFix(const Record<pb::STC_FIX_BUILDING_MSG>&) {}

struct Listener : engine::Object {
    // A chapter can also change by a sync, without the reply that opens it. Comparing with the
    // state before the refresh finds this; if the chapter is the same, nothing happens.
    void OnRefreshed(const PlayerBefore& before) {
        if (Global::playerData->CivilizationId == before.chapter) return;
        // The shop is asked for anew with each change of chapter found here.
        NetProxy::ReqShopQuery();
        // Closed before the choice of chapter opens.
        UIManager::ClosePopup(PopupConst::AlertNextTimesPopup);
        ShowNextChapter();
    }
};

}  // namespace

void NetProxy::RegisterCivilizationEvent() {
    static Listener listener;
    Register(ResBuildingUpgrade);
    Register(ResOpenNextCivilization);
    Register(ResBuildingRewardCollect);
    Register(ResBuildingFix);
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
}

void NetProxy::ReqBuildingUpgrade(int buildingId) {
    pb::CTS_BUILDING_UPGRADE_MSG request;
    request.set_id(buildingId);
    // The price isn't checked here. A refusal for lack of coins is dealt with in ResolveErrorCode.
    Spend(request);
}

void NetProxy::ReqOpenNextCivilization() { SendAndWait(pb::CTS_OPEN_CIVILIZATION_MSG()); }

void NetProxy::ReqBuildingRewardCollect() { Send(pb::CTS_GET_BUILDING_COIN_MSG()); }

void NetProxy::ReqBuildingFix(int buildingId) {
    pb::CTS_FIX_BUILDING_MSG request;
    request.set_id(buildingId);
    Send(request);
}

}  // namespace VX
