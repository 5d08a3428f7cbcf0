// Rewards along a road with a free and a paid lane: the growth plans by the village's level, the carnival by
// points.
#include <cmath>

#include "data/SplitInts.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kFree = 0;  // awardType
constexpr int64_t kCarnival = 7 * 24 * 3'600'000LL;
constexpr int kStepsAtOnce = 9;  // of a growth plan: the next ones follow when no more can be claimed

using Steps = google::protobuf::RepeatedPtrField<pb::PlanItem>;

// The further along the road, the more it gives.
void AddStep(const Game& game, Steps& steps, int id, int place) {
    // Only the free lane is filled here. FillPaidLane adds the other once all the steps are there,
    // as it needs their number.
    auto& step = *steps.Add();
    step.set_id(id);
    *step.add_freeitems() = game.Prize(place);
}

// As many times worth its price as the offer promises, at what the shop takes for spins, coins and diamonds: more with
// each step.
void FillPaidLane(const Game& game, Steps& steps, int shopId) {
    // By shop id, how many times its price an offer gives back. Ids that aren't listed get
    // kWorthOfOthers.
    static const std::map<int, int> kWorth = {{801, 5}, {802, 10}, {803, 8}, {1101, 5}, {1102, 6}, {1103, 8}};
    constexpr int kWorthOfOthers = 5;
    // What the lane is made of, taking turns from step to step. A pack that the shop lacks is left
    // out.
    std::vector<const CfgShopItem*> packs;
    for (const int id : {101, 201, 401})
        if (const auto* pack = game.tables.CfgShop.Get(id)) packs.push_back(pack);
    const auto* offer = game.tables.CfgShop.Get(shopId);
    // Without the offer, or a pack to measure by, the paid lane stays empty.
    if (!offer || packs.empty()) return;
    const auto worth = kWorth.find(shopId);
    const double cents = offer->price() * (worth == kWorth.end() ? kWorthOfOthers : worth->second);
    // Step 1 gets one share, step 2 two and so on, so nine steps make 45 shares.
    const int shares = steps.size() * (steps.size() + 1) / 2;
    for (int i = 0; i < steps.size(); ++i) {
        const auto& pack = *packs[size_t(i) % packs.size()];
        // The step's part of the worth, turned into items at the pack's price and rounded up. An
        // offer at 499 worth 5 times its price makes 2495. The third of nine steps gets 3/45 of
        // that, about 166.3, which at 100 items for 199 is 83.6, so 84.
        const auto count = int64_t(std::ceil(pack.itemCount() * cents * (i + 1) / shares / pack.price()));
        auto& item = *steps[i].add_extraitems();
        item.set_id(pack.itemId());
        // Coins go up to a full thousand first, 12345 to 13000, and are then converted by CoinsOf.
        item.set_count(item.id() == pb::BELONG_GOLD_COIN ? game.CoinsOf((count + 999) / 1000 * 1000) : count);
    }
}

// The paid rewards of the steps already reached can be claimed at once.
template <class Plan>
void OpenPaidLane(Plan& plan) {
    // Steps that aren't reached yet stay closed. With ispay set, Reach opens both of their lanes
    // later.
    plan.set_ispay(true);
    for (auto& step : *plan.mutable_planitems())
        if (step.freeplan() != pb::AWARD_INCOMPLETE) step.set_extraplan(pb::AWARD_COMPLETE);
}

void SendPaidLane(Game& game, const Steps& steps) {
    // The paid reward of every step goes out, whatever its state.
    for (const auto& step : steps) game.MailLeft(step.extraitems());
}

// Moves a lane on only from AWARD_INCOMPLETE, so calling it again for the same step doesn't make a
// collected reward claimable once more.
void Reach(pb::PlanItem& step, bool paid) {
    if (step.freeplan() == pb::AWARD_INCOMPLETE) step.set_freeplan(pb::AWARD_COMPLETE);
    if (paid && step.extraplan() == pb::AWARD_INCOMPLETE) step.set_extraplan(pb::AWARD_COMPLETE);
}

// Claims one lane of the step when it is among these.
template <class Reply>
bool Claim(Game& game, google::protobuf::RepeatedPtrField<pb::PlanItem>& steps, int id, int lane, Reply& reply) {
    const auto step = std::ranges::find(steps, id, &pb::PlanItem::id);
    // Not an error yet: ClaimGrowth goes on to its next plan, while ClaimCarnival turns this into
    // a refusal.
    if (step == steps.end()) return false;
    // Refuses a lane that isn't reached as well as one that was collected.
    if ((lane == kFree ? step->freeplan() : step->extraplan()) != pb::AWARD_COMPLETE)
        throw Refusal{pb::AWARD_COLLECTED};
    // The state changes before the step is copied into the reply, so the client sees the lane as
    // collected.
    lane == kFree ? step->set_freeplan(pb::AWARD_COLLECT) : step->set_extraplan(pb::AWARD_COLLECT);
    *reply.mutable_items() = lane == kFree ? step->freeitems() : step->extraitems();
    for (const auto& item : reply.items()) game.Give(item);
    *reply.mutable_planitem() = *step;
    return true;
}

