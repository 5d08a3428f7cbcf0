/*
 * Turns the wheel by adding each frame's share to mSpinAmount, a fraction of a turn, and setting
 * the node's angle from it. StartSpin leaves the Turn routine running when it ends. EndSpin stops
 * that routine and carries on from the same mSpinAmount, so it belongs after a finished StartSpin.
 */
#include "game/slots/FortuneWheel.h"

#include <cmath>

#include "core/CoroutineRunner.h"
#include "engine/assets/Asset.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

COMPONENT(FortuneWheel);

using engine::Routine, engine::Seconds;

constexpr int kSectors = 8;

Routine FortuneWheel::StartSpin() {
    mTurns = true;
    mAnimator.Play("startSpin");
    SoundManager::PlayFx(SoundConst::WheelStart);
    SoundManager::LoadAudioClip(SoundConst::WheelStart, {*this, [this](std::shared_ptr<const engine::AudioClip> clip) {
                                                             // Without a clip there is no length to wait for, and
                                                             // the loop sound is left out.
                                                             if (clip)
                                                                 CoroutineRunner::DelayCall(
                                                                     0.99f * clip->length,
                                                                     engine::Call<&FortuneWheel::PlayLoop>(*this));
                                                         }});
    co_await Seconds(mAnimator.Length("startSpin"));
    m_Blur.node->SetActive(true);
    StartRoutine(Turn(), "Turn");
}

void FortuneWheel::PlayLoop() {
    // The delayed call may come after EndSpin, and the loop would then sound on a wheel that
    // stands still.
    if (mTurns) mLoop.Play(SoundConst::WheelTurn);
}

Routine FortuneWheel::Turn() {
    for (;; co_await engine::Frames(1)) {
        Advance();
        Point(mSpinAmount * kSectors);
    }
}

Routine FortuneWheel::EndSpin(int sector) {
    StopRoutine("Turn");
    // The position runs from 0.5 to below 8.5, so the sector must be 0 to 8 or the loop won't end.
    // The wheel may stop only after it was seen before the sector or began a new turn. For sector
    // 3 at position 5.2 it goes on past the wrap and stops at the first frame at 3 or more;
    // without ready it would jump back.
    for (bool ready = false;; co_await engine::Frames(1)) {
        const bool begins = Advance() > 1;
        const float position = mSpinAmount * kSectors + 0.5f;
        ready = ready || begins || position < float(sector);
        if (ready && position >= float(sector)) break;
        Point(position);
    }
    mSpinAmount = float(sector) / kSectors;
    Point(float(sector));
    m_Blur.node->SetActive(false);
    mTurns = false;
    mLoop.Stop();
    SoundManager::PlayFx(SoundConst::WheelStop);
    const float length = mAnimator.Length("end_spin_04");
    mAnimator.Play("end_spin_04");
    co_await Seconds(length);
    mAnimator.Play("None");
}

float FortuneWheel::Advance() {
    constexpr float kTurnsPerSecond = 2.6f;
    const float turned = mSpinAmount + kTurnsPerSecond * float(engine::Time::delta);
    mSpinAmount = turned - std::floor(turned);
    // Returned before the wrap: 0.98 + 0.04 answers 1.02 and stores 0.02.
    return turned;
}

void FortuneWheel::Point(float position) {
    // Position 1 is the upright angle, and position 3 gives (1 - 3) / 8 * 360 = -90 degrees.
    node.transform.SetLocalEulerAngles({0, 0, (1 - position) / kSectors * 360});
}

}  // namespace VX
