// Friends are robots: they accept whoever asks, answer letters and give back what they get.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

enum { kAccept = 1, kRefuse };                  // type of an answer to a request
enum FriendState { kNone, kAsked, kIsFriend };  // friendState
constexpr int64_t kEverybody = -1;
constexpr int kSpinsGiven = 2;
enum { kOpen = 1, kAnswered };  // state of an ask for a card

pb::PlayerFriend& Friends(Game& game) { return *game.information.mutable_playerfriend(); }

// Gives a pointer into the records themselves, so that changes through it stay, or null when
// nobody there has the id.
template <class Records>
auto* Find(Records& records, int64_t playerId) {
    const auto found = std::ranges::find(records, playerId, [](auto& each) { return each.playerid(); });
    return found == records.end() ? nullptr : &*found;
}

// Knows only friends and strangers. That somebody has been asked is set by Ask itself.
pb::PlayerSimpleInfo InfoOf(Game& game, int64_t playerId) {
    auto info = game.Rival(playerId);
    info.set_friendstate(Find(*Friends(game).mutable_friends(), playerId) ? kIsFriend : kNone);
    return info;
}

void Query(Game& game, const pb::CTS_FRIEND_DATA_MSG&, pb::STC_FRIEND_DATA_MSG& reply) {
    *reply.mutable_playerfriend() = Friends(game);
}

void QueryRanks(Game& game, const pb::CTS_RANK_FRIEND_DATA_MSG&, pb::STC_RANK_FRIEND_DATA_MSG& reply) {
    *reply.mutable_playerfriend() = Friends(game);
}

// Players about as strong, others each time.
void Recommend(Game& game, const pb::CTS_FRIEND_RECOMMEND_MSG&, pb::STC_FRIEND_RECOMMEND_MSG& reply) {
    constexpr size_t kNear = 12, kShown = 5;
    std::vector<pb::PlayerSimpleInfo> strangers;
    for (const auto& robot : game.tables.CfgRobot.items())
        if (const auto info = InfoOf(game, Game::RobotId(robot.id())); info.friendstate() == kNone)
            strangers.push_back(info);
    // Sorted by distance in level, up or down: for a village of level 10, levels 8 and 12 are
    // equally near and stay in the order of the table.
    std::ranges::stable_sort(strangers, {}, [level = game.Village().level()](const pb::PlayerSimpleInfo& info) {
        return std::abs(info.level() - level);
    });
    // The 12 nearest are shuffled and 5 of them shown. Without the min, resize would fill a
    // shorter list up with empty players.
    strangers.resize(std::min(strangers.size(), kNear));
    std::ranges::shuffle(strangers, game.random);
    strangers.resize(std::min(strangers.size(), kShown));
    reply.mutable_simpleinfos()->Assign(strangers.begin(), strangers.end());
}

void Search(Game& game, const pb::CTS_FRIEND_SEARCH_MSG& request, pb::STC_FRIEND_SEARCH_MSG& reply) {
    // Only the exact code counts. When nobody has it, the reply is an empty list and no refusal.
    for (const auto& robot : game.tables.CfgRobot.items()) {
        const auto info = InfoOf(game, Game::RobotId(robot.id()));
        if (info.playercode() == request.playercode()) *reply.add_simpleinfos() = info;
    }
}

bool IsFull(Game& game) { return Friends(game).friends_size() >= Friends(game).maxfriendcount(); }

void CheckRoom(Game& game) {
    if (IsFull(game)) throw Refusal{pb::FRIEND_ADD_MAX};
}

void Ask(Game& game, const pb::CTS_FRIEND_ADD_REQUEST_MSG& request, pb::STC_FRIEND_ADD_REQUEST_MSG& reply) {
    auto info = InfoOf(game, request.playerid());
    // Checked before the room, so that asking a friend again is refused as such even when the list
    // is full.
    if (info.friendstate() == kIsFriend) throw Refusal{pb::FRIEND_ADD_EXIST};
    CheckRoom(game);
    pb::STC_FRIEND_ADD_AGREED_MSG push;
    *push.mutable_friend_() = game.AddFriend(request.playerid());
    // info was taken before AddFriend and still says stranger. The reply tells of the request as
    // asked, while the push tells of the friend it has led to.
    info.set_friendstate(kAsked);
    reply.mutable_request()->set_playerid(info.playerid());
    *reply.mutable_request()->mutable_info() = info;
    game.Push(push);
}

