// The daily sign-in.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

void Query(Game& game, const pb::CTS_SIGN_QUERY_MSG&, pb::STC_SIGN_QUERY_MSG& reply) {
    *reply.mutable_playersign() = game.Values().playersign();
}

// At most one day is open at a time, as BeginDay opens the first unsigned one and signing closes
// it. A second request before the next day finds none and is refused.
void Sign(Game& game, const pb::CTS_SIGN_DAY_REWARD_MSG&, pb::STC_SIGN_DAY_REWARD_MSG& reply) {
    auto& sign = *game.Values().mutable_playersign();
    auto& days = *sign.mutable_signweek()->mutable_dayrewards();
    const auto today = std::ranges::find(days, pb::SIGN_CAN, &pb::SignDayReward::state);
    if (today == days.end()) throw Refusal{pb::AWARD_COLLECTED};
    today->set_state(pb::SIGNED);
    game.Did(Deed::SignIn);
    for (const auto& item : today->items()) game.Give(item);
    *reply.mutable_dayreward() = *today;

    auto& round = *sign.mutable_signroundprogress();
    round.set_value(round.value() + 1);
    reply.set_progressvalue(round.value());
    for (auto& node : *round.mutable_nodes()) {
        // Going from 6 to 7 gives the node with maxvalue 7 at once; a node for 14 stays
        // incomplete, and one already collected is passed over.
        if (node.state() != pb::AWARD_INCOMPLETE || node.maxvalue() > round.value()) continue;
        node.set_state(pb::AWARD_COLLECT);
        // These go into the reply's copy of the day. The stored day keeps its own items, or they
        // would come again with the next week.
        for (const auto& item : node.items()) {
            game.Give(item);
            *reply.mutable_dayreward()->add_items() = item;  // clients show only these
        }
        *reply.mutable_roundnode() = node;
    }
}

void AddRewards(Game& game) {
    auto& sign = *game.Values().mutable_playersign();
    for (const auto& row : game.tables.CfgSignWeek.items()) {
        auto& reward = FindOrAdd(*sign.mutable_signweek()->mutable_dayrewards(), row.days());
        // Prizes are chosen only where there are none, so a reward that the player has seen stays
        // the same.
        if (reward.items().empty()) *reward.add_items() = game.Prize(row.days());
    }
    for (const auto& row : game.tables.CfgSignRound.items()) {
        auto& node = FindOrAdd(*sign.mutable_signroundprogress()->mutable_nodes(), row.id());
        node.set_maxvalue(row.days());
        if (node.items().empty()) *node.add_items() = game.Prize(row.days() + 1);
        // Overwritten by each row: the one handled last sets how long the round is.
        sign.mutable_signroundprogress()->set_maxvalue(row.days());
    }
}

// The next day of the week, or a new week.
void BeginDay(Game& game) {
    auto& sign = *game.Values().mutable_playersign();
    auto& days = *sign.mutable_signweek()->mutable_dayrewards();
    if (std::ranges::all_of(days, [](auto& day) { return day.state() == pb::SIGNED; }))
        for (auto& day : days) day.set_state(pb::SIGN_CANNOT);
    // A missed day is still unsigned and is found again: with three days signed and the fourth
    // missed, the fourth stays open. The week moves on with sign-ins, not with the calendar.
    const auto next = std::ranges::find_if(days, [](auto& day) { return day.state() != pb::SIGNED; });
    if (next != days.end()) next->set_state(pb::SIGN_CAN);
    auto& round = *sign.mutable_signroundprogress();
    // A full round stands until the next day begins, so the player can still see it complete.
    if (round.value() < round.maxvalue()) return;
    round.set_value(0);
    for (auto& node : *round.mutable_nodes()) {
        if (node.state() == pb::AWARD_INCOMPLETE) game.MailLeft(node.items());  // the table has moved its day
        node.set_state(pb::AWARD_INCOMPLETE);
    }
}

const Topic signIn([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Sign);
    rules.Provide(AddRewards);
    rules.NewDay(BeginDay);
});

}  // namespace

}  // namespace VX::sandbox
