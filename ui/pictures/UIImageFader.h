/*
 * Enabling the node starts a dimming of 0.3 seconds, lighter if "@isLighter" says so; the other
 * methods change the shade afterwards.
 */
#pragma once
#include "engine/widgets/Graphic.h"

namespace VX {

// Dims what lies behind a dialog.
class UIImageFader : public engine::Component {
public:
    using Component::Component;
    void OnEnable() override { ShowDialogBackground(node.Setting("isLighter", false), 0.3f, 0); }
    void ShowDialogBackground(bool lighter, float duration, float delay);
    void ShowDialogBackgroundFast();
    void DarkenBackground(float duration);

private:
    // Needs a Graphic on the same node.
    engine::Graphic& Image() const { return *node.Get<engine::Graphic>(); }
};

}  // namespace VX
