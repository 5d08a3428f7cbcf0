/*
 * Plays the game as a client would, by handing it requests within the same process and reading the
 * answers straight back. Enter comes first and makes the player; after that SpendDay runs the
 * visits of a day, and each Visit looks after what has gathered, then builds and spins until the
 * time or the spins run out. Ask carries a request to the game and its reply back through mFrame,
 * and Try tells whether it succeeded. Take charges an action both to mLeft and to the game's
 * clock, so that the two move together.
 */
#include "sandbox/year/Person.h"

#include "data/SplitInts.h"

namespace VX::sandbox {
namespace {

constexpr double kVisit = 600, kSpin = 4, kScreen = 12, kVideo = 30, kPress = 2;  // seconds
constexpr int64_t kHour = 3'600'000;

// Puts the highest byte first, so 258 becomes the bytes 0, 0, 1, 2. Two such numbers head a frame.
void Append(std::string& frame, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) frame += char(number >> shift);
}

}  // namespace

// Send fills mFrame while Receive runs, so the reply can be read as soon as that returns. The
// Person has to be held by a shared_ptr, or shared_from_this throws. An error code in the reply is
// left to the caller.
template <class Reply, class Request>
Reply Person::Ask(const Request& request) {
    // The command follows from the name of the type: CTS_LOGIN_MSG is cut to CTS_LOGIN and looked
    // up in COMMAND_ID.
    const std::string name = Request::descriptor()->name(), body = request.SerializeAsString();
    pb::COMMAND_ID id{};
    pb::COMMAND_ID_Parse(name.substr(0, name.rfind("_MSG")), &id);
    std::string frame;
    // The length counts the header's own 8 bytes, so a body of 10 bytes is announced as 18.
    Append(frame, uint32_t(body.size() + 8));
    Append(frame, uint32_t(id));
    game.Receive(shared_from_this(), frame + body);
    Reply reply;  // the last that came
    if (!reply.ParseFromString(mFrame.substr(8))) throw std::runtime_error("no reply to " + name);
    return reply;
}

// mLeft may fall below zero, as an action that has begun is finished; Visit looks at it between
// rounds.
void Person::Take(double seconds) {
    mLeft -= seconds;
    game.Pass(int64_t(seconds * 1000));
}

void Person::Enter() {
    Ask<pb::STC_LOGIN_MSG>(pb::CTS_LOGIN_MSG());
    pb::CTS_LOGIN_CREATE_PLAYER_MSG player;
    player.set_userid(1);
    player.set_playername(habits.name);
    Ask<pb::STC_LOGIN_CREATE_PLAYER_MSG>(player);
    pb::CTS_GATE_LOGIN_MSG gate;
    gate.set_sessionid(game.session);
    Ask<pb::STC_GATE_LOGIN_MSG>(gate);
    // The guide is marked as done directly in the game's values, with the ids 1 to 100, rather
    // than by requests.
    constexpr int kGuideSteps = 100;
    for (int step = 1; step <= kGuideSteps; ++step) game.Values().add_guidevalues()->set_id(step);
}

void Person::SpendDay() {
    // Four visits begin 4 hours apart and one has the 16 hours to itself. The pause after a visit
    // is shorter by the visit's 600 seconds. There must be at least one visit, or this divides by
    // zero.
    const int64_t between = 16 * kHour / habits.visits;  // the rest is the night
    for (int visit = 0; visit < habits.visits; ++visit) {
        // Paid before the visit begins, so that the purchase is there for it.
        if (visit == 0 && habits.spinsBought && game.Today() % 3 == 0) game.Paid(habits.spinsBought);
        Visit();
        game.Pass(between - int64_t(kVisit * 1000));
    }
    game.Pass(8 * kHour);
}

// A round builds first and then spins once. Without spins it tries one ad, then the open rewards,
// and reads the spins again after each, so that nothing is claimed when the ad was enough.
void Person::Visit() {
    mLeft = kVisit;
    LookAfterAll();
    while (mLeft > 0) {
        Build();
        if (game.Village().spin() < 1) WatchAds(pb::BELONG_SPINS);
        if (game.Village().spin() < 1) ClaimAll();
        if (game.Village().spin() < 1) {
            // In minutes: with 150 seconds left the visit took (600 - 150) / 60 = 7.5.
            shortestVisit = std::min(shortestVisit, (kVisit - mLeft) / 60);
            return;
        }
        Spin();
    }
    ClaimAll();
    Build();
}

