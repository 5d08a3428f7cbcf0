/*
 * Feeds QuestData with packs built by hand and reads back its groups, its red dot numbers and the
 * player's MineTask. The fixture also listens to the red dot event, so redDots counts the notices
 * that an update sends. Tests that check it set it to 0 just before the calls they measure, since
 * filling the groups may raise it too.
 */
#include "data/QuestData.h"

#include <gtest/gtest.h>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/QuestEvents.h"

namespace VX {
namespace {

class QuestDataTest : public testing::Test, public engine::Object {
protected:
    void SetUp() override {
        Global::Reset();
        EventManager::Register(EventIds::Event_Quest_RedDot, engine::Call<&QuestDataTest::OnRedDot>(*this));
    }
    void OnRedDot() { ++redDots; }

    static void Fill(TaskPack* pack, int id, std::initializer_list<std::pair<int, TaskState>> tasks) {
        pack->set_id(id);
        for (const auto& [taskId, state] : tasks) {
            auto* task = pack->add_tasks();
            task->set_id(taskId);
            // The pack's id serves as the type of its tasks, as UpdateQuest finds the group of a
            // single task by that type.
            task->set_type(id);
            task->set_state(state);
        }
    }
    static Record<Task> NewTask(int type, int id, TaskState state) {
        auto task = NewRecord<Task>();
        task->set_type(type);
        task->set_id(id);
        task->set_state(state);
        return task;
    }

    QuestData quests;
    int redDots = 0;
};

TEST_F(QuestDataTest, FilesEachPackByItsOwnId) {
    for (int type = 1; type <= 4; ++type) EXPECT_EQ(quests.GetQuestGroup(type)->tasks_size(), 0) << type;
    EXPECT_FALSE(quests.GetQuestGroup(5));

    auto login = NewRecord<PlayerTask>();
    Fill(login->mutable_dailytask(), 1, {{101001, TASK_CREATE}});
    Fill(login->mutable_weektask(), 2, {{201001, TASK_CREATE}});
    Fill(login->mutable_minetask(), 4, {{423001, TASK_COMPLETE}});
    quests.InitQuest(login);
    ASSERT_TRUE(Global::playerData->MineTask);
    EXPECT_EQ(Global::playerData->MineTask->id(), 423001);

    auto query = NewRecord<PlayerTask>();
    // This pack sits in the maintask field but carries id 1, so it replaces what group 1 held
    // (101001 gives way to 102001) and group 3 stays empty.
    Fill(query->mutable_maintask(), 1, {{102001, TASK_CREATE}});
    quests.InitQuest(query);
    EXPECT_EQ(quests.GetQuestGroup(1)->tasks(0).id(), 102001);
    EXPECT_EQ(quests.GetQuestGroup(2)->tasks(0).id(), 201001) << "what doesn't come stays";
    EXPECT_EQ(quests.GetQuestGroup(3)->tasks_size(), 0);

    redDots = 0;
    auto unknown = NewRecord<TaskPack>();
    unknown->set_id(9);
    quests.UpdateQuestGroup(unknown);
    quests.UpdateQuestGroup(nullptr);
    EXPECT_EQ(redDots, 1);
}

TEST_F(QuestDataTest, NewsReplacesWhatItHoldsAndAddsNothing) {
    auto pack = NewRecord<TaskPack>();
    Fill(pack.get(), 3, {{309001, TASK_CREATE}, {308001, TASK_CREATE}});
    pack->add_taskboxes()->set_id(1);
    quests.UpdateQuestGroup(pack);
    // Taken before the news, as a screen would hold it, to tell a replaced record from one changed
    // in place.
    const auto shown = LIST(pack, tasks)[0];

    redDots = 0;
    auto push = NewRecord<STC_TASK_NOTIFY_MSG>();
    *push->add_tasks() = *NewTask(3, 309001, TASK_COMPLETE);
    *push->add_tasks() = *NewTask(3, 310001, TASK_COMPLETE);
    *push->add_tasks() = *NewTask(7, 308001, TASK_COMPLETE);
    quests.UpdateQuest(LIST(push, tasks));
    // The notices don't depend on a match: 310001 is not in group 3 and type 7 has no group, yet
    // both count.
    EXPECT_EQ(redDots, 4) << "one for each quest and one at the end";
    // QuestData keeps the very pack it was given, so the change shows here without asking for the
    // group again.
    ASSERT_EQ(pack->tasks_size(), 2);
    EXPECT_EQ(pack->tasks(0).state(), TASK_COMPLETE);
    EXPECT_EQ(pack->tasks(1).state(), TASK_CREATE);
    EXPECT_EQ(shown->state(), TASK_CREATE) << "an open screen keeps the record that it shows";

    auto box = NewRecord<TaskBox>();
    box->set_id(1);
    box->set_type(3);
    box->set_state(TASK_COMPLETE);
    quests.UpdateQuestBox(box);
    // The box is matched by type 3 and id 1; with the complete task 309001 that makes 2.
    EXPECT_EQ(quests.GetMainTaskRedDotNum(), 2);
}

TEST_F(QuestDataTest, CountsWhatWaitsToBeClaimed) {
    auto all = NewRecord<PlayerTask>();
    Fill(all->mutable_dailytask(), 1, {{1, TASK_COMPLETE}, {2, TASK_COLLECT}, {3, TASK_COMPLETE}});
    all->mutable_dailytask()->mutable_tasks(0)->set_hide(true);
    all->mutable_dailytask()->add_taskboxes()->set_state(TASK_COMPLETE);
    all->mutable_dailytask()->add_taskboxes();
    Fill(all->mutable_maintask(), 3, {{4, TASK_COMPLETE}});
    Fill(all->mutable_minetask(), 4, {{5, TASK_COMPLETE}});
    quests.InitQuest(all);
    // Three of the five daily entries count. With 0 weekly and 1 main the sum below is 4, without
    // the complete task of pack 4.
    EXPECT_EQ(quests.GetDailyTaskRedDotNum(), 3);
    EXPECT_EQ(quests.GetWeeklyTaskRedDotNum(), 0);
    EXPECT_EQ(quests.GetAllQuestRedDotNum(), 4) << "the gold hole has a screen of its own";
}

}  // namespace
}  // namespace VX
