#include "engine/widgets/Text.h"

namespace VX {

// Keeps the text of its node on one line: spaces become ones at which no line is broken.
class NoBreakingSpaceTextComponent : public engine::Component {
public:
    using Component::Component;
    void LateUpdate() override {
        constexpr std::string_view kNoBreakingSpace = "\u00A0";
        std::string& text = node.Get<engine::Text>()->text;
        for (size_t at = 0; (at = text.find(' ', at)) != text.npos;) text.replace(at, 1, kNoBreakingSpace);
    }
    void OnDisable() override { SetEnabled(false); }  // what is hidden once keeps its words as they are then
};

WIDGET(NoBreakingSpaceTextComponent);

}  // namespace VX
