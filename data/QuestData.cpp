/*
 * Keeps four quest packs as they were last received. A whole pack replaces its group, while a
 * single quest or box replaces the entry with the same id inside the group that its type names.
 * GroupOf finds the group for both, and the red dot event follows the change, so that listeners
 * can count anew.
 */
#include "data/QuestData.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/QuestEvents.h"
#include "engine/program/Log.h"

namespace VX {

namespace {

// Gives a pointer to member, so that one lookup serves both reading and assigning. 3 leads to
// MainQuestData; 0 and 5 are logged and give nullptr, which callers must test before they use it.
Record<TaskPack> QuestData::* GroupOf(int questType) {
    switch (QuestModuleType(questType)) {
        case QuestModuleType::Daily:
            return &QuestData::DailyQuestData;
        case QuestModuleType::Weekly:
            return &QuestData::WeeklyQuestData;
        case QuestModuleType::Main:
            return &QuestData::MainQuestData;
        case QuestModuleType::GoldHole:
            return &QuestData::DoldHoleQuestData;
        default:
            engine::Log::Error("未识别的任务类型");
            return nullptr;
    }
}

void RefreshRedDots() { EventManager::Broadcast(EventIds::Event_Quest_RedDot); }

}  // namespace

Record<TaskPack> QuestData::GetQuestGroup(int questType) const {
    const auto group = GroupOf(questType);
    return group ? this->*group : nullptr;
}

// A pack is filed by its own id, not by the field it came in.
void QuestData::InitQuest(const Record<PlayerTask>& playerQuest) {
    if (!playerQuest) return;
    UpdateQuestGroup(RECORD(playerQuest, dailytask));
    UpdateQuestGroup(RECORD(playerQuest, weektask));
    UpdateQuestGroup(RECORD(playerQuest, maintask));
    UpdateQuestGroup(RECORD(playerQuest, minetask));
    // Reads the stored group, so it has to follow the filing of the packs above.
    Global::playerData->UpdateMineTask(LIST(DoldHoleQuestData, tasks));
    RefreshRedDots();
}

void QuestData::UpdateQuestGroup(const Record<TaskPack>& pack) {
    if (!pack) return;
    if (const auto group = GroupOf(pack->id())) this->*group = pack;
    RefreshRedDots();
}

void QuestData::UpdateQuest(const List<Task>& tasks) {
    for (const auto& task : tasks) UpdateQuest(task);
    RefreshRedDots();
}

void QuestData::UpdateQuest(const Record<Task>& task) {
    if (!task) return;
    LIST(GetQuestGroup(task->type()), tasks).ReplaceById(*task);  // news never adds one
    RefreshRedDots();
}

void QuestData::UpdateQuestBox(const Record<TaskBox>& taskBox) {
    if (!taskBox) return;
    LIST(GetQuestGroup(taskBox->type()), taskboxes).ReplaceById(*taskBox);
    RefreshRedDots();
}

int QuestData::GetRedDotNum(const Record<TaskPack>& pack) {
    if (!pack) return 0;
    const auto claimable = [](const auto& each) { return each.state() == TASK_COMPLETE; };
    // Quests and boxes count alike: two complete quests and one complete box give 3.
    return int(std::ranges::count_if(pack->tasks(), claimable) + std::ranges::count_if(pack->taskboxes(), claimable));
}

int QuestData::GetAllQuestRedDotNum() const {
    return GetDailyTaskRedDotNum() + GetWeeklyTaskRedDotNum() + GetMainTaskRedDotNum();
}

}  // namespace VX
