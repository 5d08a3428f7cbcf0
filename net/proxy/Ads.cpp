// Rewarded ads, and the tickets that stand in for them.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/ShopEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ShopPopups.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

Awaited tickets, ticketReplies, rewards;
int ticketsLeft = 0;  // once the last one is taken

void BroadcastAds() {
    EventManager::Broadcast(EventIds::Event_Update_AdsData);
    EventManager::Broadcast(EventIds::RefreshAdsRed);
}

void ResAdvertisementData(const Record<pb::STC_ADVERTISEMENT_DATA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->SetAdsData(RECORD(reply, playeradvertisement));
    BroadcastAds();
    if (reply->sceneid() == QueryScene::OpenScreen) Open(PopupConst::AdsPopup);
}

void RefreshAds() {
    pb::CTS_ADVERTISEMENT_DATA_MSG request;
    request.set_sceneid(QueryScene::DataOnly);
    Send(request);
}

void ResAdvertisementReward(const Record<pb::STC_ADVERTISEMENT_AWARD_MSG>& reply) {
    rewards.Arrived(Outcome::Fine);
    if (!EndsWait(reply, &RefreshAds)) return;
    Global::playerData->SetAdsData(RECORD(reply, playeradvertisement));
    if (reply->has_item()) {
        static constexpr void (*kTrack[])() = {&CoinAdjust::TrackAdsRewardSpins, &CoinAdjust::TrackAdsRewardDiamonds,
                                               &CoinAdjust::TrackAdsRewardPetFood, &CoinAdjust::TrackAdsRewardCoins};
        const int type = CfgData::CfgAdvertisement->Row(reply->adid()).type();
        if (type >= 1 && type <= int(std::size(kTrack))) kTrack[type - 1]();
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(reply->item()));
    }
    BroadcastAds();
}

void ResStcDeleteAdCard(const Record<pb::STC_DELETE_AD_CARD_MSG>& reply) {
    ticketReplies.Arrived(Outcome::Fine);
    if (!IsFineQuietly(reply)) return void(tickets.Arrived(Outcome::Refused));
    Global::playerData->UpdateAdCard(reply->currentvalue());
    tickets.ArrivedForLast();
}

}  // namespace

void UseTicketTaken() {
    if (Global::playerData->AdCard <= ticketsLeft) tickets.ArrivedForLast();
}

void NetProxy::RegisterAdsEvent() {
    Register(ResAdvertisementData);
    Register(ResAdvertisementReward);
    Register(ResStcDeleteAdCard);
}

void NetProxy::ReqAdvertisementData(int sceneId) {
    pb::CTS_ADVERTISEMENT_DATA_MSG request;
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

void NetProxy::ReqAdvertisementReward(int adId, AdTicketUseType adsType) {
    rewards.AwaitOr(&RefreshAds);
    pb::CTS_ADVERTISEMENT_AWARD_MSG request;
    request.set_adid(adId);
    request.set_watchtype(int(adsType));
    SendAndWait(request);
}

// Whoever offered the ad gets a ticket, even if another ad is offered before the reply. When that is lost, a sync tells
// whether the ticket was taken.
void NetProxy::ReqCostAdCard(int ticketNum, ModuleId moduleId, int adid) {
    constexpr float kPatience = 60;  // it is paid for
    const auto use = [asker = std::exchange(Global::playerData->AdCardUseBack, {})](Outcome outcome) {
        if (outcome == Outcome::Fine) asker(AdTicketUseType::UseTicket);
    };
    tickets.Await({*Global::playerData, use}, 0, kPatience);
    ticketReplies.Await({});
    ticketsLeft = Global::playerData->AdCard - ticketNum;
    pb::CTS_DELETE_AD_CARD_MSG request;
    request.set_count(ticketNum);
    request.set_adid(adid);
    request.set_sceneid(int(moduleId));
    Send(request);
}

}  // namespace VX
