/*
 * Decides at its start whether the file must be fetched. If so, the rest is driven by messages
 * that come in through OnMessage: progress fills the bar, completion starts the change of
 * activity, and the end of that change opens the main scene. Otherwise the scene is opened at
 * once, so both ways meet in StartChangeScene.
 */
#include <cmath>
#include <nlohmann/json.hpp>

#include "data/GameConfig.h"
#include "engine/assets/Assets.h"
#include "engine/program/Log.h"
#include "engine/scene/Bound.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "platform/ExpansionFile.h"

namespace VX {

using engine::Log, platform::ExpansionFile;

// What shows first. It sees to it that the file which an app store delivers beside the package is there, and
// makes way for the main scene.
class SplashScene : public engine::Component {
public:
    using Component::Component;
    void Awake() override { mLoadingBar.node->SetActive(false); }
    void Start() override { StartCheckObb(); }
    void OnApplicationFocus(bool focus) override { ExpansionFile::OnApplicationFocus(focus); }
    void OnMessage(std::string_view method, const std::string& text) override {
        if (method == "onObbDownloadProgress") onObbDownloadProgress(text);
        if (method == "onObbDownloadComplete") onObbDownloadComplete(text);
        if (method == "onActivityChangeOver") StartRoutine(StartChangeScene());
    }

private:
    void StartCheckObb() {
        // Read here separately, as AppMain, which fills the shared config, comes only with the
        // main scene.
        const bool use = GameConfig::Parse(engine::Assets::BuiltInText("Configs/GameConfig")).UseObb;
        if (use && ExpansionFile::Available()) {
            // Without storage there is nowhere to fetch to, and the game goes on to the main
            // scene.
            if (ExpansionFile::Folder().empty()) {
                Log::Error("External storage is not available!");
            } else {
                Log::Error("main path: {}", ExpansionFile::MainPath());
                Log::Error("patch path: {}", ExpansionFile::PatchPath());
                // Only the main file counts; a patch path is just logged. The return leaves the
                // change of scene to the messages, which find this node by the name passed along.
                if (ExpansionFile::MainPath().empty()) return ExpansionFile::Fetch(node.name);
            }
        }
        StartRoutine(StartChangeScene());
    }

    void onObbDownloadProgress(const std::string& text) {
        const auto progress = nlohmann::json::parse(text);
        const float total = progress.at("mOverallTotal"), done = progress.at("mOverallProgress");
        // A total of 0 would divide by zero and shows as an empty bar; 50 of 200 gives 0.25, shown
        // as 25%.
        Show(total > 0 ? done / total : 0);
    }

    void onObbDownloadComplete(const std::string& result) {
        Show(1);
        // A repeated message only draws the full bar again: the change of activity is started
        // once.
        if (std::exchange(mIsObbDownloadComplete, true)) return;
        Log::Info("CS onObbDownloadComplete --> {}", result);
        ExpansionFile::StartActivityChange(node.name);
    }

    void Show(float part) {
        mLoadingBar.node->SetActive(true);
        mProgressImg.image->SetFillAmount(part);
        mProgressText.text->text = fmt::format("{}%", std::nearbyint(part * 100));
    }

    engine::Routine StartChangeScene() {
        co_await engine::Frames(1);
        const auto scene = engine::Assets::LoadBuiltIn<engine::ObjectTemplate>("Scenes/MainScene");
        co_await scene.Wait();
        // There is nothing to go on with when the main scene can't be loaded.
        if (!scene.Succeeded()) throw std::runtime_error(scene.Error());
        engine::Scene::Open(scene.Result()->layout, "MainScene");
        co_await engine::Frames(1);
        // Goes a frame after the main scene has been opened, so that the two overlap and leave no
        // gap.
        node.Destroy();
    }

    engine::Bound<> mLoadingBar{*this, "LoadingBar"};
    engine::Bound<engine::Image> mProgressImg{*this, "ProgressImg"};
    engine::Bound<engine::Text> mProgressText{*this, "ProgressText"};
    bool mIsObbDownloadComplete = false;
};

COMPONENT(SplashScene);

}  // namespace VX
