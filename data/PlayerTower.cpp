/*
 * Keeps the tower's layers and finds where the player stands in them. GetChallengeTowerArray
 * builds on that position to show some layers beyond it.
 */
#include "data/CfgData.h"
#include "data/PlayerData.h"
#include "data/tables/VillageTables.h"

namespace VX {

// Layers that come with the player data count as unlocked, in contrast to the placeholders of
// GetChallengeTowerArray.
void PlayerData::InitChallengeTowerData(const Record<pb::PlayerPata>& tower) {
    pataData = tower;
    for (const auto& layer : LIST(tower, layers)) layer->set_isunlock(true);
}

void PlayerData::UpdateChallengeTowerData(const Record<pb::PataLayer>& layer) {
    if (!layer || !pataData) return;
    auto layers = LIST(pataData, layers);
    if (!layers.ReplaceById(*layer)) layers.Add(*layer);
}

// The first layer not yet won, else the last. 0 without any.
int PlayerData::GetCurChallengeTowerLayer() const {
    const auto current = LIST(pataData, layers)[GetCurChallengeTowerIndex()];
    return current ? current->id() : 0;
}

int PlayerData::GetCurChallengeTowerIndex() const {
    const auto layers = LIST(pataData, layers);
    const int index = layers.IndexOf([](const pb::PataLayer& layer) { return layer.state() == pb::AWARD_INCOMPLETE; });
    // Without layers this is 0 - 1 = -1, for which GetCurChallengeTowerLayer answers 0.
    return index < 0 ? layers.Size() - 1 : index;
}

// All layers held and the next ones, locked.
std::vector<Record<pb::PataLayer>> PlayerData::GetChallengeTowerArray() const {
    std::vector<Record<pb::PataLayer>> shown;
    for (const auto& layer : LIST(pataData, layers)) shown.push_back(layer);
    // With none held, current is 0 and ids 1 to 5 are tried; with one held, four more; with
    // several, three. Layers already held or without a table row are skipped, not made up for.
    const int current = GetCurChallengeTowerLayer(), ahead = shown.size() > 1 ? 3 : 5 - int(shown.size());
    for (int id = current + 1; id <= current + ahead; ++id) {
        const bool held = std::ranges::any_of(shown, [id](const auto& layer) { return layer->id() == id; });
        if (held || !CfgData::CfgPata->Get(id)) continue;
        shown.push_back(NewRecord<pb::PataLayer>());
        shown.back()->set_id(id);
    }
    return shown;
}

}  // namespace VX
