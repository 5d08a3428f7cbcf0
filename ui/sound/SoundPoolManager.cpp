/*
 * Plays each effect on the first player whose node is inactive, adding a copy when there is none,
 * and returns that player already active.
 */
#include "ui/sound/SoundPoolManager.h"

#include <algorithm>

namespace VX {

WIDGET(SoundPoolManager);

void SoundPoolManager::Awake() {
    Instance = this;
    mSoundItems = node.GetAll<SoundPoolItem>();
}

SoundPoolItem& SoundPoolManager::PlaySound(std::shared_ptr<const engine::AudioClip> clip, bool loop) {
    auto free = std::ranges::find_if(mSoundItems, [](auto* item) { return !item->node.Active(); });
    if (free == mSoundItems.end()) {
        // All are busy here, the first included, so its copy is switched off until it has its
        // clip. There must be one to copy from the start.
        engine::Node& copy = engine::Node::Copy(mSoundItems.front()->node, node);
        copy.SetActive(false);
        free = mSoundItems.insert(free, copy.Get<SoundPoolItem>());
    }
    engine::AudioSource& source = (*free)->Source();
    source.SetClip(std::move(clip));
    source.loop = loop;
    source.volume = 1;
    (*free)->node.SetActive(true);  // which plays it
    return **free;
}

void SoundPoolManager::StopAll() {
    for (auto* item : mSoundItems) item->ForceDeactivate();
}

}  // namespace VX
