/*
 * Checks the slot machine from the spin to the attacks and raids that follow it, including replies
 * that are refused, late or lost. Requests go through NetProxy, replies are fed as text, and a
 * test page adds its own word to the told text whenever a spin is answered. What a result brings
 * is stored in the player, where the next request or check finds it. A spin that opens another
 * step must be ended exactly once, so many expectations are about SpinComplete being told, or not
 * being told again.
 */
#include "data/DebugConfig.h"
#include "data/events/FightEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "data/popups/CommonPopups.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class SlotMachineTest : public ApiTest {
protected:
    SlotMachineTest() {
        // Heard before the page starts to listen, and the expected texts accordingly have 3001 in
        // front of the page's "won" or "nothing".
        Hear(EventIds::Event_Spin_Response, EventIds::Event_SpinResume_Notice, EventIds::Event_Attack_Complete,
             EventIds::Event_AttackResult_AdsRewards, EventIds::Event_Change_AttackTarget, EventIds::ForceUpdateInfo,
             EventIds::Event_Steal_Success);
        Watch({"CommonRewardPopup", "AttackListPopup", "StealPopup", "CommonSurePopup"});
        // The members are initialised before this body runs, whatever their place in the class, so
        // page and player can already be used here.
        EventManager::Listen(EventIds::Event_Spin_Response, engine::Call<&SlotMachineTest::Page::OnSpin>(page));
        // An activity without items, so that changedActivities in a reply has something to change
        // and Progress starts at 0.
        player.PlayerActivityList.Add(*Message<pb::Activity>("id: 5"));
    }
    struct Page : WatchedSlotPage {
        void OnSpin(bool success) { Told::Add(success ? "won" : "nothing"); }
    };
    int Progress() const { return player.PlayerActivityList[0]->items_size(); }

    Page page;
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(SlotMachineTest, ASpinBringsItsResultOrNothing) {
    const auto spin = [] { NetProxy::ReqSlotMachineStart(5); };
    const std::string sent = "CTS_SPIN_START bet: 5 (masked)";
    // The reply is left open inside spinResult: the award text has to begin with its number and a
    // closing brace, and may then add fields beside the result.
    const auto wins = [&](const std::string& award) {
        return Case{spin, sent, "STC_SPIN_START leftSpin: 40 spinResult { slotId: [1, 2, 3] bet: 5 awardType: " + award,
                    "3001 won"};
    };
    // A result counts if there is no error and three slots are given. Two slots, or none, are
    // treated as no win, though without an error text.
    Play({
        {spin, sent, "STC_SPIN_START errorCode: 1 leftSpin: 9 spinResult { slotId: [1, 2, 3] }",
         "3001 nothing " + failed},
        {spin, sent, "STC_SPIN_START leftSpin: 9", "3001 nothing"},
        {spin, sent, "STC_SPIN_START leftSpin: 9 spinResult { slotId: [1, 2] }", "3001 nothing"},
        wins("1 } attackTarget { playerId: 1 } changedActivities { id: 5 items {} }"),
    });
    EXPECT_EQ(std::pair(player.CivilizationData->spin(), player.ResultBet), std::pair(40, 5));
    // The changed activities of award 1 are held back here for the page, so the activity itself
    // has made no progress yet. The attack target does not belong to this award and is ignored.
    EXPECT_EQ(player.SlotMachineActivityChange.Size(), 1);
    EXPECT_EQ(Progress(), 0);
    EXPECT_FALSE(player.AttackTarget);

    // The award type decides which of the additional fields is read: 3 takes the attack target, 4
    // the raid target, 5 the event, 8 the mine attack and 9 the shield.
    Play({
        wins("3 } attackTarget { playerId: 3 } raidTarget { playerId: 1 }"),
        wins("4 } raidTarget { playerId: 4 }"),
        wins("5 } event { items { id: 1 } }"),
        wins("7 } changedActivities { id: 5 items {} }"),
        wins("8 } spinMineAttack { targetPlayer { playerId: 8 } backSpin: 2 }"),
        wins("9 } spinShield { currentShield: 3 } spinCDTimeMs: 70 spinCounter: 6"),
    });
    EXPECT_EQ(player.AttackTarget->playerid(), 3);
    EXPECT_EQ(player.RaidTarget->playerid(), 4);
    EXPECT_EQ(Progress(), 1);
    EXPECT_EQ(player.MysteryMine_AttackTarget->playerid(), 8);
    EXPECT_EQ(player.MysteryMineAttackBackSpins, 2);
    EXPECT_EQ(player.SpinShieldData->currentshield(), 3);
    EXPECT_EQ(player.CivilizationData->spincdtimems(), 70);
    EXPECT_EQ(player.SpinCounter, 6);

    // The same awards without their data must not leave the previous target or shield behind, or
    // the player would meet an old one. The random event is different: an empty one does not
    // replace the one with an item.
    Play({wins("3 }"), wins("4 }"), wins("5 } event {}"), wins("8 }"), wins("9 }")});
    EXPECT_FALSE(player.AttackTarget || player.RaidTarget || player.MysteryMine_AttackTarget || player.SpinShieldData);
    EXPECT_EQ(player.RandomEvent->items_size(), 1);

    Play({{&NetProxy::ReqSpinResume, "CTS_SPIN_INCREASE", "STC_SPIN_INCREASE errorCode: 1 spin: 9", failed},
          {&NetProxy::ReqSpinResume, "CTS_SPIN_INCREASE", "STC_SPIN_INCREASE spin: 55 increased: 5 cdTime: 90",
           "3010"}});
    // The refused reply's 9 was not taken over; the accepted one sets the total of 55, to which
    // its increased: 5 is not added.
    EXPECT_EQ(player.CivilizationData->spin(), 55);
    EXPECT_EQ(player.CivilizationData->spincdtimems(), 90);
}

