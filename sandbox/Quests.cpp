// Quests: of each kind one at a time in each pack, and the next one when it is claimed.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// These values are also the row types in CfgTaskDetail, the ids of the packs and the hundreds in
// the keys of deeds and boxes.
enum Pack { kDaily = 1, kWeekly, kMain, kMines };
// What a quest counts from 1: the first level is there from the start.
constexpr Deed kLevels[] = {Deed::ReachChapter, Deed::RaiseVillage, Deed::RaiseGoldMine, Deed::RaiseSpring,
                            Deed::RaiseCrystalMine};
constexpr int kPoints = 10, kBoxes = 4;         // of activity: a quest's, and the boxes that they open
constexpr int kPrizes[kBoxes] = {3, 4, 8, 21};  // their sizes: coins, spins, diamonds, and many coins

// Whatever isn't one of the first three lands in the mine quests, so the caller has to pass a
// valid kind.
pb::TaskPack& Find(pb::PlayerTask& quests, int pack) {
    if (pack == kDaily) return *quests.mutable_dailytask();
    if (pack == kWeekly) return *quests.mutable_weektask();
    if (pack == kMain) return *quests.mutable_maintask();
    return *quests.mutable_minetask();
}

// Each pack counts a deed on its own: deed 7 is 107 for the day and 207 for the week. Deeds must
// stay below 100, as Begin divides by 100 to find the pack.
int DeedKey(int pack, int deed) { return pack * 100 + deed; }

// Makes a quest without progress; callers bring it up to the count with SetValue. The prize
// depends on the kind as well as the index: index 4 of kind 8 asks for Prize(6).
pb::Task Make(const Game& game, const CfgTaskDetailItem& row) {
    pb::Task task;
    task.set_id(row.id());
    task.set_type(row.type());
    const Deed deed = Deed(row.taskDetailId());
    // Clients can't lead to these: they list them once they are done.
    task.set_hide(deed == Deed::FinishDailyQuest || deed == Deed::SignIn);
    // A coin goal is scaled once, here, and SetGoal leaves it alone afterwards.
    task.set_maxvalue(deed == Deed::WinCoins ? game.WinningsOf(row.taskValueN()) : row.taskValueN());
    *task.add_items() = game.Prize(row.taskIndex() + row.taskDetailId() % 3);
    if (row.type() == kDaily || row.type() == kWeekly) task.set_activenum(kPoints);
    return task;
}

void SetValue(pb::Task& task, int64_t value) {
    // Progress never falls and stops at the goal: at 3 of 10, a 2 keeps 3 and a 12 gives 10. The
    // value held must not be above the goal, or the clamp has no valid range.
    task.set_value(std::clamp<int64_t>(value, task.value(), task.maxvalue()));
    if (task.state() != pb::TASK_CREATE || task.value() < task.maxvalue()) return;
    task.set_state(pb::TASK_COMPLETE);
    // Now even a quest that Make hid is listed.
    task.set_hide(false);
}

// Clients list a quest from this level of the village on.
bool IsOpen(Game& game, int deed) {
    const auto* row = game.tables.CfgTask.Get(deed);
    return row && game.Village().level() >= row->lv();
}

// The one that follows in the same pack. Null: there is none.
const CfgTaskDetailItem* Next(const Game& game, const CfgTaskDetailItem& quest) {
    // The first match is taken, so the rows have to come by rising id, or a quest would be passed
    // over.
    for (const auto& row : game.tables.CfgTaskDetail.items())
        if (row.id() > quest.id() && row.type() == quest.type() && row.taskDetailId() == quest.taskDetailId())
            return &row;
    return nullptr;
}

// A claimed quest makes way for the next of its kind, if there is one, which has come as far as the player has.
void GoOn(Game& game, pb::Task& task) {
    const auto* next = Next(game, *game.tables.CfgTaskDetail.Get(task.id()));
    // Without a successor the collected quest stays, until AddQuests finds one in the table.
    if (!next) return;
    task = Make(game, *next);
    // Goes by the pack's count and not from zero, so the new quest can be complete at once: 12
    // done already meets a goal of 10.
    SetValue(task, game.memory.deeds[DeedKey(next->type(), next->taskDetailId())]);
}

// Clients tell today's. That of coins stays as it was in the chapter in which the quest came.
void SetGoal(const Game& game, pb::Task& task) {
    const auto& row = *game.tables.CfgTaskDetail.Get(task.id());
    if (Deed(row.taskDetailId()) == Deed::WinCoins) return;
    task.set_maxvalue(row.taskValueN());
    // Has to come before SetValue, whose clamp needs the value within the goal.
    task.set_value(std::min(task.value(), task.maxvalue()));
    // Completes the quest if the goal has come down to its progress: 5 of 8 is complete once the
    // goal is 5.
    SetValue(task, task.value());
}

