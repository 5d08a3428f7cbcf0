/*
 * Times a sound without playing it: Play notes the real time, and Playing compares what has passed
 * since then with the clip's length.
 */
#include "engine/Audio.h"

#include "engine/Asset.h"

namespace engine {

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    // Setting the same clip again lets it go on.
    if (clip != mClip) Stop();
    mClip = std::move(clip);
}

void AudioSource::Play() {
    mStarted = true;
    mStart = Time::real;
}

bool AudioSource::Playing() const {
    return ActiveAndEnabled() && mStarted && mClip && (loop || Time::real - mStart < mClip->length);
}

void AudioSource::OnEnable() {
    if (playOnAwake && !Playing()) Play();
}

// The start isn't taken over, so a copy doesn't join a sound under way.
void AudioSource::CopyFrom(const Component& original) {
    auto& other = static_cast<const AudioSource&>(original);
    mClip = other.mClip;
    loop = other.loop;
    mute = other.mute;
    volume = other.volume;
}

WIDGET(AudioSource);

}  // namespace engine
