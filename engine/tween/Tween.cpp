/*
 * Makes the tweens and the handles that steer them. Each factory joins a way to read a value, a
 * way to write it and a way between (To, By or Punch) into a Change, and the constructor eases and
 * starts it. From then on Motion::Tick drives it, and each Show writes the value anew. Handles
 * share their motion: the setters return another handle to the same one, so calls can be chained.
 */
#include "engine/tween/Tween.h"

#include <cmath>
#include <numbers>
#include <optional>

#include "engine/scene/Node.h"
#include "engine/tween/Motion.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/Graphic.h"

namespace engine {
namespace {

// Takes and gives parts of a round. The Out curves are reckoned from what is left, so they start
// fast and slow down: OutQuad is at 0.75 when half the time is over.
double Eased(Tween::Ease ease, double t) {
    constexpr double kQuarter = std::numbers::pi / 2, kOvershoot = 1.70158;
    const double left = 1 - t;
    switch (ease) {
        case Tween::Linear:
            return t;
        case Tween::InSine:
            return 1 - std::cos(t * kQuarter);
        case Tween::OutSine:
            return std::sin(t * kQuarter);
        case Tween::OutQuad:
            return 1 - left * left;
        case Tween::OutBack:
            // Goes past the goal and comes back: at t = 0.5 it gives about 1.09. What is tweened
            // this way must bear values beyond its goal.
            return 1 - left * left * ((kOvershoot + 1) * left - kOvershoot);
        case Tween::OutFlash:
            return 1 - left * left * left;
        case Tween::InOutFlash:
            // The halves meet at 0.5, as 4 * 0.125 and 1 - 4 * 0.125 are the same.
            return t < 0.5 ? 4 * t * t * t : 1 - 4 * left * left * left;
    }
    return t;
}

// One value of a target, somewhere between where it was when this began and where it shall be.
struct Change : Motion {
    Change(const Object* target, double seconds, std::function<void(double)> set)
        : target(target), set(std::move(set)) {
        length = seconds;
    }
    const Ref<const Object> target;
    std::function<void(double)> set;