void AnswerOne(Game& game, int64_t asked, pb::STC_FRIEND_AGREE_MSG& reply) {
    auto& requests = *Friends(game).mutable_requests();
    if (!Find(requests, asked)) throw Refusal{pb::FRIEND_REQUEST_NOT_EXIST};
    // The reply already has the request's type, which Exchange repeats before the handler runs.
    // The room is checked before the request is erased, so that it remains when the list is full.
    if (reply.type() == kAccept) CheckRoom(game);
    requests.erase(std::ranges::find(requests, asked, &pb::FriendRequest::playerid));
    // When all are answered, the repeated id is kEverybody, and each reply has to name its own
    // player.
    reply.set_playerid(asked);
    if (reply.type() == kAccept) *reply.mutable_friend_() = game.AddFriend(asked);
}

void AnswerRequest(Game& game, const pb::CTS_FRIEND_AGREE_MSG& request, pb::STC_FRIEND_AGREE_MSG& reply) {
    const auto& requests = Friends(game).requests();
    // With no requests left, kEverybody comes here too, isn't found among them and is refused.
    if (request.playerid() != kEverybody || requests.empty()) return AnswerOne(game, request.playerid(), reply);
    // The first is answered outside the loop, so that a list already full is refused, while one
    // that fills up on the way just ends the loop. With 48 of 50 friends and 5 requests, two are
    // accepted, one told by a push and one by the reply, and three remain.
    AnswerOne(game, requests[0].playerid(), reply);
    while (!requests.empty() && (request.type() == kRefuse || !IsFull(game))) {
        game.Push(reply);  // each tells of one
        AnswerOne(game, requests[0].playerid(), reply);
    }
}

void Delete(Game& game, const pb::CTS_FRIEND_DELETE_MSG& request, pb::STC_FRIEND_DELETE_MSG&) {
    auto& friends = *Friends(game).mutable_friends();
    if (!Find(friends, request.playerid())) throw Refusal{pb::FRIEND_NOT_EXIST};
    friends.erase(std::ranges::find(friends, request.playerid(), &pb::Friend::playerid));
}

void GiveSpins(Game& game, const pb::CTS_FRIEND_GIFT_SPIN_MSG& request, pb::STC_FRIEND_GIFT_SPIN_MSG& reply) {
    for (auto& each : *Friends(game).mutable_friends()) {
        if (request.playerid() != kEverybody && request.playerid() != each.playerid()) continue;
        // Who already got spins today is passed over without a refusal, so the reply lists only
        // the gifts really made.
        if (each.giftsend().state() != pb::GIFT_CAN_SEND) continue;
        each.mutable_giftsend()->set_state(pb::GIFT_SENT);
        // Remembered apart from the friend's record, so that AddFriend still knows of it when
        // somebody is deleted and added again on the same day.
        game.memory.gaveSpins.insert(each.playerid());
        // The friend gives back at once: from now on CollectSpins finds a gift here. This is set
        // before the record is copied into reply and push.
        each.mutable_giftcollect()->set_state(pb::GIFT_COLLECT);
        *reply.add_friends() = each;
        pb::STC_FRIEND_RECEIVE_SPIN_GIFT_MSG push;
        *push.mutable_friend_() = each;
        game.Push(push);
    }
    game.Did(Deed::GiveSpins, reply.friends_size());
}

void CollectSpins(Game& game, const pb::CTS_FRIEND_COLLECT_GIFT_MSG& request, pb::STC_FRIEND_COLLECT_GIFT_MSG& reply) {
    for (auto& each : *Friends(game).mutable_friends()) {
        if (request.playerid() != kEverybody && request.playerid() != each.playerid()) continue;
        // Each gift counts once, as its state moves on right below. Three gifts waiting bring 3 *
        // 2 = 6 spins.
        if (each.giftcollect().state() != pb::GIFT_COLLECT) continue;
        each.mutable_giftcollect()->set_state(pb::GIFT_COLLECTED);
        *reply.add_friends() = each;
        game.Village().set_spin(game.Village().spin() + kSpinsGiven);
    }
    // The village's whole stock, not what was gained.
    reply.set_spins(game.Village().spin());
}

pb::FriendMessage& AddMessage(Game& game, pb::Friend& to, int64_t from, const std::string& text) {
    auto& message = *to.add_messages();
    message.set_playerid(from);
    message.set_content(text);
    message.set_messageid(int64_t(game.random()));
    return message;
}

void Chat(Game& game, const pb::CTS_FRIEND_CHAT_MSG& request, pb::STC_FRIEND_CHAT_MSG& reply) {
    auto* to = Find(*Friends(game).mutable_friends(), request.friendid());
    if (!to) throw Refusal{pb::FRIEND_NOT_EXIST};
    auto& message = AddMessage(game, *to, game.Player().id(), request.content());
    // The player's own words are read from the start; those that a friend writes stay unread until
    // ReadChat.
    message.set_read(1);
    *reply.mutable_message() = message;
}

