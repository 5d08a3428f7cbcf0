/*
 * Sizes and places a background around the centre of its parent. Fit runs once in Start and again
 * at each resize event, and works from the picture's own size, the screen's shape and the canvas
 * match in ScreenSizeChecker. A picture that has no size yet leaves the layout's size as it is
 * until the next resize.
 */
#include <algorithm>
#include <cmath>

#include "engine/stage/Screen.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/RawImage.h"
#include "ui/screens/ScreenSizeChecker.h"

namespace VX {

// A background picture that covers the screen, whatever its shape. What matters in it, "@horizon" of its height from
// below, lies as high on the screen: a wide one shows only a strip of the picture.
class FullScreenImage : public engine::Component {
public:
    using Component::Component;
    void Start() override {
        // The centre is both anchor and pivot, as the shift at the end of Fit is counted from
        // there.
        node.transform.anchorMin = node.transform.anchorMax = node.transform.pivot = {0.5f, 0.5f};
        Fit();
        ScreenSizeChecker::OnResizeEvent() += engine::Call<&FullScreenImage::Fit>(*this);
    }

private:
    engine::Vector2 NativeSize() const {
        // A RawImage decides by itself: without a texture the size is zero, even if the node also
        // has an Image.
        if (auto* raw = node.Get<engine::RawImage>()) return raw->texture ? raw->texture->size : engine::Vector2();
        auto* image = node.Get<engine::Image>();
        return image && image->sprite ? image->sprite->size : engine::Vector2();
    }

    void Fit() {
        using std::ceil;
        const engine::Vector2 design{720, 1280}, native = NativeSize();
        if (native.x <= 0 || native.y <= 0) return;
        const float screenWidth = float(engine::Screen::width), screenHeight = float(engine::Screen::height);
        const float aspect = screenWidth / screenHeight, match = ScreenSizeChecker::MatchWidthOrHeight;
        float width = design.x, height = design.y;
        if (design.x / design.y < aspect) {
            // On a 960 by 1280 screen with a match of 1 the width is 0.75 * 1280 = 960, and a
            // picture of 720 by 1280 gets the height 1706.7, rounded up to 1707. Rounding up
            // leaves no gap at the edge.
            if (match > 0.5f) width = ceil(aspect * design.y);
            height = ceil(width * native.y / design.x);
        } else if (design.x / design.y > aspect) {
            // On a 1080 by 2160 screen with a match of 0 the canvas is 2 * 720 = 1440 high, so a
            // picture of 720 by 1280 grows to 810 by 1440.
            height = match == 0 ? std::max(ceil(screenHeight / screenWidth * design.x), native.y) : native.y;
            width = ceil(height / native.y * native.x);
        }
        node.transform.SetSize({width, height});
        // With a horizon of 0.8, a canvas 1280 high and a picture 1707 high, the shift is 0.3 *
        // -427 = -128.1. The horizon, 512.1 above the picture's middle, then lies 384 above the
        // screen's, which is 0.8 of its height.
        if (mHorizon != kMiddle)
            node.transform.anchoredPosition.y = (mHorizon - kMiddle) * (ScreenSizeChecker::RealScreenSize.y - height);
    }

    static constexpr float kMiddle = 0.5f;
    const float mHorizon = node.Setting("horizon", kMiddle);
};

WIDGET(FullScreenImage);

}  // namespace VX
