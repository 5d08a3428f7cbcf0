/*
 * Stretches one texture over the node's area in the graphic's colour, and draws nothing while
 * there is none.
 */
#include "engine/widgets/RawImage.h"

#include "engine/assets/Assets.h"
#include "engine/draw/Painter.h"

namespace engine {

RawImage::RawImage(Node& node) : Graphic(node) {
    texture = Assets::Named<Texture>(node.Setting<std::string>("sprite"));
}

void RawImage::Draw(Painter& painter) const {
    if (texture) painter.Show(*texture, painter.Area(), color);
}

void RawImage::SetNativeSize() {
    // Without a texture the node keeps the size it has.
    if (texture) node.transform.SetOwnSize(texture->size);
}

void RawImage::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    texture = static_cast<const RawImage&>(original).texture;
}

WIDGET(RawImage);

}  // namespace engine
