// The player anew: after a refusal, after a while away, or when no reply has told what became of a request.
#include "core/EventManager.h"
#include "data/FunctionOpenManager.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "net/Request.h"

namespace VX {
namespace {

void ResGetSyncData(const Record<pb::STC_SYNC_PLAYER_INFOMATION_MSG>& reply) {
    Asked().ForgetLost();
    CloseWait(reply);
    if (reply->errorcode()) return;
    PlayerData& player = *Global::playerData;
    const PlayerBefore before{player.CivilizationId, player.TechAdventureAreaId, player.UnionId, player.CanSign()};
    player.UpdatePlayerData(RECORD(reply, player));
    FunctionOpenManager::Refresh();
    EventManager::Broadcast(EventIds::PlayerRefreshed, before);
}

struct Listener : engine::Object {
    void OnNoAnswer() {
        const bool asks = IsUnderWay<pb::CTS_SYNC_PLAYER_INFOMATION_MSG>();
        if (Global::playerData->isLogin && !asks) NetProxy::ReqGetSyncData();
    }
};

}  // namespace

void NetProxy::RegisterSyncEvent() {
    static Listener listener;
    Register(ResGetSyncData);
    EventManager::Listen(EventIds::NetEvent_NoAnswer, engine::Call<&Listener::OnNoAnswer>(listener));
}

void NetProxy::ReqGetSyncData() { Send(pb::CTS_SYNC_PLAYER_INFOMATION_MSG()); }

}  // namespace VX
