/*
 * Registers the group, whose list Toggle fills and reads by itself.
 */
#include "engine/widgets/ToggleGroup.h"

#include "engine/widgets/Toggle.h"

namespace engine {

WIDGET(ToggleGroup);

}  // namespace engine
