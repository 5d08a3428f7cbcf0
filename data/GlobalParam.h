#pragma once

namespace VX {

// The rows of CfgGlobalParam.
struct GlobalParam {
    enum {
        Chapters = 14,
        ReelStrip = 25,
        BuildingOrder = 26,
        CoinBoostSeconds = 35,
        CoinBoostPrice = 36,
        RivalSearchPrice = 37,
        ShopSections = 38,  // their order
        BetLevel = 39,
        GuidedSpins = 43,  // as many as there are parts
        PurchasesOpen = 45,
        GuestPurchasesOpen = 46,
        TravelBets = 50,
        TravelPrice = 51,
        CardAskHours = 53,
        LotteryLevel = 60,
        MostRoles = 62,
        RazurLevel = 63,
        MineSearchPrice = 70,
        MineStages = 71,
        MineExchangeLevel = 72,
        MerchantLevel = 77,
        MerchantStock = 80,  // diamonds worth telling about
        UnionPrice = 85,
    };
};

}  // namespace VX
