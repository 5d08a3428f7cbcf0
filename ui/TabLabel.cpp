#include "engine/widgets/Outline.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Toggle.h"

namespace VX {

using engine::Color;

// On the label of a tab: its colours tell whether the tab is on.
class TabLabel : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        auto& tab = *node.GetAbove<engine::Toggle>();
        tab.onValueChanged += {*this, [this](bool isOn) { Paint(isOn); }};
        Paint(tab.IsOn());
    }

private:
    void Paint(bool isOn) {
        node.Get<engine::Text>()->color = Color::Hex(isOn ? "#893E31" : "#C4B4B1");
        node.Get<engine::Outline>()->color = Color::Hex(isOn ? "#632C18" : "#844226");
    }
};

WIDGET(TabLabel);

}  // namespace VX
