// Timed events, in which attacks, raids and jackpots count.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kAccumulation = 1;  // type of the event in which everybody collects alone

// Whoever is new has enough to look at.
int FirstLevel(int type) { return type == kAccumulation ? 3 : 6; }

// One of each of these kinds runs at a time. When it ends the next one of its kind begins.
void Begin(Game& game, int type) {
    auto& running = *game.activities.mutable_activities();
    const auto typeOf = [&](int id) {
        const auto* row = game.tables.CfgActivity.Get(id);
        return row ? row->type() : 0;
    };
    int last = 0;
    for (int i = running.size() - 1; i >= 0; --i) {
        if (typeOf(running[i].id()) != type) continue;
        if (running[i].leftsecond() > 0) return;
        if (type == Game::kScoreRank) game.EndLeague(running[i]);
        last = running[i].id();
        running.erase(running.begin() + i);
    }
    if (!last && game.Village().level() < FirstLevel(type)) return;
    int next = 0;
    for (const auto& row : game.tables.CfgActivity.items())
        if (row.type() == type && (!next || (next <= last && row.id() > last))) next = row.id();
    if (!next) return;
    auto& activity = *running.Add();
    activity.set_id(next);
    activity.set_leftsecond(Game::kEventMs);
    for (const auto& row : game.tables.CfgActivityAward.items()) {
        if (row.mainActId() != next) continue;
        auto& stage = *activity.add_items();
        stage.set_id(row.id());
        stage.set_maxvalue(row.integral());
        stage.set_sectionindex(row.sectionIndex());
        *stage.add_awards() = game.Prize(activity.items_size());
    }
}

void Query(Game& game, const pb::CTS_QUERY_PLAYER_ACTIVITY_MSG&, pb::STC_QUERY_PLAYER_ACTIVITY_MSG& reply) {
    Begin(game, kAccumulation);
    Begin(game, Game::kScoreRank);
    *reply.mutable_playeractivity() = game.activities;
}

void Claim(Game& game, const pb::CTS_ACTIVITY_DRAW_AWARD_MSG& request, pb::STC_ACTIVITY_DRAW_AWARD_MSG& reply) {
    for (auto& activity : *game.activities.mutable_activities()) {
        for (auto& stage : *activity.mutable_items()) {
            if (stage.id() != request.activityitemid()) continue;
            if (stage.state() == pb::AWARD_COLLECT) throw Refusal{pb::AWARD_COLLECTED};
            if (stage.state() != pb::AWARD_COMPLETE) break;
            stage.set_state(pb::AWARD_COLLECT);
            for (const auto& award : stage.awards()) game.Give(award);
            *reply.mutable_awards() = stage.awards();
            *reply.mutable_activityitem() = stage;
            return reply.set_activityid(activity.id());
        }
    }
    throw Refusal{pb::PARAMETER_ERROR};
}

// Points fill one stage after the other.
void AddPoints(pb::Activity& activity, int points) {
    activity.set_changescore(points);
    activity.set_score(activity.score() + points);
    for (auto& stage : *activity.mutable_items()) {
        const int taken = std::min(points, stage.maxvalue() - stage.value());
        stage.set_value(stage.value() + taken);
        points -= taken;
        if (stage.value() == stage.maxvalue() && stage.state() == pb::AWARD_INCOMPLETE)
            stage.set_state(pb::AWARD_COMPLETE);
    }
}

// Which points in CfgActivityIntegral, none for most.
int PointsFor(Deed deed) {
    if (deed == Deed::Attack) return 1;
    if (deed == Deed::Jackpot) return 2;
    return deed == Deed::Raid ? 3 : 0;
}

const Topic activities([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Claim);
});

}  // namespace

google::protobuf::RepeatedPtrField<pb::Activity> Game::Score(Deed deed, int bet) {
    for (const int type : {kAccumulation, kScoreRank})  // the first ones begin with what counts in them
        if (std::ranges::none_of(activities.activities(), [&](const auto& activity) {
                return tables.CfgActivity.Get(activity.id())->type() == type;
            }))
            Begin(*this, type);
    google::protobuf::RepeatedPtrField<pb::Activity> changed;
    for (auto& activity : *activities.mutable_activities()) {
        for (const auto& row : tables.CfgActivityIntegral.items()) {
            if (row.mainActId() != activity.id() || row.type() != PointsFor(deed) || activity.leftsecond() <= 0)
                continue;
            AddPoints(activity, row.integral() * bet);
            *changed.Add() = activity;
            activity.set_changescore(0);
        }
    }
    return changed;
}

}  // namespace VX::sandbox
