#include "ui/screens/ScreenSizeChecker.h"

namespace VX {

// A square background as high as the canvas.
// No layout uses it yet.
class AutoResizeTexture : public engine::Component {
public:
    using Component::Component;
    void Start() override {
        OnResize();
        ScreenSizeChecker::OnResizeEvent() += engine::Call<&AutoResizeTexture::OnResize>(*this);
    }

private:
    void OnResize() {
        const float side = ScreenSizeChecker::RealScreenSize.y;
        node.transform.SetSize({side, side});
    }
};

WIDGET(AutoResizeTexture);

}  // namespace VX
