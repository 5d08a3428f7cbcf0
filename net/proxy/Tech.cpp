// Technologies: fragments are smelted, and cards upgraded.
#include "core/EventManager.h"
#include "data/events/MainEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/TravelPopups.h"
#include "net/Request.h"

namespace VX {
namespace {

// The reply carries both a balance and a gain: with currentdiamond 500 and recyclediamond 20, the
// player's diamonds are set to 500, while the popup shows 20.
void ResScienceExchange(const Record<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdatePlayerTech(RECORD(reply, playertechnology));
    Global::playerData->UpdateDiamond(reply->currentdiamond());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    EventManager::Broadcast(EventIds::ScienceExchange, reply);
    // While the smelting popup is open, the ScienceExchange event alone carries the result; the
    // general reward popup stands in for it when that popup is closed.
    if (!UIManager::ContainsOpenPopup(PopupConst::CollegeSmeltPopup))
        ShowLate(PopupConst::CommonRewardPopup, OneItem(pb::BELONG_DIAMOND, reply->recyclediamond()));
}

// Only the technology and the civilization are checked for presence. A reply without them still
// updates the area, but sends no RefreshTechUpgrade and leaves the civilization as it was.
void ResTechUpgrade(const Record<pb::STC_TECHNOLOGY_UPGRADE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateTechArea(RECORD(reply, currentarea));
    if (reply->has_technology()) EventManager::Broadcast(EventIds::RefreshTechUpgrade, RECORD(reply, technology));
    if (reply->has_civilization()) Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
}

}  // namespace

void NetProxy::RegisterTechEvent() {
    Register(ResScienceExchange);
    Register(ResTechUpgrade);
}

void NetProxy::ReqScienceExchange(int) {  // the server needs no group
    Spend(pb::CTS_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG());
}

// The new state isn't computed here: it comes with the reply, which ResTechUpgrade stores.
void NetProxy::ReqTechUpgrade(int id) {
    pb::CTS_TECHNOLOGY_UPGRADE_MSG request;
    request.set_technologyid(id);
    Spend(request);
}

}  // namespace VX
