#pragma once
#include <functional>
#include <list>

#include "data/Global.h"
#include "net/Outcome.h"

namespace VX {

// Requests of one kind, and who waits to learn how each ends. Replies keep the order of the requests; where one
// tells what it is about, that is the key. Whoever has waited for a while gives up, and a sync is asked for. The
// request is remembered until that is answered: a reply that comes late is still its own, not the next one's, and finds
// nobody. All of them end with the player's model.
class Awaited {
public:
    Awaited() = default;
    explicit Awaited(bool isQuery) : mIsQuery(isQuery) {}  // whose reply is as good for whoever asks next

    void Await(engine::Callback<Outcome> asker, int key = 0, float patience = 12);  // in real time, as for the mask
    void AwaitOr(std::function<void()> onFailure);  // for those who care only when there is nothing to apply

    // Tells the one who asked first, for that if there is a key. False: nobody waits for it any more.
    bool Arrived(Outcome outcome, int key = 0);

    // Where any reply serves any asker: after a lost one the next still goes to who asked for it.
    bool ArrivedForLast();

    bool IsAwaited() const { return Waiting() != sRequests.end(); }
    bool TakeOver(int key, engine::Callback<Outcome> asker);  // from somebody who waits for the same, if any
    void GiveUp() { GiveUp(Waiting()); }
    void Forget();
    static void ForgetLost();  // what was given up has been answered by now, or never will be

private:
    struct Request {
        const Awaited* kind;
        int id, key;
        engine::Callback<Outcome> asker;
        bool isGivenUp;
    };
    using Requests = std::list<Request>;
    Requests::iterator Find(int key) const;
    Requests::iterator Waiting() const;
    static bool Tell(Requests::iterator request, Outcome outcome);
    static void GiveUp(Requests::iterator request);

    const bool mIsQuery = false;
    static inline Requests sRequests;  // of all kinds
    static inline int sLast = 0;
    static inline engine::Ref<PlayerData> sPlayer;
};

}  // namespace VX
