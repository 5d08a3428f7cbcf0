#include "engine/assets/Asset.h"
#include "engine/widgets/Graphic.h"

namespace VX {

// Lets the picture of its node drift.
// No layout uses it yet.
class TextureMoveEffect : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        auto* graphic = node.Get<engine::Graphic>();
        if (!graphic) return;
        mMaterial = std::make_shared<engine::Material>("TextureMoveEffect");
        mMaterial->shader = "UI/Unlit/Transparent";
        graphic->material = mMaterial;
    }
    void Update() override {
        if (mMaterial) mMaterial->textureOffset = mMaterial->textureOffset + mSpeed * float(engine::Time::delta);
    }

private:
    const engine::Vector2 mSpeed{node.Setting("driftX", 0.4f), node.Setting("driftY", 0.0f)};  // pictures a second
    std::shared_ptr<engine::Material> mMaterial;
};

WIDGET(TextureMoveEffect);

}  // namespace VX
