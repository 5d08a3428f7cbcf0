/*
 * Plays a state's clip from a given part of its length and returns to its own state when disabled.
 */
#include "engine/motion/Animator.h"

namespace engine {

WIDGET(Animator);

void Animator::Play(const std::string& state, double from) { Begin(state, from * Length(state)); }

double Animator::NormalizedTime() const {
    const float length = Length(mClip);
    // Without a length it counts as finished.
    return length > 0 ? Played() / length : 1;
}

void Animator::OnEnable() {
    if (mClip == OwnState()) return Begin(mClip);
    ClipPlayer::OnEnable();  // it was told to play before
}

void Animator::OnDisable() {
    ClipPlayer::OnDisable();
    mClip = OwnState();
}

}  // namespace engine
