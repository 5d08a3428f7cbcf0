/*
 * Picks the list of bets that fits the player's spins and stores the chosen bet with its index
 * under a key made from the player's id. UpdateBetList has to fill mBets before NextBet or
 * ChangeMaxBet can choose; with an empty list they keep the current bet.
 */
#include "data/BetData.h"

#include <algorithm>

#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/SplitInts.h"
#include "data/tables/VillageTables.h"

namespace VX {
namespace {

std::string StoredKey() { return std::to_string(Global::playerData->PlayerId) + "_bet"; }

bool HasPaidSubscription() {
    const auto& player = *Global::playerData;
    const auto item =
        player.SubscribeItem ? player.SubscribeItem : player.TryGetSubscribeItem(CfgData::GetConfigVIPId());
    return item && item->ispay();
}

}  // namespace

// The last row is for subscribers; the first one serves when no other is open yet.
void BetData::UpdateBetList(int spins) {
    const auto& rows = CfgData::CfgSpinLv->items();
    if (rows.empty()) return;
    // Of five rows a subscriber starts at row 4 and others at row 3, then both step down to a row
    // open for these spins.
    size_t row = rows.size() - (HasPaidSubscription() ? 1 : std::min<size_t>(2, rows.size()));
    while (row > 0 && rows[row].openNum() > spins) --row;
    mBets = SplitInts(rows[row].bets(), '|');
}

void BetData::NextBet() {
    BetIndex = BetIndex + 1 < int(mBets.size()) ? BetIndex + 1 : 0;
    if (!mBets.empty()) mCurBet = mBets[size_t(BetIndex)];
    Store();
}

void BetData::ChangeMaxBet() {
    BetIndex = 0;
    // With bets 1, 5, 10, 50 and 12 spins this ends at index 2; if none is affordable, index 0
    // stays.
    for (int i = 0; i < int(mBets.size()); ++i)
        if (mBets[size_t(i)] <= Global::playerData->Spins()) BetIndex = i;
    if (!mBets.empty()) mCurBet = mBets[size_t(BetIndex)];
    Store();
}

void BetData::RevertBetData() {
    const auto stored = SplitInts(UserData::GetValueStr(StoredKey(), ""), '_');
    // A stored "50_3" is ignored while fewer than 50 spins are left.
    if (stored.size() < 2 || Global::playerData->Spins() < stored[0]) return;
    mCurBet = std::max(stored[0], 1);
    BetIndex = std::max(stored[1], 0);
    Store();
}

void BetData::SetCurBet(int bet) {
    mCurBet = bet;
    Store();
}

void BetData::Store() const {
    UserData::SetValue(StoredKey(), std::to_string(mCurBet) + "_" + std::to_string(BetIndex), true);
}

}  // namespace VX
