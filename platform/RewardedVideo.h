#pragma once
#include <string>
#include <vector>

#include "engine/base/Signal.h"

namespace platform {

// Stands in for the phone's ads library. The setting "rewardedVideo" says whether a video is there and what
// the player does with it: watched, closed, failed or none.
class RewardedVideo {
public:
    static constexpr const char* kVersion = "1.0";
    static void ValidateIntegration();
    static void SetAdaptersDebug(bool on);
    static void Init(const std::string& applicationKey);
    static void SetPaused(bool paused);
    static bool IsAvailable();
    static void Show();

    static engine::Signal<>& OnRewarded();
    static engine::Signal<const std::string&, const std::string&>& OnEvent();  // all of them, with their details
    static inline std::vector<std::string> calls;                              // but for the videos
};

}  // namespace platform
