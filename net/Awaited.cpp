#include "net/Awaited.h"

#include "core/CoroutineRunner.h"

namespace VX {

void Awaited::Await(engine::Callback<Outcome> asker, int key, float patience) {
    if (!mPlayer) Forget();  // the player before has gone
    mPlayer = Global::playerData.get();
    mRequests.push_back({++mLast, key, std::move(asker)});
    CoroutineRunner::DelayCall(patience,
                               {*mPlayer, [this, id = mLast] { Tell(Find(&Request::id, id), Outcome::NoAnswer); }});
}

void Awaited::AwaitOr(std::function<void()> onFailure) {
    Await({*Global::playerData, [onFailure = std::move(onFailure)](Outcome outcome) {
               if (outcome != Outcome::Fine) onFailure();
           }});
}

bool Awaited::TakeOver(int key, engine::Callback<Outcome> asker) {
    const auto request = Find(&Request::key, key);
    if (!mPlayer || request == mRequests.end()) return false;
    std::exchange(request->asker, std::move(asker))(Outcome::NoAnswer);
    return true;
}

bool Awaited::Tell(Requests::iterator request, Outcome outcome) {
    if (!mPlayer || request == mRequests.end()) return false;
    const auto asker = std::move(request->asker);
    mRequests.erase(request);
    const bool waits = bool(asker);
    asker(outcome);
    return waits;
}

}  // namespace VX
