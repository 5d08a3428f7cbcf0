#include "engine/widgets/Graphic.h"

namespace VX {

// Takes touches where its node is, and draws nothing.
// No layout uses it yet.
class ExText : public engine::Graphic {
public:
    using Graphic::Graphic;
    void Draw(engine::Painter&) const override {}
};

WIDGET(ExText);

}  // namespace VX
