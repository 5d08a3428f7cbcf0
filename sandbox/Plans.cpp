// Rewards along a road with a free and a paid lane: the growth plans by the village's level, the carnival by
// points.
#include <cmath>

#include "data/SplitInts.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kFree = 0;  // awardType
constexpr int64_t kCarnival = 7 * 24 * 3'600'000LL;
constexpr int kStepsAtOnce = 9;  // of a growth plan: the next ones follow when these are claimed

using Steps = google::protobuf::RepeatedPtrField<pb::PlanItem>;

void AddStep(const Game& game, Steps& steps, int id) {
    auto& step = *steps.Add();
    step.set_id(id);
    *step.add_freeitems() = game.Prize(steps.size());
}

// As many times worth its price as the offer promises, at what the shop takes for spins, coins and diamonds: more with
// each step.
void FillPaidLane(const Game& game, Steps& steps, int shopId) {
    static const std::map<int, int> kWorth = {{801, 5}, {802, 10}, {803, 8}, {1101, 5}, {1102, 6}, {1103, 8}};
    constexpr int kPacks[] = {101, 201, 401};
    const double cents = game.tables.CfgShop.Get(shopId)->price() * kWorth.at(shopId);
    const int shares = steps.size() * (steps.size() + 1) / 2;
    for (int i = 0; i < steps.size(); ++i) {
        const auto& pack = *game.tables.CfgShop.Get(kPacks[i % 3]);
        const auto count = int64_t(std::ceil(pack.itemCount() * cents * (i + 1) / shares / pack.price()));
        auto& item = *steps[i].add_extraitems();
        item.set_id(pack.itemId());
        item.set_count(item.id() == pb::BELONG_GOLD_COIN ? game.CoinsOf((count + 999) / 1000 * 1000) : count);
    }
}

void Reach(pb::PlanItem& step, bool paid) {
    if (step.freeplan() == pb::AWARD_INCOMPLETE) step.set_freeplan(pb::AWARD_COMPLETE);
    if (paid && step.extraplan() == pb::AWARD_INCOMPLETE) step.set_extraplan(pb::AWARD_COMPLETE);
}

// Claims one lane of the step when it is among these.
template <class Reply>
bool Claim(Game& game, google::protobuf::RepeatedPtrField<pb::PlanItem>& steps, int id, int lane, Reply& reply) {
    const auto step = std::ranges::find(steps, id, &pb::PlanItem::id);
    if (step == steps.end()) return false;
    if ((lane == kFree ? step->freeplan() : step->extraplan()) != pb::AWARD_COMPLETE)
        throw Refusal{pb::AWARD_COLLECTED};
    lane == kFree ? step->set_freeplan(pb::AWARD_COLLECT) : step->set_extraplan(pb::AWARD_COLLECT);
    *reply.mutable_items() = lane == kFree ? step->freeitems() : step->extraitems();
    for (const auto& item : reply.items()) game.Give(item);
    *reply.mutable_planitem() = *step;
    return true;
}

template <class Plan>
bool IsDone(const Plan& plan) {
    return std::ranges::all_of(plan.planitems(), [&](const pb::PlanItem& step) {
        return step.freeplan() == pb::AWARD_COLLECT && (!plan.ispay() || step.extraplan() == pb::AWARD_COLLECT);
    });
}

// The steps after this one, if there are any; whoever wants their paid lane buys it again.
bool GoOn(Game& game, pb::GrowthPlan& plan, int lastStep) {
    pb::GrowthPlan next;
    next.set_id(plan.id());
    for (const auto& step : game.tables.CfgGrowthPlanAward.items())
        if (step.packId() == plan.id() && step.id() > lastStep && next.planitems_size() < kStepsAtOnce)
            AddStep(game, *next.mutable_planitems(), step.id());
    if (next.planitems().empty()) return false;
    FillPaidLane(game, *next.mutable_planitems(), game.tables.CfgGrowthPlan.Get(plan.id())->shopId());
    plan = next;
    return true;
}

void ClaimGrowth(Game& game, const pb::CTS_GROWTH_PLAN_AWARD_MSG& request, pb::STC_GROWTH_PLAN_AWARD_MSG& reply) {
    for (auto& plan : *game.Values().mutable_playergift()->mutable_plans())
        if (Claim(game, *plan.mutable_planitems(), request.planitemid(), request.awardtype(), reply)) {
            if (IsDone(plan) && GoOn(game, plan, plan.planitems().rbegin()->id())) game.Grow();
            return;
        }
    throw Refusal{pb::PARAMETER_ERROR};
}

