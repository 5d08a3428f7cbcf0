#pragma once
#include <vector>

namespace VX {

// What a reel of the slot machine shows.
enum class SlotSymbol { None, Coin, GoldSack, Attack, Steal, LuckyEvent, Spins, Jackpot, Mine, Shield };

struct BuildingType {
    enum { None, BuildingHp, BuildingAttack, BuildingDefender, BuildingCoin, BuildingLucky, End };
};

// Lists from the global parameters, made when the tables have loaded. Both throw when theirs is none.
struct CfgDataEx {
    static inline std::vector<SlotSymbol> barSymbols;  // of a reel, in order
    static inline std::vector<int> buildingOrderList;  // the building types of a village, in order

    static void InitBarSymbols();
    static void InitBuildingOrder();
};

}  // namespace VX
