#include "engine/widgets/Graphic.h"

#include "engine/widgets/CanvasGroup.h"

namespace engine {
namespace {

std::vector<Graphic*> covers;

}  // namespace

Graphic::Graphic(Node& node)
    : Drawn(node),
      color(Color::Hex(node.Setting<std::string>("color"))),
      raycastTarget(node.Setting("raycastTarget", true)),
      cover(node.Setting("cover", false)) {
    if (cover) covers.push_back(this);
}

Graphic::~Graphic() {
    if (cover) std::erase(covers, this);
}

const std::vector<Graphic*>& Graphic::Covers() { return covers; }

bool Graphic::Visible() const { return ActiveAndEnabled() && color.a * CanvasGroup::AlphaAt(node) > 0; }

void Graphic::CopyFrom(const Component& original) {
    auto& other = static_cast<const Graphic&>(original);
    color = other.color;
    material = other.material;
    raycastTarget = other.raycastTarget;
}

}  // namespace engine
