/*
 * Plays the attack popup and its result popup against scripted server replies. A shot runs its hit
 * first, then sends CTS_ATTACK; the reply leads to the result popup, and closing that reports
 * SpinComplete. A refused or unanswered attack can end the spin as well. The fixtures build on
 * each other: AttackTest opens the attack popup on a known rival, AttackResultTest opens the
 * result directly from a message, and the guided variant adds the player guide. The rival lives in
 * Global::playerData, so it must be set before a popup draws it.
 */
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "data/GuideConst.h"
#include "data/events/FightEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/FightPopups.h"
#include "data/popups/ShopPopups.h"
#include "engine/motion/Skeleton.h"
#include "net/NetConst.h"
#include "tests/Guided.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundManager.h"

namespace VX {
namespace {

class AttackTest : public ApiTest {
protected:
    AttackTest() {
        // With Attack1 saved the guide stays out of these tests; the request this sends is dropped
        // so that later TakeSent calls start empty.
        NetProxy::ReqSaveGuide(GuideConst::Attack1);
        TakeSent();
        Target("playerId: 8 playerName: 'Bo' cup: 12 maxAttackCoin: 45000 civilization { id: 2 }");
        UIManager::ShowPopup(PopupConst::AttackPopup, EnterCivilizationType::Attack);
        Run(1);
    }
    // The flag is static, so a test that sets it would otherwise change the ones run after it.
    ~AttackTest() override { NetConst::isFestivitiesActivity = false; }

    static void Target(const std::string& player) {
        Global::playerData->UpdateAttackTarget(Message<pb::PlayerSimpleInfo>(player));
    }
    // Waits past the hit, after which the request leaves, and checks that it went to player 8.
    // Tests against another rival have to press and wait themselves.
    void Shoot(const char* target = "BtnAttack1") {
        Press(target);
        Run(2.2);
        EXPECT_EQ(TakeSent(), kAttack);
    }
    static bool IsOpen(const char* popup) { return UIManager::ContainsOpenPopup(popup); }
    engine::Vector3 PlaceOf(const char* node) const { return Find(node).transform.LocalPosition(); }