template <class Plan>
bool IsDone(const Plan& plan) {
    // A plan without steps is done too, which is how AddSteps gets new plans and the first
    // carnival going. The paid lane counts only when it was bought.
    return std::ranges::all_of(plan.planitems(), [&](const pb::PlanItem& step) {
        return step.freeplan() == pb::AWARD_COLLECT && (!plan.ispay() || step.extraplan() == pb::AWARD_COLLECT);
    });
}

// To the steps after these, if there are any. Those whose paid lane can still be bought stay.
void GoOn(Game& game, pb::GrowthPlan& plan) {
    // Ids are taken to rise along the road, so the last one held marks where to go on. A new plan
    // starts from 0.
    const int lastStep = plan.planitems().empty() ? 0 : plan.planitems().rbegin()->id();
    Steps next;
    int place = 0;
    for (const auto& step : game.tables.CfgGrowthPlanAward.items()) {
        if (step.packId() != plan.id()) continue;
        // Counts the earlier steps too, so that the prizes keep growing: after nine steps the next
        // one is at place 10.
        ++place;
        if (step.id() > lastStep && next.size() < kStepsAtOnce) AddStep(game, next, step.id(), place);
    }
    // At the end of the road the old steps stay, and the plan remains done.
    if (next.empty()) return;
    FillPaidLane(game, next, game.tables.CfgGrowthPlan.Get(plan.id())->shopId());
    // Callers come here only with a plan that is done, so a paid one has nothing more to give. An
    // unpaid one keeps its steps, and a later purchase still opens their paid lane.
    if (plan.ispay()) plan.clear_planitems();
    plan.mutable_planitems()->MergeFrom(next);
}

void ClaimGrowth(Game& game, const pb::CTS_GROWTH_PLAN_AWARD_MSG& request, pb::STC_GROWTH_PLAN_AWARD_MSG& reply) {
    for (auto& plan : *game.Values().mutable_playergift()->mutable_plans())
        if (Claim(game, *plan.mutable_planitems(), request.planitemid(), request.awardtype(), reply)) {
            if (!IsDone(plan)) return;
            // The reply has its own copy of the step by now, so the steps may be replaced.
            GoOn(game, plan);
            // Opens those new steps that the village's level has already reached. It also sorts
            // the plans being looped over, so the loop has to end here.
            return game.Grow();
        }
    throw Refusal{pb::PARAMETER_ERROR};
}

std::vector<int> CarnivalPasses(const Game& game) {  // one a stage; none when there is no carnival
    const auto carnivals = game.tables.CfgCarnival.items();
    return carnivals.empty() ? std::vector<int>() : SplitInts(carnivals[0].shopId(), '|');
}

// Builds a stage from nothing: unpaid, without points and with the whole time left. Stages count
// from 1, and there must be a carnival with a pass for this one.
pb::CarnivalPlan MakeCarnival(const Game& game, int stage) {
    pb::CarnivalPlan plan;
    const auto& carnival = game.tables.CfgCarnival.items()[0];
    for (const auto& row : game.tables.CfgCarnivalAward.items())
        if (row.carnivalId() == carnival.id() && row.step() == stage)
            AddStep(game, *plan.mutable_planitems(), row.id(), plan.planitems_size() + 1);
    plan.set_id(stage);
    plan.set_carnivalid(carnival.id());
    plan.set_step(stage);
    plan.set_shopid(CarnivalPasses(game)[size_t(stage - 1)]);
    FillPaidLane(game, *plan.mutable_planitems(), plan.shopid());
    plan.set_leftms(kCarnival);
    return plan;
}

void Reach(const Game& game, pb::CarnivalPlan& plan) {
    for (auto& step : *plan.mutable_planitems())
        if (plan.score() >= game.tables.CfgCarnivalAward.Get(step.id())->score()) Reach(step, plan.ispay());
}

pb::CarnivalPlan NextStage(const Game& game, const pb::CarnivalPlan& plan) {
    // After the last stage the first one follows: with three passes, 1 goes to 2 and 3 goes back
    // to 1. A plan that was never filled has step 0 and so gets stage 1.
    return MakeCarnival(game, plan.step() % int(CarnivalPasses(game).size()) + 1);
}

void ClaimCarnival(Game& game, const pb::CTS_CARNIVAL_PLAN_AWARD_MSG& request, pb::STC_CARNIVAL_PLAN_AWARD_MSG& reply) {
    if (!game.Values().playergift().has_carnivalplan()) throw Refusal{pb::PARAMETER_ERROR};
    auto& plan = *game.Values().mutable_playergift()->mutable_carnivalplan();
    if (!Claim(game, *plan.mutable_planitems(), request.planitemid(), request.awardtype(), reply))
        throw Refusal{pb::PARAMETER_ERROR};
    // The reply carries the whole plan only when a new stage begins, otherwise just the changed
    // step and its items.
    if (!IsDone(plan)) return;
    plan = NextStage(game, plan);
    *reply.mutable_carnivalplan() = plan;
}

