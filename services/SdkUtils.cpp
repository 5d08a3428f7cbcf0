/*
 * Reads the game's configuration to decide whether analytics and ads start, and passes the account
 * service on to SdkPlugin. Analytics reports back through two free functions, one of which also
 * stores the click label in Global. Ads run as a component on the caller's node, so that node's
 * life and pauses drive the ads service. CfgData::GameConfig has to be filled before the analytics
 * and ads calls, since both read it at once.
 */
#include "services/SdkUtils.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"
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
            {engine::Process(),
             [](const std::string& event, const std::string& details) { Log::Info("ads: {} {}", event, details); }};
    }
    void Start() override {
        using platform::RewardedVideo;
        Log::Info("ads: validate the integration");
        RewardedVideo::ValidateIntegration();
        RewardedVideo::SetAdaptersDebug(false);
        Log::Info("ads: version {}", RewardedVideo::kVersion);
        Log::Info("ads: start");
        RewardedVideo::Init(engine::Settings::Get<std::string>("adsKey"));
    }
    void OnApplicationPause(bool paused) override {
        Log::Info("ads: paused {}", paused);
        platform::RewardedVideo::SetPaused(paused);
    }
};

void OnDeferredLink(const std::string& link) {
    if (link.empty()) return Log::Info("Deeplink URL is null!");
    Log::Info("Deferred deeplink reported!");
    Log::Info("{}", link);
}

void OnAttribution(const platform::Analytics::Attribution& attribution) {
    Log::Info("Attribution changed!");
    // Empty fields are skipped, so the log shows just what the attribution carries.
    const auto tell = [](const char* name, const std::string& value) {
        if (!value.empty()) Log::Info("{}: {}", name, value);
    };
    tell("Tracker name", attribution.trackerName);
    tell("Tracker token", attribution.trackerToken);
    tell("Network", attribution.network);
    tell("Campaign", attribution.campaign);
    tell("Adgroup", attribution.adgroup);
    tell("Creative", attribution.creative);
    tell("Click label", attribution.clickLabel);
    tell("ADID", attribution.adid);
    // Assigned even when the label is empty, so a later attribution without one clears what an
    // earlier one left.
    Global::ShaderId = attribution.clickLabel;
}

}  // namespace

void SdkUtils::InitAdjust() {
    if (!CfgData::GameConfig.UseAdjust) return;
    Log::Info("Adjust.Init1");
    platform::Analytics::Config config;
    config.applicationToken = CfgData::GameConfig.AdjustKey;
    // Every AdjustEnvironment other than Production gives false here.
    config.production = CfgData::GameConfig.AdjustEnvironment == GameConfig::Production;
    config.onDeferredLink = OnDeferredLink;
    config.onAttribution = OnAttribution;
    Log::Info("Adjust.Init2");
    platform::Analytics::Start(config);
    Log::Info("Adjust.Init3");
}

void SdkUtils::InitIronSources(engine::Node& node) {
    // The Get check lets this be called again with the same node: a second component would log
    // each event twice and start the ads service again.
    if (CfgData::GameConfig.SdkType == SdkType::VXSDK_EN && !node.Get<IronSourceMono>()) node.Add<IronSourceMono>();
}

void SdkUtils::InitHavix() { SdkPlugin::InitHavix(); }

}  // namespace VX
