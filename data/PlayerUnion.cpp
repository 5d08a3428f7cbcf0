/*
 * Keeps the player's guild, its members and its chat in step with server messages. AddJoinUnion
 * comes first: it stores the guild and opens the message store, and until then later notices are
 * dropped. Messages are keyed by id, members are matched by player id.
 */
#include "data/GuildMessages.h"
#include "data/PlayerData.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

constexpr int kChairman = 1;
// The values 1, 2 and 3 are compared with the type in the member notice, so their order must not
// change.
enum MemberChange { kJoined = 1, kLeft, kChanged };

}  // namespace

void PlayerData::AddJoinUnion(const Record<pb::Guild>& guild) {
    JoinUnion = guild;
    HasUnionMessages = true;
    // Clears what an earlier guild left before the new guild's messages go in.
    UnionMessages.Clear();
    AddUnionMessages(LIST(guild, messages));
}

void PlayerData::AddRecommendUnion(const List<pb::Guild>& guilds) {
    // An empty reply keeps the earlier recommendations.
    if (!guilds.Empty()) RecommendUnionList = guilds;
}

// A message that comes twice overwrites itself, since the id is the key.
void PlayerData::AddUnionMessages(const List<pb::GuildMessage>& messages) {
    for (const auto& message : messages)
        if (CanShow(*message)) UnionMessages[message->msgid()] = message;
}

// Takes a single message without the CanShow test that the list version applies.
void PlayerData::AddUnionMessage(const Record<pb::GuildMessage>& message) {
    if (!message || !HasUnionMessages) return;
    engine::Log::Info("add msg:{}", message->msgid());
    UnionMessages[message->msgid()] = message;
}

void PlayerData::RemoveUnionMessage(int64_t msgId) { UnionMessages.Remove(msgId); }

void PlayerData::AddUnionAskforCardTime(int64_t cdTimeMs) {
    if (JoinUnion) JoinUnion->set_askguildcardcdtime(cdTimeMs);
}

void PlayerData::AddUnionAskforSpinTime(int64_t cdTimeMs) {
    if (JoinUnion) JoinUnion->set_askguildspincdtime(cdTimeMs);
}

void PlayerData::GuildMemberJoinExitNotity(const Record<pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG>& msg) {
    if (!JoinUnion || !msg->has_member()) return;
    auto members = LIST(JoinUnion, members);
    const int index = members.IndexOf([id = msg->member().info().playerid()](const pb::GuildMember& member) {
        return member.info().playerid() == id;
    });
    // Joining needs an absent member, leaving and changing a present one, so a repeated notice
    // adds no duplicate.
    if (msg->type() == kJoined && index < 0) members.Add(msg->member());
    if (msg->type() == kLeft && index >= 0) members.Remove(index);
    if (msg->type() == kChanged && index >= 0) members.Replace(index, msg->member());
}

void PlayerData::EditorUnionNotify(const Record<pb::STC_GUILD_EDIT_NOTIFY_MSG>& msg) {
    if (!JoinUnion) return;
    JoinUnion->set_limitlevel(msg->limitlevel());
    JoinUnion->set_guildname(msg->guildname());
    JoinUnion->set_icon(msg->icon());
    JoinUnion->set_notice(msg->notice());
}

// False without a guild entry for this player.
bool PlayerData::IsChairman() const {
    const auto own =
        LIST(JoinUnion, members).Find([this](auto& member) { return member.info().playerid() == PlayerId; });
    return own && own->title() == kChairman;
}

void PlayerData::AddUnionRedDot() {
    // The count stays put only while both the union page and its chat page are open.
    if (!UnionRed.IsUnionPage || !UnionRed.IsUnionChatPage) ++currUnionRedCount;
}

}  // namespace VX
