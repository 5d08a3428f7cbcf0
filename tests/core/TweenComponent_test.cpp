/*
 * Checks the tweeners that move a value of a node over time, and the component that plays a list
 * of them described in a layout. The tests run the world for fractions of a second and compare the
 * value with the point it should have reached by then. Tweeners come from a shared pool through
 * Get and go back through CacheTweener or by themselves with AutoCache, so an object may serve
 * several targets in turn. A second fixture builds on the first and reuses its counting callback.
 */
#include "core/tween/TweenComponent.h"

#include "tests/World.h"

using namespace VX;
using namespace engine;

namespace {

class TweenerTest : public World {
protected:
    Node& target = canvas->AddChild("target");
    int finished = 0;
    Callback<> Count() {
        return {target, [this] { ++finished; }};
    }
    // The scale starts at 1, from which the expected sizes below are worked out.
    float X() const { return target.transform.localScale.x; }
};

TEST_F(TweenerTest, RunsToItsEndWhateverTheStateOfItsTarget) {
    auto& tweener = Tweener::Get<ScaleTweener>(target);
    tweener.OnFinishEvent.push_back(Count());
    // A duration of zero sets the value inside the call and leaves nothing playing.
    tweener.To({2, 2, 2}, 0);
    EXPECT_EQ(X(), 2);
    EXPECT_FALSE(tweener.Playing());

    // One second of delay, then one second from 2 to 4. After 1.5 seconds half of the way is done,
    // which gives 3, although the target is inactive.
    tweener.DelayTo({4, 4, 4}, 1, 1);
    target.SetActive(false);
    Run(0.9);
    EXPECT_EQ(X(), 2);
    Run(0.6);
    EXPECT_NEAR(X(), 3, 1e-3);
    // Neither the jump of zero duration nor the unfinished run has called back.
    EXPECT_EQ(finished, 0);
    Run(0.6);
    EXPECT_EQ(X(), 4);
    EXPECT_EQ(finished, 1);
    // The callback stays in the list after a run, so this run counts too.
    tweener.To({0, 0, 0}, 1);
    Run(1.1);
    EXPECT_EQ(finished, 2);

    tweener.To({9, 9, 9}, 1);
    // A tweener must cope with losing its target in the middle of a run: it stops playing and can
    // still go back to the pool.
    target.Destroy();
    Run(1.1);
    EXPECT_FALSE(tweener.Playing());
    Tweener::CacheTweener(tweener);
}

TEST_F(TweenerTest, PausesStopsAndGoesBack) {
    auto& tweener = Tweener::Get<ScaleTweener>(target);
    tweener.OnFinishEvent.push_back(Count());
    tweener.To({3, 3, 3}, 1);
    Run(0.5);
    tweener.Pause();
    Run(1);
    // Half of the way from 1 to 3, held through a whole second of pause. A paused tweener still
    // counts as playing.
    EXPECT_NEAR(X(), 2, 1e-3);
    EXPECT_TRUE(tweener.Playing());
    tweener.Resume();
    Run(0.25);
    // 0.5 seconds before the pause and 0.25 after it make three quarters of the way: 1 + 2 * 0.75.
    EXPECT_NEAR(X(), 2.5, 1e-3);
    // Reset puts the first value back at once, but the finish callback comes only when time runs
    // on. Stop, further down, keeps the value reached and calls nothing.
    tweener.Reset();
    EXPECT_EQ(X(), 1);
    EXPECT_EQ(finished, 0);
    Run(0.1);
    EXPECT_EQ(finished, 1);

    tweener.To({3, 3, 3}, 1);
    Run(0.5);
    tweener.Stop();
    Run(1);
    EXPECT_NEAR(X(), 2, 1e-3);
    EXPECT_EQ(finished, 1);
    Tweener::CacheTweener(tweener);
}

TEST_F(TweenerTest, FollowsTheTimeItWasStartedWith) {
    Node& other = canvas->AddChild("other");
    auto &scaled = Tweener::Get<ScaleTweener>(target), &real = Tweener::Get<ScaleTweener>(other);
    // With the game's time standing still only the unscaled tweener gets anywhere.
    Time::scale = 0;
    scaled.To({2, 2, 2}, 0.5f);
    real.UnscaledTo({2, 2, 2}, 0.5f);
    Run(1);
    EXPECT_EQ(X(), 1);
    EXPECT_TRUE(scaled.Playing());
    EXPECT_EQ(other.transform.localScale.x, 2);
    EXPECT_FALSE(real.Playing());
    for (auto* tweener : {&scaled, &real}) Tweener::CacheTweener(*tweener);
}

TEST_F(TweenerTest, UsedOnesServeAgainInTheirOrder) {
    auto &first = Tweener::Get<PositionTweener>(target), &second = Tweener::Get<PositionTweener>(target);
    for (auto* tweener : {&first, &second}) {
        tweener->SetLoop(eLoopType::Back);
        tweener->AutoCache = true;
        tweener->OnFinishEvent.push_back(Count());
        // The first has the shorter time and so returns to the pool first. The pool gives out the
        // one that has waited longest, hence first and then second below.
        tweener->To({1, 0, 0}, tweener == &first ? 0.1f : 0.2f);
    }
    Run(0.5);
    EXPECT_EQ(finished, 2);
    EXPECT_EQ(&Tweener::Get<PositionTweener>(*canvas), &first);
    EXPECT_EQ(&Tweener::Get<PositionTweener>(*canvas), &second);
    EXPECT_EQ(first.Target.Get(), canvas);
    first.To({5, 0, 0}, 0);
    EXPECT_EQ(canvas->transform.LocalPosition().x, 5);
    // The callbacks of the earlier user must not come along with a tweener that is used again.
    EXPECT_TRUE(first.OnFinishEvent.empty());
    for (auto* tweener : {&first, &second}) Tweener::CacheTweener(*tweener);
}

class TweenComponentTest : public TweenerTest {
protected:
    Node* node = nullptr;
    // Builds a node with four tweens, numbered from 0, and remembers it for Size, which needs this
    // call first. The first tween plays by itself and gives no duration; it takes one second from
    // 1 to 3.
    TweenComponent& MakeTweens(const std::string& disableMode) {
        node =
            &Make((R"({"@is": "TweenComponent CanvasGroup Image", "@disableMode": ")" + disableMode + R"(", "@tweens": [
            {"tweenType": "Scale", "vector3Value": [3, 3, 3], "autoPlay": true},
            {"tweenType": "Scale", "vector3Value": [0, 0, 0], "duration": 0.5, "unscaled": true},
            {"tweenType": "Alpha", "floatValue": 0, "duration": 0.2, "curve": [[0, 0, 0, 0], [1, 1, 0, 0]]},
            {"tweenType": "Color", "colorValue": "#00FF00", "duration": 0, "ease": "BackOut"}]})")
                      .c_str());
        return *node->Get<TweenComponent>();
    }
    float Size() const { return node->transform.localScale.x; }
};