    const std::string kAttack = "CTS_ATTACK playerId: 8 (masked)";
    WatchedSlotPage page;
};

TEST_F(AttackTest, AShotHitsBeforeTheServerIsAsked) {
    EXPECT_TRUE(Shown("Bo") && Shown("12") && Shown("45,000"));
    EXPECT_EQ(PlaceOf("AttackPopup/BtnAttack2"), engine::Vector3(0, 110));
    Press("BtnAttack1");
    Run(0.1);
    Press("BtnAttack3");  // no second shot, but the pet strikes here
    // 0.1 and 1.8 make 1.9 since the first press, just before the request; another 0.2 brings it
    // to 2.1, by which time it has been sent.
    Run(1.8);
    EXPECT_EQ(TakeSent(), "");
    Run(0.2);
    EXPECT_EQ(TakeSent(), kAttack);
    Answer("STC_ATTACK winFlag: 1 winCoin: 300 attacePetCoin: 40 bet: 1000 coin: 7 cup: 9");
    Run(0.1);
    EXPECT_TRUE(Find("AttackElfAnimationPopup/ElfSkeleton").Get<engine::Skeleton>()->Playing());
    // The pet's popup is gone by now and its strike sits on BtnAttack3, the button pressed second,
    // yet the result takes up to 1.7 more to open.
    Run(3);
    EXPECT_FALSE(IsOpen("AttackElfAnimationPopup"));
    EXPECT_NEAR(Find("AttackPopup/Fx_Attack_Fire_Fly").transform.Position().x,
                Find("AttackPopup/BtnAttack3").transform.Position().x, 0.01);
    EXPECT_FALSE(IsOpen("AttackResultPopup"));
    Run(1.7);
    // Amounts in the reply are per unit of bet: 300 x 1000 gives 300,000 and the pet's 40 x 1000
    // gives 40,000.
    EXPECT_TRUE(Shown("Victory!") && Shown("300,000") && Shown("+40,000")) << engine::Screen::Outline();
    Press("BtnSure");
    EXPECT_EQ(TakeTold(), "SpinComplete");
    EXPECT_FALSE(IsOpen("AttackResultPopup") || IsOpen("AttackPopup"));
}

TEST_F(AttackTest, ARefusedAttackMayBeTriedOnceMore) {
    const std::string refused = CfgData::GetText("error_code_1"), over = CfgData::GetText("yichang_tips");
    Shoot();
    Answer("STC_ATTACK errorCode: 1");
    EXPECT_EQ(TakeTold(), refused);
    Run(0.1);
    EXPECT_TRUE(Find("AttackPopup/Hint").Active()) << "the targets are offered anew";
    // The open popup picks up a new rival from the event, so the data has to be replaced before
    // the broadcast.
    Target("playerId: 9");
    EventManager::Broadcast(EventIds::Event_Change_AttackTarget);
    Run(1);
    Press("BtnAttack2");
    Run(2.2);
    EXPECT_EQ(TakeSent(), "CTS_ATTACK playerId: 9 (masked)");
    Answer("STC_ATTACK errorCode: 1");
    EXPECT_EQ(TakeTold(), refused);

    Target("playerId: 8");
    EventManager::Broadcast(EventIds::Event_Change_AttackTarget);
    Run(1);
    Shoot();
    // The third refusal in this popup, and the second for player 8, ends the spin and closes it;
    // the two before showed the error text and let the player shoot again.
    Answer("STC_ATTACK errorCode: 1");
    EXPECT_EQ(TakeTold(), "SpinComplete " + refused + " " + over);
    EXPECT_FALSE(IsOpen("AttackPopup"));
}

TEST_F(AttackTest, AnUnansweredAttackEndsTheSpinAndItsLateResultWaitsForTheNextOnes) {
    Shoot();
    // No reply comes for 12.1, so the attack is given up and the slot page can go on.
    Run(12.1);
    EXPECT_EQ(TakeTold(), "SpinComplete " + CfgData::GetText("yichang_tips"));
    UIManager::ShowPopup(PopupConst::AttackPopup, EnterCivilizationType::Attack);
    Run(1);
    // The late reply still updates the coins, but its result is kept back while a new attack popup
    // is open. It appears as Victory once the Defeat of the second attack has been closed.
    Answer("STC_ATTACK winFlag: 1 coin: 70");
    Run(1);
    EXPECT_EQ(Global::playerData->Coin, 70);
    EXPECT_FALSE(IsOpen("AttackResultPopup"));
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION");
    Shoot();
    Answer("STC_ATTACK winFlag: 2");
    Run(15);  // nothing is given up any more
    EXPECT_TRUE(Shown("Defeat"));
    EXPECT_EQ(TakeTold(), "");
    Press("BtnSure");
    Run(1);
    EXPECT_TRUE(Shown("Victory!"));
    Press("BtnSure");
    Answer("STC_ATTACK winFlag: 1");  // told twice
    Run(1);
    EXPECT_FALSE(IsOpen("AttackResultPopup"));
}

TEST_F(AttackTest, AnotherRivalIsFoundForDiamondsOrForRevenge) {
    EXPECT_TRUE(Shown(CfgData::GetParam(GlobalParam::RivalSearchPrice).c_str()));
    Press("BtnSearch");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_ATTACT_LIST costType: 1 (masked)");
    Answer("STC_QUERY_ATTACT_LIST players { playerId: 9 playerName: 'Cy' civilization { id: 1 } } currentDiamond: 3");
    EXPECT_TRUE(Shown("Cy") && Find("AttackPopup/SkeNode").Active());
    EXPECT_FALSE(Find("AttackPopup/BtnAttack1").Active() || Find("AttackPopup/CityContainer_Icon").Active());

    Press("BtnRevenge");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_REVENGE_LIST (masked)");
    Answer("STC_QUERY_REVENGE_LIST");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("revenge_nobody_text")));
    Press("CloseBtn");
    EXPECT_TRUE(Shown("Cy"));

    Press("BtnRevenge");
    TakeSent();
    Answer(
        "STC_QUERY_REVENGE_LIST players { playerName: 'Di' } "
        "players { playerId: 8 playerName: 'Ed' cup: 4 maxAttackCoin: 1234567 }");
    Run(0.5);
    EXPECT_TRUE(Shown("1234567"));
    // Matches count from 1, so this is Ed, whose id 8 is also the one Shoot expects. The list
    // shows his coins as a plain number, the attack popup with separators.
    Press("btnAttack#2");
    EXPECT_FALSE(IsOpen("AttackListPopup"));
    EXPECT_TRUE(Shown("Ed") && Shown("1,234,567"));
    Run(1);
    Shoot();
}

TEST_F(AttackTest, WhoeverArrangesAVillageIsToldWhereItsPartsAre) {
    std::string told;
    engine::Log::sink = [&told](engine::Log::Level, const std::string& text) { told = text; };
    Find("AttackPopup").Send("Test", "3");
    Run(0.1);
    Find("AttackPopup").Send("PrintCfgParam", "");
    EXPECT_EQ(told, "gate_icon_bg_3  gate_icon_3  0|-60  -212|-10  -213|-245  213|-20");
}

class AttackResultTest : public AttackTest {
protected:
    // Closing what is open first lets a test call this repeatedly, each time with a new popup
    // built from its own message.
    void Result(const std::string& reply) {
        UIManager::CloseAllPopup();
        const auto message = Message<pb::STC_ATTACK_MSG>(reply);
        UIManager::ShowPopup(PopupConst::AttackResultPopup, message);
        Run(0.5);
    }
};

