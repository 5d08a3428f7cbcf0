/*
 * Checks that the capture tool writes numbered pictures into the typed folder, next to the data
 * folder, by working its field and button and then looking at the disk.
 */
#include "core/CaptureTool.h"

#include <filesystem>

#include "engine/program/Application.h"
#include "tests/World.h"

namespace VX {
namespace {

class CaptureToolTest : public World {};

TEST_F(CaptureToolTest, TakesPicturesIntoTheFolderThatIsTyped) {
    const auto folder = engine::Application::DataPath().parent_path() / "captured";
    // Pictures left by an earlier run would satisfy the check below.
    std::filesystem::remove_all(folder);
    // A short capture time leaves room for several pictures in the 0.3 seconds after the press.
    Make(R"("CaptureTool")").Get<CaptureTool>()->captureTime = 0.04f;
    Run(0.05);
    Type("InputField", "captured");
    Run(0.05);
    Press("Capture");
    Run(0.3);
    EXPECT_GT(CaptureTool::count, 1);
    EXPECT_TRUE(exists(folder / "1.png") && exists(folder / std::to_string(CaptureTool::count).append(".png")));
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace VX
