#pragma once
#include "engine/assets/Asset.h"
#include "engine/widgets/Graphic.h"

namespace engine {

class RawImage : public Graphic {
public:
    explicit RawImage(Node& node);

    std::shared_ptr<const Texture> texture;
    std::string awaited;   // as an image's
    void SetNativeSize();  // as large as that

    void Draw(Painter& painter) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        RawImage* rawImage;
    };
};

}  // namespace engine
