/*
 * Puts a visible component on the stage that it enters.
 */
#include "engine/stage/Drawn.h"

#include "engine/stage/Stage.h"

namespace engine {

void Drawn::Enter(Stage& stage) const { stage.Add(*this); }

}  // namespace engine
