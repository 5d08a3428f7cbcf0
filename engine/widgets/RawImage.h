#pragma once
#include "engine/widgets/Graphic.h"

namespace engine {

struct Texture;

class RawImage : public Graphic {
public:
    explicit RawImage(Node& node) : Graphic(node) {}

    std::shared_ptr<const Texture> texture;

    void CopyFrom(const Component& original) override;
    struct Slot {
        RawImage* rawImage;
    };
};

}  // namespace engine
