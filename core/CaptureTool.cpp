/*
 * Photographs the screen once a frame for captureTime seconds and saves the pictures as PNG files.
 * Awake hooks Draw into the GUI update, and its button leads through ToCapture to the StartCapture
 * routine, which calls CaptureCamera and then waits a frame. CaptureCamera copies the pixels at
 * once and leaves the saving to CoroutineRunner. The folder name and the counter are static, so
 * instances share them.
 */
#include "core/CaptureTool.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>

#include "core/CoroutineRunner.h"
#include "core/FrameHookRunner.h"
#include "engine/draw/Snapshot.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/scene/Node.h"
#include "engine/stage/Screen.h"
#include "engine/terminal/Gui.h"

namespace VX {
namespace {

std::filesystem::path Folder() {
    return engine::Application::DataPath().parent_path() / CaptureTool::ScreenshotPrifixName;
}

}  // namespace

WIDGET(CaptureTool);

void CaptureTool::Awake() {
    Instance = this;
    if (auto* hooks = FrameHookRunner::Instance()) hooks->OnGUIUpdate += engine::Call<&CaptureTool::Draw>(*this);
}

void CaptureTool::Draw() {
    if (!ActiveAndEnabled()) return;
    constexpr engine::Vector2 kSize{300, 150};
    ScreenshotPrifixName = engine::Gui::TextField(ScreenshotPrifixName, kSize);
    if (engine::Gui::Button("Capture", kSize)) ToCapture(captureTime);
}

void CaptureTool::ToCapture(float time) {
    captureTime = time;
    StartRoutine(StartCapture(), "StartCapture");
}

engine::Routine CaptureTool::StartCapture() {
    std::filesystem::create_directories(Folder());
    // Numbering starts again at 1.png, so a second run into the same folder uses the same file
    // names.
    Clear();
    const double begin = engine::Time::real;
    while (engine::Time::real - begin <= captureTime) {
        CaptureCamera({{0, 0}, {float(engine::Screen::width), float(engine::Screen::height)}});
        co_await engine::Frames(1);
    }
}

engine::Bitmap CaptureTool::CaptureCamera(const engine::Rect& rect) {
    const engine::Bitmap screen = engine::Snapshot::Take();
    // Near edges are kept on the screen and far edges no lower than the near ones, so a size can't
    // be negative: on a screen 1920 wide, x from 1800 to 2000 gives left 1800 and width 120.
    const int left = std::clamp(int(rect.min.x), 0, screen.width), top = std::clamp(int(rect.min.y), 0, screen.height);
    engine::Bitmap part(std::clamp(int(rect.max.x), left, screen.width) - left,
                        std::clamp(int(rect.max.y), top, screen.height) - top);
    for (int y = 0; y < part.height; ++y)
        std::copy_n(screen.data.begin() + ((top + y) * screen.width + left) * 4, part.width * 4,
                    part.data.begin() + y * part.width * 4);
    const auto file = Folder() / fmt::format("{}.png", ++count);
    // The lambda holds copies of part and file, since this call's own variables are gone when the
    // picture is written.
    CoroutineRunner::DelayCall(0, {CoroutineRunner::instance(), [part, file] {
                                       engine::Snapshot::Save(part, file);
                                       engine::Log::Info("截屏了一张照片: {0}", file.string());
                                   }});
    return part;
}

}  // namespace VX
