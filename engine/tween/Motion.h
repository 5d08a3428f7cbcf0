#pragma once
#include <functional>
#include <memory>

#include "engine/base/Callback.h"
#include "engine/base/Time.h"

namespace engine {

// What stands behind a tween or a sequence. It can be shown at any moment of its time, so it also runs
// backwards.
struct Motion {
    virtual ~Motion() = default;
    virtual void Show(double part) = 0;  // of one round: 0 its start, 1 its end
    virtual bool Alive() const = 0;      // is there still something to change?
    virtual bool IsOf(const Object& /*target*/) const { return false; }

    double Total() const;  // with the delay and all rounds
    void GoTo(double moment);
    void Complete();
    virtual void Kill() { killed = true; }

    static void Start(std::shared_ptr<Motion> motion);  // runs by itself from the next frame on
    static void ForEach(const Object& target, void (*act)(Motion&));
    static void Tick();

    std::function<double(double)> course;  // how far it has come at a part of a round
    double length = 0, delay = 0;          // seconds; the length is that of one round
    long rounds = 1;                       // below 0: endless
    bool backAndForth = false, unscaled = false;
    bool killed = false, ended = false, inSequence = false;
    Callback<> onComplete;

private:
    void ShowPart(double part);

    double mMoment = 0;
    long mRound = 0, mSince = Time::frame;
};

}  // namespace engine
