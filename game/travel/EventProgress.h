#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"

namespace VX {

// How far an event of the tech adventure has got: 2/3, and a star for each step.
class EventProgress : public engine::Component {
public:
    using Component::Component;
    void SetData(const pb::TechnologyEvent& event);
    struct Slot {
        EventProgress* eventProgress;
    };

private:
    engine::Bound<engine::Text> m_TextEventProgress{*this, "TextEventProgress"};
    engine::Bound<> m_StarsNode{*this, "StarsNode"}, m_ImgStarFull{*this, "ImgStarFull"},
        m_ImgStarEmpty{*this, "ImgStarEmpty"};
};

}  // namespace VX
