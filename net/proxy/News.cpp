// Who attacked or raided the player's village.
#include "core/EventManager.h"
#include "data/events/MainEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/MessagePopups.h"
#include "engine/program/Log.h"
#include "net/Request.h"

namespace VX {
namespace {

// A newer server may tell of more than there are words for here.
bool IsUnknown(const pb::News& news) {
    // NEWS_UNKNOWN is itself a value of the enum, so the check for validity alone would let it
    // through.
    const bool isUnknown = news.type() == pb::NEWS_UNKNOWN || !pb::NewsType_IsValid(news.type());
    if (isUnknown) engine::Log::Info("unknown news: {}", int(news.type()));
    return isUnknown;
}

void ResNewData(const Record<pb::STC_NEWS_VILLAGE_DATA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->VillageNews = RECORD(reply, villagenews);
    // The entries are taken out of the stored news before RefreshNews goes out, so listeners do
    // not meet a type they have no words for.
    LIST(Global::playerData->VillageNews, newses).RemoveIf(IsUnknown);
    EventManager::Broadcast(EventIds::RefreshNews);
    if (reply->sceneid() != QueryScene::DataOnly) Open(PopupConst::MessagePopup, reply);
}

void ResNewReadData(const Record<pb::STC_NEWS_READ_MSG>& reply) {
    // ReqNewsRead sends without a wait, so there is none to end here. On an error the news stay
    // unread.
    if (reply->errorcode()) return;
    for (const auto& news : LIST(Global::playerData->VillageNews, newses)) news->set_read(true);
    EventManager::Broadcast(EventIds::RefreshNews);
}

void ResNewNotify(const Record<pb::STC_NEWS_NOTIFY_MSG>& push) {
    if (!IsFine(push) || !push->has_news()) return;
    auto& stored = Global::playerData->VillageNews;
    // A push can come before any query has filled the news. It then starts a record of its own.
    if (!stored) stored = NewRecord<pb::VillageNews>();
    auto newses = LIST(stored, newses);
    // New entries go in at the front, so a repeated push is found by comparing bytes with the
    // first one alone. It changes nothing and raises no events.
    if (newses[0] && newses[0]->SerializeAsString() == push->news().SerializeAsString()) return;  // told twice
    // News of an unknown type are not kept, but the events below still go out, since the coins may
    // have changed all the same.
    if (!IsUnknown(push->news())) newses.Insert(0, push->news());
    EventManager::Broadcast(EventIds::RefreshNews);
    EventManager::Broadcast(EventIds::RefreshAdsRed);
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);  // a raid took some
}

}  // namespace

void NetProxy::RegisterMessagEvent() {
    Register(ResNewData);
    Register(ResNewReadData);
    Register(ResNewNotify);
}

void NetProxy::ReqNewsData(int sceneId) {
    pb::CTS_NEWS_VILLAGE_DATA_MSG request;
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

void NetProxy::ReqNewsRead() { Send(pb::CTS_NEWS_READ_MSG()); }

}  // namespace VX
