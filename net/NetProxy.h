#pragma once
#include <cstdint>
#include <string>

#include "core/EventIds.h"
#include "data/AdTicket.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The server API: an operation for each request, and a handler for each message that the server sends.
// The handlers apply replies to the player's model, tell the screens by events, and open or close some.
// Each topic has a file of its own in net/proxy/, with its handlers, which register themselves once.
class NetProxy {
public:
    static void Init();
    static void ResolveErrorCode(int code);  // shows it; nothing for 0

    // ---- Common.cpp ----
    static void ReqShareAward();
    static void CTSSendAsstesVersion(const std::string& assetsVersion, bool hotSuccess);

    // ---- Login.cpp ----
    static void ReqLogin();
    static void ReqCreateRole(const std::string& nickname);
    static void ReqGateLogin();
    static void ReqGetPlayerInfo();
    static void ReqConfigBin();
    static void ReqSendFcmToken();
    static void ReqGetSyncData();
    static void ReqGetPlayerRoleList();
    static void ReqChangePlayerRole(int64_t playerId);
    static void ReqChangeNewPlayerRole();

    // ---- SlotMachine.cpp: spins, attacks and raids ----
    static void ReqSlotMachineStart(int bet);
    static void ReqAttackBuilding(int64_t playerId);
    static void ReqAttackResultAds(int attackAdVersion, AdTicketUseType adTicketUseType);
    static void ReqGetAttackList();
    static void ReqGetRevengeList();
    static void ReqQueryPlayerCivilizationData();
    static void ReqStealCtrl(int posId);
    static void ReqSpinResume();

private:
    static void RegisterCommon();
    static void RegisterLoginEvent();
    static void RegisterSlotMachineEvent();
};

}  // namespace VX
