/*
 * Draws a chapter's village and lets its buildings grow. Show sets the whole picture at once,
 * while RiseTo takes newer levels and leaves it to the routine "rise" to bring built up to level
 * over many frames. Both get their numbers through SetLevels and draw through SetBuilt. RiseTo
 * counts with the chapter of the last Show, so Show has to come first.
 */
#include "game/village/VillageBuildings.h"

#include <algorithm>

#include "core/Tool.h"
#include "data/Villages.h"
#include "data/popups/VillagePopups.h"
#include "engine/base/Time.h"
#include "engine/scene/Need.h"
#include "game/village/LevelUpEffect.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(VillageBuildings);

void VillageBuildings::Show(int chapter, const pb::Civilization& village) {
    // A rise begun for the village before must not go on with this one's levels.
    StopRoutine("rise");
    mChapter = chapter;
    for (Building& building : mBuildings) building.level = 0;  // another rival's
    // Has to come before SetBuilt, which compares with mLevels.
    SetLevels(village);
    Tool::LoadImage(*m_Road.image, fmt::format("village_road_{}", chapter));
    for (size_t i = 0; i < mBuildings.size(); ++i) {
        const std::string picture = PictureOf(chapter, int(i + 1));
        Tool::LoadImage(*mBuildings[i].image, picture);
        for (auto* part : engine::Need(*mBuildings[i].node, "Yard").GetAll<engine::Image>())
            if (part->node.Setting<std::string>("sprite").empty()) Tool::LoadImage(*part, picture);
        SetBuilt(mBuildings[i], mBuildings[i].level);
    }
}

void VillageBuildings::RiseTo(const pb::Civilization& village) {
    if (!SetLevels(village)) return;
    StopRoutine("rise");
    StartRoutine(Rise(), "rise");
}

// True when one has changed.
bool VillageBuildings::SetLevels(const pb::Civilization& village) {
    // Levels count on from chapter to chapter: if the one before ends at 20 and this one at 30,
    // level 23 is 3 of 10 here, 18 is 0 and 35 is 10.
    const auto first = CfgData::GetEndLv(mChapter - 1);
    mLevels = float(CfgData::GetEndLv(mChapter) - first);
    bool hasChanged = false;
    for (const auto& building : village.bulidings()) {
        const int type = LevelRow(building).type();
        if (type < 1 || type > int(mBuildings.size())) continue;
        const float level = std::clamp(float(building.level() - first), 0.0f, mLevels);
        // |= doesn't short-circuit, so each level is stored even when a change has already been
        // found.
        hasChanged |= std::exchange(mBuildings[size_t(type - 1)].level, level) != level;
    }
    return hasChanged;
}

engine::Routine VillageBuildings::Rise() {
    constexpr float kPerSecond = 2;
    while (UIManager::ContainsOpenPopup(PopupConst::BuildingShopPopup)) co_await engine::Seconds(0.1);
    for (Building& building : mBuildings)
        if (building.built < building.level) engine::Need<LevelUpEffect>(*building.node, "Shine").Play();
    while (std::ranges::any_of(mBuildings, [](auto& building) { return building.built < building.level; })) {
        // Two levels a second; min holds a building at its own level while others still rise.
        for (Building& building : mBuildings)
            SetBuilt(building, std::min(building.level, building.built + float(engine::Time::delta) * kPerSecond));
        co_await engine::Frames(1);
    }
}

void VillageBuildings::SetBuilt(Building& building, float levels) const {
    constexpr float kLowest = 0.2f, kLevelsToRoof = 4;
    building.built = levels;
    // One level gives 0.2 + 0.8 / 4 = 0.4 of the height, two give 0.6, and from four on it stays
    // 1.
    const float height = levels > 0 ? std::min(kLowest + (1 - kLowest) * levels / kLevelsToRoof, 1.0f) : 0;
    building.image->SetFillAmount(height);
    engine::Node& scaffold = engine::Need(*building.node, "Scaffold");
    scaffold.SetActive(levels > 0 && levels < kLevelsToRoof);
    // Moves with the fill: for a node 200 high, y is -20 at a height of 0.4 and 20 at 0.6.
    scaffold.transform.SetLocalPosition({0, (height - 0.5f) * building.node->transform.Size().y});
    engine::Need(*building.node, "Site").SetActive(levels <= 0);
    engine::Need(*building.node, "Done").SetActive(levels >= mLevels);
    for (engine::Node* part : engine::Need(*building.node, "Yard").Children())
        part->SetActive(levels >= part->Setting("fromLevel", 0.0f));
}

}  // namespace VX
