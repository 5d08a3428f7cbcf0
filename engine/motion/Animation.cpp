/*
 * Plays clips kept by name on top of ClipPlayer, starting one by itself when enabled unless one is
 * playing already.
 */
#include "engine/motion/Animation.h"

#include <cmath>

#include "engine/assets/Asset.h"

namespace engine {

WIDGET(Animation);

std::string Animation::OwnClip() const {
    return node.Setting("clip", mClips.empty() ? std::string() : mClips.begin()->first);
}

bool Animation::Play(const std::string& clip) {
    if (!mClips.contains(clip)) return false;
    Begin(clip);
    return true;
}

bool Animation::Playing() const {
    return ActiveAndEnabled() && !mClip.empty() && (Loops() || Played() < Length(mClip));
}

void Animation::AddClip(const AnimationClip& clip, const std::string& name) {
    mClips[name] = std::make_shared<const Clip>(clip);
}

void Animation::OnEnable() {
    if (!playAutomatically || Playing()) return ClipPlayer::OnEnable();
    const std::string clip = OwnClip();
    if (!clip.empty() && !mClips.contains(clip)) Log::Error("{} has no clip {}", node.name, clip);
    const double length = Length(clip);
    // A loop joins in as if it had run since time 0: at 7.5 seconds a clip of 2 starts at 1.5. A
    // length of 0 must not reach fmod.
    Begin(clip, loop && length > 0 ? std::fmod(Time::now, length) : 0);
}

}  // namespace engine
