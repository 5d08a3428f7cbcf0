#pragma once
#include <algorithm>

#include "engine/scene/Bound.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// For a part of a screen that lies over the rest until it is touched.
inline void HideWhenTouched(engine::Node& tip) {
    auto& button = *tip.Get<ExButton>();
    button.onClick += {button, [&tip] { tip.SetActive(false); }};
}

// Puts its box at a place in the world, or as near to that as it is seen whole.
inline void PlaceInTip(engine::Node& box, engine::Vector3 place) {
    box.transform.SetPosition(place);
    const engine::Transform& tip = box.Parent()->transform;
    const engine::Rect screen = tip.LocalRect(), shown = box.transform.BoundsIn(&tip);
    const auto wayIn = [](float least, float min, float max, float most) {
        constexpr float kEdge = 8;
        return std::max(0.0f, least + kEdge - min) - std::max(0.0f, max + kEdge - most);
    };
    engine::Vector2& at = box.transform.anchoredPosition;
    at = at + engine::Vector2{wayIn(screen.min.x, shown.min.x, shown.max.x, screen.max.x),
                              wayIn(screen.min.y, shown.min.y, shown.max.y, screen.max.y)};
}

// One that needs no class of its own:    Tip m_TipMask{*this, "TipMask"};
struct Tip : engine::Bound<ExButton> {
    Tip(const engine::Component& screen, std::string_view name) : Bound(screen, name) { HideWhenTouched(*node); }
};

}  // namespace VX
