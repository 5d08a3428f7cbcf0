// Card boxes, completed groups, cards between friends, and recycling.
#include "core/EventManager.h"
#include "data/FindFriend.h"
#include "data/PopupConst.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/ToastManager.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

constexpr int kAskAnswered = 2;

Record<pb::PlayerSimpleInfo> FriendInfo(int64_t playerId) {
    const auto found = FindFriend(playerId);
    return found ? Record<pb::PlayerSimpleInfo>(found, found->mutable_info()) : nullptr;
}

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

void onStcFriendAskCard(const Record<pb::STC_FRIEND_ASK_CARD_MSG>& reply) {
    MaskManager::CloseNetWaiting();
    if (reply->errorcode()) return;
    ToastManager::ShowToastWithTextKey("suoyao_shenqing");
    if (reply->has_askcard()) Global::playerData->MyAskCard = RECORD(reply, askcard);
    EventManager::Broadcast(EventIds::RefreshAskCard);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

void onStcFriendDonateCard(const Record<pb::STC_FRIEND_DONATE_CARD_MSG>& reply) {
    MaskManager::CloseNetWaiting();
    if (reply->errorcode()) return;
    ToastManager::ShowToastWithTextKey("error_code_207");
    if (const auto info = FriendInfo(reply->playerid())) info->mutable_askcard()->set_state(kAskAnswered);
    if (const auto card = Global::playerData->GetCard(reply->cardid())) card->set_count(card->count() - 1);
    EventManager::Broadcast(EventIds::FriendDonateCardSucc);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

void onStcFriendAskCardNotify(const Record<pb::STC_FRIEND_ASK_CARD_NOTIFY_MSG>& push) {
    const auto info = FriendInfo(push->playerid());
    if (!info) return;
    if (push->has_askcard()) *info->mutable_askcard() = push->askcard();
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
    EventManager::Broadcast(EventIds::FriendDonateCardSucc);
}

void onStcCardRecycleInfo(const Record<pb::STC_CARD_RECYCLE_INFO_MSG>& reply) {
    MaskManager::CloseNetWaiting();
    if (reply->errorcode()) return;
    Global::playerData->CardRecycles = LIST(reply, recycles);
    if (reply->sceneid() == 1) UIManager::ShowPopup(PopupConst::CardRecTotalPopup);
}

void onStcCardRecycle(const Record<pb::STC_CARD_RECYCLE_MSG>& reply) {
    MaskManager::CloseNetWaiting();
    if (reply->errorcode()) return;
    Global::playerData->CardRecycles.ReplaceById(reply->recycle());
    Global::playerData->RefreshBag(RECORD(reply, bag));
    UIManager::ClosePopup(PopupConst::CardRecyclePopup);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

}  // namespace

void NetProxy::RegisterCardsEvent() {
    Register(ResCardGacha);
    Register(OnCardReciveNotify);
    Register(ResCardGroupComplete);
    Register(onStcFriendAskCard);
    Register(onStcFriendDonateCard);
    Register(onStcFriendAskCardNotify);
    Register(onStcCardRecycleInfo);
    Register(onStcCardRecycle);
}

void NetProxy::ReqCardGacha(pb::CardBoxType boxType) {
    MaskManager::ShowNetWaiting();
    pb::CTS_CARD_LOTTO_MSG request;
    request.set_boxtype(boxType);
    Send(request);
}

void NetProxy::ReqGetCardGroupReward(int cardGroupId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_CARD_PACKAGE_COMPLETE_MSG request;
    request.set_packageid(cardGroupId);
    Send(request);
}

void NetProxy::ReqFriendsAskCard(int cardId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_FRIEND_ASK_CARD_MSG request;
    request.set_cardid(cardId);
    Send(request);
}

void NetProxy::ReqFriendsDonateCard(int64_t playerId, int cardId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_FRIEND_DONATE_CARD_MSG request;
    request.set_playerid(playerId);
    request.set_cardid(cardId);
    Send(request);
}

void NetProxy::ReqGetCardRecycleInfo(int sceneId) {
    if (sceneId == 1) MaskManager::ShowNetWaiting();
    pb::CTS_CARD_RECYCLE_INFO_MSG request;
    request.set_sceneid(sceneId);
    Send(request);
}

void NetProxy::ReqGetCardRecycle(int id, const std::vector<Record<pb::Card>>& cards) {
    MaskManager::ShowNetWaiting();
    pb::CTS_CARD_RECYCLE_MSG request;
    request.set_id(id);
    for (const auto& card : cards) *request.add_cards() = *card;
    Send(request);
}

}  // namespace VX