template <class Reply>
void Claim(Game& game, int id, Reply& reply) {
    const auto* row = game.tables.CfgTaskDetail.Get(id);
    if (!row) throw Refusal{pb::PARAMETER_ERROR};
    auto& pack = Find(*game.information.mutable_playertask(), row->type());
    const auto task = std::ranges::find(*pack.mutable_tasks(), id, &pb::Task::id);
    // The same refusal meets a quest that is missing, unfinished or already collected.
    if (task == pack.mutable_tasks()->end() || task->state() != pb::TASK_COMPLETE) throw Refusal{pb::AWARD_COLLECTED};
    task->set_state(pb::TASK_COLLECT);
    for (const auto& item : task->items()) game.Give(item);
    *reply.mutable_items() = task->items();
    *reply.mutable_task() = *task;
    // For the day and the week this stops at 80 points, which is what the last box asks for.
    pack.set_activenum(std::min(pack.activenum() + task->activenum(), pack.maxaactivenum()));
    for (auto& box : *pack.mutable_taskboxes())
        if (box.state() == pb::TASK_CREATE && pack.activenum() >= box.activenum()) box.set_state(pb::TASK_COMPLETE);
    // Overwrites the task in place, so it has to follow the copies into the reply above. The pack
    // is copied afterwards and shows the successor.
    GoOn(game, *task);
    // Puts the quest just claimed, or its successor, last. From here on the iterator stands at
    // another quest.
    if (pack.id() == kMines) std::rotate(task, task + 1, pack.mutable_tasks()->end());  // the first one shows
    *reply.mutable_taskpack() = pack;
}

void ClaimQuest(Game& game, const pb::CTS_TASK_COLLECT_AWARD_MSG& request, pb::STC_TASK_COLLECT_AWARD_MSG& reply) {
    Claim(game, request.taskid(), reply);
    // The reply still holds the claimed quest, although its place in the pack may have gone to the
    // next one. What this count completes comes too late for the reply's pack, but Advance pushes
    // it.
    if (reply.task().type() == kDaily) game.Did(Deed::FinishDailyQuest);
}

void ClaimMineQuest(Game& game, const pb::CTS_MINE_TASK_COLLECT_AWARD_MSG& request,
                    pb::STC_MINE_TASK_COLLECT_AWARD_MSG& reply) {
    Claim(game, request.taskid(), reply);
}

void ClaimBox(Game& game, const pb::CTS_TASK_BOX_COLLECT_AWARD_MSG& request,
              pb::STC_TASK_BOX_COLLECT_AWARD_MSG& reply) {
    // Box ids carry the number of their pack, 101 to 104 for the day and 201 to 204 for the week,
    // so looking through both can't mix them up.
    for (const int pack : {kDaily, kWeekly}) {
        for (auto& box : *Find(*game.information.mutable_playertask(), pack).mutable_taskboxes()) {
            if (box.id() != request.boxid() || box.state() != pb::TASK_COMPLETE) continue;
            box.set_state(pb::TASK_COLLECT);
            for (const auto& item : box.items()) game.Give(item);
            *reply.mutable_items() = box.items();
            *reply.mutable_taskbox() = box;
            return;
        }
    }
    throw Refusal{pb::AWARD_COLLECTED};
}

void Query(Game& game, const pb::CTS_TASK_GET_DATA_MSG&, pb::STC_TASK_GET_DATA_MSG& reply) {
    *reply.mutable_playertask() = game.information.playertask();
}

void Tell(Game& game) {
    pb::STC_TASK_GET_DATA_MSG push;
    Query(game, {}, push);
    game.Push(push);
}

void WatchAd(Game& game, const pb::CTS_TASK_WATCH_ADS_MSG& request, pb::STC_TASK_WATCH_ADS_MSG&) {
    const auto* row = game.tables.CfgTaskDetail.Get(request.taskid());
    if (!row) throw Refusal{pb::PARAMETER_ERROR};
    // Counts the kind of deed and not this one quest, so quests of that kind in other packs can
    // advance too.
    game.Did(Deed(row->taskDetailId()));
}

// Of each kind that the pack lacks the first that the player hasn't done.
template <int kind>
void AddQuests(Game& game) {
    auto& tasks = *Find(*game.information.mutable_playertask(), kind).mutable_tasks();
    for (auto& task : tasks) {
        // This one was claimed when nothing followed it, but the table may have a successor by
        // now.
        if (task.state() == pb::TASK_COLLECT) GoOn(game, task);
        if (task.state() == pb::TASK_CREATE) SetGoal(game, task);
    }
    for (const auto& row : game.tables.CfgTaskDetail.items()) {
        const auto isSameKind = [&](const pb::Task& task) {
            return game.tables.CfgTaskDetail.Get(task.id())->taskDetailId() == row.taskDetailId();
        };
        if (row.type() != kind || std::ranges::any_of(tasks, isSameKind)) continue;
        pb::Task quest = Make(game, row);
        SetValue(quest, game.memory.deeds[DeedKey(kind, row.taskDetailId())]);
        // One that is complete from the start was done before, so the next row of its kind gets
        // its turn: with 5 counted and goals of 3, 5 and 10, the one for 10 is added.
        if (quest.state() == pb::TASK_CREATE) *tasks.Add() = quest;
    }
    // Collected quests go to the end, and the others keep their order.
    std::ranges::stable_partition(tasks, [](const pb::Task& task) { return task.state() != pb::TASK_COLLECT; });
}

