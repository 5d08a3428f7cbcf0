// Card boxes, completed groups and recycling.
#include "core/EventManager.h"
#include "data/PerLogin.h"
#include "data/events/CardEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/CommonPopups.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"
#include "services/CoinAdjust.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Coins and card groups are stored before the events and the popup that show them. The reply
// itself goes on to both the event and the popup, which take the drawn cards from there.
void ResCardGacha(const Record<pb::STC_CARD_LOTTO_MSG>& reply) {
    if (!EndsWait(reply)) return;
    if (reply->boxtype() == pb::CardGreedBox) CoinAdjust::TrackGachaWoodenBox();
    if (reply->boxtype() == pb::CardBlueBox) CoinAdjust::TrackGachaGoldenBox();
    if (reply->boxtype() == pb::CardPurpleBox) CoinAdjust::TrackGachaDiamondBox();
    // The reply carries the new total, not the price, so nothing is subtracted here.
    Global::playerData->UpdateCoin(reply->currentcoin());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    Global::playerData->UpdateCardGroup(LIST(reply, changedpackages));
    EventManager::Broadcast(EventIds::CardGachaInfo, reply);
    UIManager::ShowPopup(PopupConst::CardsGachaRewardPopup, reply);
}

// The claim that is still waiting for its turn, kept so that only one waits at a time.
engine::RoutineHandle claim;
PerLogin<bool> isClaimRefused;  // the last one

// For a group that was completed elsewhere than in a feast whose end claims it: it waits for its turn.
engine::Routine ClaimGroup(PlayerData& player) {
    co_await NothingElseComes();
    // Looks at the groups after the wait, so one that was completed in the meantime is found as
    // well.
    player.CheckCardGroupReward();
}

// While a routine is waiting, further calls start no second one. Several pushes in a row thus lead
// to a single check.
void ClaimGroupInTurn() {
    if (!claim.Running()) claim = CoroutineRunner::instance().StartRoutine(ClaimGroup(*Global::playerData));
}

// The common end of both card pushes. The cards must be stored before it is called.
void ShowCards() {
    EventManager::Broadcast(EventIds::RefreshUnionChatMsg);
    ClaimGroupInTurn();
}

void OnCardReciveNotify(const Record<pb::STC_CARD_RECIEVE_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    Global::playerData->UpdateCardGroup(LIST(push, changedpackages));
    ShowCards();
}

// Stores the bag without looking at an error code, unlike the other handlers here.
void ResBagUpdate(const Record<pb::STC_BAG_UPDATE_MSG>& push) {
    engine::Log::Info("{}", MessageText(*push));
    Global::playerData->UpdateBag(RECORD(push, bag));
    ShowCards();
}

// Notes a refusal before anything else, because the refresh that follows it would otherwise start
// the same claim again at once.
void ResCardGroupComplete(const Record<pb::STC_CARD_PACKAGE_COMPLETE_MSG>& reply) {
    *isClaimRefused = !EndsWait(reply);
    if (*isClaimRefused) return;
    Global::playerData->UpdateCardGroup(RECORD(reply, cardpackage));
    // A completed group may bring items, attributes or neither; without either there is nothing to
    // show.
    if (reply->awards_size() || reply->attrs_size()) UIManager::ShowPopup(PopupConst::CardGroupRewardPopup, reply);
}

// For OpenScreen the popup is opened and the event left out. Otherwise, as after RefreshRecycling,
// the event tells open screens of the new data.
void onStcCardRecycleInfo(const Record<pb::STC_CARD_RECYCLE_INFO_MSG>& reply) {
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    Global::playerData->CardRecycles = LIST(reply, recycles);
    if (reply->sceneid() == QueryScene::OpenScreen) return Open(PopupConst::CardRecTotalPopup);
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

// Used when it is unknown whether a recycling went through: the local cards can't be relied on, so
// the popup goes and the server is asked again.
void RefreshRecycling() {
    UIManager::ClosePopup(PopupConst::CardRecyclePopup);  // its cards may be gone
    NetProxy::ReqGetCardRecycleInfo(QueryScene::DataOnly);
}

void onStcCardRecycle(const Record<pb::STC_CARD_RECYCLE_MSG>& reply) {
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    // Only the entry that was recycled is exchanged; the others stay as they are.
    Global::playerData->CardRecycles.ReplaceById(reply->recycle());
    Global::playerData->UpdateBag(RECORD(reply, bag));
    UIManager::ClosePopup(PopupConst::CardRecyclePopup);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

struct Listener : engine::Object {
    void OnRefreshed() {  // by a refusal, too, after which the same isn't tried again at once
        // Reading the flag also clears it, so one refusal skips one refresh: the first refresh
        // after it does nothing, the second may claim again.
        if (!std::exchange(*isClaimRefused, false)) ClaimGroupInTurn();
    }
};

}  // namespace

void NetProxy::RegisterCardsEvent() {
    static Listener listener;
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
    Register(ResCardGacha);
    Register(OnCardReciveNotify);
    Register(ResBagUpdate);
    Register(ResCardGroupComplete);
    Register(onStcCardRecycleInfo);
    Register(onStcCardRecycle);
}

void NetProxy::ReqCardGacha(pb::CardBoxType boxType) {
    pb::CTS_CARD_LOTTO_MSG request;
    request.set_boxtype(boxType);
    Spend(request);
}

// One after the other: the end of a feast claims the next.
void NetProxy::ReqGetCardGroupReward(int cardGroupId) {
    // A call during an open claim is dropped, not queued, so it takes a later check to claim that
    // group.
    if (IsUnderWay<pb::CTS_CARD_PACKAGE_COMPLETE_MSG>()) return;
    pb::CTS_CARD_PACKAGE_COMPLETE_MSG request;
    request.set_packageid(cardGroupId);
    SendAndWait(request);
}

void NetProxy::ReqGetCardRecycleInfo(int sceneId) {
    pb::CTS_CARD_RECYCLE_INFO_MSG request;
    request.set_sceneid(sceneId);
    Send(request, QueryScene::OpenScreen);
}

// The cards are copied into the request, so later changes to the caller's list don't affect it.
void NetProxy::ReqGetCardRecycle(int id, const std::vector<Record<pb::Card>>& cards) {
    pb::CTS_CARD_RECYCLE_MSG request;
    request.set_id(id);
    for (const auto& card : cards) *request.add_cards() = *card;
    Spend(request).InDoubt(RefreshRecycling);
}

}  // namespace VX
