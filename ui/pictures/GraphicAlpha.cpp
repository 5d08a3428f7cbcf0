/*
 * Awake remembers the opacity that the layout gives the picture, and Update looks at each frame
 * whether a texture or sprite has come or gone. FadeAlpha then hides the graphic or fades it in to
 * the remembered opacity.
 */
#include "engine/program/Log.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/RawImage.h"

namespace VX {

// Keeps a picture invisible until it has loaded, then fades it in: "@fade" is Fast, Normal or Slow.
// No layout uses it yet.
class GraphicAlpha : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        mGraphic = node.Get<engine::Graphic>();
        if (!mGraphic) return engine::Log::Error(" this {} not exist Graphic", node.name);
        mTargetAlpha = mGraphic->color.a;
        FadeAlpha();
    }
    void Update() override {
        // Compares presence alone: one picture replaced by another starts no new fade.
        if (mGraphic && HasPicture() != mHadPicture) FadeAlpha();
    }

private:
    bool HasPicture() const {
        if (auto* raw = dynamic_cast<engine::RawImage*>(mGraphic)) return bool(raw->texture);
        auto* image = dynamic_cast<engine::Image*>(mGraphic);
        return image && image->sprite;
    }
    void FadeAlpha() {
        mHadPicture = HasPicture();
        // Ends a fade still under way, so that it can't go on changing the opacity set below.
        engine::Tween::Complete(*mGraphic);
        if (!mHadPicture) return mGraphic->SetAlpha(0);
        // A picture that is there from the start already has its full opacity and shows at once,
        // without a fade.
        if (mGraphic->color.a >= mTargetAlpha) return;
        mGraphic->SetAlpha(0);
        const std::string speed = node.Setting<std::string>("fade");
        // Any other word, or none, counts as Normal: 0.4 seconds.
        engine::Tween::Fade(*mGraphic, mTargetAlpha, speed == "Fast" ? 0.2 : speed == "Slow" ? 1 : 0.4);
    }

    engine::Graphic* mGraphic = nullptr;
    float mTargetAlpha = 1;
    bool mHadPicture = false;
};

WIDGET(GraphicAlpha);

}  // namespace VX
