/*
 * Decides which hints apply to the player now, and sends the player to the place for one of them.
 * The table kHints ties each type to its test, its page and the message for that page. IsAdvised
 * combines that test with the hint's table row and the player's level; CheckShowTip asks it for
 * each entry until one applies, and GoTo uses the rest of the entry. The tests read the player and
 * quest data and change nothing.
 */
#include "game/main/GameAssistantUtils.h"

#include <algorithm>
#include <cstdlib>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/Villages.h"
#include "data/events/MainEvents.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/PresentationTables.h"

namespace VX {
namespace {

using enum GameAssistantType;

constexpr struct {
    GameAssistantType type;
    bool (*isPossible)();
    MainWindowType page;
    const char *method, *argument = "";
} kHints[] = {
    // The upgrade comes last: it is looked for only when nothing else is to be done
    {TechUpgrade, GameAssistantUtils::IsCanTechUpgrade, MainWindowType::Tech, "AiOpenTechUpgrade"},
    {MailReward, GameAssistantUtils::IsCanRewardMail, MainWindowType::Home, "OpenMailUI"},
    {ChallengeTower, GameAssistantUtils::IsCanChallengeTower, MainWindowType::Home, "OnOpenChallengeTower"},
    {Quest, GameAssistantUtils::IsCanRewardQuest, MainWindowType::SlotMachine, "Skip2OpenQuestUI", "Tap2Reward"},
    {Travel, GameAssistantUtils::IsCanTravelNotice, MainWindowType::Tech, "DoSearch"},
    {LevelUp, GameAssistantUtils::IsCanAutoLvUp, MainWindowType::Home, "OnLevelUpClicked"},
};

// Null if the table has no row for the type; the callers test for it.
const CfgGameAssistantItem* RowOf(GameAssistantType type) { return CfgData::CfgGameAssistant->Get(int(type)); }

}  // namespace

bool GameAssistantUtils::IsCanAutoLvUp() {
    const PlayerData& player = *Global::playerData;
    const int lowest = player.GetCiviUpdateLv();
    // At the highest level there is nothing left to buy.
    if (lowest >= CfgData::GetMaxBuildingLv()) return false;
    int64_t cost = 0;
    for (int type = BuildingType::BuildingHp; type < BuildingType::End; ++type) {
        const auto building = player.GetBuildingByType(type);
        // Buildings already above the lowest level are not paid for. With levels 3, 3 and 4, and
        // costs of 100 and 150 for the first two, the player needs 250 coins.
        if (building && building->level() <= lowest) cost += UpgradeCost(*building);
    }
    return player.Coin >= cost;
}

bool GameAssistantUtils::IsCanTechUpgrade() {
    constexpr int kMostStars = 5;
    for (int era = 1; era < CfgData::GetParamInt(GlobalParam::Chapters); ++era) {
        const auto ready = [](const pb::Science& science) {
            // One piece has to remain after the upgrade: if it takes 5, a count of 6 is enough and
            // 5 is not.
            return science.count() - 1 >= science.upgradecount() && science.star() < kMostStars;
        };
        if (LIST(Global::playerData->GetTimesTech(era), sciences).Find(ready)) return true;
    }
    return false;
}

bool GameAssistantUtils::IsCanRewardMail() {
    // Mails without items don't count, as there is nothing to collect from them.
    return bool(Global::playerData->Mails.Find(
        [](const pb::Mail& mail) { return mail.items_size() > 0 && mail.state() != int(MailType::Received); }));
}

bool GameAssistantUtils::IsCanChallengeTower() {
    const auto* floor = CfgData::CfgPata->Get(Global::playerData->GetCurChallengeTowerLayer());
    const auto* hint = RowOf(ChallengeTower);
    const auto& village = Global::playerData->CivilizationData;
    if (!floor || !hint || !village) return false;
    // A text that is no number gives 0, and then 1.2 applies as for any value that is not
    // positive. With 1.2 a floor of power 1000 is advised from a village power of 1200.
    const float param = std::strtof(hint->param1().c_str(), nullptr), margin = param > 0 ? param : 1.2f;
    return margin * float(floor->power()) <= float(village->power());
}

bool GameAssistantUtils::IsCanRewardQuest() { return Global::questData->GetAllQuestRedDotNum() > 0; }

// Today's last quest to travel is still open.
bool GameAssistantUtils::IsCanTravelNotice() {
    constexpr int kTravelQuests = 125;
    const PlayerData& player = *Global::playerData;
    if (player.Level < CfgData::CfgFunctionOpen->Row(FunctionType::Tech).openLv()) return false;
    Record<pb::Task> last;
    // The group is a task's id without its last three digits: 125007 / 1000 is 125. Each match
    // replaces the one before, so the last in the list remains, or none.
    for (const auto& task : LIST(Global::questData->GetQuestGroup(int(QuestModuleType::Daily)), tasks))
        if (task->id() / 1000 == kTravelQuests) last = task;
    const auto* hint = RowOf(Travel);
    // A parameter that is no number gives 0, so that no diamonds are required.
    return last && last->state() == pb::TASK_CREATE && hint && player.Diamond >= std::atoi(hint->param1().c_str());
}

bool GameAssistantUtils::IsAdvised(GameAssistantType type) {
    const auto* row = RowOf(type);
    const auto* hint = std::ranges::find(kHints, type, [](const auto& hint) { return hint.type; });
    // The test itself comes last, so it is not run for a player below the hint's level. None and
    // End have no entry in kHints and are never advised.
    return row && hint != std::end(kHints) && Global::playerData->Level >= row->startCheckLv() && hint->isPossible();
}

bool GameAssistantUtils::CheckShowTip() {
    return std::ranges::any_of(kHints, [](const auto& hint) { return IsAdvised(hint.type); });
}

// Only sends the event; a type without an entry sends nothing.
void GameAssistantUtils::GoTo(GameAssistantType type) {
    for (const auto& hint : kHints)
        if (hint.type == type)
            EventManager::Broadcast(EventIds::Event_SkipToAnywhere, {hint.page, {}, hint.method, hint.argument});
}

}  // namespace VX
