/*
 * Lets tools ask for their controls anew in each pass while the nodes behind them live on. The nth
 * request gets the panel's nth child back if its kind is the same, and with it what was pressed or
 * typed. At the end of a frame Pass runs the listeners, then destroys the children that weren't
 * asked for.
 */
#include "engine/terminal/Gui.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/scene/Frame.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

class GuiButton : public Control {
public:
    using Control::Control;
    bool pressed = false;
    void OnPointerClick(const Pointer&) override { pressed = true; }
};
WIDGET(GuiButton);

constexpr float kGap = 10;

Ref<Node> panel;
size_t asked = 0;  // in this pass
float top = kGap;  // of the next one

Node& Add(const std::string& kind) {
    if (!panel) {
        const Layout layout{
            {"@is", "Canvas CanvasScaler Raycaster"}, {"@overrideSorting", true}, {"@sortingOrder", 32000}};
        panel = &Node::Make(std::make_shared<const Layout>(layout), "Gui", Scene::Kept());
    }
    const Layout layout{{"@is", "Image " + kind},
                        {"@sprite", "plain"},
                        {"@anchors", {0, 1, 0, 1}},
                        {"Text", {{"@is", "Text"}, {"@color", "#241046"}}}};
    return Node::Make(std::make_shared<const Layout>(layout), kind, *panel);
}

// The control at the next place, from the last pass if it was there already.
template <class Kind>
std::pair<Kind*, bool> Next(const std::string& kind, Vector2 size) {
    const auto known = panel ? panel->Children() : std::vector<Node*>();
    const bool isNew = asked >= known.size() || known[asked]->name != kind;
    // A mismatch drops this control and all after it, so that the new one can take their index. If
    // a field between two buttons is no longer asked for, the second button is made anew.
    for (size_t i = asked; isNew && i < known.size(); ++i) known[i]->Destroy();
    Node& node = isNew ? Add(kind) : *known[asked];
    node.transform.pivot = {0, 1};
    node.transform.anchoredPosition = {kGap, -top};
    node.transform.sizeDelta = size;
    // With heights of 100 the controls begin at 10, 120 and 230.
    top += size.y + kGap;
    ++asked;
    return {node.Get<Kind>(), isNew};
}

void Pass() {
    asked = 0, top = kGap;
    Gui::OnPass()();
    const auto known = panel ? panel->Children() : std::vector<Node*>();
    for (size_t i = asked; i < known.size(); ++i) known[i]->Destroy();
}

}  // namespace

Signal<>& Gui::OnPass() {
    static Signal<> signal;
    // A static's initializer runs once, so the first call hooks Pass and later ones don't add it
    // again.
    [[maybe_unused]] static const bool hooked = (Frame::OnEnd() += Callback<>(Process(), Pass), true);
    return signal;
}

bool Gui::Button(const std::string& text, Vector2 size) {
    auto* button = Next<GuiButton>("GuiButton", size).first;
    Need<Text>(button->node, "Text").text = text;
    // Reading clears it, so a click counts for one pass.
    return std::exchange(button->pressed, false);
}

std::string Gui::TextField(const std::string& beginsWith, Vector2 size) {
    const auto [field, isNew] = Next<InputField>("InputField", size);
    // Only for a new field, else each pass would overwrite what was typed.
    if (isNew) field->SetText(beginsWith);
    return field->GetText();
}

}  // namespace engine
