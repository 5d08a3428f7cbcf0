/*
 * Sizes its canvas, on waking and at each update, so that it covers the screen at the scale left
 * in Screen::pixel.
 */
#include "engine/stage/CanvasScaler.h"

#include <cmath>

#include "engine/stage/Canvas.h"
#include "engine/stage/Screen.h"

namespace engine {

void CanvasScaler::Fit() {
    const float width = float(Screen::width), height = float(Screen::height);
    const float across = std::log2(width / referenceResolution.x), up = std::log2(height / referenceResolution.y);
    // Mixed as logarithms, so twice the width and half the height cancel out at a match of 0.5:
    // the scale is 1.
    const float pixel = std::exp2(across + (up - across) * matchWidthOrHeight);
    Screen::pixel = pixel;
    Transform& transform = node.transform;
    transform.anchorMin = transform.anchorMax = {0.5f, 0.5f};
    transform.sizeDelta = {width / pixel, height / pixel};
    transform.localScale = {kWorldUnit, kWorldUnit, kWorldUnit};
}

WIDGET(CanvasScaler);

}  // namespace engine
