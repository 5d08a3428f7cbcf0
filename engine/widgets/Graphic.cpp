/*
 * Reads color and touch setting from the node, and decides whether the graphic can be seen.
 */
#include "engine/widgets/Graphic.h"

#include "engine/widgets/CanvasGroup.h"

namespace engine {

Graphic::Graphic(Node& node)
    : Drawn(node),
      color(Color::Hex(node.Setting<std::string>("color"))),
      raycastTarget(node.Setting("raycastTarget", true)) {}

// One alpha of 0, in the color, a group or a pose, hides it.
bool Graphic::Visible() const { return ActiveAndEnabled() && color.a * CanvasGroup::AlphaAt(node) > 0; }

void Graphic::CopyFrom(const Component& original) {
    auto& other = static_cast<const Graphic&>(original);
    color = other.color;
    material = other.material;
    raycastTarget = other.raycastTarget;
}

}  // namespace engine
