#pragma once
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// An event of a zone, and how far the player has got with it.
class TechAdventureEventItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::TechnologyEvent>& event);
    const Record<pb::TechnologyEvent>& Event() const { return evt; }
    std::string Count() const;  // 2/3, the 2 in red until it is done
    void Awake() override;

private:
    engine::Bound<ExButton> m_Node{*this, "Node"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextName{*this, "TextName"}, m_TextNum{*this, "TextNum"};
    engine::Bound<> m_Shade{*this, "Shade"}, m_ImgGou{*this, "ImgGou"};
    Record<pb::TechnologyEvent> evt;
};

}  // namespace VX