TEST_F(AttackResultTest, ShowsBothFightersAndTheCupsThatChangeHands) {
    Result(
        "winFlag: 2 winCup: 12 winCoin: 3 bet: 50 attacker { attack: 5 hp: 7 sumHp: 90 defense: 6 playerName: 'Ada' }");
    for (const char* text : {"Defeat", "Ada", "5", "7/90", "6", "+12", "-12", "150", "0", "Bet x50"})
        EXPECT_TRUE(Shown(text)) << text;
    EXPECT_EQ(Find("AttackResultPopup/SelfInfo").Find("Cup/TextValue")->Get<engine::Text>()->color,
              engine::Color(0, 1, 0));
    EXPECT_EQ(Find("AttackResultPopup/EnemyInfo").Find("Cup/TextValue")->Get<engine::Text>()->color,
              engine::Color(1, 0, 0));
}

TEST_F(AttackResultTest, SharingShowsItsReward) {
    Global::playerData->ShareData = Message<pb::Share>("awards { id: 3 count: 5 }");
    Result("winFlag: 1");
    EXPECT_TRUE(Shown("+5"));
    NetConst::isFestivitiesActivity = true;
    EventManager::Broadcast(EventIds::Event_ShareData_Update);
    EXPECT_FALSE(Shown("+5"));

    std::string told;
    engine::Log::sink = [&told](engine::Log::Level, const std::string& text) { told += text; };
    Press("BtnShare");
    EXPECT_NE(told.find("share.example/attack"), told.npos);
}

TEST_F(AttackResultTest, AnAdImprovesADefeatAndRewardsAVictory) {
    Watch({"CommonAdTicketCostPopup", "CommonRewardPopup"});
    Global::playerData->AdCard = 1;
    const auto pay = [] { Global::playerData->AdCardUseBack(AdTicketUseType::UseTicket); };
    const std::string sent = "CTS_ADVERTISEMENT_ATTACK attackVersion: 1 watchType: 2 (masked)";

    Result("winFlag: 2 winCoin: 3 bet: 50");
    Press("BtnLoseAds");
    EXPECT_EQ(TakeTold(), "CommonAdTicketCostPopup");
    UIManager::ClosePopup(PopupConst::CommonAdTicketCostPopup);
    pay();
    EXPECT_EQ(TakeSent(), sent);
    EXPECT_FALSE(Find("AttackResultPopup/BtnLoseAds").Active());
    // A loser's ad brings final amounts: 450 is three times the 150 of the defeat, and multiplying
    // it by the bet of 50 again would give 22,500.
    Answer("STC_ADVERTISEMENT_ATTACK winFlag: 2 winCoin: 450 petCoin: 20");
    Run(1);
    EXPECT_TRUE(Shown("450") && Shown("20"));  // as sent, whatever the bet
    // A further reply, this one with spin set, must not overwrite the amounts already shown.
    Answer("STC_ADVERTISEMENT_ATTACK winFlag: 2 winCoin: 999 spin: 1");
    Run(1);
    EXPECT_FALSE(Shown("999"));

    Result("winFlag: 1 watchAdItem { id: 1 count: 1500 }");
    EXPECT_TRUE(Shown("1.5K"));
    Press("BtnWinAds");
    TakeTold();
    UIManager::CloseAllPopup();  // the result too: what was paid for comes nevertheless
    pay();
    EXPECT_EQ(TakeSent(), sent);

    // Without a watchAdItem a victory offers no ad, and with festivities on it offers none even
    // when the item is there.
    Result("winFlag: 1");
    EXPECT_FALSE(Find("AttackResultPopup/BtnWinAds").Active() || Find("AttackResultPopup/BtnLoseAds").Active());
    NetConst::isFestivitiesActivity = true;
    Result("winFlag: 1 watchAdItem { id: 1 count: 1500 }");
    EXPECT_FALSE(Find("AttackResultPopup/BtnWinAds").Active());
}

using AttackGuideTest = Guided<AttackResultTest>;

TEST_F(AttackGuideTest, TheFirstAttackIsGuidedToItsCups) {
    // Undoes the Attack1 saved by the fixture's constructor; the change of target then lets the
    // guide start.
    Global::playerData->GuideValues.Clear();
    EventManager::Broadcast(EventIds::Event_Change_AttackTarget);
    Run(0.5);
    EXPECT_EQ(Step(), GuideConst::Attack2);
    Press("BtnAttack3");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    Result("winFlag: 1");
    EXPECT_EQ(Step(), GuideConst::Attack3);
    Pass(GuideConst::Attack3);
    EXPECT_EQ(Step(), GuideConst::Attack4);
    TakeSent();
    Pass(GuideConst::Attack4);
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 47 value: 1");
}

}  // namespace
}  // namespace VX
