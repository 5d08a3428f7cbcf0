/*
 * Plays tweens and callbacks on one timeline that is itself a motion, so it can be delayed,
 * repeated and run backwards like any tween. Append, Join and the others place their steps by
 * lastStart and length, so the order of these calls makes the timeline. Show then passes the time
 * on to each step, counted from that step's start.
 */
#include <algorithm>
#include <deque>
#include <stdexcept>

#include "engine/program/Log.h"
#include "engine/tween/Motion.h"
#include "engine/tween/Tween.h"

namespace engine {

struct Sequence::Steps : Motion {
    struct Step {
        double start;
        std::shared_ptr<Motion> motion;  // or
        Callback<> callback;
        bool called = false;
    };
    std::deque<Step> steps;  // stay in place when a callback appends others
    double lastStart = 0, shown = 0;

    bool Alive() const override {
        // An empty sequence, or one of mere intervals, counts as alive so that it can run out its
        // time.
        return steps.empty() || std::ranges::any_of(steps, [](auto& step) {
                   return step.motion ? step.motion->Alive() : bool(step.callback);
               });
    }

    void Kill() override {
        killed = true;
        for (auto& step : steps)  // somebody may await one of them
            if (step.motion) step.motion->Kill();
    }

    void Show(double part) override {
        const double at = part * length, before = std::exchange(shown, at);
        if (at >= before) {
            // The steps are sorted by start, so the first later one ends the loop. The size is
            // read each time, as a callback may append.
            for (size_t i = 0; i < steps.size() && steps[i].start <= at && !killed; ++i) Forward(steps[i], at);
        } else {
            // Backwards, so that of two tweens of the same value the earlier one has the last
            // word.
            for (size_t i = steps.size(); i-- > 0;)
                if (steps[i].start <= before) Back(steps[i], at);
        }
    }

private:
    static void Forward(Step& step, double at) {
        if (step.motion) return step.motion->GoTo(at - step.start);
        if (!std::exchange(step.called, true)) Guarded("tween", step.callback);
    }
    static void Back(Step& step, double at) {
        if (step.motion) return step.motion->GoTo(at - step.start);
        // Once rewound to its start, the callback runs again on the next way forward.
        if (at <= step.start) step.called = false;
    }
};

// The steps have eases of their own; the default one would bend the whole timeline.
Sequence::Sequence() : Tween(std::make_shared<Steps>()) { SetEase(Linear); }

Sequence::Steps& Sequence::Own() { return static_cast<Steps&>(*mMotion); }

Sequence Sequence::Append(Tween tween) {
    Own().lastStart = Own().length;
    return Join(std::move(tween));
}

Sequence Sequence::Join(Tween tween) {
    const auto& motion = tween.mMotion;
    if (!motion) return *this;
    if (motion->rounds < 0) throw std::logic_error("an endless tween in a sequence");
    motion->inSequence = true;
    Own().steps.push_back({Own().lastStart, motion, nullptr});
    // Total is read now, so delay and repeats must be set before the tween is handed over. Beside
    // a tween of 2 seconds, one of 3 makes the length 3, and the next Append starts there.
    Own().length = std::max(Own().length, Own().lastStart + motion->Total());
    return *this;
}

Sequence Sequence::AppendInterval(double seconds) {
    // lastStart stays, so a Join after this still starts beside the last tween, not after the
    // pause.
    Own().length += seconds;
    return *this;
}

Sequence Sequence::AppendCallback(Callback<> callback) {
    Own().lastStart = Own().length;
    Own().steps.push_back({Own().length, nullptr, std::move(callback)});
    return *this;
}

}  // namespace engine
