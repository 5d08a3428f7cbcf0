#include "engine/widgets/Mask.h"

#include "engine/Stage.h"

namespace engine {

void Mask::Enter(Stage& stage) const { stage.Clip(); }

WIDGET(Mask);

}  // namespace engine
