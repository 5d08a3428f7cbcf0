#pragma once
#include "engine/scene/Pending.h"

namespace VX {

// Brings the assets that come from a server up to date, before the game loads any.
class HotUpdateManager {
public:
    // Whether all that is new has been downloaded. With `needShowSizeTipPop` the player learns first how much it is;
    // without, this is another try, and what still can't be had keeps nobody from playing with what is there.
    static engine::Pending<bool> CheckDownloadAsync(bool needShowSizeTipPop);
    static float GetDownLoadPercent();  // 0 to 1; after the download 1, or 0 when it failed

    // The game has run since the start: it can't take in new content now, and asks for a new start instead.
    static inline bool IsAlreadyHot = false;

private:
    static engine::Routine StartPreLoadAsync(const engine::Object& owner, engine::Pending<bool> outcome,
                                             bool needShowSizeTipPop);
    static inline engine::Pending<bool> sDownload;
};

}  // namespace VX
