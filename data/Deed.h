#pragma once

namespace VX {

// What quests, timed events and the carnival count, as CfgTask numbers it.
enum class Deed {
    Spin = 1,
    Attack,
    Raid,
    OwnTechnologies,
    OpenCardBox,
    CollectCoins,
    WinCoins,
    ClimbTower,
    ReachChapter,
    Build,
    GiveSpins,
    MeetLuckyEvent,
    WinShield,
    FeedPet,
    RaisePet,
    HatchPet,
    Jackpot,
    FinishDailyQuest,
    RaiseTechnology,
    OpenZones,
    CompleteCardSet,
    RaiseVillage,
    RaiseGoldMine,
    LinkAccount,
    Travel,
    FinishTravelEvent,
    WatchAd,
    WatchAdForDiamonds,
    SignIn,
    RaiseSpring,
    RaiseCrystalMine,
    GiveToUnion
};

}  // namespace VX
