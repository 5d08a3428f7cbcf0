#pragma once
#include <algorithm>
#include <functional>
#include <list>

#include "data/Global.h"
#include "net/Outcome.h"

namespace VX {

// Requests of one kind, and who waits to learn how each ends. Replies keep the order of the requests; where one
// tells what it is about, that is the key. Without a reply the request is given up after a while of game time,
// and one that comes later finds nobody. All of them end with the player's model.
class Awaited {
public:
    void Await(engine::Callback<Outcome> asker, int key = 0, float patience = 12);
    void AwaitOr(std::function<void()> onFailure);  // for those who care only when there is nothing to apply

    // Tells the one who asked first, for that if there is a key. False: nobody waits for it any more.
    bool Arrived(Outcome outcome, int key = 0) {
        return Tell(key ? Find(&Request::key, key) : mRequests.begin(), outcome);
    }

    // Where any reply serves any asker: after a lost one the next still goes to who asked for it.
    bool ArrivedForLast() {
        return Tell(mRequests.empty() ? mRequests.end() : std::prev(mRequests.end()), Outcome::Fine);
    }

    bool TakeOver(int key, engine::Callback<Outcome> asker);  // from somebody who waits for the same, if any
    void Forget() { mRequests.clear(); }

private:
    struct Request {
        int id, key;
        engine::Callback<Outcome> asker;
    };
    using Requests = std::list<Request>;
    Requests::iterator Find(int Request::* member, int value) { return std::ranges::find(mRequests, value, member); }
    bool Tell(Requests::iterator request, Outcome outcome);

    Requests mRequests;
    int mLast = 0;
    engine::Ref<PlayerData> mPlayer;
};

}  // namespace VX
