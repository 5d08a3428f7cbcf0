#include "services/SdkUtils.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/Log.h"
#include "engine/Settings.h"
#include "platform/Analytics.h"
#include "platform/RewardedVideo.h"
#include "services/SdkPlugin.h"

namespace VX {

using engine::Log;

namespace {

// Starts the ads service and keeps a log of what it does.
class IronSourceMono : public engine::Component {
public:
    using Component::Component;
    void OnEnable() override {
        platform::RewardedVideo::OnEvent() +=
            {engine::Process(), [](const std::string& event, const std::string& details) {
                 Log::Info("rewarded video {} {}", event, details);
             }};
    }
    void Start() override {
        Log::Info("ads service starts");
        platform::RewardedVideo::Init(engine::Settings::Get<std::string>("adsKey"));
    }
    void OnApplicationPause(bool paused) override {
        Log::Info("ads service paused: {}", paused);
        platform::RewardedVideo::SetPaused(paused);
    }
};

}  // namespace

void SdkUtils::InitAdjust() {
    if (!CfgData::GameConfig.UseAdjust) return;
    Log::Info("Adjust.Init1");
    platform::Analytics::Start(CfgData::GameConfig.AdjustKey, CfgData::GameConfig.AdjustEnvironment,
                               [](const platform::Analytics::Attribution& attribution) {
                                   Log::Info("Attribution changed!");
                                   Log::Info("Network: {}", attribution.network);
                                   Log::Info("Click label: {}", attribution.clickLabel);
                                   Global::ShaderId = attribution.clickLabel;
                               });
    Log::Info("Adjust.Init3");
}

void SdkUtils::InitIronSources(engine::Node& node) {
    if (CfgData::GameConfig.SdkType == SdkType::VXSDK_EN && !node.Get<IronSourceMono>()) node.Add<IronSourceMono>();
}

void SdkUtils::InitHavix() { SdkPlugin::InitHavix(); }

}  // namespace VX
