/*
 * Checks which bets a player may choose and how the chosen one is remembered. The bets come from a
 * small table made here, by the number of spins owned and by the subscription. The choice is
 * stored as text under a key with the player's number and read back by a new BetData. The state is
 * global, so the fixture resets it before filling in its own.
 */
#include "data/BetData.h"

#include <gtest/gtest.h>

#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/VillageTables.h"

namespace VX {
namespace {

class BetDataTest : public testing::Test {
protected:
    BetDataTest() {
        Global::Reset();
        Global::playerData->PlayerId = 123;
        Global::playerData->CivilizationData = NewRecord<pb::Civilization>();
        CfgData::CfgSpinLv = std::make_shared<CfgSpinLv>(R"({"_Items": [
            {"_Id": 1, "_OpenNum": 0, "_Bets": "1|2", "_Type": 0},
            {"_Id": 2, "_OpenNum": 300, "_Bets": "1|2|3|5", "_Type": 0},
            {"_Id": 3, "_OpenNum": 0, "_Bets": "1|2|3|5|10|20|50", "_Type": 0}]})");
    }
    static BetData& Bets() { return *Global::betData; }
    static void Own(int spins) { Global::playerData->UpdateSpins(spins); }
};

TEST_F(BetDataTest, BetsGrowWithTheSpinsAndTheSubscription) {
    const struct {
        int spins;
        bool subscribed;
        // 250 spins reach only the first row, with bets up to 2, and 300 open the second, up to 5.
        // Owning more opens nothing further. A subscriber gets the third row even with no spins.
        int maxBet;
    } cases[] = {{250, false, 2}, {300, false, 5}, {9999, false, 5}, {0, true, 50}};
    for (const auto& each : cases) {
        Global::playerData->SubscribeItem = NewRecord<pb::SubscribeItem>();
        Global::playerData->SubscribeItem->set_ispay(each.subscribed);
        Own(each.spins);
        EXPECT_EQ(Bets().MaxBet(), each.maxBet) << each.spins;
    }
}

TEST_F(BetDataTest, TheChosenBetIsRememberedWhileTheSpinsCoverIt) {
    Own(300);
    // The bets open at 300 spins are 1, 2, 3 and 5. Starting from 1, the choice wraps around after
    // 5.
    for (int bet : {2, 3, 5, 1, 2}) {
        Bets().NextBet();
        EXPECT_EQ(Bets().CurBet(), bet);
    }
    // The stored text is the bet, an underscore and its index in the list.
    EXPECT_EQ(UserData::GetValueStr("123_bet", ""), "2_1");
    Own(4);
    Bets().ChangeMaxBet();
    // 4 spins still cover a bet of 2, so the choice stays.
    EXPECT_EQ(Bets().CurBet(), 2);

    const struct {
        const char* stored;
        int bet, index;
    } cases[] = {{"5_3", 5, 3}, {"-5_-3", 1, 0}, {"11_1", 1, 0}, {"5", 1, 0}, {"five_3", 1, 0}, {"", 1, 0}};
    for (const auto& each : cases) {
        UserData::SetValue("123_bet", std::string(each.stored), true);
        // A new object, so that nothing of the case before is left in memory.
        Global::betData = std::make_unique<BetData>();
        Own(10);
        Bets().RevertBetData();
        EXPECT_EQ(Bets().CurBet(), each.bet) << each.stored;
        EXPECT_EQ(Bets().BetIndex, each.index) << each.stored;
    }
}

}  // namespace
}  // namespace VX
