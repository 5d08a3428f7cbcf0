#pragma once
#include "core/Singleton.h"
#include "engine/base/Callback.h"

namespace VX {

// Videos that earn the player something. Features come here by PlayerData::CheckAdCard, which takes an ad
// ticket instead where there is one.
class IronSourceBridge : public Singleton<IronSourceBridge> {
public:
    static bool IsRewardedVideoAvailable();
    void ShowRewardedVideo(engine::Callback<> onRewarded);  // only a whole video earns something

private:
    friend class Singleton<IronSourceBridge>;
    IronSourceBridge();
    engine::Callback<> mRewardVideoCallback;
};

}  // namespace VX
