/*
 * Settles what is drawn over what, by the order of the canvases and then by the place in the tree.
 * IsOver climbs from two nodes to compare them, while Enter hands the order to the stage's state.
 */
#include "engine/stage/Canvas.h"

#include <algorithm>

#include "engine/stage/Stage.h"
#include "engine/touch/Raycaster.h"

namespace engine {
namespace {

std::vector<int> PathTo(const Node& node) {
    std::vector<int> path;
    for (const Node* step = &node; step->Parent(); step = step->Parent()) path.push_back(step->SiblingIndex());
    std::ranges::reverse(path);
    return path;
}

}  // namespace

int Canvas::OrderOf(const Node& node) {
    int order = 0;
    for (const Node* step = &node; step; step = step->Parent())
        if (auto* canvas = step->Get<Canvas>()) {
            // A canvas further up replaces this order unless this one overrides: 5 below a root of
            // 2 yields 2.
            order = canvas->sortingOrder;
            if (canvas->overrideSorting) break;
        }
    return order;
}

bool Canvas::IsOver(const Node& upper, const Node& lower) {
    const int difference = OrderOf(upper) - OrderOf(lower);
    // Paths compare number by number: {0, 2} is over {0, 1, 7}, and a child {0, 1} over its parent
    // {0}.
    return difference != 0 ? difference > 0 : PathTo(upper) > PathTo(lower);
}

void Canvas::Enter(Stage& stage) const {
    auto& state = stage.state;
    if (overrideSorting || !state.inCanvas) state.order = sortingOrder;
    state.inCanvas = true;
    const auto* raycaster = node.Get<Raycaster>();
    state.touchable = raycaster && raycaster->ActiveAndEnabled();
}

void Canvas::CopyFrom(const Component& original) {
    auto& other = static_cast<const Canvas&>(original);
    sortingOrder = other.sortingOrder;
    overrideSorting = other.overrideSorting;
}

WIDGET(Canvas);

}  // namespace engine
