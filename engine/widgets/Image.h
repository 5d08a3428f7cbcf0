#pragma once
#include "engine/assets/Asset.h"
#include "engine/widgets/Graphic.h"

namespace engine {

class Image : public Graphic {
public:
    explicit Image(Node& node);

    std::shared_ptr<const Sprite> sprite;
    std::string awaited;   // the name of the one that still loads: what arrives after a later wish is not shown
    void SetNativeSize();  // as large as that

    float FillAmount() const { return mFillAmount; }
    void SetFillAmount(float part);  // from 0 to 1

    void Draw(Painter& painter) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        Image* image;
    };

private:
    void DrawRound(Painter& painter, const Sprite& shown, const Rect& on) const;

    float mFillAmount = 1;
    enum class Fill { Across, Up, Round } mFill;  // the way it is filled: "@fill"
    const bool mKeepShape;                        // "@keepShape": fits into its node instead of being stretched
};

}  // namespace engine
