/*
 * Plays ad rewards and ad tickets against a scripted server: Answer feeds in a reply, Press works
 * a button, and TakeSent returns what was requested since it was last asked. A watched ad is
 * claimed directly, while a ticket has to be deducted by the server before the claim goes out.
 */
#include "tests/GameTest.h"

namespace VX {
namespace {

TEST_F(GameTest, AVideoOrATicketPaysForAReward) {
    Watch({"CommonRewardPopup"});
    const std::string ads =
        "playerAdvertisement { advertisements { id: 12 value: 1 maxValue: 2 item { id: 1 count: 9 } } "
        "advertisements { id: 1 value: 5 maxValue: 5 item { id: 2 count: 7 } } }";
    Answer("STC_ADVERTISEMENT_DATA sceneId: 1 " + ads);
    Run(0.3);
    EXPECT_TRUE(Shown("1/2") && Shown("5/5") && Shown("Done"));

    Press("AdsPopup/BtnCollect");
    ASSERT_TRUE(RunUntil([this] { return !mSocket->sent.empty(); }, 60));
    EXPECT_EQ(TakeSent(), "CTS_ADVERTISEMENT_AWARD adId: 12 watchType: 1 (masked)");
    // This reply lists just ad 12, and the 5/5 of ad 1 leaves the screen with it, so the list in
    // an award reply replaces the shown one.
    Answer(
        "STC_ADVERTISEMENT_AWARD adId: 12 playerAdvertisement { advertisements { id: 12 value: 2 maxValue: 2 "
        "item { id: 1 count: 9 } } } item { id: 1 count: 9 }");
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    EXPECT_TRUE(Shown("2/2") && !Shown("5/5"));

    player.AdCard = 3;
    Answer("STC_ADVERTISEMENT_DATA " + ads);
    Press("AdsPopup/BtnCollect");
    Run(0.3);
    EXPECT_TRUE(Shown("3"));
    Press("BtnYes");
    EXPECT_EQ(TakeSent(), "CTS_DELETE_AD_CARD count: 1 (masked)");
    // The claim waits for this confirmation; watchType is 2 for a ticket where the watched ad sent
    // 1.
    Answer("STC_DELETE_AD_CARD currentValue: 2");
    EXPECT_EQ(TakeSent(), "CTS_ADVERTISEMENT_AWARD adId: 12 watchType: 2 (masked)");
    EXPECT_EQ(player.AdCard, 2);
}

TEST_F(GameTest, WhoeverTravelsPaysTheTicketWithTheRequest) {
    player.AdCard = 1;
    int paid = 0;
    const engine::Callback<AdTicketUseType> asker{player, [&paid](AdTicketUseType how) { paid = int(how); }};
    player.CheckAdCard({.costNum = 1, .sceneId = ModuleId::Travel, .adid = 0}, asker);
    Run(0.3);
    Press("BtnYes");
    EXPECT_EQ(paid, int(AdTicketUseType::UseTicket));
    // For Travel the callback runs but no ticket is deducted here, whereas Quest below sends its
    // own CTS_DELETE_AD_CARD.
    EXPECT_EQ(TakeSent(), "");

    player.CheckUseMultAdCard({.costNum = 2, .sceneId = ModuleId::Quest, .adid = 0}, asker);
    EXPECT_EQ(TakeTold(), CfgData::GetText("adticket_not_enough"));
    player.AdCard = 2;
    player.CheckUseMultAdCard({.costNum = 2, .sceneId = ModuleId::Quest, .adid = 0}, asker);
    Run(0.3);
    EXPECT_TRUE(Shown("Use 2 tickets?"));
    Press("BtnYes");
    EXPECT_EQ(TakeSent(), "CTS_DELETE_AD_CARD count: 2 sceneId: 4 (masked)");
}

}  // namespace
}  // namespace VX