void ReadChat(Game& game, const pb::CTS_FRIEND_CHAT_READ_MSG& request, pb::STC_FRIEND_CHAT_READ_MSG&) {
    auto* from = Find(*Friends(game).mutable_friends(), request.friendid());
    if (!from) throw Refusal{pb::FRIEND_NOT_EXIST};
    for (auto& message : *from->mutable_messages()) message.set_read(1);
}

void SendCards(Game& game, const pb::CTS_FRIEND_SEND_CARD_MSG& request, pb::STC_FRIEND_SEND_CARD_MSG& reply) {
    auto& friends = Friends(game);
    if (!Find(*friends.mutable_friends(), request.playerid())) throw Refusal{pb::FRIEND_NOT_EXIST};
    // All or nothing: with 3 sent of 5, another 3 are refused as a whole.
    if (friends.cardsendcount() + request.cards_size() > friends.maxcardsendcount())
        throw Refusal{pb::FRIEND_SEND_CARD_MAX};
    // Taken before the count is raised, so that the count stays as it was if this throws.
    game.TakeCards(request.cards());
    friends.set_cardsendcount(friends.cardsendcount() + request.cards_size());
    reply.set_cardsendcount(friends.cardsendcount());
    *reply.mutable_bag() = game.Player().bag();
}

pb::AskCard AskFor(const Game& game, int cardId) {
    pb::AskCard ask;
    ask.set_cardid(cardId);
    ask.set_state(kOpen);
    // The cast comes before the multiplication, which would overflow an int from 597 hours on. 24
    // hours give 86'400'000.
    ask.set_leftms(int64_t(game.tables.Param(GlobalParam::CardAskHours)) * 3'600'000);
    return ask;
}

void AskForCard(Game& game, const pb::CTS_FRIEND_ASK_CARD_MSG& request, pb::STC_FRIEND_ASK_CARD_MSG& reply) {
    auto& ask = *game.Values().mutable_askcard();
    // The time left decides, not the state: an ask that was answered early still bars the next one
    // until its time is over.
    if (ask.leftms() > 0) throw Refusal{pb::TODAY_TIMES_LIMIT};
    if (!game.tables.CfgCards.Get(request.cardid())) throw Refusal{pb::PARAMETER_ERROR};
    ask = AskFor(game, request.cardid());
    *reply.mutable_askcard() = ask;
}

void DonateCard(Game& game, const pb::CTS_FRIEND_DONATE_CARD_MSG& request, pb::STC_FRIEND_DONATE_CARD_MSG&) {
    auto* to = Find(*Friends(game).mutable_friends(), request.playerid());
    if (!to) throw Refusal{pb::FRIEND_NOT_EXIST};
    auto& ask = *to->mutable_info()->mutable_askcard();
    // Only an open ask for this very card can be met. It is marked as answered below, so a second
    // donation is refused here.
    if (ask.state() != kOpen || ask.cardid() != request.cardid()) throw Refusal{pb::PARAMETER_ERROR};
    google::protobuf::RepeatedPtrField<pb::Card> given;
    given.Add()->set_id(request.cardid());
    given[0].set_count(1);
    game.TakeCards(given);
    ask.set_state(kAnswered);
}

void MakeFriends(Game& game) {
    auto& friends = *game.information.mutable_playerfriend();
    friends.set_maxfriendcount(50);
    friends.set_maxcardsendcount(5);
    for (const int place : {2, 5, 9}) game.AddFriend(game.RobotAt(place));
    // This one is left open, for the player to accept or refuse, and comes from another place than
    // the three friends.
    auto& request = *friends.add_requests();
    request.set_playerid(game.RobotAt(7));
    *request.mutable_info() = game.Rival(request.playerid());
}

void BeginDay(Game& game) {
    Friends(game).set_cardsendcount(0);
    // Emptied together with the states set below, as AddFriend derives the state of a new friend
    // from it. Gifts not yet collected stay as they are.
    game.memory.gaveSpins.clear();
    for (auto& each : *Friends(game).mutable_friends()) {
        each.mutable_giftsend()->set_state(pb::GIFT_CAN_SEND);
        *each.mutable_info()->mutable_askcard() = AskFor(game, game.DrawCards(1)[0]);
    }
}

void Tell(Game& game) {
    pb::STC_FRIEND_DATA_MSG push;
    Query(game, {}, push);
    game.Push(push);
}

// When the player wrote last.
void AnswerLetters(Game& game, int64_t) {
    for (auto& each : *Friends(game).mutable_friends()) {
        // The last message decides. Once the friend has answered, it is the friend's own, so
        // several letters in a row get one answer and there is no second one until the player
        // writes again.
        if (each.messages().empty() || each.messages().rbegin()->playerid() != game.Player().id()) continue;
        pb::STC_FRIEND_CHAT_NOTIFY_MSG push;
        push.set_friendid(each.playerid());
        *push.mutable_message() = AddMessage(game, each, each.playerid(), game.Say("friend_answer_text"));
        game.Push(push);
    }
}

