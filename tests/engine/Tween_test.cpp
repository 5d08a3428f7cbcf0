/*
 * Drives tweens on a scratch node through simulated time and checks where the node stands at
 * chosen moments. Each test starts a tween, lets Run advance the world by some seconds, then reads
 * the scale, the x position or a log that completion callbacks append to. Values amid a tween are
 * compared with a tolerance, ends mostly exactly, since a finished tween must land on its target.
 * The later tests cover loops, punches, early endings, time scale and sequences built from several
 * tweens.
 */
#include "engine/tween/Tween.h"

#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/Image.h"
#include "tests/World.h"

using namespace engine;

namespace {

class Waiter : public Component {
public:
    using Component::Component;
    bool done = false;
    // Outlives the tween it waits for, so done tells whether a co_await resumes however the tween
    // ended.
    Routine Await(Tween tween) {
        co_await tween;
        done = true;
    }
};

class TweenTest : public World {
protected:
    Node& node = canvas->AddChild("node");
    std::string log;
    float& scale = node.transform.localScale.x;
    float X() const { return node.transform.LocalPosition().x; }
    // The callback is bound to node, and text is kept as a bare pointer, so pass literals.
    Callback<> Note(const char* text) {
        return {node, [this, text] { log += text; }};
    }
};

TEST_F(TweenTest, RunsFromWhereItsTargetIsToTheExactEnd) {
    Tween::Scale(node, {3, 3, 3}, 1).OnComplete(Note("scaled;"));
    // Set after the tween was made but before its first frame: the start is read when it begins to
    // run. Halfway, out-quad gives 1 - 0.5 * 0.5 = 0.75, hence 0.1 + 2.9 * 0.75 = 2.275.
    node.transform.localScale = {0.1f, 0.1f, 0.1f};
    Run(0.5);
    EXPECT_NEAR(scale, 0.1 + 2.9 * 0.75, 0.01);  // out-quad unless told otherwise
    Run(0.5);
    EXPECT_EQ(scale, 3);
    EXPECT_EQ(log, "scaled;");

    const struct {
        Tween::Ease ease;
        // Expected x halfway through a move from 0 to 1, which is the ease's own value at 0.5.
        // OutBack exceeds 1 there because it overshoots before it settles.
        float half;
    } eases[] = {{Tween::Linear, 0.5f},     {Tween::InSine, 0.2929f},  {Tween::OutSine, 0.7071f},
                 {Tween::OutBack, 1.0877f}, {Tween::OutFlash, 0.875f}, {Tween::InOutFlash, 0.5f}};
    for (auto& [ease, half] : eases) {
        node.transform.SetLocalPosition({});
        Tween::MoveX(node, 1, 1).SetEase(ease);
        Run(0.5);
        EXPECT_NEAR(X(), half, 0.001) << ease;
        Run(0.5);
        EXPECT_EQ(X(), 1);
    }
}

TEST_F(TweenTest, ChangesEachKindOfValue) {
    auto& image = node.Add<Image>();
    auto& group = node.Add<CanvasGroup>();
    double shown = 0;
    Tween::Color(image, {0, 0, 0, 0.6f}, 1);
    Tween::Fade(group, 0, 1);
    // The value must travel as a double: a float has 24 bits of mantissa and can't hold
    // 123,456,789 exactly.
    Tween::Value(0, 123'456'789, 1, {node, [&](double value) { shown = value; }});
    // A full turn ends where it began, so only the way there shows that it turned: after a quarter
    // it is at -90, read back as 270.
    Tween::Rotate(node, {0, 0, -360}, 1).SetEase(Tween::Linear);
    // Both moves run at once, so each may write its own axis only; otherwise the end wouldn't be
    // (-50, 100).
    Tween::MoveY(node, 100, 1);
    Tween::MoveX(node, -50, 1);
    Run(0.25);
    EXPECT_NEAR(node.transform.LocalEulerAngles().z, 270, 0.1);
    Run(0.75);
    EXPECT_EQ(image.color, (Color{0, 0, 0, 0.6f}));
    EXPECT_EQ(group.alpha, 0);
    EXPECT_EQ(shown, 123'456'789);
    EXPECT_EQ(node.transform.LocalPosition(), Vector3(-50, 100));
    const float y = node.transform.Position().y;
    Tween::WorldMoveBy(node, {0, 0.5f}, 1);
    Run(1);
    EXPECT_NEAR(node.transform.Position().y, y + 0.5, 1e-4);
    // A duration of zero must not divide by zero or wait: the end value is there after the next
    // frame.
    Tween::Fade(image, 1, 0);
    Run(0.02);
    EXPECT_EQ(image.color.a, 1);
}

TEST_F(TweenTest, LoopsCountEachWayAndAnEndlessOneIsCompletedAtItsStart) {
    node.transform.SetLocalPosition({});
    // Five passes of 0.1 s each. After two and after four the node is back at 0, and only the
    // fifth, an odd one, leaves it at 1 and reports completion.
    Tween::MoveX(node, 1, 0.1).BackAndForth(5).OnComplete(Note("blinked;"));
    Run(0.2);
    EXPECT_NEAR(X(), 0, 1e-3);
    Run(0.2);
    EXPECT_EQ(log, "");
    Run(0.1);
    EXPECT_EQ(X(), 1);
    EXPECT_EQ(log, "blinked;");

    for (int i = 0; i < 3; ++i) {  // a bob that is started again must not climb
        // Completing an endless back-and-forth returns the node to its start, x = 1. Were it left
        // where it was, each MoveBy would add its 10 to a higher place.
        Tween::Complete(node);
        Tween::MoveBy(node, {10, 0}, 2).BackAndForth();
        Run(2.5);
        EXPECT_GT(X(), 5);
    }
    Tween::Complete(node);
    EXPECT_EQ(X(), 1);
    Tween::MoveX(node, 2, 1).SetEase(Tween::Linear).Repeat();
    // A hundred whole passes from 1 to 2, each starting over at 1, and then a quarter of the next.
    Run(100.25);
    EXPECT_NEAR(X(), 1.25, 0.01);
}

TEST_F(TweenTest, PunchesSwingAndComeToRest) {
    Tween::PunchScale(node, {0.1f, 0.1f}, 0.6, 2, 1).SetEase(Tween::Linear);
    float least = 1, most = 1;
    // The condition is false on purpose: it samples the scale as time passes and lets the whole
    // 0.55 s go by, just short of the punch's end at 0.6.
    RunUntil(
        [&] {
            least = std::min(least, scale), most = std::max(most, scale);
            return false;
        },
        0.55);
    EXPECT_NEAR(most, 1.1, 0.001);
    // The swing back is two thirds of the first one: 1 - 0.0667 = 0.9333.
    EXPECT_NEAR(least, 1 - 0.1 * 2 / 3, 0.001);
    Run(0.1);
    EXPECT_EQ(scale, 1);
}

TEST_F(TweenTest, EndsWhenKilledCompletedOrWithoutItsTarget) {
    auto kept = Tween::Scale(node, {2, 2, 2}, 1).SetEase(Tween::Linear).OnComplete(Note("never;"));
    Run(0.5);
    // Killing leaves the scale where it was, halfway from 1 to 2, and drops the callback.
    // Complete, further down, jumps to the end and calls back at once, without a frame in between.
    Tween::Kill(node);
    EXPECT_FALSE(kept.Playing());
    Run(1);
    EXPECT_NEAR(scale, 1.5, 0.01);
    kept = Tween::Scale(node, {3, 3, 3}, 1).OnComplete(Note("completed;"));
    kept.Complete();
    EXPECT_EQ(scale, 3);
    EXPECT_EQ(log, "completed;");

    auto& waiter = canvas->AddChild("waiter").Add<Waiter>();
    // The callback belongs to waiter, which survives, so its silence is due to the tween's lost
    // target. The routine awaiting the tween must still go on, or it would hang for good.
    kept = Tween::Scale(node, {4, 4, 4}, 1).OnComplete({waiter, [&] { log += "never;"; }});
    waiter.StartRoutine(waiter.Await(kept));
    Run(0.5);
    EXPECT_FALSE(waiter.done);
    node.Destroy();
    Run(0.05);
    EXPECT_TRUE(waiter.done);
    Run(1);
    EXPECT_EQ(log, "completed;");
}

TEST_F(TweenTest, DelaysAndTimeScale) {
    Time::scale = 2;
    Tween::Scale(node, {2, 2, 2}, 1).SetDelay(1).SetEase(Tween::Linear);
    Tween::MoveX(node, 1, 1).SetUnscaled().SetEase(Tween::Linear);
    // At double speed 0.4 s count as 0.8, still within the delay of 1. After 0.75 s they are 1.5,
    // so the scale is halfway while the unscaled move stands at 0.75.
    Run(0.4);
    EXPECT_EQ(scale, 1);
    Run(0.35);
    EXPECT_NEAR(scale, 1.5, 0.01);
    EXPECT_NEAR(X(), 0.75, 0.01);
}

TEST_F(TweenTest, SequencesRunTheirStepsInOrder) {
    node.transform.SetLocalPosition({});
    // Makes a fresh sequence for each use. Scaling and the joined move start together at 0, the
    // pause lasts from 0.5 to 1, "waited;" comes at 1 and scaling back ends at 1.5.
    const auto steps = [this] {
        return Sequence()
            .Append(Tween::Scale(node, {2, 2, 2}, 0.5))
            .Join(Tween::MoveX(node, 1, 0.25).OnComplete(Note("moved;")))
            .AppendInterval(0.5)
            .AppendCallback(Note("waited;"))
            .Append(Tween::Scale(node, {1, 1, 1}, 0.5));
    };
    steps().OnComplete(Note("done;"));
    Run(0.3);
    EXPECT_EQ(X(), 1);
    EXPECT_EQ(log, "moved;");
    Run(0.6);
    EXPECT_EQ(scale, 2);
    EXPECT_EQ(log, "moved;");
    Run(0.2);
    EXPECT_EQ(log, "moved;waited;");
    Run(0.5);
    EXPECT_EQ(scale, 1);
    EXPECT_EQ(log, "moved;waited;done;");

    log.clear();
    Tween loop = steps().BackAndForth(3);  // 1.5 s each way
    // Three quarters into the second pass's way back, that is at 0.75 in the steps' own time,
    // inside the pause where the scale is 2.
    Run(2.25);
    EXPECT_EQ(scale, 2);
    Run(0.74);
    EXPECT_NEAR(scale, 1, 0.01);
    EXPECT_NEAR(X(), 1, 0.01);  // where it was when the steps began
    Run(1.55);
    EXPECT_FALSE(loop.Playing());
    // Callbacks fire on the two forward passes and stay silent on the one that runs backwards.
    EXPECT_EQ(log, "moved;waited;moved;waited;");

    log.clear();
    Sequence rest = steps();
    rest.Complete();
    EXPECT_EQ(log, "moved;waited;");
    // A step without an end would keep those after it from ever starting, so it is refused when
    // appended.
    EXPECT_THROW(Sequence().Append(Tween::Scale(node, {}, 1).Repeat()), std::logic_error);
}

}  // namespace
