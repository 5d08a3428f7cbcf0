#include "engine/assets/Asset.h"
#include "engine/motion/Particles.h"

namespace VX {

// Lets a text that stands in the world be covered by what is before it.
// No layout uses it yet.
class TextMeshZTestFix : public engine::Component {
public:
    using Component::Component;
    void Start() override {
        auto* renderer = node.Get<engine::Renderer>();
        if (!renderer || !renderer->material) return;
        auto own = std::make_shared<engine::Material>(*renderer->material);
        own->shader = "GUI/TextMesh Shader";
        renderer->material = own;
    }
};

WIDGET(TextMeshZTestFix);

}  // namespace VX
