/*
 * Plays effects, loops and music through SoundManager and looks at the audio sources behind them.
 * Effects and loops use the sources under SoundPoolManager's node, which are kept for the next
 * sound, while music has one source on SoundManager's own node. Clips may take a while to load, so
 * most checks come after a short run of the clock, and some requests are replaced or stopped
 * before their clip is there.
 */
#include "ui/sound/SoundManager.h"

#include "core/UserData.h"
#include "tests/UiWorld.h"
#include "ui/sound/LoopSound.h"
#include "ui/sound/SoundPoolManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

constexpr int kClick = 1001, kReels = 1081, kMusic = 2010, kAttack = 2020;

class SoundManagerTest : public UiWorld {
protected:
    // The first call to Instance() makes the manager, and the run lets it get ready before a test
    // plays anything.
    SoundManagerTest() {
        SoundManager::Instance();
        Run(0.1);
    }
    // Counts active sources only; Players() also counts those lying idle.
    static int Busy() { return int(SoundPoolManager::Instance->node.GetAll<engine::AudioSource>(false).size()); }
    static int Players() { return int(SoundPoolManager::Instance->node.GetAll<engine::AudioSource>().size()); }
    // The item comes through the callback, so the clock has to run before it can be returned; it
    // stays null if no sound began.
    SoundPoolItem* Loop() {
        SoundPoolItem* item = nullptr;
        SoundManager::PlaySoundFromPool(kReels, true, {*canvas, [&](SoundPoolItem* playing) { item = playing; }});
        Run(0.1);
        return item;
    }
};

TEST_F(SoundManagerTest, PlayersAreUsedAgainOnceTheirSoundHasEnded) {
    for (int round = 0; round < 3; ++round) {
        SoundManager::PlayFx(kClick);
        SoundManager::PlayFx(kClick);
        Run(0.05);
        EXPECT_EQ(Busy(), 2);
        Run(1);
        EXPECT_EQ(Busy(), 0);
    }
    // Six sounds in three rounds needed only the two sources of the first round.
    EXPECT_EQ(Players(), 2);
}

TEST_F(SoundManagerTest, AButtonClicksUnderTheFinger) {
    // Pairs the @sound of a button with the clip expected; for 0 no source may be playing.
    const std::pair<int, const char*> cases[] = {{1000, "click"},        {1100, "click_box"},    {1200, "click"},
                                                 {1400, "click_travel"}, {1401, "travel_start"}, {0, ""}};
    for (const auto& [kind, sound] : cases) {
        auto& button = Make(fmt::format(R"({{"@is": "Image ExButton", "@sound": {}}})", kind).c_str(), "Btn");
        // The finger is still down when the clip is checked, so the sound belongs to the press and
        // not to the release.
        engine::Touch::Press(button);
        Run(0.05);
        const auto playing = SoundPoolManager::Instance->node.GetAll<engine::AudioSource>(false);
        EXPECT_EQ(playing.empty() ? "" : playing.front()->Clip()->name, sound);
        engine::Touch::Up();
        button.Destroy();
        // Lets the sound end, or the next case would find it in front.
        Run(1);
    }
    auto& button = *Make(R"("Image ExButton")", "Btn").Get<ExButton>();
    button.SetEnable(false);
    Hold("Btn", 0.05);
    EXPECT_EQ(Busy(), 0);
}

TEST_F(SoundManagerTest, SwitchedOffALoopGoesOnSilently) {
    SoundPoolItem* loop = Loop();
    SoundManager::SetFxOn(false);
    // The loop is muted rather than stopped, so that it can be heard again when effects are
    // switched on.
    EXPECT_TRUE(loop->Source().Playing() && loop->Source().mute);
    SoundManager::PlayFx(kClick);
    Run(0.05);
    // Only the loop is counted: an effect asked for while effects are off takes no source.
    EXPECT_EQ(Busy(), 1);
    // The fallback is 1, so a 0 can only come from what was stored.
    EXPECT_EQ(UserData::GetValueInt("IsFxOn", 1), 0);
    SoundManager::SetFxOn(true);
    EXPECT_FALSE(loop->Source().mute);
    SoundManager::StopAll();
    EXPECT_EQ(Busy(), 0);
}

TEST_F(SoundManagerTest, AScreensLoopAndMusicEndWithIt) {
    auto& music = *SoundManager::Instance()->node.Get<engine::AudioSource>();
    auto& screen = Make(R"({"@is": "SceneMusic LoopSound", "@music": 2020})");
    auto& loop = *screen.Get<LoopSound>();
    loop.Play(kReels);
    // Long enough to show that the loop doesn't run out.
    Run(5);
    EXPECT_EQ(Busy(), 1);
    EXPECT_EQ(music.Clip()->name, "music_attack");
    loop.Play(1082);  // stopped while it loads
    loop.Stop();
    Run(0.1);
    EXPECT_EQ(Busy(), 0);
    loop.Play(kReels);
    Run(0.1);
    // The new loop may still be loading when its screen goes, and must not start afterwards.
    loop.Play(1083);
    screen.Destroy();
    Run(0.1);
    EXPECT_EQ(Busy(), 0);
    // The screen's music 2020 gives way to the village music without anyone asking for it.
    EXPECT_EQ(music.Clip()->name, "music_village");
}

TEST_F(SoundManagerTest, MusicGoesOnAndItsSwitchIsKept) {
    SoundManager::PlayBackgroundMusic(kMusic);
    Run(0.1);
    auto& music = *SoundManager::Instance()->node.Get<engine::AudioSource>();
    const auto clip = music.Clip();
    EXPECT_TRUE(music.Playing());
    // Asking for the music that already plays keeps its clip.
    SoundManager::PlayBackgroundMusic(kMusic);
    EXPECT_EQ(music.Clip(), clip);
    SoundManager::PlayBackgroundMusic(kAttack);
    Run(0.1);
    EXPECT_TRUE(music.Playing() && music.Clip() != clip);
    SoundManager::PlayBackgroundMusic(2030);  // which has yet to load
    // The last request wins, even if the clip of the one before arrives later.
    SoundManager::PlayBackgroundMusic(kMusic);
    Run(0.1);
    EXPECT_EQ(music.Clip(), clip);

    // The second argument keeps the change out of the store, so the next call finds music still
    // on.
    SoundManager::SetMusicOn(false, false);
    EXPECT_FALSE(SoundManager::IsMusicOn());
    SoundManager::SetInGameMute(false);  // back to what is stored
    EXPECT_TRUE(SoundManager::IsMusicOn());
    SoundManager::SetMusicOn(false);
    SoundManager::SetInGameMute(false);
    EXPECT_FALSE(SoundManager::IsMusicOn());
}

TEST_F(SoundManagerTest, AnUnknownSoundAndADelayedOneAreHeard) {
    // An id of 99 still makes a short sound: it is heard at 0.05 s and over by 0.17 s. The delayed
    // one is due at 0.2 s and found at 0.27 s.
    SoundManager::PlayFx(99);
    SoundManager::PlayFxDelay(kReels, 0.2f);
    Run(0.05);
    EXPECT_EQ(Busy(), 1);
    Run(0.12);
    EXPECT_EQ(Busy(), 0);
    Run(0.1);
    EXPECT_EQ(Busy(), 1);
    SoundManager::PlayFxDelay(kReels, 0.2f);
    // Muting also reaches the sound that is still waiting for its delay.
    SoundManager::SetInGameMute(true);
    Run(2);
    EXPECT_EQ(Busy(), 0);
}

}  // namespace
}  // namespace VX