    void Show(double part) override {
        // The setter reaches its target by a plain reference, so it mustn't run once the target is
        // gone.
        if (Alive()) set(part);
    }
    bool Alive() const override { return bool(target); }
    bool IsOf(const Object& object) const override { return target.Get() == &object; }
};

template <class T>
auto To(T to) {
    // The goal is returned as it is, because the sum may miss it: as floats, from 16777216 to 0.1
    // would end at 0.
    return [to](T from, float part) { return part == 1 ? to : from + (to - from) * part; };
}
template <>
auto To(Color to) {
    // Each channel goes through the float version, alpha included, and so ends exactly too.
    return [to](Color from, float part) {
        const auto mixed = [part](float a, float b) { return To(b)(a, part); };
        return Color{mixed(from.r, to.r), mixed(from.g, to.g), mixed(from.b, to.b), mixed(from.a, to.a)};
    };
}
// Counted from the start that Changing keeps, so repeats don't add up: three rounds by 10 go from
// 0 to 10 three times.
auto By(Vector3 by) {
    return [by](Vector3 from, float part) { return from + by * part; };
}
// Swings out by the whole amount, then to and fro ever less, and ends where it began. With vibrato
// 1 there are two swings: at part 0.25 it is out by all of it, at 0.75 by half of it times
// elasticity to the other side. A vibrato of 0 or less leaves a single swing.
auto Punch(Vector3 by, int vibrato, float elasticity) {
    return [=](Vector3 from, float part) {
        // The minimum keeps part 1 in the last swing instead of opening another.
        const float swings = float(std::max(vibrato, 0) + 1), swing = std::min(std::floor(part * swings), swings - 1);
        const float side = int(swing) % 2 ? -elasticity : 1, size = 1 - swing / swings;
        return from + by * (side * size * std::sin((part * swings - swing) * std::numbers::pi_v<float>));
    };
}

template <class Target, class Get, class Set, class Way>
std::shared_ptr<Motion> Changing(Target& target, double seconds, Get get, Set set, Way way) {
    using T = decltype(get(target));
    // The start is read when the tween is first shown, not when it is made, so after a delay or in
    // a sequence it sets out from where the target is by then. It is read only once, so later
    // rounds and the way back use the same start.
    auto show = [&target, get, set, way, from = std::optional<T>()](double part) mutable {
        if (!from) from = get(target);
        set(target, way(*from, float(part)));
    };
    return std::make_shared<Change>(&target, seconds, std::move(show));
}

// In world space, so the path stays where it is even if the parent moves meanwhile.
template <class Way>
auto WorldMoving(Node& node, double seconds, Way way) {
    return Changing(
        node, seconds, [](Node& node) { return node.transform.Position(); },
        [](Node& node, Vector3 place) { node.transform.SetPosition(place); }, way);
}
template <class Way>
auto Moving(Node& node, double seconds, Way way) {
    return Changing(
        node, seconds, [](Node& node) { return node.transform.LocalPosition(); },
        [](Node& node, Vector3 place) { node.transform.SetLocalPosition(place); }, way);
}
template <class Way>
auto Scaling(Node& node, double seconds, Way way) {
    return Changing(
        node, seconds, [](Node& node) { return node.transform.localScale; },
        [](Node& node, Vector3 scale) { node.transform.localScale = scale; }, way);
}

// The other axes stay free for whoever else moves the node.
template <float Vector3::* axis>
auto MovingAlong(Node& node, double seconds, float to) {
    return Changing(
        node, seconds, [](Node& node) { return node.transform.LocalPosition().*axis; },
        [](Node& node, float at) {
            // Read anew each time, so what others did to the other axes since the last frame is
            // kept.
            Vector3 place = node.transform.LocalPosition();
            place.*axis = at;
            node.transform.SetLocalPosition(place);
        },
        To(to));
}

}  // namespace

Tween Tween::WorldMove(Node& node, Vector3 to, double seconds) { return Tween(WorldMoving(node, seconds, To(to))); }
Tween Tween::WorldMoveBy(Node& node, Vector3 by, double seconds) { return Tween(WorldMoving(node, seconds, By(by))); }
Tween Tween::Move(Node& node, Vector3 to, double seconds) { return Tween(Moving(node, seconds, To(to))); }
Tween Tween::MoveBy(Node& node, Vector3 by, double seconds) { return Tween(Moving(node, seconds, By(by))); }
Tween Tween::MoveX(Node& node, float to, double seconds) { return Tween(MovingAlong<&Vector3::x>(node, seconds, to)); }
Tween Tween::MoveY(Node& node, float to, double seconds) { return Tween(MovingAlong<&Vector3::y>(node, seconds, to)); }
Tween Tween::WorldMoveY(Node& node, float to, double seconds) {
    return Tween(Changing(
        node, seconds, [](Node& node) { return node.transform.Position().y; },
        [](Node& node, float y) {
            // Only y is tweened; x and z are taken as they are at this moment.
            const Vector3 place = node.transform.Position();
            node.transform.SetPosition({place.x, y, place.z});
        },
        To(to)));
}

Tween Tween::Scale(Node& node, Vector3 to, double seconds) { return Tween(Scaling(node, seconds, To(to))); }
// The three angles are mixed as plain numbers, not by the shortest turn: from 350 to 10 it turns
// back through 340 degrees.
Tween Tween::Rotate(Node& node, Vector3 degrees, double seconds) {
    return Tween(Changing(
        node, seconds, [](Node& node) { return node.transform.LocalEulerAngles(); },
        [](Node& node, Vector3 degrees) { node.transform.SetLocalEulerAngles(degrees); }, To(degrees)));
}

// Touches only alpha, so the rest of the colour can change independently.
Tween Tween::Fade(Graphic& graphic, float alpha, double seconds) {
    return Tween(Changing(
        graphic, seconds, [](Graphic& graphic) { return graphic.color.a; },
        [](Graphic& graphic, float alpha) { graphic.color.a = alpha; }, To(alpha)));
}
Tween Tween::Fade(CanvasGroup& group, float alpha, double seconds) {
    return Tween(Changing(
        group, seconds, [](CanvasGroup& group) { return group.alpha; },
        [](CanvasGroup& group, float alpha) { group.alpha = alpha; }, To(alpha)));
}
// Writes alpha as well, so running beside a Fade of the same graphic the two overwrite each other.
Tween Tween::Color(Graphic& graphic, engine::Color to, double seconds) {
    return Tween(Changing(
        graphic, seconds, [](Graphic& graphic) { return graphic.color; },
        [](Graphic& graphic, engine::Color color) { graphic.color = color; }, To(to)));
}

// The callback's owner serves as the target: the tween stops when it is gone, and Kill or Complete
// for that object find it. The start is given here, not read, and the value is mixed as a double.
Tween Tween::Value(double from, double to, double seconds, Callback<double> set) {
    return Tween(std::make_shared<Change>(
        set.Owner(), seconds, [from, to, set](double part) { set(part == 1 ? to : from + (to - from) * part); }));
}

Tween Tween::PunchScale(Node& node, Vector3 by, double seconds, int vibrato, float elasticity) {
    return Tween(Scaling(node, seconds, Punch(by, vibrato, elasticity)));
}
Tween Tween::PunchPosition(Node& node, Vector3 by, double seconds, int vibrato, float elasticity) {
    return Tween(Moving(node, seconds, Punch(by, vibrato, elasticity)));
}

// Started at once, but Tick passes over the frame in which a motion was made, so the chained calls
// can still set delay, ease and rounds before anything is shown.
Tween::Tween(std::shared_ptr<Motion> motion) : mMotion(std::move(motion)) {
    SetEase(OutQuad);
    Motion::Start(mMotion);
}

Tween Tween::SetEase(Ease ease) {
    mMotion->course = [ease](double part) { return Eased(ease, part); };
    return *this;
}
Tween Tween::SetDelay(double seconds) {
    mMotion->delay = seconds;
    return *this;
}
Tween Tween::SetUnscaled() {
    mMotion->unscaled = true;
    return *this;
}
// A negative number repeats without end, and such a tween can't go into a sequence.
Tween Tween::Repeat(int times) {
    mMotion->rounds = times;
    return *this;
}
// Each way counts as a round: 2 goes there and back and ends at the start, while 1 or 3 ends at
// the goal.
Tween Tween::BackAndForth(int times) {
    mMotion->backAndForth = true;
    return Repeat(times);
}
// Replaces an earlier callback. It runs at the end and on Complete, but not on Kill.
Tween Tween::OnComplete(Callback<> callback) {
    mMotion->onComplete = std::move(callback);
    return *this;
}

// Waiting for its delay counts as playing; an empty handle doesn't.
bool Tween::Playing() const { return mMotion && !mMotion->killed && !mMotion->ended && mMotion->Alive(); }
void Tween::Kill() {
    if (mMotion) mMotion->Kill();
}
void Tween::Complete() {
    if (mMotion) mMotion->Complete();
}

// Finds only tweens that run by themselves. Those in a sequence are passed over, and a sequence
// belongs to no target, so it has to be killed by its own handle.
void Tween::Kill(const Object& target) {
    Motion::ForEach(target, [](Motion& motion) { motion.Kill(); });
}
// Finds the same ones as Kill; tweens that their callbacks start on this target meanwhile are left
// running.
void Tween::Complete(const Object& target) {
    Motion::ForEach(target, [](Motion& motion) { motion.Complete(); });
}

}  // namespace engine