// Runs to its end whatever time it takes. Where Ask is used the outcome doesn't matter, and the
// loops around Try go on until the game refuses.
void Person::LookAfterAll() {
    Ask<pb::STC_GET_BUILDING_COIN_MSG>(pb::CTS_GET_BUILDING_COIN_MSG());
    Try<pb::STC_SIGN_DAY_REWARD_MSG>(pb::CTS_SIGN_DAY_REWARD_MSG());
    pb::CTS_FRIEND_GIFT_SPIN_MSG gifts;
    gifts.set_playerid(-1);
    Ask<pb::STC_FRIEND_GIFT_SPIN_MSG>(gifts);
    pb::CTS_FRIEND_COLLECT_GIFT_MSG given;
    given.set_playerid(-1);
    Ask<pb::STC_FRIEND_COLLECT_GIFT_MSG>(given);
    Take(6 * kPress);
    LookAfterMines();
    LookAfterPets();
    ClaimAll();
    if (game.Village().level() >= 7)
        while (Try<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>(pb::CTS_SHOP_LOTTO_USE_TICKET_MSG())) Take(2 * kPress);
    pb::CTS_RAZUR_SPIN_MSG razur;
    razur.set_bet(1);
    if (game.Village().level() >= 9)
        while (Try<pb::STC_RAZUR_SPIN_MSG>(razur)) Take(2 * kPress);
    WatchAds(pb::BELONG_GOLD_COIN);
    CollectCards();
    ClimbTower();
}

void Person::LookAfterMines() {
    auto& mines = *game.Village().mutable_playermine();
    Ask<pb::STC_GOLD_HOLE_COLLECT_MSG>(pb::CTS_GOLD_HOLE_COLLECT_MSG());
    Ask<pb::STC_MINE_COLLECT_DIAMOND_MSG>(pb::CTS_MINE_COLLECT_DIAMOND_MSG());
    // These point into the game's own data, so cost, damage and id are read as the requests before
    // have left them.
    for (const auto* mine : {&mines.coinmine(), &mines.holywathermine(), &mines.crystalmine()}) {
        pb::CTS_GOLD_HOLE_UPGRADE_MSG upgrade;  // or repair
        upgrade.set_mineid(mine->id());
        // A damaged mine is tried at any cost, a sound one when it costs less than a fifth of the
        // gold: with 1000 gold, up to 199.
        if (mine->damagelevel() > 0 || mine->costcoin() < game.Values().gold() / 5)
            Try<pb::STC_GOLD_HOLE_UPGRADE_MSG>(upgrade);
        pb::CTS_GOLD_HOLE_COMBINE_MSG exchange;
        exchange.set_mineid(mine->id());
        exchange.set_count(1);
        while (mine->id() > 1 && Try<pb::STC_GOLD_HOLE_COMBINE_MSG>(exchange)) continue;
    }
    Take(4 * kPress);
}

void Person::LookAfterPets() {
    for (const auto& pet : game.Values().playerpet().pets()) {
        pb::CTS_PET_UNLOCK_MSG hatch;
        hatch.set_petid(pet.id());
        Try<pb::STC_PET_UNLOCK_MSG>(hatch);
        pb::CTS_PET_FEED_MSG meal;
        meal.set_petid(pet.id());
        // Read anew for each pet, as the meal before may have used up the free food.
        meal.set_foodtype(game.Values().playerpet().freefoodcount() ? 1 : 2);
        if (pet.hungercdtime() == 0) Try<pb::STC_PET_FEED_MSG>(meal);
    }
    pb::CTS_PET_SELECT_MSG choice;
    choice.set_petid(1);  // helps with raids; the last one that hatched would go along
    Try<pb::STC_PET_SELECT_MSG>(choice);
    Take(kPress);
}

