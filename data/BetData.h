#pragma once
#include <vector>

namespace VX {

// The bets that the player's spins allow, and the one chosen, which is remembered per player.
class BetData {
public:
    int BetIndex = 0;

    int CurBet() const { return mCurBet; }
    void SetCurBet(int bet);  // and stores it
    const std::vector<int>& Bets() const { return mBets; }
    int MaxBet() const { return mBets.empty() ? 1 : mBets.back(); }

    void UpdateBetList(int spins);
    void NextBet();
    void ChangeMaxBet();
    void RevertBetData();

private:
    void Store() const;

    std::vector<int> mBets;
    int mCurBet = 1;
};

}  // namespace VX
