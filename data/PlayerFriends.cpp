/*
 * Keeps the player's friends, friend requests and recommended players in step with incoming
 * records, and counts what in them waits for attention. Records are matched by player id, mostly
 * through the With predicate. The update methods either swap a whole entry or copy just the gift
 * or card part into the friend already held, so that its other fields stay. The counting methods
 * store nothing and work from the lists at each call; FriendsRedDot adds them up.
 */
#include "data/PlayerData.h"

namespace VX {
namespace {

// The id is captured by value, so the predicate stays valid after this call returns. It fits any
// record that has a playerid().
auto With(int64_t playerId) {
    return [playerId](const auto& record) { return record.playerid() == playerId; };
}

// Sub-records are made anew: screens may still show the old ones.
void TakeGiftSend(pb::Friend& own, const pb::Friend& from) {
    // Clearing comes first, so a sender without this part also removes it from the own friend.
    own.clear_giftsend();
    if (from.has_giftsend()) *own.mutable_giftsend() = from.giftsend();
}
void TakeGiftCollect(pb::Friend& own, const pb::Friend& from) {
    own.clear_giftcollect();
    if (from.has_giftcollect()) *own.mutable_giftcollect() = from.giftcollect();
}
void TakeCards(const Record<pb::Friend>& own, const pb::Friend& from) {
    auto cards = LIST(own, cards);
    cards.Clear();
    for (const pb::Card& card : from.cards()) cards.Add(card);
}

// Only the last message decides: an unread one followed by a read one doesn't count, and an empty
// chat has nothing unread.
bool HasUnreadChat(const pb::Friend& other) {
    return other.messages_size() > 0 && other.messages(other.messages_size() - 1).read() == 0;
}

}  // namespace

void PlayerData::UpdateRecommendList(const List<pb::PlayerSimpleInfo>& players) {
    // An empty answer leaves the former recommendations in place.
    if (!players.Empty()) recommendList = players;
}

void PlayerData::UpdateFriendState(const Record<pb::PlayerSimpleInfo>& info) {
    if (!info) return;
    for (const auto& other : LIST(playerFriends, friends)) {
        if (other->playerid() != info->playerid()) continue;
        other->clear_info();
        *other->mutable_info() = *info;
    }
    // The same player may also stand among the recommendations, so that copy is refreshed too.
    recommendList.Replace(*info, &pb::PlayerSimpleInfo::playerid);
}

void PlayerData::AddFriendRequestData(const Record<pb::FriendRequest>& request) {
    // Keyed by player id, so a repeated request takes the place of the earlier one instead of
    // adding a second.
    if (request) LIST(playerFriends, requests).ReplaceOrAdd(*request, &pb::FriendRequest::playerid);
}

void PlayerData::RemoveFriendRequestData(int64_t playerId) { LIST(playerFriends, requests).RemoveIf(With(playerId)); }

void PlayerData::AddFriendData(const Record<pb::Friend>& data) {
    if (data) LIST(playerFriends, friends).ReplaceOrAdd(*data, &pb::Friend::playerid);
}

void PlayerData::RemoveFriendData(int64_t playerId) {
    auto friends = LIST(playerFriends, friends);
    if (const int index = friends.IndexOf(With(playerId)); index >= 0) friends.Remove(index);
}

void PlayerData::UpdateFriendData(const Record<pb::Friend>& data) {
    LIST(playerFriends, friends).Replace(*data, &pb::Friend::playerid);
}

void PlayerData::UpdateFriendGiftSpinData(const Record<pb::Friend>& data) {
    // Null data and an unknown player both end up as a null own; this never adds a friend.
    const auto own = data ? LIST(playerFriends, friends).Find(With(data->playerid())) : nullptr;
    if (!own) return;
    TakeGiftSend(*own, *data);
    TakeGiftCollect(*own, *data);
}

void PlayerData::UpdateFriendCardData(const Record<pb::Friend>& data) {
    UpdateFriendGiftSpinData(data);
    if (const auto own = data ? LIST(playerFriends, friends).Find(With(data->playerid())) : nullptr)
        TakeCards(own, *data);
}

void PlayerData::UpdateFriendsGiftSend(const List<pb::Friend>& friends) {
    // Friends that the batch doesn't mention keep their state, and batch entries for players who
    // aren't friends are ignored.
    for (const auto& own : LIST(playerFriends, friends))
        if (const auto from = friends.Find(With(own->playerid()))) TakeGiftSend(*own, *from);
}

void PlayerData::UpdateFriendsGiftCollect(const List<pb::Friend>& friends) {
    for (const auto& own : LIST(playerFriends, friends))
        if (const auto from = friends.Find(With(own->playerid()))) TakeGiftCollect(*own, *from);
}

void PlayerData::UpdateFriendsCardCollect(const List<pb::Friend>& friends) {
    for (const auto& own : LIST(playerFriends, friends))
        if (const auto from = friends.Find(With(own->playerid()))) TakeCards(own, *from);
}

int PlayerData::GetFriendsRequestNum() const { return LIST(playerFriends, requests).Size(); }

int PlayerData::GetFriendsCollectSpinNum() const {
    int gifts = 0;
    for (const auto& other : LIST(playerFriends, friends)) gifts += other->giftcollect().state() == pb::GIFT_COLLECT;
    return gifts;
}

// Friends who ask for a card of which the player has one to spare.
int PlayerData::GetFriendsAskCardNum() const {
    int asks = 0;
    for (const auto& other : LIST(playerFriends, friends)) {
        const auto ask = RECORD(RECORD(other, info), askcard);
        const auto own = ask ? GetCard(ask->cardid()) : nullptr;
        // One copy must remain with the player: a count of 1 adds nothing, a count of 2 makes the
        // ask count.
        asks += own && ask->state() == AskOpen && own->count() > 1;
    }
    return asks;
}

// A flag rather than a count: five friends with unread chats still give 1.
int PlayerData::GetFriendChatNum() const { return LIST(playerFriends, friends).Find(HasUnreadChat) ? 1 : 0; }

int PlayerData::GetCurFriendChatNum(int64_t playerId) const {
    const auto other = LIST(playerFriends, friends).Find(With(playerId));
    return other && HasUnreadChat(*other) ? 1 : 0;
}

int PlayerData::FriendsRedDot() const {
    // With 2 requests, 3 gifts to collect, 1 card ask and 4 unread chats this is 2 + 3 + 1 + 1 =
    // 7.
    return GetFriendsRequestNum() + GetFriendsCollectSpinNum() + GetFriendsAskCardNum() + GetFriendChatNum();
}

}  // namespace VX
