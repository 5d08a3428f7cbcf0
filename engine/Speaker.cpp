/*
 * Makes started AudioSources heard through SDL_mixer. Follow has to be called again and again:
 * each pass fades out plays that are over, starts or adjusts those that go on, and drops
 * recordings that were not asked for lately. Recordings are decoded on other threads, so a sound
 * begins with the first pass that finds its samples ready. Without an audio device there are no
 * Parts, and Follow does nothing.
 */
#include "engine/Speaker.h"

#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <map>
#include <string>

#include "engine/Asset.h"
#include "engine/Audio.h"
#include "engine/Content.h"
#include "engine/Log.h"

namespace engine {
namespace {

constexpr int kRate = 48000, kAtOnce = 32;  // as tools/sounds makes them; more sounds than that are not heard
// At 48000 a second, 1024 samples last about 21 milliseconds.
constexpr int kBuffer = 1024;               // samples, and so how late a sound may be
constexpr int kSoftEnd = 40;                // milliseconds: what is cut off would crack
constexpr double kUnheard = 30;             // seconds after which a recording's samples go

struct Free {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
using Samples = std::unique_ptr<Mix_Chunk, Free>;

// The last argument lets SDL_mixer close the stream itself. The result is null if the data can't
// be decoded.
Samples Decode(const std::string& file) {
    return Samples(Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
}

// Its samples are made on a thread of their own: no frame waits for them.
struct Recording {
    // Valid from the start of decoding until SamplesOf has taken the result.
    std::future<Samples> coming;
    Samples samples;
    double heard = 0;
};

}  // namespace

struct Speaker::Parts {
    std::map<std::string, Recording> recordings;  // by file
    std::map<long, int> channels;                 // by the play that is heard there

    // Samples have to go while the mixer is still open. Clearing also waits for decoding under
    // way, since the future of std::async blocks when it is destroyed.
    ~Parts() {
        recordings.clear();
        Mix_CloseAudio();
    }
    void EndOthers();
    void Follow(const AudioSource& source);
    Mix_Chunk* SamplesOf(const std::string& file);
    int FreeChannel() const;
    void ForgetUnheard();
};

Speaker::Speaker() {
    if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, 2, kBuffer, nullptr, 0) == 0) {
        Mix_AllocateChannels(kAtOnce);
        mParts = std::make_unique<Parts>();
    } else {
        Log::Warning("no sound: {}", SDL_GetError());
    }
}

// Defined here, where Parts is complete and can be destroyed.
Speaker::~Speaker() = default;

void Speaker::Follow() {
    if (!mParts) return;
    mParts->EndOthers();
    for (auto& source : AudioSource::Started())
        if (source && source->Playing() && !source->Clip()->recording.empty()) mParts->Follow(*source);
    mParts->ForgetUnheard();
}

// Channels belong to a play, not to a source: once a source has another CurrentPlay, the channel
// of the earlier one fades out here.
void Speaker::Parts::EndOthers() {
    std::erase_if(channels, [](auto& heard) {
        const auto& [play, channel] = heard;
        const auto plays = [play](auto& source) {
            return source && source->CurrentPlay() == play && source->Playing();
        };
        if (std::ranges::any_of(AudioSource::Started(), plays)) return false;
        Mix_FadeOutChannel(channel, kSoftEnd);
        return true;
    });
}

void Speaker::Parts::Follow(const AudioSource& source) {
    // Null while the samples are still being decoded; the next pass asks again. The same goes for
    // a lack of free channels below.
    Mix_Chunk* samples = SamplesOf(source.Clip()->recording);
    if (!samples) return;
    const auto known = channels.find(source.CurrentPlay());
    const int channel = known != channels.end() ? known->second : FreeChannel();
    if (channel < 0) return;
    // Set on each pass, so that changes of volume and mute reach a sound that is playing, and
    // before it starts, so that it begins at the right volume. A volume of 0.5 gives 64 of 128.
    Mix_Volume(channel, source.mute ? 0 : int(std::lround(source.volume * MIX_MAX_VOLUME)));
    if (known != channels.end()) return;
    // -1 repeats without end, 0 plays once.
    Mix_PlayChannel(channel, samples, source.loop ? -1 : 0);
    channels[source.CurrentPlay()] = channel;
}

Mix_Chunk* Speaker::Parts::SamplesOf(const std::string& file) {
    // Only the first request reads the file. If that or the decoding fails, the entry stays
    // without samples and isn't tried again until ForgetUnheard has dropped it.
    const auto [known, isNew] = recordings.try_emplace(file);
    Recording& recording = known->second;
    recording.heard = Time::real;
    if (isNew)
        Guarded("sound", [&] {
            if (const auto* found = Content::InUse().FindFile(file))
                recording.coming = std::async(std::launch::async, Decode, Content::Read(*found));
        });
    // Waiting for zero seconds only asks whether the thread is done. Taking the result makes the
    // future invalid, so this runs once for a recording.
    if (recording.coming.valid() && recording.coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        recording.samples = recording.coming.get();
        if (!recording.samples) Log::Warning("sound {} can't be read", file);
    }
    return recording.samples.get();
}

// One where the last sound has ended, even if its source doesn't know yet.
int Speaker::Parts::FreeChannel() const {
    // A channel must be silent and off the list. One that fades out has left the list but still
    // sounds; one whose sound has ended stays listed until EndOthers drops its play.
    for (int channel = 0; channel < kAtOnce; ++channel)
        if (!Mix_Playing(channel) &&
            std::ranges::count(channels, channel, [](auto& heard) { return heard.second; }) == 0)
            return channel;
    return -1;
}

void Speaker::Parts::ForgetUnheard() {
    // Heard last at 100, a recording goes once the time is past 130. SamplesOf renews that time on
    // each pass of a play, so even a long sound keeps its samples while it lasts.
    std::erase_if(recordings, [](auto& each) { return Time::real > each.second.heard + kUnheard; });
}

}  // namespace engine
