#pragma once
#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"
#include "engine/scene/Component.h"

namespace VX {

// Takes a picture of every frame for some seconds, into a folder beside the program's data. Developers put it into a
// scene, where it shows a field for the folder's name and a button. No scene has it yet.
class CaptureTool : public engine::Component {
public:
    using Component::Component;
    static inline engine::Ref<CaptureTool> Instance;
    static inline std::string ScreenshotPrifixName = "default";  // the folder
    static inline int count = 0;                                 // of the last picture
    static void Clear() { count = 0; }

    float captureTime = 15;  // seconds

    void Awake() override;
    void ToCapture(float time);
    engine::Bitmap CaptureCamera(const engine::Rect& rect);  // in pixels from the top left; written a frame later

private:
    void Draw();
    engine::Routine StartCapture();
};

}  // namespace VX