TEST_F(SlotMachineTest, ASpinThatWasGivenUpIsNotPaidTwice) {
    // The argument is what should go out once the wait is over. An empty one means no waiting: the
    // spin is still open, and all that is left to take is the mask.
    const auto spin = [&](const std::string& sent) {
        NetProxy::ReqSlotMachineStart(5);
        EXPECT_EQ(TakeSent(), "CTS_SPIN_START bet: 5 (masked)");
        Run(sent.empty() ? 0 : 12.1);
        EXPECT_EQ(TakeSent(), sent.empty() ? "(masked)" : sent);
    };
    const std::string reply = "STC_SPIN_START spinResult { slotId: [1, 2, 3] } leftSpin: ";
    const std::string sync = "CTS_SYNC_PLAYER_INFOMATION", synced = "STC_SYNC_PLAYER_INFOMATION errorCode: 1";
    const std::string noAnswer = "3001 nothing " + CfgData::GetText("spin_no_answer_text");

    // After 12.1 seconds the page is told that nothing was won, a text says so, and the player
    // data is asked for to learn what the server did.
    spin(sync);
    EXPECT_EQ(TakeTold(), noAnswer);
    Answer(reply + "40");
    EXPECT_EQ(TakeTold(), "3001 won") << "late, and no other was begun";
    // Closes the open query, so that the next round starts with nothing pending.
    Answer(synced);

    spin(sync);
    EXPECT_EQ(TakeTold(), noAnswer);
    NetProxy::ReqSlotMachineStart(5);
    // The spin is not sent a second time, as the server may have paid the first. The player just
    // waits, and the reply to the first spin serves this one.
    EXPECT_EQ(TakeSent(), "(masked)") << "the first may still come";
    Answer(reply + "30");
    EXPECT_EQ(TakeTold(), "3001 won");
    Answer(synced);

    spin(sync);
    // Replies arrive in order: once the later query has been answered, the spin's own reply can no
    // longer come.
    Answer(synced);  // and so the reply is lost
    TakeTold();
    // So this spin is really sent, unlike the one in the round before.
    spin("");
    Answer(reply + "20");
    EXPECT_EQ(TakeTold(), "3001 won");
}

TEST_F(SlotMachineTest, AProgramThatStoodStillWaitsOn) {
    NetProxy::ReqSlotMachineStart(5);
    // One single frame of 30 seconds, far beyond the usual wait. A program that was halted could
    // not have received the reply, so this time must not count as waiting.
    engine::Frame::Run(30);
    Answer("STC_SPIN_START spinResult { slotId: [1, 2, 3] }");
    EXPECT_EQ(TakeTold(), "3001 won");
}

