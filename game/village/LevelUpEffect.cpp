/*
 * Starts the effect and its sound afresh at each Play, and leaves a routine to hide the node a
 * second later.
 */
#include "game/village/LevelUpEffect.h"

#include "core/Tool.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

COMPONENT(LevelUpEffect);

void LevelUpEffect::Play() {
    SoundManager::PlayFx(SoundConst::Upgrade);
    node.SetActive(false);  // the last one may still play
    Tool::PlayEffect(node);
    StartRoutine(Fade());
}

engine::Routine LevelUpEffect::Fade() {
    co_await engine::Seconds(1);
    node.SetActive(false);
}

}  // namespace VX
