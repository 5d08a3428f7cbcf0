#pragma once
#include <fmt/core.h>

#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"

namespace VX {

// How much there is of what is needed, on a bar.
inline void ShowProgress(engine::Slider& bar, int64_t value, int64_t needed) {
    bar.SetMaxValue(float(needed));
    bar.SetValue(float(value));
}
// On a bar and as 2/3.
inline void ShowProgress(engine::Slider& bar, engine::Text& text, int64_t value, int64_t needed) {
    ShowProgress(bar, value, needed);
    text.text = fmt::format("{}/{}", value, needed);
}

}  // namespace VX
