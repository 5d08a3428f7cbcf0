/*
 * Helpers that act directly on the nodes and images passed in. Pictures and materials are
 * requested from ResourceManager and put in place by callback: an image remembers the name it last
 * asked for, while the two shared materials are kept once they arrive. An effect goes through
 * FixEffectDepth first, which leaves it hidden, and through PlayEffect when it is to be seen.
 */
#include "core/Tool.h"

#include <charconv>

#include "core/ResourceManager.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Particles.h"
#include "engine/stage/Canvas.h"

namespace VX {
namespace {

// A material that many share, loaded when it is first asked for.
class SharedMaterial {
public:
    explicit SharedMaterial(const char* name) : mName(name) {}
    std::shared_ptr<const engine::Material> Get() {
        if (!mMaterial && !mAsked) {
            // Set before the request, because a callback that ran within the call would otherwise
            // have its reset overwritten.
            mAsked = true;
            ResourceManager::LoadAssetAsync<engine::Material>(mName, {engine::Process(), [this](auto material) {
                                                                          mMaterial = material;
                                                                          // After a null result this lets the next Get ask
                                                                          // again.
                                                                          mAsked = false;
                                                                      }});
        }
        return mMaterial;
    }

private:
    const char* const mName;
    std::shared_ptr<const engine::Material> mMaterial;
    bool mAsked = false;
};

template <class Picture, class Image>
void Load(Image& image, std::shared_ptr<const Picture> Image::* place, const std::string& name, bool nativeSize,
          engine::Callback<> onShown) {
    // The last request wins: after asking for "a" and then "b", a late "a" finds "b" awaited and
    // is dropped, without onShown.
    image.awaited = name;
    ResourceManager::LoadAssetAsync<Picture>(name, {image, [=, &image](std::shared_ptr<const Picture> picture) {
                                                        if (!picture || image.awaited != name) return;
                                                        image.*place = picture;
                                                        if (nativeSize) image.SetNativeSize();
                                                        onShown();
                                                    }});
}

}  // namespace

void Tool::ResetLocalTrans(engine::Node& node) {
    node.transform.localScale = {1, 1, 1};
    node.transform.localRotation = {};
    node.transform.SetLocalPosition({});
}

void Tool::ResetLocalRectTrans(engine::Node& node) {
    node.transform.SetOffsets({}, {});
    node.transform.pivot = {0.5f, 0.5f};
    ResetLocalTrans(node);
}

void Tool::FixEffectDepth(engine::Node& effect, int baseOrderId) {
    // Adding keeps the order within the effect: 0 and 2 with a base of 100 become 100 and 102.
    for (auto* renderer : effect.GetAll<engine::Renderer>()) renderer->sortingOrder += baseOrderId;
    for (auto* canvas : effect.GetAll<engine::Canvas>()) canvas->sortingOrder += baseOrderId;
    effect.SetActive(false);
}

void Tool::PlayEffect(engine::Node& effect) {
    effect.SetActive(true);
    for (auto* particles : effect.GetAll<engine::ParticleSystem>()) particles->Play();
    for (auto* animation : effect.GetAll<engine::Animation>()) animation->Play();
}

void Tool::LoadImage(engine::Image& image, const std::string& name, bool nativeSize, engine::Callback<> onShown) {
    Load<engine::Sprite>(image, &engine::Image::sprite, name, nativeSize, std::move(onShown));
}

void Tool::LoadImage(engine::RawImage& image, const std::string& name, bool nativeSize, engine::Callback<> onShown) {
    Load<engine::Texture>(image, &engine::RawImage::texture, name, nativeSize, std::move(onShown));
}

void Tool::SetImage(engine::Image& image, const std::shared_ptr<const engine::Sprite>& sprite, float standardW) {
    if (!sprite) return;
    image.sprite = sprite;
    const engine::Vector2 size = sprite->size;
    // The limit is for the height, and the width shrinks with it: 200 x 400 under a limit of 100
    // is scaled by 0.25 to 50 x 100, while 80 x 60 stays.
    image.node.transform.SetOwnSize(size.y > standardW ? size * (standardW / size.y) : size);
}

engine::Vector3 Tool::Str2Vector3(std::string_view text, char separator) {
    // Parts that are missing or can't be read stay 0, as from_chars then leaves them alone: "4,5"
    // gives 4, 5, 0. Spaces aren't skipped, so "1, 2,3" gives 1, 0, 3.
    float parts[3] = {};
    for (float& part : parts) {
        const size_t end = std::min(text.find(separator), text.size());
        std::from_chars(text.data(), text.data() + end, part);
        // Clamped, since the last part has no separator to step over.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return {parts[0], parts[1], parts[2]};
}

void Tool::Preload() {
    // Called for the loads they start; what they return isn't needed here.
    GrayMaterialMaterial();
    DarkMaterialMaterial();
}

std::shared_ptr<const engine::Material> Tool::GrayMaterialMaterial() {
    static SharedMaterial material("GrayMaterial");
    return material.Get();
}

std::shared_ptr<const engine::Material> Tool::DarkMaterialMaterial() {
    static SharedMaterial material("DarkMaterial");
    return material.Get();
}

}  // namespace VX
