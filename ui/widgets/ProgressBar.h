#pragma once
#include "engine/widgets/Image.h"

namespace VX {

// A bar that fills from the left, with a handle at the end of what is full.
class ProgressBar : public engine::Image {
public:
    using Image::Image;
    void SetProgressBarValue(float value);                      // from 0 to 1
    void SetProgressBarValue(int64_t value, int64_t maximum) {  // 0 when there is no maximum
        SetProgressBarValue(maximum > 0 ? float(double(value) / double(maximum)) : 0);
    }
    struct Slot {
        ProgressBar* progressBar;
    };
};

}  // namespace VX
