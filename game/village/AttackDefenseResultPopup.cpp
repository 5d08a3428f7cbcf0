#include "game/village/AttackOutcomePopup.h"
#include "ui/SoundManager.h"

namespace VX {

// The rival's pet held the village.
class AttackDefenseResultPopup : public AttackOutcomePopup {
public:
    using AttackOutcomePopup::AttackOutcomePopup;
    void Start() override {
        AttackOutcomePopup::Start();
        SoundManager::PlayFxDelay(1204, 0.2f);
    }
};

COMPONENT(AttackDefenseResultPopup);

}  // namespace VX
