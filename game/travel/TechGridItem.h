#pragma once
#include "data/tables/TechnologyTables.h"
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A technology of a zone, grey until the player has it.
class TechGridItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgTechnologyItem* cfgTech);
    const Record<pb::Technology>& Technology() const { return techData; }
    void Awake() override;

private:
    engine::Bound<engine::Image, ExButton> m_ImgBg{*this, "ImgBg"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<> m_StarNode{*this, "StarNode"};
    Record<pb::Technology> techData;  // without a level for one that the player doesn't have
};

}  // namespace VX
