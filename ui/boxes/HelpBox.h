#pragma once
#include <string>

#include "engine/scene/Bound.h"
#include "ui/boxes/Tip.h"

namespace VX {

// An explanation that lies over its screen until it is touched.
//     "HelpBox": {"@use": "HelpBox"}
class HelpBox : public engine::Component {
public:
    using Component::Component;
    void Show(const std::string& text);
    void Awake() override { HideWhenTouched(node); }
    struct Slot {
        HelpBox* helpBox;
    };

private:
    engine::Bound<> m_Bg0{*this, "Bg0"};
    engine::Bound<engine::Text> m_TxtHelp{*this, "TxtHelp"};
};

}  // namespace VX
