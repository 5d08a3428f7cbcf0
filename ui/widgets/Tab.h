#pragma once
#include "engine/widgets/Toggle.h"

namespace VX {

// A toggle whose "Label" tells by its colours whether it is on: "@labelOn" and "@labelOff" are those of the text.
class Tab : public engine::Toggle {
public:
    using Toggle::Toggle;
    void Awake() override;

private:
    void Paint();
};

}  // namespace VX
