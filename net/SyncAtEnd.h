#pragma once
#include <utility>

#include "net/NetProxy.h"

namespace VX {

// Asks for fresh data once a countdown has run out, as what the player waited for is there:
//     for (;; co_await engine::Seconds(1)) m_NewDay.Watch(Board().cdtime());
class SyncAtEnd {
public:
    void Watch(int64_t leftMs, void (*ask)() = &NetProxy::ReqGetSyncData) {
        if (std::exchange(mWaits, leftMs > 0) && !mWaits) ask();
    }

private:
    bool mWaits = false;
};

}  // namespace VX
