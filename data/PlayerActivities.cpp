/*
 * Answers questions about the player's activities, their items and their rank teams. The server's
 * records are joined with config rows by id, as type, section and integral are read from the
 * tables. Searches are linear and run on the lists that the update methods replace or patch. Where
 * nothing matches, the answer is mostly a null record, an empty list or 0, and the chained lookups
 * rely on LIST accepting a null record.
 */
#include <algorithm>

#include "data/ActivityType.h"
#include "data/CfgData.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/tables/ActivityTables.h"

namespace VX {
namespace {

// An activity without a config row has type 0, so it can't be taken for one of a real type above
// 0.
int TypeOf(const pb::Activity& activity) {
    const auto* row = CfgData::CfgActivity->Get(activity.id());
    return row ? row->type() : 0;
}

int SectionOf(int itemId) {  // -1 without a row
    const auto* row = CfgData::CfgActivityAward->Get(itemId);
    return row ? row->sectionIndex() : -1;
}

}  // namespace

void PlayerData::UpdateActivityProgress(const List<pb::Activity>& changed) {
    for (const auto& activity : changed) PlayerActivityList.ReplaceById(*activity);
}

void PlayerData::UpdateActivityItem(const Record<pb::ActivityItem>& item) {
    // The item is offered to the list of each activity, since no activity id is passed along with
    // it.
    for (const auto& activity : PlayerActivityList) LIST(activity, items).ReplaceById(*item);
}

void PlayerData::ModifyActivityData() {
    // The tick takes milliseconds off leftsecond, so 15000 leaves each activity 15 seconds.
    for (const auto& activity : PlayerActivityList) activity->set_leftsecond(15000);
}

Record<pb::Activity> PlayerData::GetActivity(int id) const { return PlayerActivityList.Find(WithId(id)); }

Record<pb::Activity> PlayerData::GetFullActivityData(int type) const {
    return PlayerActivityList.Find([type](const pb::Activity& activity) { return TypeOf(activity) == type; });
}

Record<pb::ActivityItem> PlayerData::GetActivityItemByActId(int itemId) const {
    for (const auto& activity : PlayerActivityList)
        if (auto item = LIST(activity, items).Find(WithId(itemId))) return item;
    return nullptr;
}

// The first item still running or waiting to be claimed, else the last.
Record<pb::ActivityItem> PlayerData::GetCurActItemByMainActId(int id) const {
    // An item at 3 of 5 is still running. One at 5 of 5 is chosen only while its state is
    // AWARD_COMPLETE; once that changes, the search moves on to the next.
    const auto current = LIST(GetActivity(id), items).Find([](const pb::ActivityItem& item) {
        return item.value() < item.maxvalue() || item.state() == pb::AWARD_COMPLETE;
    });
    return current ? current : GetActivityFinalItem(id);
}

Record<pb::ActivityItem> PlayerData::GetActivityFinalItem(int id) const {
    const auto items = LIST(GetActivity(id), items);
    return items[items.Size() - 1];
}

int PlayerData::GetActivityChangeValue(int type) const {
    // If several changes share the type, the first one counts and they are not added up.
    const auto changed = SlotMachineActivityChange.Find([type](auto& activity) { return TypeOf(activity) == type; });
    return changed ? changed->changescore() : 0;
}

int PlayerData::GetActIntegralSore(int id, int scoreType) const {
    for (const auto& row : CfgData::CfgActivityIntegral->items())
        if (row.mainActId() == id && row.type() == scoreType) return row.integral();
    return 0;
}

std::vector<Record<pb::ActivityItem>> PlayerData::GetScoreRankSectionData(int itemId) const {
    std::vector<Record<pb::ActivityItem>> section;
    const auto* own = CfgData::CfgActivityAward->Get(itemId);
    if (!own) return section;
    // The result follows the order of the table, not that of the server's list, and leaves out
    // rows for which the player has no item.
    for (const auto& row : CfgData::CfgActivityAward->items()) {
        if (row.sectionIndex() != own->sectionIndex()) continue;
        if (auto item = GetActivityItemByActId(row.id())) section.push_back(item);
    }
    return section;
}

std::vector<Record<pb::ActivityItem>> PlayerData::GetRankActList() const {
    std::vector<Record<pb::ActivityItem>> section;
    constexpr int kRunning = 2;  // its id
    const auto current = GetCurActItemByMainActId(kRunning);
    // A section of -1 has to stop here: otherwise all items without a row would match each other
    // below.
    if (!current || SectionOf(current->id()) < 0) return section;
    for (const auto& item : LIST(GetFullActivityData(ActivityType::ScoreRankAct), items))
        if (SectionOf(item->id()) == SectionOf(current->id())) section.push_back(item);
    return section;
}

std::string PlayerData::GetRankActBoxProgress() const {
    const auto items = LIST(GetFullActivityData(ActivityType::ScoreRankAct), items);
    int claimed = 0;
    // Each comparison adds 0 or 1, so two collected items out of five give "2/5".
    for (const auto& item : items) claimed += item->state() == pb::AWARD_COLLECT;
    return std::to_string(claimed) + "/" + std::to_string(items.Size());
}

List<pb::RankMember> PlayerData::GetRankTeamMembers(int activityId) const {
    return LIST(ActRankTeams.Find([activityId](auto& team) { return team.activityid() == activityId; }), members);
}

Record<pb::RankMember> PlayerData::GetMyRank(int activityId) const {
    Record<pb::RankMember> own;
    // The loop doesn't stop at a find, so the last team of this activity that holds the player
    // decides, whereas GetRankTeamMembers takes the first team with the activity's id.
    for (const auto& team : ActRankTeams) {
        if (team->activityid() != activityId) continue;
        if (auto member = LIST(team, members).Find([this](auto& member) { return member.playerid() == PlayerId; }))
            own = member;
    }
    return own;
}

List<pb::Item> PlayerData::GetRankActReward(int activityId, int rank) const {
    // A quick way out: with 10 awards in the whole list, whatever their activity, rank 11 needs no
    // search.
    if (actRankAwards.Size() < rank) return {};
    return LIST(
        actRankAwards.Find([=](auto& award) { return award.activityid() == activityId && award.ranking() == rank; }),
        items);
}

}  // namespace VX
