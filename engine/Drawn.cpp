/*
 * Puts a drawn component on the stage by adding itself.
 */
#include "engine/Drawn.h"

#include "engine/Stage.h"

namespace engine {

void Drawn::Enter(Stage& stage) const { stage.Add(*this); }

}  // namespace engine
