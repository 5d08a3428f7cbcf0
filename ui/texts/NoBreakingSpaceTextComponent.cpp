#include "engine/widgets/Text.h"
#include "ui/texts/NoBreakingSpace.h"

namespace VX {

// Keeps the text of its node on one line: spaces become ones at which no line is broken.
// No layout uses it yet.
class NoBreakingSpaceTextComponent : public engine::Component {
public:
    using Component::Component;
    void LateUpdate() override {
        std::string& text = node.Get<engine::Text>()->text;
        if (text.find(' ') != text.npos) text = WithNoBreakingSpaces(text);
    }
    void OnDisable() override { SetEnabled(false); }  // what is hidden once keeps its words as they are then
};

WIDGET(NoBreakingSpaceTextComponent);

}  // namespace VX
