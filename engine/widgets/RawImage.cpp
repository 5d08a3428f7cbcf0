#include "engine/widgets/RawImage.h"

namespace engine {

void RawImage::SetNativeSize() {
    if (texture) node.transform.SetSize(texture->size);
}

void RawImage::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    texture = static_cast<const RawImage&>(original).texture;
}

WIDGET(RawImage);

}  // namespace engine
