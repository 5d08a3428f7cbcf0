/*
 * The speaker plays into a file through SDL's disk driver, and the tests read the samples back
 * from it. Changes to a source are heard only after Follow has passed them on, so the tests change
 * something, follow, and then wait until enough new bytes are in the file. Since the samples
 * repeat exactly, a recording made in one go serves as the measure for one with pauses.
 */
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
    // SDL reads these when the sound device is opened, so they have to be set before the Speaker
    // is made.
    SpeakerTest() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "2", 1);
        speaker = std::make_unique<Speaker>();
    }
    ~SpeakerTest() override {
        // The speaker ends first, so that nothing writes to the file any more when it is removed.
        speaker = nullptr;
        std::filesystem::remove(file);
        unsetenv("SDL_AUDIODRIVER");
    }

    AudioSource& Loop(const std::string& name) {
        AudioSource& source = Play(name);
        source.loop = true;
        return source;
    }
    // Every call makes a source of its own, so the same sound can play several times at once.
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
        // Starts at a whole buffer, which is 2 * 2048 = 4096 bytes: 10000 becomes 8192. This also
        // keeps left and right from being swapped.
        begin = begin / (2 * kBuffer) * (2 * kBuffer);
        while (std::filesystem::file_size(file) < begin + seconds * kSecond)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Samples heard(seconds * kSecond / 2);
        std::ifstream stream(file, std::ios::binary);
        stream.seekg(std::streamoff(begin));
        stream.read(reinterpret_cast<char*>(heard.data()), std::streamsize(seconds * kSecond));
        return heard;
    }
    Samples HearAnew() {  // from the beginning
        // The old one has to be gone before the new one opens the same file, from which reading
        // then starts at 0.
        speaker = nullptr;
        speaker = std::make_unique<Speaker>();
        speaker->Follow();
        return HearFrom(0, 20);
    }
    // What was heard last before half a second without a sound, and first after it.
    static Samples AroundSilence(const Samples& heard) {
        constexpr long kPart = 2 * kBuffer;
        // Half a second, as left and right count separately. If there is none, both ends lie at
        // the end of what was heard and the check below catches it.
        const auto silence = std::ranges::search_n(heard, 48000, 0);
        const auto isSound = [](int16_t sample) { return sample != 0; };
        const long end = std::find_if(silence.begin(), heard.end(), isSound) - heard.begin();
        // Takes whole buffers, rounding the start of the silence up and its end down. Silence from
        // 100000 on gives 96256 to 100352, so the buffer in which the sound stops is included.
        const long from = (silence.begin() - heard.begin() + kBuffer - 1) / kBuffer * kBuffer - kPart,
                   to = end / kBuffer * kBuffer;
        if (from < 0 || to + kPart > long(heard.size())) return {1, -1, 1};  // which is never heard
        Samples around(heard.begin() + from, heard.begin() + from + kPart);
        around.insert(around.end(), heard.begin() + to, heard.begin() + to + kPart);
        return around;
    }
    static int Peak(const Samples& heard) { return std::ranges::max(heard); }
    // The sum of the squares. It starts as a double because an int would soon overflow.
    static double Power(const Samples& heard) {
        return std::inner_product(heard.begin(), heard.end(), heard.begin(), 0.0);
    }

    static constexpr size_t kSecond = 48000 * 4;  // bytes
    static constexpr long kBuffer = 2048;         // samples that are made at once
    const std::string file = testing::TempDir() + "vx-heard-" + std::to_string(getpid());
    std::unique_ptr<Speaker> speaker;
};

TEST_F(SpeakerTest, SourcesAreHeardAsTheyAre) {
    EXPECT_EQ(Peak(Hear()), 0);
    AudioSource& reels = Loop("reels_2");
    while (Peak(Hear()) == 0) continue;  // its recording is on its way

    const Samples heard = Hear();  // without a gap: after 1.2 seconds it is the same again
    // In samples of both sides: 1.2 seconds are 57600 * 2 = 115200. The rest of the two seconds
    // must equal their beginning.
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
    // Two sounds together needn't have a higher peak, but they do have more power.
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
        // Lets the sounds of the last round end, so they don't mix with the new ones.
        Run(1);
        for (int i = 0; i < times; ++i) Play("reel_stop");
        // Noted before Follow, so that the very beginning of the sound is included.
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
        // A twentieth of a second is enough to find the place again.
        heard.resize(4800);
        return heard;
    };
    const Samples first = listen();
    music.Stop();
    Hear();
    EXPECT_EQ(Peak(Hear()), 0);
    music.Play();
    const Samples second = listen();

    const Samples whole = HearAnew();
    const auto placeOf = [&whole](const Samples& part) { return std::ranges::search(whole, part).begin(); };
    ASSERT_NE(placeOf(second), whole.end());
    // If the first part weren't found, its place would be the end and this would fail too.
    EXPECT_LT(placeOf(first), placeOf(second));
}

TEST_F(SpeakerTest, MusicWaitsWhileNobodyHearsIt) {
    AudioSource& music = Loop("music_raid");
    std::vector<Samples> joined;
    // Once the game is hidden while the source plays on, once the source is muted while the game
    // is in view.
    for (const bool isHidden : {true, false}) {
        Hear(1);
        const auto begin = std::filesystem::file_size(file);
        Hear(1);
        music.mute = !isHidden;
        EXPECT_EQ(Peak(Hear(1, isHidden)), 0);
        music.mute = false;
        Hear(1);
        // The last sound before the pause and the first after it, put together. They occur like
        // this in the whole piece only if the music stood still in between.
        joined.push_back(AroundSilence(HearFrom(begin, (std::filesystem::file_size(file) - begin) / kSecond)));
    }
    const Samples whole = HearAnew();
    for (const Samples& each : joined) EXPECT_FALSE(std::ranges::search(whole, each).empty());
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
        // The last Ogg page holds, 6 bytes after its start, the number of samples up to its end,
        // which is the length of the recording.
        std::memcpy(&samples, &ogg[ogg.rfind("OggS") + 6], sizeof samples);
        EXPECT_NEAR(double(samples) / 48000, clip.Result()->length, 1e-4) << key;
        ++sounds;
    }
    // Without this the test would also pass if no recording were found.
    EXPECT_GT(sounds, 50);
}

}  // namespace
