#pragma once
#include "engine/Bound.h"
#include "ui/ExButton.h"

namespace VX {

// A part of a screen that lies over the rest until it is touched:    Tip m_TipMask{*this, "TipMask"};
struct Tip : engine::Bound<ExButton> {
    Tip(const engine::Component& screen, std::string_view name) : Bound(screen, name) {
        exButton->onClick += {*exButton, [tip = node] { tip->SetActive(false); }};
    }
};

}  // namespace VX
