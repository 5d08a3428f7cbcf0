#pragma once
#include "engine/scene/Bound.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// For a part of a screen that lies over the rest until it is touched.
inline void HideWhenTouched(engine::Node& tip) {
    auto& button = *tip.Get<ExButton>();
    button.onClick += {button, [&tip] { tip.SetActive(false); }};
}

// One that needs no class of its own:    Tip m_TipMask{*this, "TipMask"};
struct Tip : engine::Bound<ExButton> {
    Tip(const engine::Component& screen, std::string_view name) : Bound(screen, name) { HideWhenTouched(*node); }
};

}  // namespace VX
