#include "engine/widgets/Image.h"

#include <algorithm>

namespace engine {

void Image::SetFillAmount(float part) { mFillAmount = part > 0 ? std::min(part, 1.0f) : 0; }

void Image::SetNativeSize() {
    if (sprite) node.transform.SetSize(sprite->size);
}

void Image::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    auto& other = static_cast<const Image&>(original);
    sprite = other.sprite;
    mFillAmount = other.mFillAmount;
}

WIDGET(Image);

}  // namespace engine
