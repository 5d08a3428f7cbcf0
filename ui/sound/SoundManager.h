#pragma once
#include "core/MonoSingleton.h"
#include "engine/base/Signal.h"
#include "engine/sound/Audio.h"
#include "ui/sound/SoundPoolItem.h"

namespace VX {

// All sound, by the ids of CfgAudio: one piece of music, and effects that play beside each other. The
// player switches both on and off.
class SoundManager : public MonoSingleton<SoundManager> {
public:
    using MonoSingleton::MonoSingleton;

    static void PlayFx(int id);
    static void PlayFxDelay(int id, float delay);                             // seconds of game time
    static void PlayDelayed(int id, float delay) { PlayFxDelay(id, delay); }  // its older name
    // Effects may be off, or the sound not be there: then nobody is called.
    static void PlaySoundFromPool(int id, bool loop, engine::Callback<SoundPoolItem*> onPlaying = {});
    static void LoadAudioClip(int id, engine::Callback<std::shared_ptr<const engine::AudioClip>> onLoaded);

    static void PlayBackgroundMusic(int id);  // goes on when it plays already
    static void StopBackgroundMusic();
    static void PauseBackgroundMusic();  // until it is resumed; the switch stays
    static void ResumeBackgroundMusic();
    static void SetMusicVolume(float volume);

    static void SetMusicOn(bool set, bool persist = true);
    static bool IsMusicOn();
    static void SetFxOn(bool set, bool persist = true);
    static bool IsFxOn();
    static engine::Signal<bool>& OnFxStateChanged();
    static void SetInGameMute(bool areSoundsMuted);  // all of it for a while, as an ad plays
    static void StopAll();

    void Awake() override;

private:
    void RestoreAudioSettings();

    bool mIsFxOn = true;
    engine::AudioSource* mMusic = nullptr;
    int mWantedMusic = 0;  // what arrives after a later wish is not played
};

}  // namespace VX
