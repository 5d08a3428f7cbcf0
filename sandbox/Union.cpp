// Unions of robots, and those that the player founds. Members give what the player asks them for a little later, and
// ask for help each day and when somebody joins.
#include <boost/algorithm/string/predicate.hpp>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// The numbers are stored in the messages and sent to the client, so their order must stay.
enum MessageType { kText, kAskSpins, kAskCard };
// An askstate that was never set reads as 0, which is kOpen. That is why AddMessage needn't set
// it.
enum AskState { kOpen, kGiven, kDone };
constexpr int kMemberChanged = 3;
// Unions of robots have the ids 1 to kUnions and founded ones begin at kFirstFounded, so the id
// alone tells Leave which kind it is.
constexpr int kUnions = 5, kFirstFounded = 100, kMembers = 4, kMostMembers = 30, kChairman = 1;
constexpr int kSpinsAsked = 10;
constexpr int64_t kMayAskAgain = 8 * 3'600'000;

// Adds everything up anew, so it must be called after each change to the members or their stars.
void Count(pb::Guild& guild) {
    guild.set_count(guild.members_size());
    guild.set_star(0);
    for (const auto& member : guild.members()) guild.set_star(guild.star() + member.info().star());
}

void AddMember(pb::Guild& guild, const pb::PlayerSimpleInfo& player, int title = 0) {
    auto& member = *guild.add_members();
    *member.mutable_info() = player;
    member.set_title(title);
    Count(guild);
}

// The id must be from 1 to kUnions, since it picks the name.
pb::Guild MakeUnion(const Game& game, int id) {
    static constexpr const char* kNames[] = {"River Folk", "Night Owls", "The Millers", "Sky Sailors", "Old Oaks"};
    pb::Guild guild;
    guild.set_id(id);
    guild.set_guildname(kNames[id - 1]);
    guild.set_icon("huiqi_" + std::to_string(id));
    guild.set_notice(game.Say("guild_notice_text"));
    guild.set_limitlevel(1);
    guild.set_maxcount(kMostMembers);
    // Each union has its own robots: union 1 gets those at 1 to 4, union 2 begins at 4 * (2 - 1) +
    // 0 + 1 = 5. The first of them is the chairman.
    for (int i = 0; i < kMembers; ++i)
        AddMember(guild, game.Rival(game.RobotAt(kMembers * (id - 1) + i + 1)), i == 0 ? kChairman : 0);
    return guild;
}

// Unions of robots are made anew on each call, while founded ones are copied from where they are
// kept. Changes to the result reach neither.
std::vector<pb::Guild> AllUnions(const Game& game) {
    std::vector<pb::Guild> all(game.founded.guilds().begin(), game.founded.guilds().end());
    for (int id = 1; id <= kUnions; ++id) all.push_back(MakeUnion(game, id));
    return all;
}

// An id of 0 means that the player is in no union. Whatever goes through here is refused then.
pb::Guild& Own(Game& game) {
    if (!game.guild.id()) throw Refusal{pb::FAILURE};
    return game.guild;
}

// Into another one, or none. Until the player may ask for help again takes as long as before.
void MoveTo(Game& game, pb::Guild guild) {
    // Both times must be copied before the assignment below overwrites the old union.
    guild.set_askguildspincdtime(game.guild.askguildspincdtime());
    guild.set_askguildcardcdtime(game.guild.askguildcardcdtime());
    game.guild = std::move(guild);
    game.Values().set_guildid(game.guild.id());
}

// The player as the list of members shows one: without what changes with each spin.
pb::PlayerSimpleInfo AsMember(const Game& game) {
    // TellMembers compares this with what the union has stored, so a field that is cleared here
    // can change without a push to the client.
    auto self = game.Self();
    self.clear_civilization();
    self.clear_power();
    self.clear_cup();
    return self;
}

// Empty when the player is alone or in no union, which callers have to expect before they choose
// somebody.
std::vector<pb::PlayerSimpleInfo> Others(Game& game) {
    std::vector<pb::PlayerSimpleInfo> others;
    for (const auto& member : game.guild.members())
        if (member.info().playerid() != game.Player().id()) others.push_back(member.info());
    return others;
}

// Finds the record by its address, so it must be a reference into this very list and not a copy.
// Afterwards the reference is no longer valid.
template <class T>
void Erase(google::protobuf::RepeatedPtrField<T>& records, const T& record) {
    records.erase(std::ranges::find_if(records, [&record](const T& each) { return &each == &record; }));
}

