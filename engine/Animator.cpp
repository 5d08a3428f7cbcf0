/*
 * Keeps the time of clips without moving anything. The constructor reads how long each clip lasts,
 * Begin notes which one runs and since when, and the two kinds of player work out from this how
 * far it has come, so nothing has to run each frame.
 */
#include "engine/Animator.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Asset.h"

namespace engine {

ClipPlayer::ClipPlayer(Node& node) : Component(node) {
    for (const auto clips = node.Setting<Layout>("clips"); auto& [name, clip] : clips.items()) {
        float& length = mClips[name];
        if (clip.is_number()) {
            length = clip;
            continue;
        }
        // The latest last key can make the clip longer than it says: with a "length" of 0.5 and
        // tracks that end at 0.3 and 0.8 it lasts 0.8. Only the last key is looked at, so each
        // track needs at least one key and has them in order of time.
        length = clip.value("length", 0.0f);
        for (auto& [part, tracks] : clip.items())
            if (tracks.is_object())
                for (auto& [what, keys] : tracks.items()) length = std::max(length, keys.back().at(0).get<float>());
    }
}

float ClipPlayer::Length(const std::string& clip) const {
    const auto found = mClips.find(clip);
    return found != mClips.end() ? found->second : 0;
}

void ClipPlayer::CopyFrom(const Component& original) { mClips = static_cast<const ClipPlayer&>(original).mClips; }

void ClipPlayer::Begin(std::string clip, double played) {
    mClip = std::move(clip);
    // Sets the start back: with 0.5 played at 10.0 it is 9.5, so Played() gives 0.5 at once.
    mStart = Time::now - played;
}

void Animator::Play(const std::string& state, double from) { Begin(state, from * Length(state)); }

double Animator::NormalizedTime() const {
    const float length = Length(mClip);
    // A state without a clip counts as played once, which also avoids dividing by zero.
    return length > 0 ? Played() / length : 1;
}

void Animator::OnEnable() {
    if (mClip == OwnState()) Begin(mClip);  // else it was told to play before
}

std::string Animation::OwnClip() const {
    // The map sorts by name, so the first clip is the first by name, not the first in the layout.
    return node.Setting("clip", mClips.empty() ? std::string() : mClips.begin()->first);
}

bool Animation::Play(const std::string& clip) {
    if (!mClips.contains(clip)) return false;
    Begin(clip);
    return true;
}

bool Animation::Playing() const { return ActiveAndEnabled() && !mClip.empty() && (loop || Played() < Length(mClip)); }

void Animation::AddClip(const AnimationClip& clip, const std::string& name) { mClips[name] = clip.length; }

void Animation::OnEnable() {
    if (playAutomatically && !Playing()) Play();
}

WIDGET(Animator);
WIDGET(Animation);

}  // namespace engine
