#pragma once
#include "data/Global.h"

namespace VX {

// What a file keeps to itself about the player who is logged in. As all in Global, it begins anew with each login:
//     PerLogin<std::vector<int>> holes;    holes->clear();
template <class T>
class PerLogin {
public:
    T& operator*() {
        if (mPlayer.Get() != Global::playerData.get()) {
            mPlayer = Global::playerData.get();
            mValue = T();
        }
        return mValue;
    }
    T* operator->() { return &**this; }

private:
    engine::Ref<PlayerData> mPlayer;
    T mValue{};
};

}  // namespace VX
