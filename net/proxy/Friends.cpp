// Friends: requests, gifts of spins, and chats.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FindFriend.h"
#include "data/PerLogin.h"
#include "data/events/FriendEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/SlotEvents.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"
#include "ui/boxes/ToastManager.h"

namespace VX {
namespace {

// Used both in the request and to read the reply: 1 accepts, 2 refuses.
enum { kAccept = 1, kRefuse };

// The spins held when collecting was requested. The reply brings only a new total, and the
// difference is what the toast tells.
PerLogin<int> spinsBefore;  // the gifts that are being collected

void BroadcastFriends() {
    EventManager::Broadcast(EventIds::RefreshFriendsList);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// For a player who needn't be a friend, such as one who was recommended or has just been asked.
void UpdateState(const Record<pb::PlayerSimpleInfo>& player) {
    Global::playerData->UpdateFriendState(player);
    EventManager::Broadcast(EventIds::Event_Update_FriendState, player);
}

// The reply is logged before the check, so a refused one shows up in the log too. The events go
// out even if it brought no friends' data.
void ResFriendsData(const Record<pb::STC_FRIEND_DATA_MSG>& reply) {
    engine::Log::Info("{}", MessageText(*reply));
    if (!EndsWait(reply)) return;
    if (reply->has_playerfriend()) Global::playerData->UpdateFriendsData(RECORD(reply, playerfriend));
    BroadcastFriends();
    EventManager::Broadcast(EventIds::Event_Friends_Update_RequestList, nullptr);
    // Someone on the recommended list may have become a friend in the meantime. This has to follow
    // the update above, as it looks the strangers up in the new list.
    for (const auto& stranger : Global::playerData->recommendList)
        if (const auto added = FindFriend(stranger->playerid())) UpdateState(RECORD(added, info));
}

// The quiet way to fetch the friends anew, without a wait. Requests whose answer is in doubt fall
// back on it, because the new list shows whether they took effect.
void RefreshFriends() { Send(pb::CTS_FRIEND_DATA_MSG()); }

void ResFriendsSearchData(const Record<pb::STC_FRIEND_SEARCH_MSG>& reply) {
    if (EndsWait(reply)) EventManager::Broadcast(EventIds::UpdateFriendsSearchContent, reply);
}

void ResFriendsRecommend(const Record<pb::STC_FRIEND_RECOMMEND_MSG>& reply) {
    if (!IsFine(reply)) return;
    // Kept, not just passed on: ResFriendsData goes through this list to find strangers who are
    // friends by now.
    Global::playerData->UpdateRecommendList(LIST(reply, simpleinfos));
    EventManager::Broadcast(EventIds::UpdateFriendsRecommendContent, reply);
}

void ResFriendsAdd(const Record<pb::STC_FRIEND_ADD_REQUEST_MSG>& reply) {
    if (!IsFine(reply)) return;
    // Without a request, or without the player's info in it, no state changes.
    if (const auto player = RECORD(RECORD(reply, request), info)) UpdateState(player);
}

void OnFriendAddNotify(const Record<pb::STC_FRIEND_ADD_RESPONSE_MSG>& push) {
    if (!IsFine(push)) return;
    if (push->has_request()) Global::playerData->AddFriendRequestData(RECORD(push, request));
    EventManager::Broadcast(EventIds::Event_Friends_Update_RequestList, nullptr);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// Accepting adds the friend and removes the request, but only if the reply names the friend.
// Refusing takes the id from the reply instead. An answer to all requests may name nobody, which
// is why AnswerRequest fetches the list afterwards.
void ResFriendsAgree(const Record<pb::STC_FRIEND_AGREE_MSG>& reply) {
    if (!IsFine(reply)) return;
    const auto added = RECORD(reply, friend_);
    if (reply->type() == kAccept) {
        if (added) Global::playerData->AddFriendData(added);
        if (added) Global::playerData->RemoveFriendRequestData(added->playerid());
        EventManager::Broadcast(EventIds::RefreshFriendsList);
    } else if (reply->type() == kRefuse) {
        Global::playerData->RemoveFriendRequestData(reply->playerid());
    }
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
    // Passes on the friend from the reply; the other broadcasts of this event pass null.
    EventManager::Broadcast(EventIds::Event_Friends_Update_RequestList, added);
}

void OnFriendsAgreeNotify(const Record<pb::STC_FRIEND_ADD_AGREED_MSG>& push) {
    if (!IsFine(push)) return;
    PlayerData& player = *Global::playerData;
    if (push->has_friend_()) player.AddFriendData(RECORD(push, friend_));
    EventManager::Broadcast(EventIds::RefreshFriendsList);
    // Counted before and after the removal to see whether there was a request at all. If 2 stay 2,
    // the list of requests hasn't changed and its events are left out; if 2 become 1, they are
    // sent.
    const int requests = player.GetFriendsRequestNum();
    player.RemoveFriendRequestData(push->friend_().playerid());  // both had asked
    if (player.GetFriendsRequestNum() == requests) return;
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
    EventManager::Broadcast(EventIds::Event_Friends_Update_RequestList, nullptr);
}

void ResFriendsDelete(const Record<pb::STC_FRIEND_DELETE_MSG>& reply) {
    if (!IsFine(reply)) return;
    Global::playerData->RemoveFriendData(reply->playerid());
    EventManager::Broadcast(EventIds::RefreshFriendsList);
}

void ResFriendsSpinSend(const Record<pb::STC_FRIEND_GIFT_SPIN_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateFriendsGiftSend(LIST(reply, friends));
    BroadcastFriends();
}

// The gift is stored with the friend who sent it; the spins are added only when it is collected.
void OnFriendsSpinSendNotify(const Record<pb::STC_FRIEND_RECEIVE_SPIN_GIFT_MSG>& push) {
    if (!EndsWait(push)) return;
    if (push->has_friend_()) Global::playerData->UpdateFriendGiftSpinData(RECORD(push, friend_));
    BroadcastFriends();
}

void ResFriendsSpinCollect(const Record<pb::STC_FRIEND_COLLECT_GIFT_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // Must be worked out from the count noted at the request. With 10 before and a total of 15 in
    // the reply, the toast tells of 5.
    const int gained = reply->spins() - *spinsBefore;
    Global::playerData->UpdateSpins(reply->spins());
    Global::playerData->UpdateFriendsGiftCollect(LIST(reply, friends));
    if (reply->friends().empty()) RefreshFriends();  // a gift's push can be later than the reply that collected it
    BroadcastFriends();
    EventManager::Broadcast(EventIds::Event_SpinResume_Notice, {});
    // No toast if the total didn't rise.
    if (gained > 0) ToastManager::ShowToast(CfgData::GetText("friends_collected_text", gained));
}

// False when there is no such friend, or the message is there already.
template <class Message>
bool AddMessage(const Record<Message>& news) {
    // A message for someone who is no longer a friend has no chat to go to and is dropped.
    const auto chat = FindFriend(news->friendid());
    if (!chat || !news->has_message()) return false;
    auto messages = LIST(chat, messages);
    // Compares with the last message only, which catches one that is delivered twice in a row. The
    // test for an empty list comes first, since there is no last index then.
    if (!messages.Empty() && messages[messages.Size() - 1]->messageid() == news->message().messageid()) return false;
    // Listeners get the entry as added to the list, not the one in the reply.
    EventManager::Broadcast(EventIds::RefreshFriendMessage, messages.Add(news->message()));
    return true;
}

// The player's own message: it joins the chat but lights no red dot.
void StcFriendChat(const Record<pb::STC_FRIEND_CHAT_MSG>& reply) {
    if (EndsWait(reply)) AddMessage(reply);
}

void StcFriendChatNotify(const Record<pb::STC_FRIEND_CHAT_NOTIFY_MSG>& push) {
    // The red dot is refreshed only if the message was really added, so a repeated one or one from
    // a stranger causes no second event.
    if (EndsWait(push) && AddMessage(push)) EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

void StcFriendChatRead(const Record<pb::STC_FRIEND_CHAT_READ_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // Marks the whole chat, as the reply names only the friend and not single messages.
    for (const auto& message : LIST(FindFriend(reply->friendid()), messages)) message->set_read(1);
    EventManager::Broadcast(EventIds::FriendsRedDotUpdaste);
}

// Answers one request, or all of them if the id is -1. For a single player the reply is enough,
// and the list is fetched again only if the answer is in doubt. For all, it is fetched whatever
// the outcome.
void AnswerRequest(int64_t playerId, int type) {
    constexpr int64_t kAll = -1;
    pb::CTS_FRIEND_AGREE_MSG request;
    request.set_playerid(playerId);
    request.set_type(type);
    const Sent sent = Send(request);
    if (playerId != kAll) return sent.InDoubt(RefreshFriends);
    sent.Then({*Global::playerData, [](Outcome) { RefreshFriends(); }});  // the reply needn't name them
}

}  // namespace

void NetProxy::RegisterFriendsEvent() {
    Register(ResFriendsData);
    Register(ResFriendsSearchData);
    Register(ResFriendsRecommend);
    Register(ResFriendsAdd);
    Register(OnFriendAddNotify);
    Register(ResFriendsAgree);
    Register(OnFriendsAgreeNotify);
    Register(ResFriendsDelete);
    Register(ResFriendsSpinSend);
    Register(OnFriendsSpinSendNotify);
    Register(ResFriendsSpinCollect);
    Register(StcFriendChat);
    Register(StcFriendChatNotify);
    Register(StcFriendChatRead);
}

// The version with a wait, for a screen that needs the list before it goes on; ReqFreshFriends
// asks in the background.
void NetProxy::ReqFriendsData(int sceneId) {
    pb::CTS_FRIEND_DATA_MSG request;
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

void NetProxy::ReqFreshFriends() { RefreshFriends(); }

void NetProxy::ReqFriendsSearchData(const std::string& playerCode) {
    pb::CTS_FRIEND_SEARCH_MSG request;
    request.set_playercode(playerCode);
    SendAndWait(request);
}

void NetProxy::ReqFriednsAdd(const std::string& playerCode, int64_t playerId) {
    pb::CTS_FRIEND_ADD_REQUEST_MSG request;
    request.set_playercode(playerCode);
    request.set_playerid(playerId);
    // If the answer is lost, the new list also corrects the state of recommended players who have
    // become friends.
    Send(request).InDoubt(RefreshFriends);
}

// Here and in the refusal below, an id of -1 stands for all open requests.
void NetProxy::ReqFriednsAgree(int64_t playerId) { AnswerRequest(playerId, kAccept); }
void NetProxy::ReqFriednsRefuse(int64_t playerId) { AnswerRequest(playerId, kRefuse); }

void NetProxy::ReqFriendsDelete(int64_t playerId) {
    pb::CTS_FRIEND_DELETE_MSG request;
    request.set_playerid(playerId);
    // The friend stays in the local list until the reply; a lost reply is made up for by fetching
    // the list.
    Send(request).InDoubt(RefreshFriends);
}

void NetProxy::ReqFriensRecommend() { Send(pb::CTS_FRIEND_RECOMMEND_MSG()); }

void NetProxy::ReqFriendsSpinSend(int64_t playerId) {
    pb::CTS_FRIEND_GIFT_SPIN_MSG request;
    request.set_playerid(playerId);
    SendAndWait(request).InDoubt(RefreshFriends);
}

// Notes the current spins before sending, as ResFriendsSpinCollect needs them to tell how many
// were gained. The note has to precede the request, since the reply overwrites the count.
void NetProxy::ReqFriendsSpinCollect(int64_t playerId) {
    *spinsBefore = Global::playerData->Spins();
    pb::CTS_FRIEND_COLLECT_GIFT_MSG request;
    request.set_playerid(playerId);
    SendAndWait(request).InDoubt(RefreshFriends);
}

// The message isn't added to the chat here. It appears with the reply, which carries the id by
// which repeats are recognized.
void NetProxy::ReqFriendChatData(int64_t friendId, const std::string& message) {
    pb::CTS_FRIEND_CHAT_MSG request;
    request.set_friendid(friendId);
    request.set_content(message);
    SendAndWait(request);
}

// Sent in the background; the messages are marked as read only when the reply comes.
void NetProxy::ReqFriendChatState(int64_t friendId) {
    pb::CTS_FRIEND_CHAT_READ_MSG request;
    request.set_friendid(friendId);
    Send(request);
}

}  // namespace VX
