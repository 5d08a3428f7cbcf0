#include "game/village/VillageBuildings.h"

#include <algorithm>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/popups/VillagePopups.h"
#include "engine/base/Time.h"
#include "engine/scene/Need.h"
#include "game/village/LevelUpEffect.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(VillageBuildings);

void VillageBuildings::Show(int chapter, const pb::Civilization& village) {
    StopRoutine("rise");
    mChapter = chapter;
    for (Building& building : mBuildings) building.level = 0;  // another rival's
    SetLevels(village);
    Tool::LoadImage(*m_Road.image, fmt::format("village_road_{}", chapter));
    for (size_t i = 0; i < mBuildings.size(); ++i) {
        Tool::LoadImage(*mBuildings[i].image, PictureOf(chapter, int(i + 1)));
        SetBuilt(mBuildings[i], mBuildings[i].level);
    }
}

void VillageBuildings::RiseTo(const pb::Civilization& village) {
    SetLevels(village);
    StopRoutine("rise");
    StartRoutine(Rise(), "rise");
}

void VillageBuildings::SetLevels(const pb::Civilization& village) {
    const auto first = CfgData::GetEndLv(mChapter - 1), last = CfgData::GetEndLv(mChapter);
    for (const auto& building : village.bulidings()) {
        const int type = CfgData::CfgBuilding->Row(CfgData::BuildingKey(building.id(), building.level())).type();
        if (type >= 1 && type <= int(mBuildings.size()))
            mBuildings[size_t(type - 1)].level =
                std::clamp(float(building.level() - first) / float(last - first), 0.0f, 1.0f);
    }
}

engine::Routine VillageBuildings::Rise() {
    constexpr float kPerSecond = 0.1f;
    while (UIManager::ContainsOpenPopup(PopupConst::BuildingShopPopup)) co_await engine::Seconds(0.1);
    for (Building& building : mBuildings)
        if (building.built < building.level) engine::Need<LevelUpEffect>(*building.node, "Shine").Play();
    while (std::ranges::any_of(mBuildings, [](auto& building) { return building.built < building.level; })) {
        for (Building& building : mBuildings)
            SetBuilt(building, std::min(building.level, building.built + float(engine::Time::delta) * kPerSecond));
        co_await engine::Frames(1);
    }
}

void VillageBuildings::SetBuilt(Building& building, float part) {
    constexpr float kLowest = 0.25f, kRoof = 0.9f;  // of what has been begun; over the roof a scaffold would float
    building.built = part;
    const float height = part > 0 ? kLowest + (1 - kLowest) * part : 0;
    building.image->SetFillAmount(height);
    engine::Node& scaffold = engine::Need(*building.node, "Scaffold");
    scaffold.SetActive(part > 0 && height < kRoof);
    scaffold.transform.SetLocalPosition({0, (height - 0.5f) * building.node->transform.Size().y});
    engine::Need(*building.node, "Site").SetActive(part <= 0);
    engine::Need(*building.node, "Done").SetActive(part >= 1);
}

}  // namespace VX
