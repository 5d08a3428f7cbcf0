#pragma once
#include <memory>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/RawImage.h"

namespace VX {

// Small things that many screens do with their nodes.
struct Tool {
    static void ResetLocalTrans(engine::Node& node);      // at its parent's pivot, neither turned nor scaled
    static void ResetLocalRectTrans(engine::Node& node);  // fills its anchors too

    // Lifts an effect above the screen that it belongs to, and hides it. Once for each copy: it adds.
    static void FixEffectDepth(engine::Node& effect, int baseOrderId);
    static void PlayEffect(engine::Node& effect);  // shows it, and plays all that is in it

    // Shows a picture once it has loaded. Without one the old one stays.
    static void LoadImage(engine::Image& image, const std::string& name, bool nativeSize = false,
                          engine::Callback<> onShown = {});
    static void LoadImage(engine::RawImage& image, const std::string& name, bool nativeSize = false,
                          engine::Callback<> onShown = {});
    static void SetImage(engine::Image& image, const std::shared_ptr<const engine::Sprite>& sprite,
                         float standardW);  // at its own size, but no higher than that
    static engine::Vector3 Str2Vector3(std::string_view text, char separator);

    static void Preload();                                                  // the two below
    static std::shared_ptr<const engine::Material> GrayMaterialMaterial();  // null until it has loaded
    static std::shared_ptr<const engine::Material> DarkMaterialMaterial();
};

}  // namespace VX