// Throws when there is no union. The message is already in the list when it is returned, and
// callers fill in the rest there.
pb::GuildMessage& AddMessage(Game& game, MessageType type, const pb::PlayerSimpleInfo& sender) {
    auto& message = *Own(game).add_messages();
    message.set_msgid(int64_t(game.random()));
    message.set_type(type);
    *message.mutable_info() = sender;
    return message;
}

void Tell(Game& game, const pb::GuildMessage& message) {
    pb::STC_GUILD_MESSAGE_NOTIFY_MSG push;
    *push.mutable_guildmessage() = message;
    game.Push(push);
}

bool IsAskOfPlayer(Game& game, const pb::GuildMessage& message) {
    return message.type() != kText && message.askstate() == kOpen && message.info().playerid() == game.Player().id();
}

// The client is told first, because Erase destroys the message. Callers mustn't use it afterwards.
void End(Game& game, pb::GuildMessage& ask) {
    ask.set_askstate(kDone);
    Tell(game, ask);
    Erase(*game.guild.mutable_messages(), ask);
}

// Whoever asked before has been helped meanwhile.
void AskForHelp(Game& game) {
    auto others = Others(game);
    if (others.empty()) return;
    // Goes backwards because End takes messages out: going forwards, the one that moves into the
    // gap would be skipped. Texts and the player's own open asks stay.
    for (int i = game.guild.messages_size() - 1; i >= 0; --i) {
        auto& message = *game.guild.mutable_messages(i);
        if (message.type() != kText && !IsAskOfPlayer(game, message)) End(game, message);
    }
    std::ranges::shuffle(others, game.random);
    // Front and back of the shuffled list are two different members, unless there is only one
    // other.
    auto& spins = AddMessage(game, kAskSpins, others.front());
    spins.set_askmaxvalue(kSpinsAsked);
    Tell(game, spins);
    auto& card = AddMessage(game, kAskCard, others.back());
    card.set_askvalue(game.DrawCards(1)[0]);
    Tell(game, card);
}

void Help(Game& game, const pb::GuildMessage& ask, const std::string& giver) {
    // A card needs nothing more here, as everything below is about spins.
    if (ask.type() == kAskCard) return game.GiveCard(ask.askvalue(), giver);
    // Raised before the push is filled, which carries the new total besides the gift.
    game.Village().set_spin(game.Village().spin() + kSpinsAsked);
    pb::STC_GUILD_RECEIVE_SPIN_NOTIFY_MSG push;
    push.set_addspin(kSpinsAsked);
    push.set_currentspin(game.Village().spin());
    push.set_playername(giver);
    game.Push(push);
}

// For which the player asked so long ago.
void BringHelp(Game& game, int64_t ms) {
    // Backwards, since End takes the message out. With 0 for ms no ask is too young, which is how
    // Leave has all of them answered at once.
    for (int i = game.guild.messages_size() - 1; i >= 0; --i) {
        auto& message = *game.guild.mutable_messages(i);
        if (!IsAskOfPlayer(game, message) || message.passtimems() < ms) continue;
        const auto others = Others(game);
        // Nobody is there to give, so the asks stay open.
        if (others.empty()) return;
        Help(game, message, others[size_t(game.Between(0, int(others.size()) - 1))].playername());
        End(game, message);
    }
}

// The type must fit as well as the id, so a card can't be given for an ask for spins.
pb::GuildMessage& FindAsk(Game& game, int64_t id, MessageType type) {
    for (auto& message : *Own(game).mutable_messages())
        if (message.msgid() == id && message.type() == type) return message;
    throw Refusal{pb::PARAMETER_ERROR};
}

// Throws outside a union instead of returning false, because of Own.
bool IsChairman(Game& game) {
    const auto& members = Own(game).members();
    return std::ranges::any_of(members, [&](const pb::GuildMember& member) {
        return member.title() == kChairman && member.info().playerid() == game.Player().id();
    });
}

// The player's own id is refused too, so one can neither expel oneself nor hand the union over to
// oneself.
pb::GuildMember& FindMember(Game& game, int64_t playerId) {
    for (auto& member : *Own(game).mutable_members())
        if (member.info().playerid() == playerId && playerId != game.Player().id()) return member;
    throw Refusal{pb::PARAMETER_ERROR};
}

