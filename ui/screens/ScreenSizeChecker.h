#pragma once
#include "engine/base/Signal.h"
#include "engine/stage/CanvasScaler.h"

namespace VX {

// Fits the root canvas to the device's screen, and tells when that has changed.
class ScreenSizeChecker : public engine::Component {
public:
    using Component::Component;
    static inline engine::Vector2 RealScreenSize{720, 1280};  // of the canvas, in reference pixels
    static inline float MatchWidthOrHeight = 0;               // 0: width
    static engine::Signal<>& OnResizeEvent();

    void CheckAndFixSize();
    void Awake() override;
    void Update() override;

private:
    int mWidth = 0, mHeight = 0;
    int mIntervalCheckFrame = 10;
};

}  // namespace VX
