/*
 * Keeps what shall happen after a video while it is shown, and runs it when the platform reports
 * the reward. Without a video the player gets a toast and the callback is dropped.
 */
#include "services/IronSourceBridge.h"

#include <utility>

#include "platform/RewardedVideo.h"
#include "services/CoinAdjust.h"
#include "ui/boxes/ToastManager.h"

namespace VX {

IronSourceBridge::IronSourceBridge() {
    platform::RewardedVideo::OnRewarded() += {engine::Process(), [this] {
                                                  CoinAdjust::TrackAdsTotal();
                                                  // Emptied before it runs, so a callback that starts
                                                  // another video can set the next one.
                                                  std::exchange(mRewardVideoCallback, {})();  // once
                                              }};
}

bool IronSourceBridge::IsRewardedVideoAvailable() { return platform::RewardedVideo::IsAvailable(); }

void IronSourceBridge::ShowRewardedVideo(engine::Callback<> onRewarded) {
    if (!IsRewardedVideoAvailable()) return ToastManager::ShowToastWithTextKey("text_video_ad_loading");
    mRewardVideoCallback = std::move(onRewarded);
    platform::RewardedVideo::Show();
}

}  // namespace VX