// What a friend asks for ends with its time.
void EndAsks(Game& game, int64_t) {
    bool haveEnded = false;
    for (auto& each : *Friends(game).mutable_friends()) {
        // A message that isn't set reads as 0 ms left, so has_askcard is needed to tell it from an
        // ask whose time is over.
        if (!each.info().has_askcard() || each.info().askcard().leftms() > 0) continue;
        each.mutable_info()->clear_askcard();
        haveEnded = true;
    }
    // One push with all friends, however many asks have ended.
    if (haveEnded) Tell(game);
}

// For which the player asked.
void BringCard(Game& game, int64_t) {
    const auto& friends = Friends(game).friends();
    auto& ask = *game.Values().mutable_askcard();
    if (ask.state() != kOpen || friends.empty()) return;
    // Help comes only when kUntilHelp has passed since the ask, reckoned from its full time. If
    // that were 24 hours and the wait 10 minutes, nothing would happen while more than 23 hours
    // and 50 minutes are left.
    if (ask.leftms() > AskFor(game, ask.cardid()).leftms() - Game::kUntilHelp) return;
    // Marked before the card is given, so that the next call stops at the state and brings no
    // second one. Without friends the ask stays open.
    ask.set_state(kAnswered);
    game.TellPlayer();
    game.GiveCard(ask.cardid(), friends[game.Between(0, friends.size() - 1)].info().playername());
}

const Topic friends([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(QueryRanks);
    rules.Answer(Recommend);
    rules.Answer(Search);
    rules.Answer(Ask);
    rules.Answer(AnswerRequest);
    rules.Answer(Delete);
    rules.Answer(GiveSpins);
    rules.Answer(CollectSpins);
    rules.Answer(Chat);
    rules.Answer(ReadChat);
    rules.Answer(SendCards);
    rules.Answer(AskForCard);
    rules.Answer(DonateCard);
    rules.NewPlayer(MakeFriends);
    rules.NewDay(BeginDay);
    rules.Meanwhile(AnswerLetters);
    rules.Meanwhile(EndAsks);
    rules.Meanwhile(BringCard);
    rules.Tell(Tell);
});

}  // namespace

// Doesn't look whether there is room: Ask and AnswerOne check that before they call, while
// MakeFriends and KeepFriends add without a check.
pb::Friend& Game::AddFriend(int64_t playerId) {
    auto& requests = *information.mutable_playerfriend()->mutable_requests();
    if (const auto* asked = Find(requests, playerId)) requests.DeleteSubrange(int(asked - &requests[0]), 1);
    auto& friends = *information.mutable_playerfriend()->mutable_friends();
    // Who is a friend already is returned as they are, with their messages and gifts.
    if (auto* known = Find(friends, playerId)) return *known;
    auto& added = *friends.Add();
    added.set_playerid(playerId);
    *added.mutable_info() = Rival(playerId);
    added.mutable_info()->set_friendstate(kIsFriend);
    added.mutable_giftsend()->set_state(memory.gaveSpins.contains(playerId) ? pb::GIFT_SENT : pb::GIFT_CAN_SEND);
    return added;
}

void Game::KeepFriends(int count) {
    // The rows take turns at these four: row 4 wrote, 1 gave spins, 2 asks for a card, 3 is
    // online, and row 5 gave spins again. kKinds is their number and has to stay last.
    enum { kWrote, kGaveSpins, kAsksForCard, kIsHere, kKinds };
    auto& own = *information.mutable_playerfriend();
    own.clear_friends();
    own.clear_requests();
    for (int row = 1; row <= count; ++row) {
        auto& added = AddFriend(RobotAt(row));
        if (row % kKinds == kWrote) AddMessage(*this, added, added.playerid(), "Will you come back tomorrow?");
        if (row % kKinds == kGaveSpins) added.mutable_giftcollect()->set_state(pb::GIFT_COLLECT);
        if (row % kKinds == kAsksForCard) *added.mutable_info()->mutable_askcard() = AskFor(*this, DrawCards(1)[0]);
        if (row % kKinds != kIsHere) continue;
        added.mutable_info()->set_online(true);
        added.mutable_info()->set_offlinems(0);
    }
    // One request for every ten friends: 50 friends bring 5, from rows 51 to 55, and fewer than
    // ten bring none. Starting after the friends' rows keeps the two lists on different rows.
    const int strangers = count / 10;
    for (int row = count + 1; row <= count + strangers; ++row) {
        auto& request = *own.add_requests();
        request.set_playerid(RobotAt(row));
        *request.mutable_info() = Rival(request.playerid());
    }
}

}  // namespace VX::sandbox
