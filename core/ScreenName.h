#pragma once
#include <stdexcept>
#include <string>

#include "engine/base/Callback.h"

namespace VX {

// The name of a window or popup, which is the name of its asset and class, with the type of the
// parameter that it takes.
template <class Parameter = void>
struct ScreenName {
    const char* name;
};

// What a screen was opened with. Fails by name when that is something else:
//     void SetParameter(const Payload& parameter) override {
//         mGift = ParameterOf(PopupConst::GiftNoSpinPopup, parameter);
template <class Parameter>
const Parameter& ParameterOf(ScreenName<Parameter> screen, const engine::Payload& parameter) {
    if (auto* given = std::any_cast<Parameter>(&parameter)) return *given;
    throw std::invalid_argument(std::string(screen.name) + " was opened without what it shows");
}

}  // namespace VX
