/*
 * A control reacts only if its own switch, its active state and the groups above all allow it.
 */
#include "engine/widgets/Control.h"

#include "engine/widgets/CanvasGroup.h"

namespace engine {

bool Control::Usable() const { return interactable && ActiveAndEnabled() && CanvasGroup::InteractableAt(node); }

void Control::CopyFrom(const Component& original) { interactable = static_cast<const Control&>(original).interactable; }

}  // namespace engine
