/*
 * Decides which node lies over another, whether touches reach a node, and how large a root canvas
 * is.
 */
#include "engine/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/Screen.h"
#include "engine/widgets/CanvasGroup.h"

namespace engine {
namespace {

std::vector<int> PathTo(const Node& node) {
    std::vector<int> path;
    for (const Node* step = &node; step->Parent(); step = step->Parent()) path.push_back(step->SiblingIndex());
    std::ranges::reverse(path);
    return path;
}

}  // namespace

// Goes up to the root, each canvas replacing the order found below it, until one overrides
// sorting. A canvas of order 5 below a root canvas of order 2 gives 2, or 5 if it overrides.
// Without a canvas it is 0.
int Canvas::OrderOf(const Node& node) {
    int order = 0;
    for (const Node* step = &node; step; step = step->Parent())
        if (auto* canvas = step->Get<Canvas>()) {
            order = canvas->sortingOrder;
            if (canvas->overrideSorting) break;
        }
    return order;
}

bool Canvas::IsOver(const Node& upper, const Node& lower) {
    const int difference = OrderOf(upper) - OrderOf(lower);
    // Paths compare index by index from the root down, so {0, 2} lies over {0, 1, 5}, and a child
    // {0, 1} over its parent {0}.
    return difference != 0 ? difference > 0 : PathTo(upper) > PathTo(lower);
}

void Canvas::CopyFrom(const Component& original) {
    auto& other = static_cast<const Canvas&>(original);
    sortingOrder = other.sortingOrder;
    overrideSorting = other.overrideSorting;
}

bool Raycaster::Reaches(const Node& node) {
    const auto* canvas = node.GetAbove<Canvas>();
    // The raycaster has to be on the node of the nearest canvas; one on a canvas further up
    // doesn't count.
    const auto* raycaster = canvas ? canvas->node.Get<Raycaster>() : nullptr;
    return raycaster && raycaster->ActiveAndEnabled() && canvas->ActiveAndEnabled() && CanvasGroup::BlocksAt(node);
}

void CanvasScaler::Fit() {
    const float width = float(Screen::width), height = float(Screen::height);
    const float across = std::log2(width / referenceResolution.x), up = std::log2(height / referenceResolution.y);
    // Mixes the two ratios as logarithms, so that twice and half as large cancel out. A screen of
    // 1440 × 1280 has across 1 and up 0: a match of 0 gives a pixel of 2 and a canvas of 720 ×
    // 640, a match of 1 a pixel of 1 and 1440 × 1280.
    const float pixel = std::exp2(across + (up - across) * matchWidthOrHeight);
    Transform& transform = node.transform;
    transform.anchorMin = transform.anchorMax = {0.5f, 0.5f};
    transform.sizeDelta = {width / pixel, height / pixel};
    transform.localScale = {kWorldUnit, kWorldUnit, kWorldUnit};
}

WIDGET(Canvas);
WIDGET(Raycaster);
WIDGET(CanvasScaler);

}  // namespace engine
