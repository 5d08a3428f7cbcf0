#include "engine/sound/Speaker.h"

#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <map>
#include <string>
#include <utility>

#include "engine/assets/Asset.h"
#include "engine/assets/Content.h"
#include "engine/program/Log.h"
#include "engine/sound/Audio.h"

namespace engine {
namespace {

constexpr int kRate = 48000, kAtOnce = 32;  // as tools/sounds makes them; more sounds than that are not heard
constexpr int kBuffer = 1024;               // samples, and so how late a sound may be
constexpr int kSoftEnd = 40;                // milliseconds: what is cut off would crack
constexpr int kHandOver = 120;              // milliseconds in which a sound makes room for itself, begun anew
constexpr float kAsOne = 0.3f;              // the part of a sound in which another of its kind is the same one
constexpr int kElsewhere = -1;              // a play without a channel of its own
constexpr double kUnheard = 30;             // seconds after which a recording's samples go
constexpr double kLong = 10;                // seconds from which a loop is music
constexpr int kSoftBegin = 100;             // milliseconds: music may begin in the middle of a note

struct Free {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
using Samples = std::unique_ptr<Mix_Chunk, Free>;

Samples Decode(const std::string& file) {
    return Samples(Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
}

int VolumeOf(const AudioSource& source) { return source.mute ? 0 : int(std::lround(source.volume * MIX_MAX_VOLUME)); }

// Its samples are made on a thread of their own: no frame waits for them.
struct Recording {
    std::future<Samples> coming;
    Samples samples;
    double heard = 0;
    long play = 0;  // the last one that began, and when
    double began = 0;
};

// Played from its file, as its samples would take long to make and much memory. One piece is heard at a time; each
// goes on where it was left, and waits while nobody would hear it.
class Music {
public:
    long Play() const { return mPlay; }
    void Follow(const AudioSource& source, bool isHidden) {
        const bool isHeard = !isHidden && VolumeOf(source) > 0;
        if (Mix_PausedMusic() == isHeard) isHeard ? Mix_ResumeMusic() : Mix_PauseMusic();
        if (!isHeard) return;
        if (mPlay != source.CurrentPlay()) {
            if (Mix_PlayingMusic()) return;  // the last one fades
            Begin(source);
        }
        if (std::exchange(mVolume, VolumeOf(source)) != VolumeOf(source)) Mix_VolumeMusic(mVolume);
    }
    void End() {
        if (mPiece) mPlaces[mFile] = Mix_GetMusicPosition(mPiece.get());
        Mix_FadeOutMusic(kSoftEnd);
        mPlay = 0;
    }

private:
    void Begin(const AudioSource& source) {
        mPlay = source.CurrentPlay();
        mFile = source.Clip()->recording;
        mPiece.reset();
        mBytes.clear();
        if (const auto* found = Content::InUse().FindFile(mFile))
            Guarded("music", [&] { mBytes = Content::Read(*found); });
        mPiece.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(mBytes.data(), int(mBytes.size())), 1));
        if (!mPiece) return Log::Warning("music {} can't be read", mFile);
        Mix_VolumeMusic(mVolume = VolumeOf(source));
        Mix_FadeInMusicPos(mPiece.get(), -1, kSoftBegin, mPlaces[mFile]);
    }

    struct Close {
        void operator()(Mix_Music* piece) const { Mix_FreeMusic(piece); }
    };
    long mPlay = 0;  // 0: none
    int mVolume = 0;
    std::string mFile, mBytes;
    std::unique_ptr<Mix_Music, Close> mPiece;
    std::map<std::string, double> mPlaces;  // seconds, by file
};

}  // namespace

struct Speaker::Parts {
    struct Device {
        ~Device() { Mix_CloseAudio(); }
    } device;
    Music music;
    std::map<std::string, Recording> recordings;  // by file
    std::map<long, int> channels;                 // by the play, which may be heard in another one

    void EndOthers();
    void Follow(const AudioSource& source, bool isHidden);
    void Begin(const AudioSource& source, Recording& recording);
    Recording& RecordingOf(const std::string& file);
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

Speaker::~Speaker() = default;

void Speaker::Follow(bool isHidden) {
    if (!mParts) return;
    mParts->EndOthers();
    for (auto& source : AudioSource::Started())
        if (source && source->Playing() && !source->Clip()->recording.empty()) mParts->Follow(*source, isHidden);
    mParts->ForgetUnheard();
    Mix_MasterVolume(isHidden ? 0 : MIX_MAX_VOLUME);
}

void Speaker::Parts::EndOthers() {
    const auto goesOn = [](long play) {
        return std::ranges::any_of(AudioSource::Started(), [play](auto& source) {
            return source && source->CurrentPlay() == play && source->Playing();
        });
    };
    std::erase_if(channels, [&](auto& heard) {
        const auto& [play, channel] = heard;
        if (goesOn(play)) return false;
        if (channel != kElsewhere) Mix_FadeOutChannel(channel, kSoftEnd);
        return true;
    });
    if (music.Play() && !goesOn(music.Play())) music.End();
}

void Speaker::Parts::Follow(const AudioSource& source, bool isHidden) {
    if (source.loop && source.Clip()->length >= kLong) return music.Follow(source, isHidden);
    Recording& recording = RecordingOf(source.Clip()->recording);
    if (!recording.samples) return;
    const auto heard = channels.find(source.CurrentPlay());
    if (heard == channels.end()) return Begin(source, recording);
    if (heard->second != kElsewhere) Mix_Volume(heard->second, VolumeOf(source));
}

// Of each sound one is heard at a time: five at once would be no clearer, only five times as loud.
void Speaker::Parts::Begin(const AudioSource& source, Recording& recording) {
    const auto last = channels.find(recording.play);
    if (!source.loop && last != channels.end()) {
        if (Time::real < recording.began + source.Clip()->length * kAsOne) {
            channels[source.CurrentPlay()] = kElsewhere;
            return;
        }
        Mix_FadeOutChannel(std::exchange(last->second, kElsewhere), kHandOver);
    }
    const int channel = FreeChannel();
    if (channel < 0) return;
    Mix_Volume(channel, VolumeOf(source));
    Mix_PlayChannel(channel, recording.samples.get(), source.loop ? -1 : 0);
    channels[source.CurrentPlay()] = channel;
    if (!source.loop) recording.play = source.CurrentPlay(), recording.began = Time::real;
}

Recording& Speaker::Parts::RecordingOf(const std::string& file) {
    const auto [known, isNew] = recordings.try_emplace(file);
    Recording& recording = known->second;
    recording.heard = Time::real;
    if (isNew)
        Guarded("sound", [&] {
            if (const auto* found = Content::InUse().FindFile(file))
                recording.coming = std::async(std::launch::async, Decode, Content::Read(*found));
        });
    if (recording.coming.valid() && recording.coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        recording.samples = recording.coming.get();
        if (!recording.samples) Log::Warning("sound {} can't be read", file);
    }
    return recording;
}

// One where the last sound has ended, even if its source doesn't know yet.
int Speaker::Parts::FreeChannel() const {
    for (int channel = 0; channel < kAtOnce; ++channel)
        if (!Mix_Playing(channel) &&
            std::ranges::count(channels, channel, [](auto& heard) { return heard.second; }) == 0)
            return channel;
    return -1;
}

void Speaker::Parts::ForgetUnheard() {
    std::erase_if(recordings, [](auto& each) { return Time::real > each.second.heard + kUnheard; });
}

}  // namespace engine
