// From the account login to the game, and what a client tells about itself.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kUserId = 1, kGateway = 1;

// Begins the chain: the session made here is what CreatePlayer and EnterGate ask for, so neither
// works before a login.
void Login(Game& game, const pb::CTS_LOGIN_MSG& request, pb::STC_LOGIN_MSG& reply) {
    // Only somebody who exists can have linked an account, and a visitor or an unnamed type
    // doesn't count as linked.
    if (game.HasPlayer() && !request.usertype().empty() && request.usertype() != "visitor")
        game.Reached(Deed::LinkAccount, 1);
    // Eight hex digits, padded with zeros: 255 gives 000000ff. It replaces the session before it,
    // which EnterGate then refuses.
    game.session = fmt::format("{:08x}", game.random());
    reply.set_result(true);
    reply.set_playerid(game.Id());  // 0: the client makes one
    reply.set_sessionid(game.session);
    reply.set_userid(kUserId);
    reply.set_gatewayid(kGateway);
}

void CreatePlayer(Game& game, const pb::CTS_LOGIN_CREATE_PLAYER_MSG& request, pb::STC_LOGIN_CREATE_PLAYER_MSG& reply) {
    if (game.session.empty() || request.userid() != kUserId) throw Refusal{pb::FAILURE};
    if (game.HasPlayer()) throw Refusal{pb::CREATE_PLAYER_LIMIT};
    game.MakePlayer(request.playername());
    // Read after MakePlayer, which sets the id.
    reply.set_playerid(game.Id());
    reply.set_sessionid(game.session);
}

void EnterGate(Game& game, const pb::CTS_GATE_LOGIN_MSG& request, pb::STC_GATE_LOGIN_MSG& reply) {
    // Before the first login the session is empty, and a request without one would equal it, hence
    // the first test.
    if (game.session.empty() || request.sessionid() != game.session || !game.HasPlayer()) throw Refusal{pb::FAILURE};
    // What was left in the middle is settled before the player enters, and its coins go to the
    // mail.
    game.Settle();
    game.Enter();
    reply.set_playerid(game.Id());
}

void TellPlayer(Game& game, const pb::CTS_GET_PLAYER_INFOMATION_MSG&, pb::STC_GET_PLAYER_INFOMATION_MSG& reply) {
    reply = game.information;
}

void SyncPlayer(Game& game, const pb::CTS_SYNC_PLAYER_INFOMATION_MSG&, pb::STC_SYNC_PLAYER_INFOMATION_MSG& reply) {
    *reply.mutable_player() = game.Player();
}

// Looks only at the characters who rest, so the name of the one who plays is no hindrance. Names
// must match exactly, also in case.
bool HasNamesake(const Game& game, const std::string& name) {
    return std::ranges::any_of(game.others, [&name](const Character& other) {
        return other.information.player().values().playername() == name;
    });
}

void Rename(Game& game, const pb::CTS_MODIFY_PLAYER_INFOMATION_MSG& request,
            pb::STC_MODIFY_PLAYER_INFOMATION_MSG& reply) {
    if (request.playername().empty()) throw Refusal{pb::PARAMETER_ERROR};
    // Before the guide begins, the client draws a name, and doesn't know the account's other characters
    if (game.Values().guidevalues().empty() && HasNamesake(game, request.playername())) {
        // The robots' names that no other character bears are the choice. When none is left, the
        // reply's name stays as it is.
        std::vector<std::string> names;
        for (const auto& robot : game.tables.CfgRobot.items())
            if (!HasNamesake(game, robot.name())) names.push_back(robot.name());
        // Between includes both ends, so five names are drawn by 0 to 4.
        if (!names.empty()) reply.set_playername(names[size_t(game.Between(0, int(names.size()) - 1))]);
    }
    // The reply's name is stored, not the request's, so that a name drawn above is the same for
    // client and record.
    game.Values().set_playername(reply.playername());
}

void SetLanguage(Game& game, const pb::CTS_RESET_LANGUAGE_MSG& request, pb::STC_RESET_LANGUAGE_MSG&) {
    game.Values().set_languagetype(request.languagetype());
}

void SetHeadImage(Game& game, const pb::CTS_SET_HEAD_IMAGE_MSG& request, pb::STC_SET_HEAD_IMAGE_MSG& reply) {
    auto& head = *game.Values().mutable_headimage();
    head.set_type(request.type());
    head.set_headurl(request.headurl());
    *reply.mutable_headimage() = head;
}

// A step that is known by its id gets the new value, another is added, so each id is there once.
// The first one stored also ends the drawing of other names in Rename.
void SaveGuide(Game& game, const pb::CTS_GUIDE_UPDATE_MSG& request, pb::STC_GUIDE_UPDATE_MSG& reply) {
    auto& step = *reply.mutable_guidevalue();
    step.set_id(request.id());
    step.set_value(request.value());
    auto& done = *game.Values().mutable_guidevalues();
    const auto same = std::ranges::find(done, step.id(), &pb::GuideValue::id);
    *(same == done.end() ? done.Add() : &*same) = step;
}

const Topic logins([](Rules& rules) {
    rules.Answer(Login);
    rules.Answer(CreatePlayer);
    rules.Answer(EnterGate);
    rules.Answer(TellPlayer);
    rules.Answer(SyncPlayer);
    rules.Answer(Rename);
    rules.Answer(SetLanguage);
    rules.Answer(SetHeadImage);
    rules.Answer(SaveGuide);
});

}  // namespace

}  // namespace VX::sandbox
