/*
 * Colours the tab by its state, once in Awake for the state it starts with and then on each change
 * of value. "Label" has to be there, while "Lit" and the outline may be missing.
 */
#include "ui/widgets/Tab.h"

#include "engine/scene/Need.h"
#include "engine/widgets/Outline.h"
#include "engine/widgets/Text.h"

namespace VX {

WIDGET(Tab);

void Tab::Awake() {
    onValueChanged += engine::Call<&Tab::Paint>(*this);
    Paint();
}

void Tab::Paint() {
    if (engine::Node* lit = node.Find("Lit")) lit->SetActive(IsOn());
    const engine::Node& label = engine::Need(node, "Label");
    const auto text =
        IsOn() ? node.Setting<std::string>("labelOn", "#893E31") : node.Setting<std::string>("labelOff", "#C4B4B1");
    label.Get<engine::Text>()->color = engine::Color::Hex(text);
    if (auto* outline = label.Get<engine::Outline>())
        outline->color = engine::Color::Hex(IsOn() ? "#632C18" : "#844226");
}

}  // namespace VX
