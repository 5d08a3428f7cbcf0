/*
 * Moves all running motions on in each frame and turns their time into what they show. Start puts
 * a motion in the shared list, which keeps it alive without a handle; Tick adds the frame's time
 * and drops what is done. GoTo finds the round and the part of it, and ShowPart bends that by the
 * course before Show applies it.
 */
#include "engine/tween/Motion.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/program/Log.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr double kTiny = 1e-9;  // what adding up frames may miss
std::vector<std::shared_ptr<Motion>> playing;
[[maybe_unused]] const bool ticking = (Frame::OnTweens() += Callback<>(Process(), Motion::Tick), true);

}  // namespace

void Motion::Start(std::shared_ptr<Motion> motion) { playing.push_back(std::move(motion)); }

void Motion::Tick() {
    for (size_t i = 0; i < playing.size(); ++i) {  // their callbacks may start others
        // A copy, because a callback may start a motion and so move the list's storage.
        const auto motion = playing[i];
        if (motion->mSince == Time::frame || motion->ended || motion->inSequence) continue;
        // GoTo returns at once for what was killed here.
        if (!motion->Alive()) motion->Kill();
        Guarded("tween", [&] { motion->GoTo(motion->mMoment + (motion->unscaled ? Time::realDelta : Time::delta)); });
    }
    std::erase_if(playing, [](auto& motion) { return motion->killed || motion->ended || motion->inSequence; });
}

void Motion::ForEach(const Object& target, void (*act)(Motion&)) {
    for (size_t i = 0, count = playing.size(); i < count; ++i) {  // not those that their callbacks start
        const auto motion = playing[i];
        if (!motion->inSequence && motion->IsOf(target)) act(*motion);
    }
}

double Motion::Total() const {
    // Without a length there is nothing to repeat, so even an endless motion is over after its
    // delay.
    if (length <= 0) return delay;
    return delay + (rounds < 0 ? std::numeric_limits<double>::infinity() : length * double(rounds));
}

void Motion::GoTo(double moment) {
    const double before = std::exchange(mMoment, moment), total = Total();
    // Before the delay nothing is shown, except on the way back over it, which has to restore the
    // start.
    if (killed || (moment < delay && before < delay)) return;
    const bool wasEnded = std::exchange(ended, moment >= total - kTiny);
    if (ended && wasEnded) return;

    const double played = length > 0 ? std::max(0.0, moment - delay) / length : 0;
    // The end belongs to the last round: with length 2 and 3 rounds, moment 5 is round 2 at 0.5,
    // and moment 6 is round 2 at 1, not round 3 at 0.
    const long round = rounds < 0 || played < double(rounds) ? long(played) : rounds - 1;
    // A long frame may skip rounds; their ends are shown all the same.
    for (; mRound < round && !killed; ++mRound) {
        ShowPart(1);
        if (!backAndForth) ShowPart(0);
    }
    mRound = round;
    ShowPart(ended ? 1 : played - double(round));
    if (ended && !killed) onComplete();
}

void Motion::ShowPart(double part) {
    if (backAndForth && mRound % 2) part = 1 - part;
    Show(course && part > 0 && part < 1 ? course(part) : part);  // the ends are exact
}

void Motion::Complete() {
    if (killed || ended || !Alive()) return;
    if (rounds >= 0) return GoTo(Total());
    // There is no last round to jump to, so an endless motion goes back to its start.
    GoTo(delay);
    ended = true;
    onComplete();
}

}  // namespace engine
