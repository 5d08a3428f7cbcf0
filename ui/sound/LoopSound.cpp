/*
 * Plays one pooled sound in a loop and ends it on request, even if it is still loading.
 */
#include "ui/sound/LoopSound.h"

#include "ui/sound/SoundManager.h"

namespace VX {

WIDGET(LoopSound);

void LoopSound::Play(int id) {
    Stop();
    // Play and Stop each raise mTurn, so an answer with an older number is known to be late. If
    // Play(2) follows Play(1) before the first has loaded, that one's item is switched off on
    // arrival.
    const auto keep = [self = engine::Ref<LoopSound>(this), turn = mTurn](SoundPoolItem* item) {
        if (self && self->mTurn == turn) {
            self->mPlaying = item;
        } else {  // it was stopped while it still loaded
            item->ForceDeactivate();
        }
    };
    // Bound to the process, not to this component, so that an item arriving after the component
    // has gone is still switched off.
    SoundManager::PlaySoundFromPool(id, true, {engine::Process(), keep});
}

void LoopSound::Stop() {
    ++mTurn;
    if (mPlaying) mPlaying->ForceDeactivate();
    mPlaying = nullptr;
}

}  // namespace VX
