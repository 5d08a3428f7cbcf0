#pragma once
#include "engine/tween/Tween.h"

namespace engine {

// Tweens after and beside each other:
//     Sequence().Append(Tween::Scale(…)).Join(Tween::Fade(…)).AppendInterval(1.5).AppendCallback(…);
class Sequence : public Tween {
public:
    Sequence();

    Sequence Append(Tween tween);  // after all that is there
    Sequence Join(Tween tween);    // beside what was appended last
    Sequence AppendInterval(double seconds);
    Sequence AppendCallback(Callback<> callback);

private:
    struct Steps;
    Steps& Own();
};

}  // namespace engine
