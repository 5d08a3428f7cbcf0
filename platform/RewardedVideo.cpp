/*
 * Plays a video ad as a timed series of events whose course a setting decides. Show waits for
 * Later's delay, then reports either a failure or the opening and start; a second later End
 * reports how it finished. Each step goes out through OnEvent, and a reward also through
 * OnRewarded. The set-up and pause calls are noted in a list.
 */
#include "platform/RewardedVideo.h"

#include "engine/program/Settings.h"
#include "platform/Later.h"

namespace platform {
namespace {

std::string Outcome() { return engine::Settings::Get<std::string>("rewardedVideo"); }

void Tell(const std::string& event, const std::string& details = {}) { RewardedVideo::OnEvent()(event, details); }

// Only "watched" brings the reward, between the end and the close. Another outcome that gets here,
// such as "closed", goes straight from one to the other.
void End(const std::string& outcome) {
    Tell("rewarded video ended");
    if (outcome == "watched") {
        Tell("rewarded video rewarded", "1 DefaultRewardedVideo");
        RewardedVideo::OnRewarded()();
    }
    Tell("rewarded video closed");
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

void RewardedVideo::ValidateIntegration() { calls.push_back("validate"); }

void RewardedVideo::SetAdaptersDebug(bool on) { calls.push_back(on ? "debug on" : "debug off"); }

void RewardedVideo::Init(const std::string&) {
    calls.push_back("start");
    // Availability is read when the event is delivered, not when Init is called.
    Later([] { Tell("rewarded video availability changed", IsAvailable() ? "True" : "False"); });
}

void RewardedVideo::SetPaused(bool paused) { calls.push_back(paused ? "pause" : "resume"); }

bool RewardedVideo::IsAvailable() { return Outcome() != "none"; }

void RewardedVideo::Show() {
    // Read once and handed on, so a change of the setting during the video doesn't alter its
    // ending.
    const std::string outcome = Outcome();
    Later([outcome] {
        if (outcome == "failed") return Tell("rewarded video show failed", "520 no network");
        Tell("rewarded video opened");
        Tell("rewarded video started");
        constexpr double kLength = 1;
        Later([outcome] { End(outcome); }, kLength);
    });
}

}  // namespace platform
