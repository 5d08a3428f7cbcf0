/*
 * Checks the easing formulas and the tweens that move a value with time. AnimTo and DelayAnimTo
 * take a given duration and follow an ease or a curve, while GoTo and SetTo approach a target at a
 * speed that depends on the distance left. Update takes the seconds since the last call and tells
 * whether the tween waits, runs or is finished, so the tests go step by step and compare result
 * and value after each.
 */
#include "core/tween/PropTween.h"

#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

using namespace VX;
using engine::Vector3;

namespace {

TEST(Ease, EveryTypeRunsFromStartToEndByItsFormula) {
    // Counts through the enum, so the types must stay consecutive with Linear first and BackOutIn
    // last.
    for (int type = Ease::Linear; type <= Ease::BackOutIn; ++type) {
        const auto ease = Ease::GetEaseFunc(type);
        EXPECT_NEAR(ease(0), 0, 1e-6) << type;
        EXPECT_NEAR(ease(1), 1, 1e-6) << type;
    }
    // The values follow from the formulas: QuadInOut at 0.25 is 2 * 0.25 * 0.25 = 0.125, and
    // CircIn at 0.6 is 1 - sqrt(1 - 0.36) = 0.2. Elastic and Back leave the range from 0 to 1 on
    // their way, so results must not be clamped.
    const struct {
        Ease::eEaseType type;
        float t, value;
    } cases[] = {
        {Ease::QuadInOut, 0.25f, 0.125f},    {Ease::QuadInOut, 0.75f, 0.875f},    {Ease::QuadOutIn, 0.25f, 0.375f},
        {Ease::CubicOut, 0.5f, 0.875f},      {Ease::QuartIn, 0.5f, 0.0625f},      {Ease::QuintOut, 0.5f, 0.96875f},
        {Ease::ExpoIn, 0.5f, 0.03125f},      {Ease::ExpoOut, 0.5f, 0.96875f},     {Ease::CircIn, 0.6f, 0.2f},
        {Ease::CircOut, 0.4f, 0.8f},         {Ease::SineIn, 0.5f, 0.292893f},     {Ease::SineInOut, 0.25f, 0.146447f},
        {Ease::ElasticOut, 0.5f, 1.015625f}, {Ease::ElasticIn, 0.5f, -0.015625f}, {Ease::BounceOut, 0.5f, 0.765625f},
        {Ease::BounceIn, 0.5f, 0.234375f},   {Ease::BackOut, 0.8f, 1.04645f},     {Ease::BackIn, 0.3f, -0.0801998f},
        {Ease::BackOutIn, 0.5f, 0.5f},
    };
    for (auto& [type, t, value] : cases) EXPECT_NEAR(Ease::GetEaseFunc(type)(t), value, 1e-5) << type << " at " << t;
    // A number that is no type gives t back unchanged, whereas an unknown name throws.
    EXPECT_EQ(Ease::GetEaseFunc(-1)(0.3f), 0.3f);
    EXPECT_EQ(Ease::GetEaseFunc(41)(0.3f), 0.3f);
    EXPECT_EQ(Ease::Named("BackOutIn"), Ease::BackOutIn);
    EXPECT_EQ(Ease::Named("Linear"), Ease::Linear);
    EXPECT_THROW(Ease::Named("Quad"), std::invalid_argument);
}

struct Tick {
    float seconds;
    eUpdateReturn result;
    float value;
};

class TimedMotion : public testing::Test {
protected:
    FloatTween tween;
    void Expect(std::initializer_list<Tick> ticks) {
        for (auto& tick : ticks) {
            EXPECT_EQ(tween.Update(tick.seconds), tick.result);
            EXPECT_NEAR(tween.Value(), tick.value, 1e-5);
        }
    }
};
constexpr auto kUpdate = eUpdateReturn::Update, kNoUpdate = eUpdateReturn::NoUpdate,
               kFinished = eUpdateReturn::Finished;

TEST_F(TimedMotion, RunsOnceAfterItsDelay) {
    EXPECT_FALSE(tween.DelayAnimTo(10, 1, 2));
    // The delay of 1 second is over in the second step, with nothing of the motion done yet. Then
    // 0.5 of 2 seconds is a quarter of the way to 10. A step of 0 seconds still counts as running.
    Expect({{0.5f, kNoUpdate, 0}, {0.5f, kUpdate, 0}, {0.5f, kUpdate, 2.5f}, {0, kUpdate, 2.5f}});
    tween.DelayAnimTo(12.5f, -3, 1);  // from where it is, and no head start
    // Halfway from 2.5 to 12.5 is 7.5, so the negative delay counted as none. Once finished,
    // further updates change nothing.
    Expect({{0.5f, kUpdate, 7.5f}, {0.5f, kFinished, 12.5f}, {0.5f, kFinished, 12.5f}});
    EXPECT_EQ(tween.State(), ePropTweenState::None);
}

TEST_F(TimedMotion, LoopsByItsMode) {
    tween.Loop = eLoopType::Back;
    tween.AnimTo(10, 2);
    // In this mode the value jumps to the target at once and then runs back to where it was.
    EXPECT_EQ(tween.Value(), 10);
    Expect({{1, kUpdate, 5}, {1, kFinished, 0}});
    tween.Loop = eLoopType::PingPong;
    tween.AnimTo(10, 1);
    // After 1.5 seconds it is halfway back, at 5. At 2.25 it is a quarter into the third run, at
    // 2.5, and 1000 seconds more are 500 full trips there and back, which change nothing.
    Expect({{1.5f, kUpdate, 5}, {0.75f, kUpdate, 2.5f}, {1000, kUpdate, 2.5f}});
    tween.SetValue(0);
    tween.Loop = eLoopType::Loop;
    tween.AnimTo(10, 1);
    Expect({{1.25f, kUpdate, 2.5f}, {1, kUpdate, 2.5f}});
}

TEST_F(TimedMotion, WithoutADurationItEndsAtItsEndValue) {
    tween.SetValue(2);
    EXPECT_TRUE(tween.AnimTo(5, 0));
    EXPECT_EQ(tween.Value(), 5);
    // No motion began, so From did not take over the 2.
    EXPECT_EQ(tween.From(), 0);
    for (auto loop : {eLoopType::Once, eLoopType::Back, eLoopType::Loop, eLoopType::PingPong}) {
        tween.SetValue(2);
        tween.Loop = loop;
        EXPECT_FALSE(tween.DelayAnimTo(5, 1, 0));
        // Back ends where it started; the other modes end at the target, even those that would
        // otherwise go on forever.
        const float end = loop == eLoopType::Back ? 2 : 5;
        Expect({{0.5f, kNoUpdate, 2}, {0.5f, kFinished, end}, {0.5f, kFinished, end}});
    }
}

TEST_F(TimedMotion, FollowsACurveBeyondItsTarget) {
    tween.AnimTo(10, 1, engine::Curve{{{0, 0}, {0.5f, 2}, {1, 1}}});
    // The curve reaches 2 at half time, so the value goes to 20, twice the target, before it ends
    // at 10.
    Expect({{0.5f, kUpdate, 20}, {0.5f, kFinished, 10}});
}

TEST(SpeedControl, FollowsTheDistanceWithinItsBounds) {
    FloatTween tween;
    tween.GoTo(10, 2, 1, 5);
    // The speed is the distance times 2, held between 1 and 5. Even the last stretch of 2.5 gives
    // 5, so each half second covers 2.5.
    for (float value : {2.5f, 5.0f, 7.5f, 10.0f}) {
        EXPECT_EQ(tween.Update(0.5f), value < 10 ? kUpdate : kFinished);
        EXPECT_FLOAT_EQ(tween.Value(), value);
    }
    // SetTo only moves the target of a running GoTo, and this one has just finished.
    EXPECT_THROW(tween.SetTo(3), std::logic_error);
    tween.GoTo(0, 0.1f, 1, 5);
    tween.Update(1);
    // The distance of 10 times 0.1 gives a speed of 1.
    EXPECT_FLOAT_EQ(tween.Value(), 9);
    tween.SetTo(20);
    tween.Update(1);
    // From 9 to the new target 20 the distance is 11, so the speed is now 1.1.
    EXPECT_FLOAT_EQ(tween.Value(), 10.1f);

    Vector3Tween point;
    point.GoTo({3, 4, 0}, 1, 2.5f, 2.5f);
    EXPECT_EQ(point.Update(1), kUpdate);
    EXPECT_NEAR((point.Value() - Vector3(1.5f, 2, 0)).Length(), 0, 1e-6);
    // Half of the distance of 5 is left, and 1.1 seconds at 2.5 would go past it, so the point
    // must stop exactly on the target.
    EXPECT_EQ(point.Update(1.1f), kFinished);
    EXPECT_EQ(point.Value(), Vector3(3, 4, 0));
    EXPECT_EQ(point.Update(1), kFinished);

    ColorTween color;
    color.GoTo({}, 1, 1, 1);
    // Colours can't be moved by speed, and this shows at the first Update, not yet in GoTo.
    EXPECT_THROW(color.Update(1), std::logic_error);
}

}  // namespace
