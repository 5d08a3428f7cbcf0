/*
 * Puts a node above what covers it by giving it a Canvas with its own sorting order, and a
 * Raycaster so that it takes touches there. Lift notes what it added or changed, and Lower takes
 * back just that; one object holds one node at a time.
 */
#include "game/main/Lifted.h"

#include "engine/stage/Canvas.h"
#include "engine/touch/Raycaster.h"

namespace VX {

using engine::Canvas, engine::Node, engine::Raycaster, engine::ScrollRect;

void Lifted::Lift(Node& node, int order) {
    // A second call with the same node skips this, so the saved values stay those from before the
    // first, and only the order changes.
    if (mNode.Get() != &node) {
        Lower();
        auto* canvas = node.Get<Canvas>();
        mNode = &node;
        mAddedCanvas = !canvas, mAddedRaycaster = !node.Get<Raycaster>();
        mOverrode = canvas && canvas->overrideSorting;
        mOrder = canvas ? canvas->sortingOrder : 0;
        if (mAddedCanvas) node.Add<Canvas>();
        if (mAddedRaycaster) {
            const double since = node.GetAbove<Raycaster>()->since;
            node.Add<Raycaster>().since = since;  // the player has seen it before: it can be pressed at once
        }
        // Lists that are still already aren't noted, or Lower would set free what something else
        // had stopped.
        for (Node* above = node.Parent(); above; above = above->Parent())
            if (auto* list = above->Get<ScrollRect>(); list && !list->still) {
                list->still = true;
                mLists.emplace_back(list);
            }
    }
    auto& canvas = *node.Get<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingOrder = order;
}

void Lifted::Lower() {
    for (const auto& list : std::exchange(mLists, {}))
        if (list) list->still = false;
    const engine::Ref<Node> node = std::exchange(mNode, nullptr);
    if (!node) return;
    auto* canvas = node->Get<Canvas>();
    auto* raycaster = node->Get<Raycaster>();
    if (mAddedRaycaster && raycaster) node->Remove(*raycaster);
    if (canvas && mAddedCanvas) {
        node->Remove(*canvas);
    } else if (canvas) {
        canvas->overrideSorting = mOverrode;
        canvas->sortingOrder = mOrder;
    }
}

}  // namespace VX