// Called at the start of a visit, when spins run out and at the end, so finding nothing to claim
// is normal. Just the claimed tasks take time of their own; the rest together cost one press.
void Person::ClaimAll() {
    if (!game.mails.mails().empty()) {
        Ask<pb::STC_MAIL_AWARD_ALL_MSG>(pb::CTS_MAIL_AWARD_ALL_MSG());
        Ask<pb::STC_MAIL_DELETE_READ_MSG>(pb::CTS_MAIL_DELETE_READ_MSG());
    }
    // A copy, since claims can change the game's list while the loop runs. What a claim completes
    // waits for the next call.
    const auto quests = game.information.playertask();
    for (const auto* pack : {&quests.dailytask(), &quests.weektask(), &quests.maintask()}) {
        for (const auto& task : pack->tasks()) {
            if (task.state() != pb::TASK_COMPLETE) continue;
            pb::CTS_TASK_COLLECT_AWARD_MSG claim;
            claim.set_taskid(task.id());
            if (Try<pb::STC_TASK_COLLECT_AWARD_MSG>(claim)) Take(kPress);
        }
        // Boxes are tried without a look at their state; a refusal costs no time.
        for (const auto& box : pack->taskboxes()) {
            pb::CTS_TASK_BOX_COLLECT_AWARD_MSG claim;
            claim.set_boxid(box.id());
            Try<pb::STC_TASK_BOX_COLLECT_AWARD_MSG>(claim);
        }
    }
    const auto gifts = game.Values().playergift();
    for (const auto& plan : gifts.plans()) {
        constexpr int kAlone = 1;  // clients show this plan, or the others
        // Compares each plan with the first: if that has id 1, just plan 1 is claimed, otherwise
        // the ones other than 1. The order 1, 2, 3 gives 1, and 2, 3, 1 gives 2 and 3.
        if ((plan.id() == kAlone) != (gifts.plans(0).id() == kAlone)) continue;
        for (const auto& step : plan.planitems())
            for (const int lane : {0, 1}) {
                pb::CTS_GROWTH_PLAN_AWARD_MSG claim;
                claim.set_planitemid(step.id());
                claim.set_awardtype(lane);
                // Lane 0 goes by the state of freeplan and lane 1 by that of extraplan, so one
                // step can be claimed twice.
                if ((lane ? step.extraplan() : step.freeplan()) == pb::AWARD_COMPLETE)
                    Try<pb::STC_GROWTH_PLAN_AWARD_MSG>(claim);
            }
    }
    for (const auto& step : gifts.carnivalplan().planitems()) {
        pb::CTS_CARNIVAL_PLAN_AWARD_MSG claim;
        claim.set_planitemid(step.id());
        if (step.freeplan() == pb::AWARD_COMPLETE && game.Village().level() >= 14)
            Try<pb::STC_CARNIVAL_PLAN_AWARD_MSG>(claim);
    }
    // Has to be a copy: the reply is a temporary, and a reference into it would dangle after this
    // statement.
    const auto activities =
        Ask<pb::STC_QUERY_PLAYER_ACTIVITY_MSG>(pb::CTS_QUERY_PLAYER_ACTIVITY_MSG()).playeractivity();
    for (const auto& activity : activities.activities())
        for (const auto& stage : activity.items()) {
            pb::CTS_ACTIVITY_DRAW_AWARD_MSG claim;
            claim.set_activityitemid(stage.id());
            if (stage.state() == pb::AWARD_COMPLETE) Try<pb::STC_ACTIVITY_DRAW_AWARD_MSG>(claim);
        }
    pb::CTS_RANK_ACT_AWARD_MSG league;
    league.set_teamid(activities.lastteamid());
    // A team id of 0 means that there is no league to claim for.
    if (league.teamid()) Try<pb::STC_RANK_ACT_AWARD_MSG>(league);
    Take(kPress);
}

// Watches one ad at most: the first that gives this item and that the game grants. Refused ads
// take no time, and without a fitting one nothing happens.
void Person::WatchAds(int item) {
    const auto ads = game.ads;
    for (const auto& ad : ads.advertisements()) {
        pb::CTS_ADVERTISEMENT_AWARD_MSG watch;
        watch.set_adid(ad.id());
        if (ad.item().id() == item && Try<pb::STC_ADVERTISEMENT_AWARD_MSG>(watch)) return Take(kVideo);
    }
}

