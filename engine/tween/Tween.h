#pragma once
#include <memory>

#include "engine/base/Callback.h"
#include "engine/base/Math.h"
#include "engine/scene/Routine.h"

namespace engine {

class CanvasGroup;
class Graphic;
class Node;
struct Motion;

// Changes something over time, from how it is in the next frame on:
//     Tween::Scale(node, {1.1f, 1.1f, 1}, 0.2).SetEase(Tween::OutBack).OnComplete(Call<&Popup::Done>(*this));
//     co_await Tween::Fade(*m_Glow.image, 0, 0.5);
// It ends early, without its completion, when what it changes is destroyed. A copy is the same tween.
class Tween {
public:
    enum Ease { Linear, InSine, OutSine, OutQuad, OutBack, OutFlash, InOutFlash };
    static constexpr int kEndless = -1;

    // From the parent, or in the world
    static Tween Move(Node& node, Vector3 to, double seconds);
    static Tween MoveX(Node& node, float to, double seconds);
    static Tween MoveY(Node& node, float to, double seconds);
    static Tween MoveBy(Node& node, Vector3 by, double seconds);
    static Tween WorldMove(Node& node, Vector3 to, double seconds);
    static Tween WorldMoveY(Node& node, float to, double seconds);
    static Tween WorldMoveBy(Node& node, Vector3 by, double seconds);

    static Tween Scale(Node& node, Vector3 to, double seconds);
    static Tween Rotate(Node& node, Vector3 degrees, double seconds);  // all the way: -360 is a whole turn

    static Tween Fade(Graphic& graphic, float alpha, double seconds);
    static Tween Fade(CanvasGroup& group, float alpha, double seconds);
    static Tween Color(Graphic& graphic, engine::Color to, double seconds);
    static Tween Value(double from, double to, double seconds, Callback<double> set);  // of the callback's owner

    // There and back, then `vibrato` times to the other side and back, each time less; `elasticity` is how far
    // it goes to the other side
    static Tween PunchScale(Node& node, Vector3 by, double seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchPosition(Node& node, Vector3 by, double seconds, int vibrato = 10, float elasticity = 1);

    Tween() = default;         // none
    Tween SetEase(Ease ease);  // OutQuad unless set
    Tween SetDelay(double seconds);
    Tween SetUnscaled();                       // by the real time
    Tween Repeat(int times = kEndless);        // each time from the start
    Tween BackAndForth(int times = kEndless);  // each way counts
    Tween OnComplete(Callback<> callback);

    bool Playing() const;
    void Kill();      // stays where it is
    void Complete();  // jumps to its end; an endless one goes back to its start

    // All of a node, graphic … that are not part of a sequence
    static void Kill(const Object& target);
    static void Complete(const Object& target);

protected:
    friend class Sequence;
    explicit Tween(std::shared_ptr<Motion> motion);  // starts it
    std::shared_ptr<Motion> mMotion;
};

// Tweens after and beside each other:
//     Sequence().Append(Tween::Scale(…)).Join(Tween::Fade(…)).AppendInterval(1.5).AppendCallback(…);
class Sequence : public Tween {
public:
    Sequence();

    Sequence Append(Tween tween);  // after all that is there
    Sequence Join(Tween tween);    // beside what was appended last
    Sequence AppendInterval(double seconds);
    Sequence AppendCallback(Callback<> callback);

private:
    struct Steps;
    Steps& Own();
};

inline Until operator co_await(Tween tween) {
    return Until([tween] { return !tween.Playing(); });
}

}  // namespace engine
