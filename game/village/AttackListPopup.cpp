#include "core/EventManager.h"
#include "data/Global.h"
#include "game/village/RevengeListPopup.h"

namespace VX {

// Whose village the attack goes to instead.
class AttackListPopup : public RevengeListPopup {
public:
    using RevengeListPopup::RevengeListPopup;

private:
    List<pb::PlayerSimpleInfo> Players() const override { return Global::playerData->AttackList; }
    void Choose(const Record<pb::PlayerSimpleInfo>& player) override {
        Global::playerData->UpdateAttackTarget(player);
        ClosePopup();
        EventManager::Broadcast(EventIds::Event_Change_AttackTarget);
    }
};

COMPONENT(AttackListPopup);

}  // namespace VX