TEST_F(SlotMachineTest, Attacks) {
    // Speaks up for anything but success, so "refused" shows that the caller hears of the failure
    // before the error text appears.
    const engine::Callback<Outcome> note{player, [](Outcome outcome) {
                                             if (outcome != Outcome::Fine) Told::Add("refused");
                                         }};
    const auto attack = [&] { NetProxy::ReqAttackBuilding(8, note); };
    const auto video = [] { NetProxy::ReqAttackResultAds(1, AdTicketUseType::WatchAds); };
    const std::string watched = "CTS_ADVERTISEMENT_ATTACK attackVersion: 1 watchType: 1 (masked)";
    // A won video with an item shows the reward, without one it shows nothing, and winFlag: 2
    // tells 2011. Both attack list replies update the diamonds, but the empty list leaves the
    // target alone.
    Play({
        {attack, "CTS_ATTACK playerId: 8 (masked)", "STC_ATTACK errorCode: 1 coin: 1", "refused " + failed},
        {attack, "CTS_ATTACK playerId: 8 (masked)", "STC_ATTACK coin: 70 cup: 3 changedActivities { id: 5 items {} }",
         "2005"},
        {video, watched, "STC_ADVERTISEMENT_ATTACK winFlag: 2 watchAdItem {}", "2011"},
        {video, watched, "STC_ADVERTISEMENT_ATTACK winFlag: 1 watchAdItem {}", "CommonRewardPopup"},
        {video, watched, "STC_ADVERTISEMENT_ATTACK winFlag: 1", ""},
        {video, watched, "STC_ADVERTISEMENT_ATTACK errorCode: 1 winFlag: 2", failed},
        {&NetProxy::ReqGetAttackList, "CTS_QUERY_ATTACT_LIST costType: 1 (masked)",
         "STC_QUERY_ATTACT_LIST players { playerId: 6 } players { playerId: 7 } currentDiamond: 4", "2031 1201"},
        {&NetProxy::ReqGetAttackList, "CTS_QUERY_ATTACT_LIST costType: 1 (masked)",
         "STC_QUERY_ATTACT_LIST currentDiamond: 3", "2031 1201"},
        {{}, "", "STC_QUERY_ATTACT_LIST errorCode: 1 currentDiamond: 9", failed},
        {&NetProxy::ReqGetRevengeList, "CTS_QUERY_REVENGE_LIST (masked)", "STC_QUERY_REVENGE_LIST", "AttackListPopup"},
        {{}, "", "STC_QUERY_REVENGE_LIST errorCode: 1", failed},
    });
    EXPECT_EQ(std::pair(player.Coin, player.Cup), std::pair(int64_t(70), 3));
    EXPECT_EQ(Progress(), 1);
    // The first player of the first list; the empty list that followed did not clear it.
    EXPECT_EQ(player.AttackTarget->playerid(), 6);
    EXPECT_EQ(player.Diamond, 3);
}

TEST_F(SlotMachineTest, ARaidOpensOrEndsItsSpin) {
    const auto query = &NetProxy::ReqQueryPlayerCivilizationData;
    const std::string sent = "CTS_QUERY_PLAYER_CIVILIZATION playerId: 9 (masked)";
    const std::string reply = "STC_QUERY_PLAYER_CIVILIZATION civilization { id: 7 }";
    // The player asked about is taken from here, hence the 9 in the sent text.
    player.RichlingData = Message<pb::Richling>("playerId: 9");
    player.RaidTarget = Message<pb::PlayerSimpleInfo>("civilization { id: 2 }");
    Play({{query, sent, reply, "StealPopup"},
          {query, sent, "STC_QUERY_PLAYER_CIVILIZATION errorCode: 1", "SpinComplete " + failed}});
    EXPECT_EQ(player.TargetCivilizationData->id(), 7);
    player.RaidTarget = Message<pb::PlayerSimpleInfo>("civilization { id: 999 }");
    Play({{query, sent, reply, "StealPopup"}});  // in the last village that there is
    // The same village and reply now end the spin instead of opening the raid, because the lock
    // reaches that village.
    DebugConfig::lockGateNum = 999;
    Play({{query, sent, reply, "SpinComplete"}});
    // The setting is static and would stay for later tests. A failed EXPECT does not leave the
    // test, so this line is still reached.
    DebugConfig::lockGateNum = -1;
    query();
    Run(12.1);
    EXPECT_EQ(TakeTold(), "SpinComplete") << "unanswered";
    TakeSent();
    // The spin ended when the wait was over, so a late reply must not open the raid any more.
    Play({{{}, "", reply, ""}});
}

TEST_F(SlotMachineTest, TheThirdDigOfARaidPays) {
    const auto dig = [] { NetProxy::ReqStealCtrl(2); };
    const std::string sent = "CTS_STEAL_DIG posId: 2 (masked)";
    // These replies carry balances of 1 and 2, which are not shown yet: the coins stay at 0 until
    // the third dig.
    Play({
        {dig, sent, "STC_STEAL_DIG digId: 1 currentCoin: 1", "2003"},
        {dig, sent, "STC_STEAL_DIG digId: 2 currentCoin: 2", "2003"},
    });
    EXPECT_EQ(player.Coin, 0);
    Play({
        {dig, sent, "STC_STEAL_DIG digId: 3 currentCoin: 80 changedActivities { id: 5 items {} }", "2003"},
        {dig, sent, "STC_STEAL_DIG errorCode: 1 digId: 3", failed},
        {dig, sent, "STC_STEAL_DIG errorCode: SPIN_DIG_OUT_OF_BOUNDS",
         "CommonSurePopup " + CfgData::GetText("error_code_301")},
    });
    EXPECT_EQ(player.Coin, 80);
    EXPECT_EQ(Progress(), 1);
    // Copied now, since the raid popup opened next may replace the parameter.
    const auto box = std::any_cast<SureParam>(WatchedPopup::parameter);
    // Opens the raid popup that the button of the message box is meant to close.
    NetProxy::ReqQueryPlayerCivilizationData();
    Answer("STC_QUERY_PLAYER_CIVILIZATION");
    TakeTold();
    box.action();
    // Confirming the message closes the raid and ends its spin, so the player is not stuck when no
    // digs are left.
    EXPECT_EQ(TakeTold(), "-StealPopup SpinComplete");
}

}  // namespace
}  // namespace VX