void List(Game& game, const pb::CTS_GUILD_RECOMMEND_LIST_MSG&, pb::STC_GUILD_RECOMMEND_LIST_MSG& reply) {
    // The player's union is left out, since AllUnions would make one of robots anew, without the
    // player in it.
    for (const auto& guild : AllUnions(game))
        if (guild.id() != game.guild.id()) *reply.add_guilds() = guild;
}

void Search(Game& game, const pb::CTS_GUILD_SEARCH_MSG& request, pb::STC_GUILD_SEARCH_MSG& reply) {
    for (const auto& guild : AllUnions(game))
        if (boost::icontains(guild.guildname(), request.searchkey())) *reply.add_guilds() = guild;
}

void QueryOwn(Game& game, const pb::CTS_GUILD_SELF_MSG&, pb::STC_GUILD_SELF_MSG& reply) {
    if (game.guild.id()) *reply.mutable_guild() = game.guild;
}

// Fits any request with these four fields, so founding and editing fill in the same ones.
template <class Request>
void Describe(pb::Guild& guild, const Request& request) {
    guild.set_guildname(request.guildname());
    guild.set_notice(request.notice());
    guild.set_icon(request.icon());
    guild.set_limitlevel(request.limitlevel());
}

void Create(Game& game, const pb::CTS_GUILD_CREATE_MSG& request, pb::STC_GUILD_CREATE_MSG& reply) {
    if (game.guild.id()) throw Refusal{pb::GUILD_EXIT_OLD_FIRST};
    if (request.guildname().empty()) throw Refusal{pb::GUILD_CREATE_NAME_ERROR};
    // Paid only after the checks, so a union that is refused costs nothing.
    game.Pay(pb::BELONG_DIAMOND, game.tables.Param(GlobalParam::UnionPrice), pb::COMMON_DIAMOND_LIMIT);
    pb::Guild guild;
    Describe(guild, request);
    guild.set_id(kFirstFounded);
    // One more than the highest id that is kept: 100 and 102 give 103, and the first one ever gets
    // 100. The player is in no union here, so no id is missing from the list.
    for (const auto& earlier : game.founded.guilds()) guild.set_id(std::max(guild.id(), earlier.id() + 1));
    guild.set_maxcount(kMostMembers);
    AddMember(guild, AsMember(game), kChairman);
    // The five unions of robots take the places 1 to 20, so these two belong to none of them.
    for (const int place : {21, 22}) AddMember(guild, game.Rival(game.RobotAt(place)));
    MoveTo(game, guild);
    // Only after MoveTo, since the members who ask are taken from the game's union.
    AskForHelp(game);
    *reply.mutable_guild() = game.guild;
}

void Edit(Game& game, const pb::CTS_GUILD_EDIT_MSG& request, pb::STC_GUILD_EDIT_MSG& reply) {
    if (!IsChairman(game)) throw Refusal{pb::FAILURE};
    if (request.guildname().empty()) throw Refusal{pb::GUILD_CREATE_NAME_ERROR};
    Describe(game.guild, request);
    *reply.mutable_guild() = game.guild;
}

void MoveInto(Game& game, pb::Guild guild) {
    AddMember(guild, AsMember(game));
    MoveTo(game, guild);
    // The player was added at the end, so the first member is somebody who was already there and
    // can give the welcome.
    AddMessage(game, kText, game.guild.members(0).info())
        .set_content(game.Say("guild_welcome_text", {game.Values().playername()}));
    AskForHelp(game);
}

void Join(Game& game, const pb::CTS_GUILD_JOIN_MSG& request, pb::STC_GUILD_JOIN_MSG& reply) {
    if (game.guild.id()) throw Refusal{pb::GUILD_EXIT_OLD_FIRST};
    const auto all = AllUnions(game);
    const auto chosen = std::ranges::find(all, request.guildid(), &pb::Guild::id);
    if (chosen == all.end()) throw Refusal{pb::PARAMETER_ERROR};
    // A founded union is kept here only while the player is outside it. Joining takes it out, and
    // Leave puts it back, so it never exists twice. The chosen one is a copy in another list and
    // outlives the erasing.
    auto& founded = *game.founded.mutable_guilds();
    const auto own = std::ranges::find(founded, chosen->id(), &pb::Guild::id);
    if (own != founded.end()) founded.erase(own);
    MoveInto(game, *chosen);
    *reply.mutable_guild() = game.guild;
}

