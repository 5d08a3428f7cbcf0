#include "platform/RewardedVideo.h"

#include "engine/Settings.h"
#include "platform/Later.h"

namespace platform {
namespace {

std::string Outcome() { return engine::Settings::Get<std::string>("rewardedVideo"); }

void Tell(const std::string& event, const std::string& details = {}) { RewardedVideo::OnEvent()(event, details); }

void End(const std::string& outcome) {
    Tell("ended");
    if (outcome == "watched") {
        Tell("rewarded", "1 DefaultRewardedVideo");
        RewardedVideo::OnRewarded()();
    }
    Tell("closed");
}

}  // namespace

engine::Signal<>& RewardedVideo::OnRewarded() {
    static engine::Signal<> event;
    return event;
}

engine::Signal<const std::string&, const std::string&>& RewardedVideo::OnEvent() {
    static engine::Signal<const std::string&, const std::string&> event;
    return event;
}

void RewardedVideo::Init(const std::string&) {
    Later([] { Tell("availability changed", IsAvailable() ? "True" : "False"); });
}

void RewardedVideo::SetPaused(bool) {}

bool RewardedVideo::IsAvailable() { return Outcome() != "none"; }

void RewardedVideo::Show() {
    const std::string outcome = Outcome();
    Later([outcome] {
        if (outcome == "failed") return Tell("show failed", "520 no network");
        Tell("opened");
        Tell("started");
        constexpr double kLength = 1;
        Later([outcome] { End(outcome); }, kLength);
    });
}

}  // namespace platform
