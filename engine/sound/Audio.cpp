/*
 * Keeps a list of the sources that were started, and tells by the clock, not by a sound device,
 * whether one still plays. Stop merely sets the number of the play to 0; the next Play of any
 * source sweeps such entries out.
 */
#include "engine/sound/Audio.h"

#include "engine/assets/Asset.h"

namespace engine {
namespace {

std::vector<Ref<AudioSource>> started;

}  // namespace

const std::vector<Ref<AudioSource>>& AudioSource::Started() { return started; }

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    if (clip != mClip) Stop();
    mClip = std::move(clip);
}

void AudioSource::Play() {
    static long plays = 0;
    // This source goes too, so that it is listed once, at the end.
    std::erase_if(started, [this](auto& each) { return !each || !each->mPlay || each.Get() == this; });
    started.emplace_back(this);
    mPlay = ++plays;
    mStart = Time::real;
}

bool AudioSource::Playing() const {
    return ActiveAndEnabled() && mPlay && mClip && (loop || Time::real - mStart < mClip->length);
}

void AudioSource::OnEnable() {
    if (playOnAwake && !Playing()) Play();
}

void AudioSource::CopyFrom(const Component& original) {
    auto& other = static_cast<const AudioSource&>(original);
    mClip = other.mClip;
    loop = other.loop;
    mute = other.mute;
    volume = other.volume;
}

WIDGET(AudioSource);

}  // namespace engine
