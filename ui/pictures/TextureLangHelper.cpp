#include "engine/scene/Node.h"

namespace VX {

// Marks a picture that differs by language, for those who draw them. It does nothing in the game.
// No layout uses it yet.
class TextureLangHelper : public engine::Component {
public:
    using Component::Component;
};

WIDGET(TextureLangHelper);

}  // namespace VX