void QueryCarnival(Game& game, const pb::CTS_CARNIVAL_QUERY_MSG&, pb::STC_CARNIVAL_QUERY_MSG& reply) {
    if (game.Values().playergift().has_carnivalplan())
        *reply.mutable_carnivalplan() = game.Values().playergift().carnivalplan();
}

void TellCarnival(Game& game) {
    pb::STC_CARNIVAL_PLAN_NOTIFY_MSG push;
    *push.mutable_carnivalplan() = game.Values().playergift().carnivalplan();
    game.Push(push);
}

// When its time is over.
void ChangeCarnival(Game& game, int64_t) {
    if (!game.Values().playergift().has_carnivalplan()) return;
    auto& plan = *game.Values().mutable_playergift()->mutable_carnivalplan();
    if (plan.leftms() > 0) return;
    // What was reached but not collected is mailed before the stage is overwritten.
    for (const auto& step : plan.planitems()) {
        if (step.freeplan() == pb::AWARD_COMPLETE) game.MailLeft(step.freeitems());
        if (step.extraplan() == pb::AWARD_COMPLETE) game.MailLeft(step.extraitems());
    }
    // When time runs out the first stage comes again, unlike in NextStage, which moves on when all
    // is collected.
    plan = MakeCarnival(game, 1);
    TellCarnival(game);
}

void QueryGifts(Game& game, const pb::CTS_GIFT_QUERY_MSG&, pb::STC_GIFT_QUERY_MSG& reply) {
    *reply.mutable_playergift() = game.Values().playergift();
}

// Where nothing is left to claim, the next steps follow.
void AddSteps(Game& game) {
    auto& gifts = *game.Values().mutable_playergift();
    for (const auto& row : game.tables.CfgGrowthPlan.items()) {
        auto& plan = FindOrAdd(*gifts.mutable_plans(), row.id());
        if (IsDone(plan)) GoOn(game, plan);
    }
    game.Grow();
    if (CarnivalPasses(game).empty()) return;
    // Also creates the carnival where the player has none. Empty as it is, it counts as done, and
    // NextStage fills it.
    auto& carnival = *gifts.mutable_carnivalplan();
    if (IsDone(carnival)) carnival = NextStage(game, carnival);
    // Measures the score against the table once more, for steps whose threshold it meets by now.
    Reach(game, carnival);
}

const Topic plans([](Rules& rules) {
    rules.Answer(ClaimGrowth);
    rules.Answer(ClaimCarnival);
    rules.Answer(QueryCarnival);
    rules.Answer(QueryGifts);
    rules.Provide(AddSteps);
    rules.Meanwhile(ChangeCarnival);
    rules.Tell([](Game& game) { game.TellGifts(); });
});

}  // namespace

// Clients show the first plan: one that has no more to give makes way for the others.
void Game::Grow() {
    auto& plans = *Values().mutable_playergift()->mutable_plans();
    for (auto& plan : plans)
        for (auto& step : *plan.mutable_planitems())
            if (Village().level() >= tables.CfgGrowthPlanAward.Get(step.id())->value()) Reach(step, plan.ispay());
    // False sorts before true, so unfinished plans come first, and the id settles the order among
    // the rest.
    std::ranges::sort(plans, {}, [](const pb::GrowthPlan& plan) { return std::pair(IsDone(plan), plan.id()); });
    TellGifts();
}

// Clients don't ask for them.
void Game::TellGifts() {
    pb::STC_GIFT_QUERY_MSG push;
    *push.mutable_playergift() = Values().playergift();
    Push(push);
}

// What was paid for twice, or for a stage of the carnival that is over, comes by mail.
void Game::PaidPlan(int shopId, pb::STC_SHOP_PAY_NOTIFY_MSG& push) {
    for (auto& plan : *Values().mutable_playergift()->mutable_plans()) {
        if (tables.CfgGrowthPlan.Get(plan.id())->shopId() != shopId) continue;
        // The lane is open already, so the paid rewards of all the steps now held are mailed once
        // more.
        if (plan.ispay()) return SendPaidLane(*this, plan.planitems());
        OpenPaidLane(plan);
        *push.mutable_growthplan() = plan;
        // The push has its copy by now, which matters because the sorting in Grow can put another
        // plan where this reference points.
        return Grow();
    }
    const auto passes = CarnivalPasses(*this);
    const auto pass = std::ranges::find(passes, shopId);
    if (pass == passes.end()) return;
    auto& carnival = *Values().mutable_playergift()->mutable_carnivalplan();
    // The stage is built anew just to learn its paid rewards. The player's own carnival stays as
    // it is.
    if (carnival.shopid() != shopId || carnival.ispay())
        return SendPaidLane(*this, MakeCarnival(*this, int(pass - passes.begin()) + 1).planitems());
    OpenPaidLane(carnival);
    *push.mutable_carnivalplan() = carnival;
}

void Game::ScoreCarnival(int points) {
    if (!Values().playergift().has_carnivalplan() || points == 0) return;
    auto& plan = *Values().mutable_playergift()->mutable_carnivalplan();
    plan.set_score(plan.score() + points);
    Reach(*this, plan);
    // Told even when the points open no step, since the score itself has changed.
    TellCarnival(*this);
}

}  // namespace VX::sandbox