// The others go on, whoever founded it.
void Leave(Game& game, const pb::CTS_GUILD_EXIT_MSG&, pb::STC_GUILD_EXIT_MSG&) {
    // The asks belong to the union that is left and would be lost with it. They must be answered
    // before MoveTo, while there are still members to give.
    BringHelp(game, 0);
    pb::Guild left = game.guild;
    MoveTo(game, {});
    // A union of robots needn't be kept, because MakeUnion can make it again from its id.
    if (left.id() < kFirstFounded) return;
    auto& members = *left.mutable_members();
    members.erase(std::ranges::find_if(
        members, [&](const pb::GuildMember& member) { return member.info().playerid() == game.Player().id(); }));
    if (members.empty()) return;
    // If the player was the chairman, the first of those who remain takes over, so that a kept
    // union always has one.
    if (std::ranges::find(members, kChairman, &pb::GuildMember::title) == members.end())
        members[0].set_title(kChairman);
    Count(left);
    *game.founded.add_guilds() = left;
}

void Expel(Game& game, const pb::CTS_GUILD_KICK_MSG& request, pb::STC_GUILD_KICK_MSG& reply) {
    if (!IsChairman(game)) throw Refusal{pb::FAILURE};
    const auto& member = FindMember(game, request.targetplayerid());
    // The member is gone after this, so only the union may be used below, and its count and stars
    // must be added up again.
    Erase(*game.guild.mutable_members(), member);
    Count(game.guild);
    *reply.mutable_guild() = game.guild;
}

// Sends the union's stars along, so they must be up to date: TellMembers calls Count first.
void TellChanged(Game& game, const pb::GuildMember& member) {
    pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG push;
    push.set_type(kMemberChanged);
    *push.mutable_member() = member;
    push.set_guildstar(game.guild.star());
    game.Push(push);
}

void HandOver(Game& game, const pb::CTS_GUILD_SET_MASTER_MSG& request, pb::STC_GUILD_SET_MASTER_MSG&) {
    if (!IsChairman(game)) throw Refusal{pb::GUILD_SET_MASTER_ERROR};
    const auto& next = FindMember(game, request.targetplayerid());
    for (auto& member : *game.guild.mutable_members()) {
        // Everyone but the chosen member gets title 0, and only those whose title really changes
        // are told: normally the old chairman and the new one.
        const int title = &member == &next ? kChairman : 0;
        if (member.title() == title) continue;
        member.set_title(title);
        TellChanged(game, member);
    }
}

void Say(Game& game, const pb::CTS_GUILD_SEND_MESSAGE_MSG& request, pb::STC_GUILD_SEND_MESSAGE_MSG& reply) {
    auto& message = AddMessage(game, kText, AsMember(game));
    message.set_content(request.content());
    *reply.mutable_guildmessage() = message;
}

void AskForSpins(Game& game, const pb::CTS_GUILD_ASK_SPIN_MSG&, pb::STC_GUILD_ASK_SPIN_MSG& reply) {
    if (Own(game).askguildspincdtime() > 0) throw Refusal{pb::GUILD_ASK_CD_TIME_ERROR};
    auto& message = AddMessage(game, kAskSpins, AsMember(game));
    message.set_askmaxvalue(kSpinsAsked);
    // Set together with the message, so a second request is refused until the time has run out.
    // The ask itself is answered by BringHelp.
    game.guild.set_askguildspincdtime(kMayAskAgain);
    *reply.mutable_guildmessage() = message;
    reply.set_askguildspincdtime(kMayAskAgain);
}

void AskForCard(Game& game, const pb::CTS_GUILD_ASK_CARD_MSG& request, pb::STC_GUILD_ASK_CARD_MSG& reply) {
    if (Own(game).askguildcardcdtime() > 0) throw Refusal{pb::GUILD_ASK_CD_TIME_ERROR};
    // An unknown card must be refused now, as BringHelp later gives whatever id the message holds.
    if (!game.tables.CfgCards.Get(request.cardid())) throw Refusal{pb::PARAMETER_ERROR};
    auto& message = AddMessage(game, kAskCard, AsMember(game));
    message.set_askvalue(request.cardid());
    game.guild.set_askguildcardcdtime(kMayAskAgain);
    *reply.mutable_guildmessage() = message;
    reply.set_askguildcardcdtime(kMayAskAgain);
}

