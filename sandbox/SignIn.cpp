// The daily sign-in, and what else begins anew each day.
#include "sandbox/Answers.h"

namespace VX::sandbox {
namespace {

constexpr int kDailyQuests = 1, kWeeklyQuests = 2;  // packs
constexpr int kLottoDraws = 10;

void Query(Game& game, const pb::CTS_SIGN_QUERY_MSG&, pb::STC_SIGN_QUERY_MSG& reply) {
    *reply.mutable_playersign() = game.Values().playersign();
}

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
        if (node.maxvalue() != round.value()) continue;
        node.set_state(pb::AWARD_COLLECT);
        for (const auto& item : node.items()) game.Give(item);
        *reply.mutable_roundnode() = node;
    }
}

}  // namespace

void AnswerSignIns(Answers& answers) {
    answers.Add(Query);
    answers.Add(Sign);
}

void Game::MakeSignIn() {
    auto& sign = *Values().mutable_playersign();
    for (const auto& row : tables.CfgSignWeek.items()) {
        auto& reward = *sign.mutable_signweek()->add_dayrewards();
        reward.set_id(row.days());
        *reward.add_items() = Prize(row.days());
    }
    for (const auto& row : tables.CfgSignRound.items()) {
        auto& node = *sign.mutable_signroundprogress()->add_nodes();
        node.set_id(row.id());
        node.set_maxvalue(row.days());
        *node.add_items() = Prize(row.days());
        sign.mutable_signroundprogress()->set_maxvalue(row.days());
    }
}

// Opens the next day of the week, or a new week, and all offers of the day.
void Game::BeginDay() {
    auto& sign = *Values().mutable_playersign();
    auto& days = *sign.mutable_signweek()->mutable_dayrewards();
    if (std::ranges::all_of(days, [](auto& day) { return day.state() == pb::SIGNED; }))
        for (auto& day : days) day.set_state(pb::SIGN_CANNOT);
    const auto next = std::ranges::find_if(days, [](auto& day) { return day.state() != pb::SIGNED; });
    if (next != days.end()) next->set_state(pb::SIGN_CAN);
    auto& round = *sign.mutable_signroundprogress();
    if (round.value() >= round.maxvalue()) {
        round.set_value(0);
        for (auto& node : *round.mutable_nodes()) node.set_state(pb::AWARD_INCOMPLETE);
    }
    for (auto& each : *information.mutable_playerfriend()->mutable_friends())
        each.mutable_giftsend()->set_state(pb::GIFT_CAN_SEND);
    information.mutable_playerfriend()->set_cardsendcount(0);
    Values().mutable_shoplotto()->set_cantickettimes(kLottoDraws);
    for (auto& ad : *ads.mutable_advertisements()) ad.set_value(0);
    MakeQuests(kDailyQuests);
    if (mDay % 7 == 0) MakeQuests(kWeeklyQuests);
    for (auto& offer : *information.mutable_shop()->mutable_items())
        if (offer.itemtype() == pb::SHOP_DAILY) offer.set_buycount(0);
    for (auto& item : *information.mutable_shop()->mutable_subscribes()) {
        if (!item.ispay()) continue;
        item.set_leftday(item.leftday() - 1);
        item.set_ispay(item.leftday() > 0);
        item.set_cancollect(item.ispay());
        Values().set_vip(item.ispay());
    }
}

}  // namespace VX::sandbox