// Whether there is such a stage.
bool BeginCarnival(Game& game, int stage) {
    pb::CarnivalPlan next;
    const auto& carnival = game.tables.CfgCarnival.items()[0];
    const auto offers = SplitInts(carnival.shopId(), '|');
    for (const auto& row : game.tables.CfgCarnivalAward.items())
        if (row.carnivalId() == carnival.id() && row.step() == stage)
            AddStep(game, *next.mutable_planitems(), row.id());
    if (next.planitems().empty() || stage > std::ssize(offers)) return false;
    next.set_id(stage);
    next.set_carnivalid(carnival.id());
    next.set_step(stage);
    next.set_shopid(offers[size_t(stage - 1)]);
    FillPaidLane(game, *next.mutable_planitems(), next.shopid());
    next.set_leftms(kCarnival);
    *game.Values().mutable_playergift()->mutable_carnivalplan() = next;
    return true;
}

void ClaimCarnival(Game& game, const pb::CTS_CARNIVAL_PLAN_AWARD_MSG& request, pb::STC_CARNIVAL_PLAN_AWARD_MSG& reply) {
    auto& plan = *game.Values().mutable_playergift()->mutable_carnivalplan();
    if (!Claim(game, *plan.mutable_planitems(), request.planitemid(), request.awardtype(), reply))
        throw Refusal{pb::PARAMETER_ERROR};
    if (!IsDone(plan)) return;
    if (!BeginCarnival(game, plan.step() + 1)) BeginCarnival(game, 1);
    *reply.mutable_carnivalplan() = plan;
}

void QueryCarnival(Game& game, const pb::CTS_CARNIVAL_QUERY_MSG&, pb::STC_CARNIVAL_QUERY_MSG& reply) {
    if (game.Values().playergift().has_carnivalplan())
        *reply.mutable_carnivalplan() = game.Values().playergift().carnivalplan();
}

void QueryGifts(Game& game, const pb::CTS_GIFT_QUERY_MSG&, pb::STC_GIFT_QUERY_MSG& reply) {
    *reply.mutable_playergift() = game.Values().playergift();
}

void MakePlans(Game& game) {
    for (const auto& row : game.tables.CfgGrowthPlan.items()) {
        auto& plan = *game.Values().mutable_playergift()->add_plans();
        plan.set_id(row.id());
        GoOn(game, plan, 0);
    }
    BeginCarnival(game, 1);
}

const Topic plans([](Rules& rules) {
    rules.Answer(ClaimGrowth);
    rules.Answer(ClaimCarnival);
    rules.Answer(QueryCarnival);
    rules.Answer(QueryGifts);
    rules.NewPlayer(MakePlans);
});

}  // namespace

void Game::Grow() {
    for (auto& plan : *Values().mutable_playergift()->mutable_plans())
        for (auto& step : *plan.mutable_planitems())
            if (Village().level() >= tables.CfgGrowthPlanAward.Get(step.id())->value()) Reach(step, plan.ispay());
    pb::STC_GIFT_QUERY_MSG push;  // clients don't ask for it
    *push.mutable_playergift() = Values().playergift();
    Push(push);
}

void Game::ChangeCarnival() {
    const auto& plan = Values().playergift().carnivalplan();
    if (plan.leftms() > 0) return;
    std::vector<pb::Item> left;
    const auto add = [&left](auto& items) { left.insert(left.end(), items.begin(), items.end()); };
    for (const auto& step : plan.planitems()) {
        if (step.freeplan() == pb::AWARD_COMPLETE) add(step.freeitems());
        if (step.extraplan() == pb::AWARD_COMPLETE) add(step.extraitems());
    }
    SendLeft(left);
    BeginCarnival(*this, 1);
}

void Game::ScoreCarnival(int points) {
    if (!Values().playergift().has_carnivalplan() || points == 0) return;
    auto& plan = *Values().mutable_playergift()->mutable_carnivalplan();
    plan.set_score(plan.score() + points);
    for (auto& step : *plan.mutable_planitems())
        if (plan.score() >= tables.CfgCarnivalAward.Get(step.id())->score()) Reach(step, plan.ispay());
    pb::STC_CARNIVAL_PLAN_NOTIFY_MSG push;
    *push.mutable_carnivalplan() = plan;
    Push(push);
}

}  // namespace VX::sandbox
