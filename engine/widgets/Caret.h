#pragma once
#include <vector>

#include "engine/stage/Drawn.h"

namespace engine {

// Shows in the text of its node where the next letter will stand, and underlines what an input method is still at.
class Caret : public Drawn {
public:
    using Drawn::Drawn;
    size_t at = 0, composed = 0;  // in the text: where it stands, and where what is composed before it begins
    double since = 0;             // when it moved: it blinks from then on

    struct Place {
        size_t at = 0;  // of a letter in the text, in bytes
        Rect where;
        bool toLeft = false;  // the next letter stands there
        Vector2 Beginning() const { return {toLeft ? where.max.x : where.min.x, where.Center().y}; }
    };
    std::vector<Place> Places() const;  // of all letters in their order, then of the one that would come next

    void Draw(Painter& painter) const override;
};

}  // namespace engine
