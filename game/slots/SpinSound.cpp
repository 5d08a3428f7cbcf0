/*
 * Plays one sound from the pool while the reels turn and swaps the clip on that same item as they
 * stop. Begin opens a turn, then Next is to be called once for each reel that stops, and the third
 * call ends the sound. Item and clips arrive through callbacks, so the turn number, the count of
 * stopped reels and the held item decide whether a late arrival still matters.
 */
#include "game/slots/SpinSound.h"

#include "core/CoroutineRunner.h"
#include "engine/assets/Asset.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

WIDGET(SpinSound);

constexpr int kFirstClip = SoundConst::Reels1;

void SpinSound::Begin() {
    Stop();
    mStopped = 0;
    SoundManager::PlaySoundFromPool(kFirstClip, true, {*this, [this, turn = ++mTurn](SoundPoolItem* item) {
                                                           // A newer Begin has raised mTurn, or all three reels
                                                           // have already stopped: the item came too late and
                                                           // must not start to be held.
                                                           if (turn != mTurn || mStopped >= 3)
                                                               return item->ForceDeactivate();
                                                           mPlaying = item;
                                                           const auto goOn = [this, turn] {
                                                               if (turn == mTurn && mStopped == 0)
                                                                   Switch(kFirstClip + 1);
                                                           };
                                                           CoroutineRunner::DelayCall(item->Source().Clip()->length,
                                                                                      {*this, goOn});
                                                       }});
}

void SpinSound::Next() {
    ++mStopped;
    // The first stop picks kFirstClip + 1, the second kFirstClip + 2, the third ends the sound.
    mStopped < 3 ? Switch(kFirstClip + mStopped) : Stop();
}

void SpinSound::Stop() {
    if (mPlaying) mPlaying->ForceDeactivate();
    mPlaying = nullptr;
}

void SpinSound::Switch(int id) {
    SoundManager::LoadAudioClip(id, {*this, [this](std::shared_ptr<const engine::AudioClip> clip) {
                                         if (!mPlaying || !clip) return;
                                         mPlaying->Source().SetClip(clip);
                                         mPlaying->Source().Play();
                                     }});
}

}  // namespace VX
