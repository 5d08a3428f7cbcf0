/*
 * Builds a temporary copy of the file catalogue whose configuration switches UseObb on, and runs
 * the splash scene on it. Watch sets the state of the expansion file, then collects the
 * percentages on the screen until AppMain exists.
 */
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"
#include "engine/assets/Content.h"
#include "engine/program/File.h"
#include "engine/program/Settings.h"
#include "tests/World.h"

namespace VX {
namespace {

using engine::Application, engine::Content, engine::File::Write;

// A build whose store delivers a big file beside the package.
class SplashSceneTest : public World {
protected:
    SplashSceneTest() {
        const std::filesystem::path config = mFolder / "GameConfig.json";
        Write(config, R"({"UseObb": true})");
        auto catalogue = nlohmann::json::parse(Content::BuiltIn().Text());
        for (auto& file : catalogue.at("files")) {
            const std::string path = file.at("path");
            // The catalogue now lies in another folder, so the other files are named by their
            // place under the data path.
            file["path"] = path.ends_with("GameConfig.json") ? config : Application::DataPath() / path;
        }
        Write(mFolder / "catalogue.json", catalogue.dump());
        Content::Open(mFolder);
    }
    ~SplashSceneTest() override {
        engine::Settings::Set("expansionFile", "none");
        // The usual content is opened again before the folder goes, so that nothing refers to
        // deleted files.
        Content::Open(Application::DataPath());
        std::filesystem::remove_all(mFolder);
    }

    // What it shows until the main scene is there.
    std::string Watch(const char* expansionFile) {
        engine::Settings::Set("expansionFile", expansionFile);
        const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
        engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
        std::string seen;
        EXPECT_TRUE(RunUntil([&] {
            // A number that stays for many frames is added once, as the text already ends with it:
            // 25% and then 50% give "25%50%".
            for (const char* part : {"25%", "50%", "75%", "100%"})
                if (Shown(part) && !seen.ends_with(part)) seen += part;
            return engine::Scene::Find("AppMain");
        }));
        return seen;
    }

private:
    // The process id keeps test runs at the same time out of each other's folder.
    const std::filesystem::path mFolder = testing::TempDir() + "vx-splash-" + std::to_string(getpid());
};

TEST_F(SplashSceneTest, BringsTheExpansionFile) { EXPECT_EQ(Watch("missing"), "25%50%75%100%"); }

// With the file in place there is nothing to fetch, so no percentage may appear.
TEST_F(SplashSceneTest, GoesOnWithAFileThatIsThere) { EXPECT_EQ(Watch("present"), ""); }

}  // namespace
}  // namespace VX
