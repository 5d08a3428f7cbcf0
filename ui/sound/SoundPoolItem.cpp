/*
 * Keeps one pooled player in step with the effects switch while its node is active, and
 * deactivates that node once its source has stopped playing.
 */
#include "ui/sound/SoundPoolItem.h"

#include "ui/sound/SoundManager.h"

namespace VX {

WIDGET(SoundPoolItem);

void SoundPoolItem::OnEnable() {
    Source().mute = false;
    SoundManager::OnFxStateChanged() += engine::Call<&SoundPoolItem::HandleFxStateChange>(*this);
}

void SoundPoolItem::OnDisable() {
    SoundManager::OnFxStateChanged() -= engine::Call<&SoundPoolItem::HandleFxStateChange>(*this);
}

void SoundPoolItem::Update() {
    if (!Source().Playing()) ForceDeactivate();
}

}  // namespace VX
