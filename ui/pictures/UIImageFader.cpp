/*
 * Turns the node's graphic black and animates its opacity: from clear to 0.2 or 0.6 for a dialog,
 * and to 0.89 from whatever it is now.
 */
#include "ui/pictures/UIImageFader.h"

#include "engine/tween/Tween.h"

namespace VX {

WIDGET(UIImageFader);

void UIImageFader::ShowDialogBackground(bool lighter, float duration, float delay) {
    Image().color = {0, 0, 0, 0};
    engine::Tween::Color(Image(), {0, 0, 0, lighter ? 0.2f : 0.6f}, duration).SetDelay(delay);
}

void UIImageFader::ShowDialogBackgroundFast() { Image().color = {0, 0, 0, 0.6f}; }

void UIImageFader::DarkenBackground(float duration) { engine::Tween::Color(Image(), {0, 0, 0, 0.89f}, duration); }

}  // namespace VX