void GiveSpin(Game& game, const pb::CTS_GUILD_DONATE_SPIN_MSG& request, pb::STC_GUILD_DONATE_SPIN_MSG& reply) {
    auto& ask = FindAsk(game, request.messageid(), kAskSpins);
    // Unlike an ask for a card, this one stays in the list after the gift, so its state has to
    // prevent a second one. AskForHelp clears it away later.
    if (ask.askstate() != kOpen) throw Refusal{pb::PARAMETER_ERROR};
    ask.set_askvalue(ask.askvalue() + 1);
    ask.set_askstate(kGiven);
    game.Did(Deed::GiveToUnion);
    *reply.mutable_guildmessage() = ask;
}

void GiveCard(Game& game, const pb::CTS_GUILD_DONATE_CARD_MSG& request, pb::STC_GUILD_DONATE_CARD_MSG& reply) {
    auto& ask = FindAsk(game, request.messageid(), kAskCard);
    google::protobuf::RepeatedPtrField<pb::Card> given;
    given.Add()->set_id(ask.askvalue());
    given[0].set_count(1);
    // Taken before anything is reported, so if this throws the ask stays open and the deed doesn't
    // count.
    game.TakeCards(given);
    game.Did(Deed::GiveToUnion);
    // Read after the card was taken, so the reply shows how many the player has left.
    for (const auto& group : game.Player().bag().cardpackages())
        for (const auto& card : group.cards())
            if (card.id() == ask.askvalue()) *reply.mutable_card() = card;
    *reply.mutable_guildmessage() = ask;
    // Last, because the ask is a reference into this list and the reply needed its copy first.
    Erase(*game.guild.mutable_messages(), ask);
}

// What the members see of the player, if it has changed.
void TellMembers(Game& game, int64_t) {
    const auto self = AsMember(game);
    for (auto& member : *game.guild.mutable_members()) {
        if (member.info().playerid() != self.playerid()) continue;
        // The same bytes mean that nothing has changed, and the messages below were brought up to
        // date with the last change. Without this each call would send a push.
        if (member.info().SerializeAsString() == self.SerializeAsString()) return;
        *member.mutable_info() = self;
        Count(game.guild);
        TellChanged(game, member);
    }
    // Messages hold their own copy of the sender, which would otherwise go on showing the old one.
    for (auto& message : *game.guild.mutable_messages())
        if (message.info().playerid() == self.playerid()) *message.mutable_info() = self;
}

const Topic unions([](Rules& rules) {
    rules.Answer(List);
    rules.Answer(Search);
    rules.Answer(QueryOwn);
    rules.Answer(Create);
    rules.Answer(Edit);
    rules.Answer(Join);
    rules.Answer(Leave);
    rules.Answer(Expel);
    rules.Answer(HandOver);
    rules.Answer(Say);
    rules.Answer(AskForSpins);
    rules.Answer(AskForCard);
    rules.Answer(GiveSpin);
    rules.Answer(GiveCard);
    rules.NewDay(AskForHelp);
    rules.Meanwhile(TellMembers);
    // The time that is passed in isn't needed, as each message tells how long it has waited.
    rules.Meanwhile([](Game& game, int64_t) { BringHelp(game, Game::kUntilHelp); });
});

}  // namespace

void Game::JoinLively(int members) {
    auto lively = MakeUnion(*this, 1);
    // MakeUnion has used the robots 1 to 4, and MoveInto adds the player. So for 10 members this
    // adds the robots 5 to 9: 4 + 5 + 1 = 10.
    for (int row = kMembers + 1; row < members; ++row) AddMember(lively, Rival(RobotAt(row)));
    MoveInto(*this, lively);
    static constexpr const char* kTalk[] = {
        "Good morning!",
        "Who has a spare card of the first set? I can give spins for it, and a good word to the chairman.", "Thanks!",
        "晚上一起去挖矿吧", "👍"};
    for (int i = 0; i < members; ++i) {
        // Every fourth message comes from the player, the others from the members in turn. Both
        // lists are gone through with a remainder, so any number of messages works.
        const auto sender = i % 4 == 3 ? AsMember(*this) : guild.members(i % guild.members_size()).info();
        AddMessage(*this, kText, sender).set_content(kTalk[size_t(i) % std::size(kTalk)]);
    }
}

}  // namespace VX::sandbox
