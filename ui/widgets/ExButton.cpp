/*
 * Derives the look of a button from its enabled flag and its obstacle: either makes it grey, but
 * only the flag stops presses. Awake notes the materials and colours that SetGray later puts back,
 * so it has to run before the first greying. A press scales the node and plays a sound, the
 * release scales it back, and a click goes to the base class or shows the obstacle.
 */
#include "ui/widgets/ExButton.h"

#include "core/Tool.h"
#include "engine/terminal/Preview.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/RawImage.h"
#include "ui/boxes/ToastManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

WIDGET(ExButton);
[[maybe_unused]] static const bool previewed = engine::KeepInPreview("ExButton");

namespace {

constexpr double kDuration = 0.2;

// A factor on the button's own scale: "Big" grows under the finger, and an unknown kind stays as
// it is.
float PressScale(const std::string& kind) {
    if (kind == "Normal") return 0.94f;
    if (kind == "Small") return 0.8f;
    if (kind == "Big") return 1.2f;
    return 1;
}

}  // namespace

ExButton::ExButton(engine::Node& node)
    : Button(node), mScaleNum(PressScale(node.Setting<std::string>("pressScale", "Normal"))) {}

void ExButton::Awake() {
    // Presses scale from this and not from the current scale, so quick ones don't add up: 1 goes
    // to 0.94 and back to 1.
    mBtnScale = node.transform.localScale;
    for (auto* image : node.GetAll<engine::Image>()) mImages.emplace_back(image, image->material);
    for (auto* image : node.GetAll<engine::RawImage>()) mImages.emplace_back(image, image->material);
    for (auto* text : node.GetAll<engine::Text>()) mTexts.emplace_back(text, text->color);
}

// Call it while the button is not grey, or the grey look's colour is stored as the text's own.
void ExButton::UpdateTextsColor() {
    for (auto& [text, own] : mTexts)
        if (text) own = text->color;
}

void ExButton::SetEnable(bool value) {
    if (std::exchange(mEnable, value) != value) OnEnable();
}

void ExButton::SetEnableNoGray(bool value) { mEnable = value; }

void ExButton::SetObstacle(std::string why) {
    mObstacle = std::move(why);
    OnEnable();
}

void ExButton::SetGray(bool value) {
    const auto gray = value ? Tool::GrayMaterialMaterial() : nullptr;
    for (auto& [image, own] : mImages)
        if (image) image->material = gray ? gray : own;
    for (auto& [text, own] : mTexts)
        if (text) text->color = value ? engine::Color() : own;
}

void ExButton::PlayFx() const {
    switch (buttonSoundType) {
        case None:
            return;
        case Box:
            return SoundManager::PlayFx(SoundConst::ClickBox);
        case TechBox:
            return SoundManager::PlayFx(SoundConst::ClickTravel);
        case TechAdventureStart:
            return SoundManager::PlayFx(SoundConst::TravelStart);
        // Normal, and numbers without a case of their own, share the plain click.
        default:
            return SoundManager::PlayFx(SoundConst::Click);
    }
}

void ExButton::OnPointerDown(const engine::Pointer& pointer) {
    if (!mEnable) return;
    Button::OnPointerDown(pointer);
    engine::Tween::Scale(node, mBtnScale * mScaleNum, kDuration);
    if (interactable) PlayFx();
}

void ExButton::OnPointerUp(const engine::Pointer& pointer) {
    if (!mEnable) return;
    Button::OnPointerUp(pointer);
    engine::Tween::Scale(node, mBtnScale, kDuration);
}

void ExButton::OnPointerClick(const engine::Pointer& pointer) {
    // Usable() is asked first, so a disabled button doesn't explain its obstacle.
    if (Usable() && !mObstacle.empty()) return ToastManager::ShowToast(mObstacle);
    Button::OnPointerClick(pointer);
}

}  // namespace VX
