// Card boxes, completed groups and recycling.
#include "core/EventManager.h"
#include "data/events/CardEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/CommonPopups.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

void ResCardGacha(const Record<pb::STC_CARD_LOTTO_MSG>& reply) {
    if (!EndsWait(reply)) return;
    if (reply->boxtype() == pb::CardGreedBox) CoinAdjust::TrackGachaWoodenBox();
    if (reply->boxtype() == pb::CardBlueBox) CoinAdjust::TrackGachaGoldenBox();
    if (reply->boxtype() == pb::CardPurpleBox) CoinAdjust::TrackGachaDiamondBox();
    Global::playerData->UpdateCoin(reply->currentcoin());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    Global::playerData->UpdateCardGroup(LIST(reply, changedpackages));
    EventManager::Broadcast(EventIds::CardGachaInfo, reply);
    UIManager::ShowPopup(PopupConst::CardsGachaRewardPopup, reply);
}

void OnCardReciveNotify(const Record<pb::STC_CARD_RECIEVE_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    Global::playerData->UpdateCardGroup(LIST(push, changedpackages));
    EventManager::Broadcast(EventIds::RefreshUnionChatMsg);
}

void ResCardGroupComplete(const Record<pb::STC_CARD_PACKAGE_COMPLETE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateCardGroup(RECORD(reply, cardpackage));
    if (reply->awards_size() || reply->attrs_size()) UIManager::ShowPopup(PopupConst::CardGroupRewardPopup, reply);
}

void onStcCardRecycleInfo(const Record<pb::STC_CARD_RECYCLE_INFO_MSG>& reply) {
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    Global::playerData->CardRecycles = LIST(reply, recycles);
    if (reply->sceneid() == QueryScene::OpenScreen) return Open(PopupConst::CardRecTotalPopup);
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

void RefreshRecycling() {
    UIManager::ClosePopup(PopupConst::CardRecyclePopup);  // its cards may be gone
    NetProxy::ReqGetCardRecycleInfo(QueryScene::DataOnly);
}

void onStcCardRecycle(const Record<pb::STC_CARD_RECYCLE_MSG>& reply) {
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    Global::playerData->CardRecycles.ReplaceById(reply->recycle());
    Global::playerData->UpdateBag(RECORD(reply, bag));
    UIManager::ClosePopup(PopupConst::CardRecyclePopup);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

// A group may be complete by now. What is refused isn't claimed again and again.
struct Listener : engine::Object {
    void OnRefreshed() {
        const auto complete = LIST(Global::playerData->Bag, cardpackages).Find([](const pb::CardPackage& group) {
            return group.state() == pb::AWARD_COMPLETE;
        });
        const int group = complete ? complete->id() : 0;
        if (std::exchange(claimed, group) != group && group) NetProxy::ReqGetCardGroupReward(group);
    }
    int claimed = 0;
};

}  // namespace

void NetProxy::RegisterCardsEvent() {
    static Listener listener;
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
    Register(ResCardGacha);
    Register(OnCardReciveNotify);
    Register(ResCardGroupComplete);
    Register(onStcCardRecycleInfo);
    Register(onStcCardRecycle);
}

void NetProxy::ReqCardGacha(pb::CardBoxType boxType) {
    pb::CTS_CARD_LOTTO_MSG request;
    request.set_boxtype(boxType);
    Spend(request);
}

void NetProxy::ReqGetCardGroupReward(int cardGroupId) {
    pb::CTS_CARD_PACKAGE_COMPLETE_MSG request;
    request.set_packageid(cardGroupId);
    SendAndWait(request);
}

void NetProxy::ReqGetCardRecycleInfo(int sceneId) {
    pb::CTS_CARD_RECYCLE_INFO_MSG request;
    request.set_sceneid(sceneId);
    Send(request, QueryScene::OpenScreen);
}

void NetProxy::ReqGetCardRecycle(int id, const std::vector<Record<pb::Card>>& cards) {
    pb::CTS_CARD_RECYCLE_MSG request;
    request.set_id(id);
    for (const auto& card : cards) *request.add_cards() = *card;
    Spend(request).InDoubt(RefreshRecycling);
}

}  // namespace VX
