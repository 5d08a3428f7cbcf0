#pragma once
#include "ui/screens/PopupBase.h"

namespace VX {

// Covers the screen until there is something to see. It comes with the main scene.
class SplashPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { Instance = this; }
    static void Show() { SetShown(true); }
    static void Hide() { SetShown(false); }

private:
    static void SetShown(bool shown) {
        if (Instance) Instance->node.SetActive(shown);
    }
    static inline engine::Ref<SplashPopup> Instance;
};

}  // namespace VX
