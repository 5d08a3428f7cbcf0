// Rewarded ads, and the tickets that stand in for them.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/PerLogin.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/tables/ActivityTables.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Who paid with a ticket whose reply was lost. A sync tells whether it was taken.
struct Unsure {
    // Called with UseTicket only once the payment is known to have been taken.
    engine::Callback<AdTicketUseType> asker;
    int ticketsLeft = 0;  // if it was
};
// There is one slot, so a second payment without an answer replaces the first.
PerLogin<Unsure> unsure;

void BroadcastAds() {
    EventManager::Broadcast(EventIds::Event_Update_AdsData);
    EventManager::Broadcast(EventIds::RefreshAdsRed);
}

// The new data is stored before the broadcast, so that listeners read the fresh state. The popup
// opens only for the OpenScreen scene; the silent request of RefreshAds asks with DataOnly.
void ResAdvertisementData(const Record<pb::STC_ADVERTISEMENT_DATA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->SetAdsData(RECORD(reply, playeradvertisement));
    BroadcastAds();
    if (reply->sceneid() == QueryScene::OpenScreen) Open(PopupConst::AdsPopup);
}

// Asks without a wait. It serves as the way back to the server's state when the answer to a reward
// request is in doubt.
void RefreshAds() {
    pb::CTS_ADVERTISEMENT_DATA_MSG request;
    request.set_sceneid(QueryScene::DataOnly);
    Send(request);
}

void ResAdvertisementReward(const Record<pb::STC_ADVERTISEMENT_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->SetAdsData(RECORD(reply, playeradvertisement));
    if (reply->has_item()) {
        static constexpr void (*kTrack[])() = {&CoinAdjust::TrackAdsRewardSpins, &CoinAdjust::TrackAdsRewardDiamonds,
                                               &CoinAdjust::TrackAdsRewardPetFood, &CoinAdjust::TrackAdsRewardCoins};
        // Types count from 1 and the table from 0: type 3 takes kTrack[2], the pet food. A type
        // outside 1 to 4 is not tracked, but its reward is still shown.
        const int type = CfgData::CfgAdvertisement->Row(reply->adid()).type();
        if (type >= 1 && type <= int(std::size(kTrack))) kTrack[type - 1]();
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(reply->item()));
    }
    BroadcastAds();
}

// Only sets the count of tickets. The one who asked to pay is called by the outcome in
// ReqCostAdCard.
void ResStcDeleteAdCard(const Record<pb::STC_DELETE_AD_CARD_MSG>& reply) {
    CloseWait(reply);
    if (IsFineQuietly(reply)) Global::playerData->UpdateAdCard(reply->currentvalue());
}

struct Listener : engine::Object {
    // The asker is taken out first, so that a later refresh can't call it again. With 5 tickets
    // and 2 paid, ticketsLeft is 3: a synced count of 3 means that they were taken, while 5 means
    // that they weren't, and the asker is dropped uncalled.
    void OnRefreshed() {
        const auto asker = std::exchange(unsure->asker, {});
        if (Global::playerData->AdCard <= unsure->ticketsLeft) asker(AdTicketUseType::UseTicket);
    }
};

}  // namespace

void NetProxy::RegisterAdsEvent() {
    static Listener listener;
    Register(ResAdvertisementData);
    Register(ResAdvertisementReward);
    Register(ResStcDeleteAdCard);
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
}

void NetProxy::ReqAdvertisementData(int sceneId) {
    pb::CTS_ADVERTISEMENT_DATA_MSG request;
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

void NetProxy::ReqAdvertisementReward(int adId, AdTicketUseType adsType) {
    pb::CTS_ADVERTISEMENT_AWARD_MSG request;
    request.set_adid(adId);
    request.set_watchtype(int(adsType));
    SendAndWait(request).InDoubt(&RefreshAds);
}

// Takes the callback out of the player data, so that the next payment can't call it, and works out
// the remaining tickets before a reply changes the count. A fine outcome calls it at once, a lost
// answer leaves it to the next refresh, and a refusal drops it.
void NetProxy::ReqCostAdCard(int ticketNum, ModuleId moduleId, int adid) {
    pb::CTS_DELETE_AD_CARD_MSG request;
    request.set_count(ticketNum);
    request.set_adid(adid);
    request.set_sceneid(int(moduleId));
    const auto use = [asker = std::exchange(Global::playerData->AdCardUseBack, {}),
                      left = Global::playerData->AdCard - ticketNum](Outcome outcome) {
        if (outcome == Outcome::Fine) asker(AdTicketUseType::UseTicket);
        if (outcome == Outcome::NoAnswer) *unsure = {asker, left};
    };
    Spend(request).Then({*Global::playerData, use});
}

}  // namespace VX