// With a twentieth of the coins.
void Person::CollectCards() {
    if (game.Village().level() < 6) return;
    pb::CTS_CARD_LOTTO_MSG box;
    box.set_boxtype(pb::CardGreedBox);
    // With 1,000,000 gold the budget is 50,000. The price of a box is known from the reply alone,
    // so the last one may go beyond the budget.
    for (int64_t budget = game.Values().gold() / 20; budget >= game.CoinsOf(20'000);) {
        const auto opened = Ask<pb::STC_CARD_LOTTO_MSG>(box);
        if (opened.errorcode() != pb::SUCCESS) return;
        budget -= opened.costcoin();
        Take(2 * kPress);
    }
    const auto groups = game.Player().bag().cardpackages();
    for (const auto& group : groups) {
        pb::CTS_CARD_PACKAGE_COMPLETE_MSG claim;
        claim.set_packageid(group.id());
        if (group.state() == pb::AWARD_COMPLETE) Try<pb::STC_CARD_PACKAGE_COMPLETE_MSG>(claim);
    }
}

// Fetches the layers again in each round, since a challenge can change them. There has to be at
// least one layer, and its id needs a row in CfgPata. Power equal to that of the row is enough to
// try.
void Person::ClimbTower() {
    while (game.Village().level() >= 4) {
        const auto& layers = game.Values().playerpata().layers();
        const auto& next = *layers.rbegin();
        if (next.state() != pb::AWARD_INCOMPLETE ||
            game.tables.CfgPata.Get(next.id())->power() > game.Village().power())
            return;
        pb::CTS_PATA_CHALLENGE_MSG challenge;
        challenge.set_layer(next.id());
        Ask<pb::STC_PATA_CHALLENGE_MSG>(challenge);
        Take(kScreen);
    }
}

// Upgrades until the game refuses, and then tries to open the next civilization, which may change
// the level too. mLevel is read after both, as HasBuiltAll relies on it.
void Person::Build() {
    pb::CTS_BUILDING_UPGRADE_MSG upgrade;
    upgrade.set_id(-1);
    const int before = game.Village().level();
    while (Try<pb::STC_BUILDING_UPGRADE_MSG>(upgrade)) Take(kPress);
    if (Try<pb::STC_OPEN_CIVILIZATION_MSG>(pb::CTS_OPEN_CIVILIZATION_MSG())) Take(kScreen);
    mLevel = game.Village().level();
    if (mLevel != before) Take(kPress);
}

// The highest on offer that the spins allow until the visit ends; about half of them come back.
int Person::Bet() const {
    const int held = game.information.player().civilization().spin();
    const auto& ladder = game.tables.CfgSpinLv.items();
    // Starts at the last row but one and goes down while a row asks for more spins than are held,
    // so the table needs two rows or more. The first row is taken even if it asks for too many.
    auto row = ladder.end() - 2;  // the last one is for subscribers
    while (row != ladder.begin() && row->openNum() > held) --row;
    // With 400 seconds left there is time for 400 / 4 = 100 spins, and half of these must be paid
    // from what is held: 50. At least one round is counted, also at the very end.
    const double rounds = std::max(mLeft / kSpin / 2, 1.0);
    int best = 1;
    // The last bet that fits wins, so the row has to list them in rising order. With 50 rounds and
    // 120 spins held, 1|2|3 gives 2, as 3 would need 150. Below the level of BetLevel the bet
    // stays 1.
    for (const int bet : SplitInts(row->bets(), '|'))
        if (game.information.player().civilization().level() >= game.tables.Param(GlobalParam::BetLevel) &&
            bet * rounds <= held)
            best = bet;
    return best;
}

void Person::Spin() {
    pb::CTS_SPIN_START_MSG spin;
    spin.set_bet(Bet());
    // Comes before the count goes up, as PlayOut chooses by the number of spins played earlier.
    PlayOut(Ask<pb::STC_SPIN_START_MSG>(spin));
    ++spins;
    Take(kSpin);
}

// Sends the request that some awards need to be finished; others end with the spin. The time is
// taken even if the game refuses.
void Person::PlayOut(const pb::STC_SPIN_START_MSG& won) {
    switch (won.spinresult().awardtype()) {
        case pb::SPIN_AWARD_ATTACK: {
            pb::CTS_ATTACK_MSG attack;
            attack.set_playerid(won.attacktarget().playerid());
            Try<pb::STC_ATTACK_MSG>(attack);
            return Take(kScreen);
        }
        case pb::SPIN_AWARD_STEAL:
            for (const int hole : {1, 2, 3}) {
                pb::CTS_STEAL_DIG_MSG dig;
                dig.set_posid(hole);
                Try<pb::STC_STEAL_DIG_MSG>(dig);
            }
            return Take(kScreen);
        case pb::SPIN_AWARD_EVENT: {
            pb::CTS_RANDOM_EVENT_MSG choice;
            // Goes round the choices: with 3 items and 7 spins played it takes index 1. The event
            // must have items, or this divides by zero.
            choice.set_itemid(won.event().items(spins % won.event().items_size()).id());
            Try<pb::STC_RANDOM_EVENT_MSG>(choice);
            return Take(kScreen / 2);
        }
        case pb::SPIN_AWARD_MINE: {
            pb::CTS_SPIN_MINE_ATTACK_MSG attack;
            attack.set_targetid(won.spinmineattack().targetplayer().playerid());
            attack.set_mineid(1);
            Try<pb::STC_SPIN_MINE_ATTACK_MSG>(attack);
            return Take(kScreen);
        }
    }
}

}  // namespace VX::sandbox
