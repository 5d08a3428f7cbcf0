// The science cards that the bag carries, grouped by civilisation.
#include "data/CfgData.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/tables/TechnologyTables.h"

namespace VX {
namespace {

// Two copies are the least that count, and only at exactly five stars.
bool CanSmelt(const pb::Science& science) { return science.star() == 5 && science.count() >= 2; }

}  // namespace

Record<pb::CivilizationScience> PlayerData::GetTimesTech(int groupId) const {
    return LIST(Bag, civilizationsciences).Find(WithId(groupId));
}

Record<pb::Science> PlayerData::GetCollege(int groupId, int scienceId) const {
    return LIST(GetTimesTech(groupId), sciences).Find(WithId(scienceId));
}

Record<pb::Science> PlayerData::GetTechItemData(int groupId, int index) const {
    // Searches by the index stored in the card, which needn't be its position in the list.
    return LIST(GetTimesTech(groupId), sciences).Find([index](auto& science) { return science.index() == index; });
}

void PlayerData::UpdateTechCard(const Record<pb::Science>& science) {
    const auto* row = science ? CfgData::CfgScience->Get(science->id()) : nullptr;
    // The card itself doesn't say its group; the tables lead from card to group. A card missing
    // from them is dropped.
    const auto* groupRow = row ? CfgData::CfgScienceGroup->Get(row->groupId()) : nullptr;
    if (!Bag || !groupRow) return;
    if (const auto group = GetTimesTech(groupRow->id())) {
        auto sciences = LIST(group, sciences);
        // ReplaceById reports whether the id was found, so a card new to the group is appended
        // instead.
        if (!sciences.ReplaceById(*science)) sciences.Add(*science);
        return;
    }
    // The first card of a civilisation brings its group along. The group is filled before it is
    // added, so the bag never holds it empty.
    pb::CivilizationScience group;
    group.set_id(groupRow->id());
    *group.add_sciences() = *science;
    LIST(Bag, civilizationsciences).Add(group);
}

void PlayerData::RefreshTechGroupData(const Record<pb::CivilizationScience>& group) {
    // Replaces a group already in the bag; unlike UpdateTechCard, it adds none.
    if (group) LIST(Bag, civilizationsciences).ReplaceById(*group);
}

std::vector<Record<pb::Science>> PlayerData::GetCanSmeltScience(int groupId) const {
    std::vector<Record<pb::Science>> smeltable;
    for (const auto& science : LIST(GetTimesTech(groupId), sciences))
        if (CanSmelt(*science)) smeltable.push_back(science);
    return smeltable;
}

int PlayerData::GetCanSmeltRedDot() const {
    int count = 0;
    // Counts kinds of card, not copies: one card with a count of 6 adds 1.
    for (const auto& group : LIST(Bag, civilizationsciences)) count += int(GetCanSmeltScience(group->id()).size());
    return count;
}

}  // namespace VX
