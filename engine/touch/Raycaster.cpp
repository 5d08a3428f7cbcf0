/*
 * Tells whether touches get to a node: its canvas must be active, with an active raycaster beside
 * it, and canvas groups mustn't let them through.
 */
#include "engine/touch/Raycaster.h"

#include "engine/stage/Canvas.h"
#include "engine/widgets/CanvasGroup.h"

namespace engine {

bool Raycaster::Reaches(const Node& node) {
    const auto* canvas = node.GetAbove<Canvas>();
    const auto* raycaster = canvas ? canvas->node.Get<Raycaster>() : nullptr;
    return raycaster && raycaster->ActiveAndEnabled() && canvas->ActiveAndEnabled() && CanvasGroup::BlocksAt(node);
}

WIDGET(Raycaster);

}  // namespace engine
