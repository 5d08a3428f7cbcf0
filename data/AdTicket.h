#pragma once

namespace VX {

// How an offered ad was paid.
enum class AdTicketUseType { WatchAds = 1, UseTicket = 2 };

// Where an ad was offered.
enum class ModuleId { FreeAds, Travel, SlotAttack, OfflineGoldSpeed, Quest, GoldHole };

// What the ad-ticket popups ask for.
struct AdTicketParam {
    int costNum = 1;
    ModuleId sceneId = ModuleId::FreeAds;
    int adid = 0;
};

}  // namespace VX
