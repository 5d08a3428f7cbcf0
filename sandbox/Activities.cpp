// Timed events, in which attacks, raids and jackpots count.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kAccumulation = 1;  // type of the event in which everybody collects alone

constexpr int kGrandPrize = 25;  // its size: the last stage takes most people three days

// Levels: whoever is new has enough to look at.
constexpr int kFirstEvent = 3, kFirstLeague = 6;

constexpr int64_t kMoment = 1000;  // ms: clients count down frame by frame, and may be that much ahead

// Its stages by today's tables. What was claimed stays so.
void SetStages(const Game& game, pb::Activity& activity) {
    for (const auto& row : game.tables.CfgActivityAward.items()) {
        if (row.mainActId() != activity.id()) continue;
        auto& stage = FindOrAdd(*activity.mutable_items(), row.id());
        stage.set_maxvalue(row.integral());
        if (stage.state() == pb::AWARD_COLLECT) stage.set_value(row.integral());
        stage.set_sectionindex(row.sectionIndex());
        if (stage.awards().empty()) *stage.add_awards() = game.Prize(activity.items_size());
    }
}

// Points fill one stage after the other. One that asks for less than before passes on what it has too much.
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

// One event runs at a time. After one in which everybody collects alone comes one in which groups compete.
void BeginNext(Game& game) {
    auto& running = *game.activities.mutable_activities();
    int ended = 0;  // type of the last one
    for (int i = running.size() - 1; i >= 0; --i) {
        if (running[i].leftsecond() > kMoment) continue;
        const auto* row = game.tables.CfgActivity.Get(running[i].id());
        ended = row ? row->type() : 0;
        if (ended == Game::kScoreRank) game.EndLeague(running[i]);
        for (const auto& stage : running[i].items())
            if (stage.state() == pb::AWARD_COMPLETE) game.MailLeft(stage.awards());
        running.erase(running.begin() + i);
    }
    const int level = game.Village().level();
    if (!running.empty() || level < kFirstEvent) return;
    const int type = ended == kAccumulation && level >= kFirstLeague ? Game::kScoreRank : kAccumulation;
    const auto& stages = game.tables.CfgActivityAward.items();
    std::vector<int> choice;
    for (const auto& row : game.tables.CfgActivity.items())
        if (row.type() == type && std::ranges::count(stages, row.id(), &CfgActivityAwardItem::mainActId))
            choice.push_back(row.id());
    if (choice.empty()) return;
    const int next = choice[ended ? size_t(game.Between(1, int(choice.size()))) - 1 : 0];
    auto& activity = *running.Add();
    activity.set_id(next);
    activity.set_leftsecond(Game::kEventMs);
    SetStages(game, activity);
    if (type == kAccumulation) *activity.mutable_items()->rbegin()->mutable_awards(0) = game.Prize(kGrandPrize);
}

void Query(Game& game, const pb::CTS_QUERY_PLAYER_ACTIVITY_MSG&, pb::STC_QUERY_PLAYER_ACTIVITY_MSG& reply) {
    BeginNext(game);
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
    throw Refusal{pb::AWARD_COLLECTED};
}

// Which points in CfgActivityIntegral, none for most.
int PointsFor(Deed deed) {
    if (deed == Deed::Attack) return 1;
    if (deed == Deed::Jackpot) return 2;
    return deed == Deed::Raid ? 3 : 0;
}

void Tell(Game& game) {
    if (game.activities.activities().empty()) return;
    pb::STC_QUERY_PLAYER_ACTIVITY_MSG push;
    push.set_sceneid(1);  // all of them, as at the login
    *push.mutable_playeractivity() = game.activities;
    game.Push(push);
}

const Topic activities([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(Claim);
    rules.Provide([](Game& game) {
        for (auto& activity : *game.activities.mutable_activities()) {
            SetStages(game, activity);
            AddPoints(activity, 0);  // it may have enough by now
        }
    });
    rules.Tell(Tell);
});

}  // namespace

google::protobuf::RepeatedPtrField<pb::Activity> Game::Score(Deed deed, int bet) {
    BeginNext(*this);  // with what counts in it
    google::protobuf::RepeatedPtrField<pb::Activity> changed;
    for (auto& activity : *activities.mutable_activities()) {
        for (const auto& row : tables.CfgActivityIntegral.items()) {
            if (row.mainActId() != activity.id() || row.type() != PointsFor(deed)) continue;
            AddPoints(activity, row.integral() * bet);
            *changed.Add() = activity;
            activity.set_changescore(0);
        }
    }
    return changed;
}

}  // namespace VX::sandbox
