#pragma once
#include "engine/widgets/Graphic.h"

namespace engine {

struct Sprite;

class Image : public Graphic {
public:
    explicit Image(Node& node) : Graphic(node) {}

    std::shared_ptr<const Sprite> sprite;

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