template <int kind>
void Begin(Game& game) {
    auto& pack = Find(*game.information.mutable_playertask(), kind);
    // Rewards that are complete but unclaimed have to be mailed first, because Clear drops them.
    const auto mailLeft = [&game](const auto& all) {
        for (const auto& each : all)
            if (each.state() == pb::TASK_COMPLETE) game.MailLeft(each.items());
    };
    mailLeft(pack.tasks());
    mailLeft(pack.taskboxes());
    pack.Clear();
    pack.set_id(kind);
    // Only this pack's counts start over. This and the 1 for levels must come before AddQuests,
    // which measures the new quests by them.
    std::erase_if(game.memory.deeds, [](const auto& deed) { return deed.first / 100 == kind; });
    for (const Deed deed : kLevels) game.memory.deeds[DeedKey(kind, int(deed))] = 1;
    AddQuests<kind>(game);
    if (kind != kDaily && kind != kWeekly) return;
    pack.set_maxaactivenum(kBoxes * 2 * kPoints);
    for (int i = 1; i <= kBoxes; ++i) {
        auto& box = *pack.add_taskboxes();
        box.set_id(kind * 100 + i);
        box.set_type(kind);
        // The boxes open at 20, 40, 60 and 80 points, one for every two quests claimed.
        box.set_activenum(i * 2 * kPoints);
        *box.add_items() = game.Prize(kPrizes[i - 1]);
    }
}

void TellMineQuests(Game& game) {
    pb::STC_MINE_TASK_NOTIFY_MSG push;
    *push.mutable_tasks() = game.information.playertask().minetask().tasks();
    game.Push(push);
}

const Topic quests([](Rules& rules) {
    rules.Answer(ClaimQuest);
    rules.Answer(ClaimMineQuest);
    rules.Answer(ClaimBox);
    rules.Answer(Query);
    rules.Answer(WatchAd);
    // Main and mine quests begin with the player, while those of the day and the week start over
    // with each new one.
    rules.NewPlayer(Begin<kMain>);
    rules.NewPlayer(Begin<kMines>);
    rules.Provide(AddQuests<kDaily>);
    rules.Provide(AddQuests<kWeekly>);
    rules.Provide(AddQuests<kMain>);
    rules.Provide(AddQuests<kMines>);
    rules.NewDay(Begin<kDaily>);
    rules.NewWeek(Begin<kWeekly>);
    rules.Tell(Tell);
});

}  // namespace

// Adds to the count in all packs, then gives carnival points for each row that names the deed: a
// score of 5, done twice, makes 10.
void Game::Did(Deed deed, int64_t times) {
    Advance(deed, [times](int64_t value) { return value + times; });
    for (const auto& row : tables.CfgCarnivalScore.items())
        if (row.taskId() == int(deed)) ScoreCarnival(row.score() * int(times));
}

void Game::Reached(Deed deed, int64_t value) {
    // Keeps the higher value, so a lower one reported later takes nothing away.
    Advance(deed, [value](int64_t before) { return std::max(before, value); });
}

// Deeds are counted even while their quests are closed. When the village is at the level that
// opens them, advancing by nothing brings the quests up to that count.
void Game::OpenQuests() {
    for (const auto& row : tables.CfgTask.items())
        if (row.lv() == Village().level()) Advance(Deed(row.id()), [](int64_t value) { return value; });
}

// All is counted, also what goes beyond a quest's goal: the next one may ask for more.
void Game::Advance(Deed deed, const std::function<int64_t(int64_t)>& value) {
    pb::STC_TASK_NOTIFY_MSG push;
    for (const int pack : {kDaily, kWeekly, kMain, kMines}) {
        auto& done = memory.deeds[DeedKey(pack, int(deed))];
        done = value(done);
        auto& tasks = *Find(*information.mutable_playertask(), pack).mutable_tasks();
        bool changed = false;
        for (auto& task : tasks) {
            const auto* row = tables.CfgTaskDetail.Get(task.id());
            // A closed or finished quest isn't touched, though the count above has gone on.
            if (row->taskDetailId() != int(deed) || task.state() != pb::TASK_CREATE || !IsOpen(*this, int(deed)))
                continue;
            SetValue(task, done);
            *push.add_tasks() = task;
            changed = true;
        }
        // The mine quests are also sent whole in a message of their own, besides the changed ones
        // in the common push.
        if (pack == kMines && changed) TellMineQuests(*this);
    }
    if (push.tasks_size()) Push(push);
}

}  // namespace VX::sandbox
