#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/FightEvents.h"
#include "game/village/RevengeListPopup.h"
#include "net/NetProxy.h"

namespace VX {

// Whose village the attack goes to instead.
class AttackListPopup : public RevengeListPopup {
public:
    using RevengeListPopup::RevengeListPopup;
    // For diamonds the server finds another rival: there is no button for it here.
    void OnMessage(std::string_view method, const std::string&) override {
        if (method == "OnRefreshBtnClick") NetProxy::ReqGetAttackList();
    }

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
