/*
 * Shows the usual coin result for an attack that was held off, and adds a delayed sound.
 */
#include "game/village/AttackCoinsPopup.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

// The rival's pet held the village.
class AttackDefenseResultPopup : public AttackCoinsPopup {
public:
    using AttackCoinsPopup::AttackCoinsPopup;
    void Start() override {
        // The base fills the texts and connects the button that ends the attack.
        AttackCoinsPopup::Start();
        SoundManager::PlayFxDelay(SoundConst::Lost, 0.2f);
    }
};

COMPONENT(AttackDefenseResultPopup);

}  // namespace VX
