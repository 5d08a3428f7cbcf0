#include "ui/SoundManager.h"

#include "core/UserData.h"
#include "tests/UiWorld.h"
#include "ui/SoundPoolManager.h"

namespace VX {
namespace {

constexpr int kClick = 1001, kReels = 1081, kMusic = 2010;

class SoundManagerTest : public UiWorld {
protected:
    SoundManagerTest() {
        SoundManager::Instance();
        Run(0.1);
    }
    static int Busy() { return int(SoundPoolManager::Instance->node.GetAll<engine::AudioSource>(false).size()); }
    static int Players() { return int(SoundPoolManager::Instance->node.GetAll<engine::AudioSource>().size()); }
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
    EXPECT_EQ(Players(), 2);
}

TEST_F(SoundManagerTest, SwitchedOffALoopGoesOnSilently) {
    SoundPoolItem* loop = Loop();
    SoundManager::SetFxOn(false);
    EXPECT_TRUE(loop->Source().Playing() && loop->Source().mute);
    SoundManager::PlayFx(kClick);
    Run(0.05);
    EXPECT_EQ(Busy(), 1);
    EXPECT_EQ(UserData::GetValueInt("IsFxOn", 1), 0);
    SoundManager::SetFxOn(true);
    EXPECT_FALSE(loop->Source().mute);
    SoundManager::StopAll();
    EXPECT_EQ(Busy(), 0);
}

TEST_F(SoundManagerTest, MusicGoesOnAndItsSwitchIsKept) {
    SoundManager::PlayBackgroundMusic(kMusic);
    Run(0.1);
    auto& music = *SoundManager::Instance()->node.Get<engine::AudioSource>();
    const auto clip = music.Clip();
    EXPECT_TRUE(music.Playing());
    SoundManager::SetMusicOn(false, false);
    SoundManager::PlayBackgroundMusic(kMusic);
    EXPECT_EQ(music.Clip(), clip);
    EXPECT_FALSE(SoundManager::IsMusicOn());
    SoundManager::SetInGameMute(false);  // back to what is stored
    EXPECT_TRUE(SoundManager::IsMusicOn());
}

}  // namespace
}  // namespace VX
