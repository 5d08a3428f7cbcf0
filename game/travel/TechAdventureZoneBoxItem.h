#pragma once
#include <vector>

#include "data/tables/TechnologyTables.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Text.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The box of a zone on the map: how far the player has explored it. It shakes while a reward waits, and leads to
// the rewards.
class TechAdventureZoneBoxItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgTechnologyZoneItem* cfg);
    void Start() override;

private:
    void ZoneProgressChangeCheck(const std::vector<int>& zones);
    void CheckAndOpenZoneProgress();

    engine::Bound<ExButton> m_BtnBox{*this, "BtnBox"};
    engine::Bound<engine::Animation> m_BoxIcon{*this, "BoxIcon"};
    engine::Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    const CfgTechnologyZoneItem* cfgZone = nullptr;
};

}  // namespace VX
