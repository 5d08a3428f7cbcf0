#pragma once
#include "engine/Asset.h"
#include "engine/widgets/Graphic.h"

namespace engine {

class Image : public Graphic {
public:
    explicit Image(Node& node) : Graphic(node) {}

    std::shared_ptr<const Sprite> sprite;
    std::string awaited;   // the name of the one that still loads: what arrives after a later wish is not shown
    void SetNativeSize();  // as large as that

    float FillAmount() const { return mFillAmount; }
    void SetFillAmount(float part);  // from 0 to 1

    void CopyFrom(const Component& original) override;
    struct Slot {
        Image* image;
    };

private:
    float mFillAmount = 1;
};

}  // namespace engine
