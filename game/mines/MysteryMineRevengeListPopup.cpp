/*
 * Offers the rivals it gets as its parameter in the common revenge list and makes the chosen one
 * the new target of the mine attack.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/MineEvents.h"
#include "data/popups/MinePopups.h"
#include "game/village/RevengeListPopup.h"

namespace VX {

// Whose mines the attack goes to instead.
class MysteryMineRevengeListPopup : public RevengeListPopup {
public:
    using RevengeListPopup::RevengeListPopup;
    void SetParameter(const engine::Payload& parameter) override {
        attackList = ParameterOf(PopupConst::MysteryMineRevengeListPopup, parameter);
    }

private:
    List<pb::PlayerSimpleInfo> Players() const override { return attackList; }
    void Choose(const Record<pb::PlayerSimpleInfo>& player) override {
        // The target is stored before the event goes out, because the attack screen listens to it
        // and reads the rival from the player data.
        Global::playerData->UpdateMysteryMineTarget(player);
        ClosePopup();
        EventManager::Broadcast(EventIds::Event_ChangeMySteryMine_AttackTarget, {});
    }

    List<pb::PlayerSimpleInfo> attackList;
};

COMPONENT(MysteryMineRevengeListPopup);

}  // namespace VX