TEST_F(TweenComponentTest, PlaysWhatTheLayoutLists) {
    auto& tweens = MakeTweens("Stop");
    tweens.PlayTween(2, Count());
    tweens.PlayTween(3, Count());
    EXPECT_EQ(node->Get<Graphic>()->color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(finished, 1);  // nothing had to run
    // There are no tweens 4 and -1. Both calls are ignored and their callbacks don't come, so the
    // count below gets only the alpha tween on top.
    tweens.PlayTween(4, Count());
    tweens.PlayTween(-1, Count());
    Run(0.1);
    EXPECT_NEAR(node->Get<CanvasGroup>()->alpha, 0.5, 0.1);
    Run(0.4);
    EXPECT_EQ(node->Get<CanvasGroup>()->alpha, 0);
    // The alpha tween works on the group and leaves the colour of the image alone.
    EXPECT_EQ(node->Get<Graphic>()->color.a, 1);
    EXPECT_EQ(finished, 2);

    // The tween that started by itself is halfway after 0.5 seconds. The next one goes from this 2
    // towards 0 in 0.5 seconds and is at 1 after half of that.
    EXPECT_NEAR(Size(), 2, 0.05);
    tweens.PlayTween(1, Count());  // takes over the running one of its type
    Run(0.25);
    EXPECT_NEAR(Size(), 1, 0.05);
    // Tweens 0 and 1 are both of type Scale and share one run, so stopping 0 ends what 1 had taken
    // over. The callback of the stopped run doesn't come.
    EXPECT_TRUE(tweens.StopTween(0, true));
    EXPECT_EQ(Size(), 1);
    EXPECT_FALSE(tweens.StopTween(9, true));
    Run(1);
    EXPECT_EQ(finished, 2);
}

TEST_F(TweenComponentTest, ACallbackMayPlayTheSameTweenAgain) {
    auto& tweens = MakeTweens("Stop");
    // The first run ends after 0.5 seconds and starts the second from its own callback. Finishing
    // the first must not wipe out the second, which ends after about one second and counts once.
    tweens.PlayTween(1, {*node, [&] { tweens.PlayTween(1, Count()); }});
    Run(0.6);
    EXPECT_EQ(finished, 0);
    Run(0.5);
    EXPECT_EQ(finished, 1);
}

TEST_F(TweenComponentTest, DisablingActsByItsMode) {
    const struct {
        const char* mode;
        // The size is 2 when the node is switched off. None runs on to 3 meanwhile, Stop returns
        // to 1 and plays anew when switched on, and Pause holds 2 and then does the remaining
        // half.
        float off, laterOff, onAgain;  // sizes: at once, after half a second more, half a second after it is on again
    } cases[] = {{"None", 2, 3, 3}, {"Stop", 1, 1, 2}, {"Pause", 2, 2, 3}};
    for (auto& [mode, off, laterOff, onAgain] : cases) {
        MakeTweens(mode);
        Run(0.5);
        node->SetActive(false);
        EXPECT_NEAR(Size(), off, 0.05) << mode;
        Run(0.55);
        EXPECT_NEAR(Size(), laterOff, 0.05) << mode;
        node->SetActive(true);
        Run(0.5);
        EXPECT_NEAR(Size(), onAgain, 0.05) << mode;
        node->Destroy();
    }
}

}  // namespace
