/*
 * Lists the controls that can be pressed now, those of them that show, and the open popups. Seen
 * first draws up the set of visible nodes, and the constructor then looks up each control in it.
 * The result is a snapshot and doesn't follow later changes of the scene.
 */
#include "monkey/Sight.h"

#include <fmt/format.h>

#include <map>
#include <unordered_set>

#include "engine/scene/Scene.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/Graphic.h"
#include "ui/screens/PopupBase.h"

namespace VX {
namespace {

using engine::Node;

// Nodes of which some part shows.
std::unordered_set<const Node*> Seen() {
    constexpr float kFaint = 0.05f, kTiny = 0.02f;
    std::unordered_set<const Node*> seen;
    const engine::Stage stage(engine::Scene::Root());
    for (const auto& item : stage.Items()) {
        const auto* graphic = dynamic_cast<const engine::Graphic*>(item.drawn);
        const auto size = item.place.Bounds().Size();
        if (item.alpha < kFaint || size.x < kTiny || size.y < kTiny || (graphic && !graphic->Visible())) continue;
        // The ancestors of a drawn node count as seen too, since a control may have its picture in
        // a child. The climb ends at the first node already in the set, as its ancestors went in
        // with it.
        for (const Node* step = &item.drawn->node; step && seen.insert(step).second;) step = step->Parent();
    }
    return seen;
}

std::string PathOf(const Node& node) {
    const Node* screen = node.Parent();
    while (screen && !screen->IsScreen()) screen = screen->Parent();
    const std::string part =
        node.name == "ActiveButton" ? node.Parent()->name + "/" : "";  // as all page tabs are called
    return (screen ? screen->name + "/" : "") + part + node.name;
}

}  // namespace

Sight::Sight() {
    const engine::Reach reach;
    const auto shown = Seen();
    std::map<std::string, int> count;
    for (const auto* control : engine::Scene::Root().GetAll<engine::Control>(false)) {
        if (!control->Usable() || !reach.Obstacle(control->node).empty()) continue;
        std::string name = PathOf(control->node);
        // Twins are numbered by order: the second Shop/Buy becomes Shop/Buy#2. Unseen ones count
        // too, so a name means the same control in both lists.
        if (const int number = ++count[name]; number > 1) name += fmt::format("#{}", number);
        if (shown.contains(&control->node)) seen.push_back(name);
        pressable.push_back(std::move(name));
    }
    for (const auto* popup : engine::Scene::Root().GetAll<PopupBase>(false)) popups.push_back(popup->node.name);
}

}  // namespace VX
