/*
 * Reduces three symbols to one wheel sector by counting them, so their order has no effect. Three
 * of a special kind are tested first, then money, and what is left over wins nothing.
 */
#pragma once
#include <algorithm>
#include <array>

#include "data/CfgDataEx.h"

namespace VX {

enum class WheelSymbol { none, LittleCoin, MiddleCoin, BigCoin, Attack, Treasure, Spins, Jackpot, ThanksALot };

// The three symbols of a result, and the sector that stands for them on a wheel.
struct SlotSymbol3 {
    std::array<SlotSymbol, 3> symbols{};

    WheelSymbol wheelSymbol() const {
        const auto count = [this](SlotSymbol symbol) { return int(std::ranges::count(symbols, symbol)); };
        if (count(SlotSymbol::Attack) == 3) return WheelSymbol::Attack;
        if (count(SlotSymbol::Steal) == 3) return WheelSymbol::Treasure;
        if (count(SlotSymbol::Spins) == 3) return WheelSymbol::Spins;
        if (count(SlotSymbol::Jackpot) == 3) return WheelSymbol::Jackpot;
        const int coins = count(SlotSymbol::Coin), sacks = count(SlotSymbol::GoldSack);
        // Sacks outrank coins: two sacks and an Attack give BigCoin, one sack with two coins
        // MiddleCoin, one sack with two Attacks LittleCoin.
        if (sacks >= 2) return WheelSymbol::BigCoin;
        if (sacks == 1) return coins ? WheelSymbol::MiddleCoin : WheelSymbol::LittleCoin;
        if (coins == 3) return WheelSymbol::MiddleCoin;
        return coins ? WheelSymbol::LittleCoin : WheelSymbol::ThanksALot;
    }
};

}  // namespace VX
