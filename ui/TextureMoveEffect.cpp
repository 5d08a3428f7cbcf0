#include "engine/Asset.h"
#include "engine/widgets/Graphic.h"

namespace VX {

// Lets the picture of its node drift.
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
        constexpr engine::Vector2 kSpeed{0.4f, 0};  // widths of the picture by the second
        if (mMaterial) mMaterial->textureOffset = mMaterial->textureOffset + kSpeed * float(engine::Time::delta);
    }

private:
    std::shared_ptr<engine::Material> mMaterial;
};

WIDGET(TextureMoveEffect);

}  // namespace VX
