#pragma once
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A union in a list, and the way to all about it.
class UnionItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Guild>& guild);

private:
    engine::Bound<engine::Image> m_Icon{*this, "Icon"};
    engine::Bound<engine::Text> m_UnionName{*this, "UnionName"}, m_Numb{*this, "Numb"}, m_LV{*this, "LV"};
    engine::Bound<ExButton> m_AddUnion{*this, "AddUnion"};
};

}  // namespace VX
