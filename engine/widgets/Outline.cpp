#include "engine/widgets/Outline.h"

namespace engine {

WIDGET(Outline);

}  // namespace engine
