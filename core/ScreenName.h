#pragma once
#include "engine/base/Callback.h"

namespace VX {

// The name of a window or popup, which is the name of its asset and class, with the type of the
// parameter that it takes.
template <class Parameter = void>
struct ScreenName {
    const char* name;
};

// What a screen was opened with, null when that is nothing:
//     void SetParameter(const Payload& parameter) override {
//         if (auto* gift = ParameterOf(PopupConst::GiftNoSpinPopup, parameter)) mGift = *gift;
template <class Parameter>
const Parameter* ParameterOf(ScreenName<Parameter>, const engine::Payload& parameter) {
    return std::any_cast<Parameter>(&parameter);
}

}  // namespace VX
