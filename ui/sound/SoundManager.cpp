/*
 * Plays background music on one looping source of its own and sends effects to the sound pool.
 * Both look up a clip by id and load it first, so the answer checks again whether the sound is
 * still wanted. Switches for music and effects take effect at once and are stored only on request,
 * which lets a temporary mute be undone from the stored values.
 */
#include "ui/sound/SoundManager.h"

#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "ui/sound/SoundPoolManager.h"

namespace VX {

using engine::AudioClip;

engine::Signal<bool>& SoundManager::OnFxStateChanged() {
    static engine::Signal<bool> event;
    return event;
}

void SoundManager::Awake() {
    if (!SoundPoolManager::Instance) {
        const auto make = [this](std::shared_ptr<const engine::ObjectTemplate> asset) {
            if (asset) engine::Node::Make(asset->layout, asset->name, node);
        };
        ResourceManager::LoadAssetAsync<engine::ObjectTemplate>("SoundPool", {*this, make});
    }
    mMusic = &node.Add<engine::AudioSource>();
    mMusic->loop = true;
    RestoreAudioSettings();
}

void SoundManager::RestoreAudioSettings() {
    // Both count as on when nothing has been stored yet.
    mMusic->mute = UserData::GetValueInt("IsMusicOn", 1) == 0;
    mIsFxOn = UserData::GetValueInt("IsFxOn", 1) != 0;
}

void SoundManager::LoadAudioClip(int id, engine::Callback<std::shared_ptr<const AudioClip>> onLoaded) {
    constexpr int kFallback = 404;
    // An id without a row plays the clip of row 404 instead.
    const auto* row = CfgData::CfgAudio->Get(id);
    ResourceManager::LoadAssetAsync<AudioClip>((row ? *row : CfgData::CfgAudio->Row(kFallback)).path(),
                                               std::move(onLoaded));
}

void SoundManager::PlayFx(int id) { PlaySoundFromPool(id, false); }

void SoundManager::PlayFxDelay(int id, float delay) {
    // PlayFx looks at the effects switch when the delay is over, not now.
    if (auto* self = Instance()) GameUtils::ActivateDelayedMethod({*self, [id] { PlayFx(id); }}, delay);
}

void SoundManager::PlaySoundFromPool(int id, bool loop, engine::Callback<SoundPoolItem*> onPlaying) {
    auto* self = Instance();
    if (!self || !self->mIsFxOn) return;
    LoadAudioClip(id, {*self, [self, loop, onPlaying](std::shared_ptr<const AudioClip> clip) {
                           // Effects may have been switched off while the clip loaded, and the
                           // pool loads on its own and may not be there yet. In these cases, as in
                           // the early return above, onPlaying isn't called, so callers can't rely
                           // on it.
                           if (!self->mIsFxOn || !clip || !SoundPoolManager::Instance) return;
                           onPlaying(&SoundPoolManager::Instance->PlaySound(clip, loop));
                       }});
}

void SoundManager::PlayBackgroundMusic(int id) {
    auto* self = Instance();
    if (!self) return;
    // The last request wins. If 1 is asked for, then 2, and the clip of 1 comes last, 1 no longer
    // equals mWantedMusic and is dropped.
    self->mWantedMusic = id;
    LoadAudioClip(id, {*self, [self, id](std::shared_ptr<const AudioClip> clip) {
                           if (id != self->mWantedMusic) return;
                           engine::AudioSource& music = *self->mMusic;
                           // Asking for the clip that already plays doesn't start it over; it only
                           // sets the volume back to 1.
                           const bool other = clip != music.Clip();
                           if (other) music.SetClip(clip);
                           if (other || !music.Playing()) music.Play();
                           music.volume = 1;
                       }});
}

void SoundManager::StopBackgroundMusic() {
    if (auto* self = Instance()) self->mMusic->Stop();
}
// Pausing only mutes the source and stores nothing. IsMusicOn reads the same mute, so it says
// false meanwhile.
void SoundManager::PauseBackgroundMusic() { SetMusicOn(false, false); }
void SoundManager::ResumeBackgroundMusic() { SetMusicOn(true, false); }
void SoundManager::SetMusicVolume(float volume) {
    if (auto* self = Instance()) self->mMusic->volume = volume;
}

void SoundManager::SetMusicOn(bool set, bool persist) {
    if (auto* self = Instance()) self->mMusic->mute = !set;
    if (persist) UserData::SetValue("IsMusicOn", int(set), true);
}
bool SoundManager::IsMusicOn() { return Instance() && !Instance()->mMusic->mute; }

void SoundManager::SetFxOn(bool set, bool persist) {
    if (auto* self = Instance()) self->mIsFxOn = set;
    if (persist) UserData::SetValue("IsFxOn", int(set), true);
    // Sent even without an instance, and whether or not the value has changed.
    OnFxStateChanged()(set);
}
bool SoundManager::IsFxOn() { return Instance() && Instance()->mIsFxOn; }

void SoundManager::SetInGameMute(bool areSoundsMuted) {
    auto* self = Instance();
    if (!self) return;
    // Goes back to the stored settings, so music that the player has turned off stays off.
    // Switches set without persist are lost here.
    if (!areSoundsMuted) return self->RestoreAudioSettings();
    // Set directly, not through SetFxOn, so nothing is stored and OnFxStateChanged isn't sent.
    self->mIsFxOn = false;
    self->mMusic->mute = true;
}

void SoundManager::StopAll() {
    StopBackgroundMusic();
    if (SoundPoolManager::Instance) SoundPoolManager::Instance->StopAll();
}

}  // namespace VX
