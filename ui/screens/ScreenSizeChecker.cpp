/*
 * Computes the canvas size and which side to match from the window's size, on waking, on the
 * window's resize signal and by a regular look at the screen. Results go into static fields that
 * other screens read.
 */
#include "ui/screens/ScreenSizeChecker.h"

#include "engine/draw/Window.h"
#include "engine/stage/Screen.h"

namespace VX {

WIDGET(ScreenSizeChecker);

engine::Signal<>& ScreenSizeChecker::OnResizeEvent() {
    static engine::Signal<> event;
    return event;
}

void ScreenSizeChecker::CheckAndFixSize() {
    constexpr float kDesignWidth = 720, kDesignHeight = 1280;
    mWidth = engine::Screen::width, mHeight = engine::Screen::height;
    const float width = float(mWidth), height = float(mHeight);
    RealScreenSize = {kDesignWidth, kDesignHeight};
    // The limit is 1280 / 720. A 1080x2400 screen is taller and gives 720x1600, matching width;
    // 1536x2048 gives 960x1280, matching height.
    const bool tall = height / width > 1.7777778f;
    if (tall) {
        RealScreenSize.y = height * kDesignWidth / width;
    } else {
        RealScreenSize.x = width * kDesignHeight / height;
    }
    engine::CanvasScaler::matchWidthOrHeight = MatchWidthOrHeight = tall ? 0 : 1;
    if (auto* scaler = node.Get<engine::CanvasScaler>()) scaler->Fit();
    // Comes last, so that listeners read the new values.
    OnResizeEvent()();
}

void ScreenSizeChecker::Awake() {
    CheckAndFixSize();
    engine::Window::OnResize() += engine::Call<&ScreenSizeChecker::CheckAndFixSize>(*this);
}

void ScreenSizeChecker::Update() {
    // The first look comes at the tenth update, later ones at every fifth.
    if (--mIntervalCheckFrame > 0) return;
    mIntervalCheckFrame = 5;
    if (mWidth != engine::Screen::width || mHeight != engine::Screen::height) CheckAndFixSize();
}

}  // namespace VX
