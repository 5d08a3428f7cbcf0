#include "engine/sound/Speaker.h"

#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <numeric>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/assets/Content.h"
#include "engine/sound/Audio.h"
#include "tests/World.h"

using namespace engine;

namespace {

using Samples = std::vector<int16_t>;  // left and right, 48000 of each in a second

// What reaches the sound device, which is a file here and takes it faster than anyone could hear.
class SpeakerTest : public World {
protected:
    SpeakerTest() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "2", 1);
        speaker = std::make_unique<Speaker>();
    }
    ~SpeakerTest() override {
        speaker = nullptr;
        std::filesystem::remove(file);
        unsetenv("SDL_AUDIODRIVER");
    }

    AudioSource& Loop(const std::string& name) {
        AudioSource& source = Play(name);
        source.loop = true;
        return source;
    }
    AudioSource& Play(const std::string& name) {
        auto& source = *Make(R"({"@is": "AudioSource", "@playOnAwake": false})").Get<AudioSource>();
        source.SetClip(Assets::Named<AudioClip>(name));
        source.Play();
        return source;
    }

    // The next seconds, more than a loop lasts, once what the sources do now has got there: what ends does so softly,
    // in real time.
    Samples Hear(size_t seconds = 2, bool isHidden = false) {
        speaker->Follow(isHidden);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return HearFrom(std::filesystem::file_size(file), seconds);
    }
    Samples HearFrom(size_t begin, size_t seconds = 1) const {
        begin = begin / 4 * 4;
        while (std::filesystem::file_size(file) < begin + seconds * kSecond)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Samples heard(seconds * kSecond / 2);
        std::ifstream stream(file, std::ios::binary);
        stream.seekg(std::streamoff(begin));
        stream.read(reinterpret_cast<char*>(heard.data()), std::streamsize(seconds * kSecond));
        return heard;
    }
    static int Peak(const Samples& heard) { return std::ranges::max(heard); }
    static double Power(const Samples& heard) {
        return std::inner_product(heard.begin(), heard.end(), heard.begin(), 0.0);
    }

    static constexpr size_t kSecond = 48000 * 4;  // bytes
    const std::string file = testing::TempDir() + "vx-heard-" + std::to_string(getpid());
    std::unique_ptr<Speaker> speaker;
};

TEST_F(SpeakerTest, SourcesAreHeardAsTheyAre) {
    EXPECT_EQ(Peak(Hear()), 0);
    AudioSource& reels = Loop("reels_2");
    while (Peak(Hear()) == 0) continue;  // its recording is on its way

    const Samples heard = Hear();  // without a gap: after 1.2 seconds it is the same again
    const size_t length = size_t(reels.Clip()->length * 48000 + 0.5f) * 2;
    EXPECT_TRUE(std::equal(heard.begin() + long(length), heard.end(), heard.begin()));

    const int loud = Peak(heard);
    reels.volume = 0.5f;
    EXPECT_NEAR(Peak(Hear()), loud / 2, loud / 20);
    reels.mute = true;
    EXPECT_EQ(Peak(Hear()), 0);
    AudioSource& wheel = Loop("wheel_turn");
    while (Peak(Hear()) == 0) continue;
    const Samples alone = Hear();
    reels.mute = false;
    reels.volume = 1;
    EXPECT_GT(Power(Hear()), Power(alone) * 1.3);
    EXPECT_EQ(Peak(Hear(1, true)), 0) << "a minimised game is silent";
    reels.Stop();
    EXPECT_EQ(Peak(Hear()), Peak(alone));
    wheel.loop = false;
    Run(2);  // it has ended
    EXPECT_EQ(Peak(Hear()), 0);
}

TEST_F(SpeakerTest, TheSameSoundFiveTimesAtOnceIsNoLouder) {
    const auto peak = [this](int times) {
        Run(1);
        for (int i = 0; i < times; ++i) Play("reel_stop");
        const auto begin = std::filesystem::file_size(file);
        speaker->Follow();
        return Peak(HearFrom(begin));
    };
    int once = 0;
    while (once == 0) once = peak(1);  // its recording is on its way
    EXPECT_EQ(peak(5), once);
}

TEST_F(SpeakerTest, MusicGoesOnWhereItWasLeft) {
    AudioSource& music = Loop("music_raid");
    const auto listen = [this] {  // past its soft begin
        Hear();
        Samples heard = Hear();
        heard.resize(4800);
        return heard;
    };
    const Samples first = listen();
    music.Stop();
    Hear();
    EXPECT_EQ(Peak(Hear()), 0);
    music.Play();
    const Samples second = listen();

    speaker = nullptr;  // a new one begins at the beginning
    speaker = std::make_unique<Speaker>();
    speaker->Follow();
    const Samples whole = HearFrom(0, 20);
    const auto placeOf = [&whole](const Samples& part) { return std::ranges::search(whole, part).begin(); };
    ASSERT_NE(placeOf(second), whole.end());
    EXPECT_LT(placeOf(first), placeOf(second));
}

// What the game waits for while they play.
TEST_F(SpeakerTest, RecordingsLastAsLongAsTheirListSays) {
    int sounds = 0;
    for (const std::string& key : Content::InUse().Keys()) {
        if (Content::InUse().Find(key)->file->kind != AudioClip::kKind) continue;
        const auto clip = Assets::Load<AudioClip>(key);
        Run(0.02);
        const std::string ogg = Content::Read(*Content::InUse().FindFile(clip.Result()->recording));
        int64_t samples = 0;
        std::memcpy(&samples, &ogg[ogg.rfind("OggS") + 6], sizeof samples);
        EXPECT_NEAR(double(samples) / 48000, clip.Result()->length, 1e-4) << key;
        ++sounds;
    }
    EXPECT_GT(sounds, 50);
}

}  // namespace
