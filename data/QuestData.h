#pragma once
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The groups of quests: the id of a group's pack and the type of its quests and boxes.
enum class QuestModuleType { None, Daily, Weekly, Main, GoldHole };

// The player's quests as the server last sent them; the server decides all about them. One lives per
// login, in Global::questData. Every change raises the event that redraws the quest red dots.
class QuestData {
public:
    Record<TaskPack> DailyQuestData = NewRecord<TaskPack>();
    Record<TaskPack> WeeklyQuestData = NewRecord<TaskPack>();
    Record<TaskPack> MainQuestData = NewRecord<TaskPack>();
    Record<TaskPack> DoldHoleQuestData = NewRecord<TaskPack>();

    void InitQuest(const Record<PlayerTask>& playerQuest);
    void UpdateQuestGroup(const Record<TaskPack>& pack);
    void UpdateQuest(const List<Task>& tasks);
    void UpdateQuest(const Record<Task>& task);
    void UpdateQuestBox(const Record<TaskBox>& taskBox);

    Record<TaskPack> GetQuestGroup(int questType) const;    // null for an unknown type
    static int GetRedDotNum(const Record<TaskPack>& pack);  // rewards that wait to be claimed
    int GetDailyTaskRedDotNum() const { return GetRedDotNum(DailyQuestData); }
    int GetWeeklyTaskRedDotNum() const { return GetRedDotNum(WeeklyQuestData); }
    int GetMainTaskRedDotNum() const { return GetRedDotNum(MainQuestData); }
    bool Tap2Reward = false;           // the quest window opens at what can be collected
    int GetAllQuestRedDotNum() const;  // of the groups in the quest window, which leaves the gold hole out
};

}  // namespace VX
