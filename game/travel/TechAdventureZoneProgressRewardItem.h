#pragma once
#include "engine/motion/Animation.h"
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A reward for exploring a zone, at its place on the bar. A touch claims it once it is reached, else asks what it
// holds.
class TechAdventureZoneProgressRewardItem : public engine::Component {
public:
    using Component::Component;
    void SetData(bool isOpen, int zoneId, const Record<pb::TechnologyZoneAward>& award, float w);  // the bar's width
    const Record<pb::TechnologyZoneAward>& Award() const { return award; }
    engine::Vector3 BoxPosition() const { return m_Box.node->transform.Position(); }
    void Awake() override;

private:
    void UpdateAward();
    void Refresh();
    void OnClickHandler();

    engine::Bound<engine::Image, engine::Animation, ExButton> m_Box{*this, "Box"};
    engine::Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    engine::Bound<> m_Lock{*this, "Lock"}, m_Gou{*this, "Gou"}, m_GlowNode{*this, "GlowNode"};
    Record<pb::TechnologyZoneAward> award;
};

}  // namespace VX
