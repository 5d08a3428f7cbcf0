#pragma once
#include "ui/PopupBase.h"

namespace VX {

// Covers the screen until there is something to see. It comes with the main scene.
class SplashPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { Instance = this; }
    static void Hide() {
        if (Instance) Instance->node.SetActive(false);
    }

private:
    static inline engine::Ref<SplashPopup> Instance;
};

}  // namespace VX
