/*
 * Decides whether a step of the guide can be shown now: the target must be active and not hidden
 * by a list, then in view, or for a press hold a control that a touch gets to.
 */
#include "game/main/GuideTarget.h"

#include <algorithm>

#include "engine/touch/Reach.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/ScrollRect.h"
#include "game/main/MainWindow.h"
#include "ui/screens/SwipeManager.h"

namespace VX {

bool IsWithinReach(const engine::Node& target, bool toPress) {
    if (!target.ActiveInTree() || !engine::ScrollRect::AllShow(target)) return false;
    const engine::Reach reach;
    if (!toPress) return reach.IsInView(target);
    if (target.GetAbove<MainWindow>() && !SwipeManager::IsActive()) return false;  // the pages' buttons do nothing
    // One usable control is enough.
    return std::ranges::any_of(target.GetAll<engine::Control>(false),
                               [&](auto* control) { return control->Usable() && reach.PlaceOn(control->node); });
}

}  // namespace VX
