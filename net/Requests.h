#pragma once
#include <list>
#include <set>
#include <string>

#include "engine/base/Callback.h"
#include "net/Outcome.h"

namespace VX {

// What was asked over this connection and isn't answered yet, in its order. After a while without an answer whoever
// waits for it is told so, and a sync is asked for. Only that tells what has become of the request: until then it is
// remembered, so that nobody pays for it again, and a reply that comes late is still its own, not the next one's.
class Requests {
public:
    using Asker = engine::Callback<Outcome>;

    // Each is known by its bytes; replies repeat the scene that asks, if there is one.
    int Add(int id, std::string frame, int scene) {
        mRequests.push_back({++mLast, id, scene, std::move(frame), mNow});
        return mLast;  // its number
    }
    void Await(int number, Asker asker);                          // its end, if it is still remembered
    bool TakeOver(const std::string& frame, const Asker& asker);  // from who waits for the same, if anybody does
    bool AwaitAgain(int id, const Asker& asker);  // one of this kind that was given up, if its reply may still come
    bool Contains(const std::string& frame) const;
    bool IsUnderWay(int id) const;  // one of this kind, which wasn't given up

    // While a reply is dealt with
    void Arrived(int request, int scene);
    bool IsAwaited() const;                     // by anybody, still
    bool IsLate() const { return mIsLate; }     // the first reply to what was given up
    void SetError(int code) { mError = code; }  // a RESULT_CODE
    int Error() const { return mError; }        // also while the asker is told
    void ForgetLost();                          // it was a sync
    void TellAsker();

    void GiveUpLost();  // once a frame
    void Clear() { mRequests.clear(), mLost.clear(); }

private:
    struct Request {
        int number, id, scene;
        std::string frame;
        double since;
        Asker asker = {};
        bool isGivenUp = false;
        bool isSettled = false;  // a later sync has told what became of it
    };
    std::list<Request> mRequests;
    std::multiset<int> mLost;     // kinds of what was given up, also when it is forgotten
    int mLast = 0, mArrived = 0;  // numbers
    int mError = 0;
    bool mIsLate = false;
    double mNow = 0;  // in seconds, but for what the program or its device has slept
};

}  // namespace VX
