#pragma once
#include <vector>

#include "engine/widgets/Image.h"

namespace VX {

// A bet button drawn from two pictures, "@normalSprite" and "@pressedSprite". It takes presses but doesn't show
// them: each look gives way to the disabled one at once. No layout uses it yet.
class BetButtonBehaviour : public engine::Component {
public:
    using Component::Component;
    void Start() override;

    void ShowNormal();
    void ShowHighlighted();
    void ShowPressed();
    void ShowDisabled() { Show("normalSprite"); }
    void HandleSpinStart() { ShowDisabled(); }
    void HandleSpinEnd();

private:
    void Show(const char* sprite, float lowered = 0);

    std::vector<std::pair<engine::Node*, engine::Vector3>> mPlaces;  // of the children
    bool mIsPressed = false;
};

}  // namespace VX
