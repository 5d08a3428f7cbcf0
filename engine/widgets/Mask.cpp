/*
 * Clips the stage to the node once drawing enters it.
 */
#include "engine/widgets/Mask.h"

#include "engine/stage/Stage.h"

namespace engine {

void Mask::Enter(Stage& stage) const { stage.Clip(); }

WIDGET(Mask);

}  // namespace engine
