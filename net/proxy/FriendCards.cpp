// Cards between friends: gifts, and asks.
#include "core/EventManager.h"
#include "data/FindFriend.h"
#include "data/events/CardEvents.h"
#include "data/events/FriendEvents.h"
#include "net/Request.h"
#include "ui/boxes/ToastManager.h"

namespace VX {
namespace {

// The count of cards sent holds for a refused gift too.
void ResFriendsCardSend(const Record<pb::STC_FRIEND_SEND_CARD_MSG>& reply) {
    // The result is kept rather than returned on at once, as the count below must be stored in
    // either case.
    const bool fine = EndsWait(reply);
    // Skipped while no friends' data is loaded.
    if (const auto& friends = Global::playerData->playerFriends) friends->set_cardsendcount(reply->cardsendcount());
    if (!fine) return;
    ToastManager::ShowToastWithTextKey("card_sent_text");
    Global::playerData->UpdateBag(RECORD(reply, bag));
    EventManager::Broadcast(EventIds::RefreshSendCard);
}

// A push that names no friend changes no data but still refreshes the view and the red dot.
void OnFriendsCardSendNotify(const Record<pb::STC_FRIEND_RECEIVE_CARD_MSG>& push) {
    if (!IsFine(push)) return;
    if (push->has_friend_()) Global::playerData->UpdateFriendCardData(RECORD(push, friend_));
    EventManager::Broadcast(EventIds::RefreshFriendsCardCollect);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// Cards and groups are both stored before the events, so that listeners see them together.
void ResFriendsCardCollect(const Record<pb::STC_FRIEND_COLLECT_CARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    player.UpdateFriendsCardCollect(LIST(reply, friends));
    player.UpdateCards(LIST(reply, cards));
    player.UpdateCardGroup(LIST(reply, changedpackages));
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
    EventManager::Broadcast(EventIds::RefreshFriendsCardCollect);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
    // Comes last, because the collected cards may have completed a group. It checks directly,
    // without the waiting routine that the card pushes use.
    player.CheckCardGroupReward();
}

// Points into the stored friend instead of copying, so what a caller writes through it changes the
// friend's own data. Null if there is no such friend, which callers must check.
Record<pb::PlayerSimpleInfo> FriendInfo(int64_t playerId) {
    const auto found = FindFriend(playerId);
    return found ? Record<pb::PlayerSimpleInfo>(found, found->mutable_info()) : nullptr;
}

void onStcFriendAskCard(const Record<pb::STC_FRIEND_ASK_CARD_MSG>& reply) {
    // The wait ends before the result is looked at, so a refusal can't leave the player waiting.
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    ToastManager::ShowToastWithTextKey("suoyao_shenqing");
    // Stored before the events, whose listeners may show the player's own ask.
    if (reply->has_askcard()) Global::playerData->MyAskCard = RECORD(reply, askcard);
    EventManager::Broadcast(EventIds::RefreshAskCard);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// The donation is carried over by hand: the friend's ask is marked as answered, so that it isn't
// offered again, and one card is taken off the local count, such as 3 to 2. Either step is skipped
// if the friend or the card isn't found.
void onStcFriendDonateCard(const Record<pb::STC_FRIEND_DONATE_CARD_MSG>& reply) {
    CloseWait(reply);
    if (!IsFineQuietly(reply)) return;
    ToastManager::ShowToastWithTextKey("card_sent_text");
    if (const auto info = FriendInfo(reply->playerid())) info->mutable_askcard()->set_state(AskAnswered);
    if (const auto card = Global::playerData->GetCard(reply->cardid())) card->set_count(card->count() - 1);
    EventManager::Broadcast(EventIds::FriendDonateCardSucc);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// An ask from someone who isn't in the friends' list is ignored, without any event.
void onStcFriendAskCardNotify(const Record<pb::STC_FRIEND_ASK_CARD_NOTIFY_MSG>& push) {
    const auto info = FriendInfo(push->playerid());
    if (!info) return;
    if (push->has_askcard()) *info->mutable_askcard() = push->askcard();
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
    // Nothing was donated here; the event is used to refresh the view for the new ask.
    EventManager::Broadcast(EventIds::FriendDonateCardSucc);
}

}  // namespace

void NetProxy::RegisterFriendCards() {
    Register(ResFriendsCardSend);
    Register(OnFriendsCardSendNotify);
    Register(ResFriendsCardCollect);
    Register(onStcFriendAskCard);
    Register(onStcFriendDonateCard);
    Register(onStcFriendAskCardNotify);
}

void NetProxy::ReqFriendsCardSend(int64_t playerId, const std::vector<Record<pb::Card>>& cards) {
    pb::CTS_FRIEND_SEND_CARD_MSG request;
    request.set_playerid(playerId);
    // Each card is copied into the message, so the request doesn't depend on the caller's records.
    for (const auto& card : cards) *request.add_cards() = *card;
    Spend(request);
}

void NetProxy::ReqfriendscardCollect(int64_t playerId, int cardId) {
    pb::CTS_FRIEND_COLLECT_CARD_MSG request;
    request.set_playerid(playerId);
    request.set_cardid(cardId);
    SendAndWait(request);
}

void NetProxy::ReqFriendsAskCard(int cardId) {
    pb::CTS_FRIEND_ASK_CARD_MSG request;
    request.set_cardid(cardId);
    SendAndWait(request);
}

void NetProxy::ReqFriendsDonateCard(int64_t playerId, int cardId) {
    pb::CTS_FRIEND_DONATE_CARD_MSG request;
    request.set_playerid(playerId);
    request.set_cardid(cardId);
    // Sent by Spend like a gift, since it too gives away a card.
    Spend(request);
}

}  // namespace VX
