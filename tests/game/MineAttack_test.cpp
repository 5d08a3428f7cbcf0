/*
 * Plays the attack on a rival's mine through its popup: a button is pressed, the request is
 * compared as text, and a reply is fed in by hand. The fixture sets the rival and opens the popup,
 * so a test starts with a target on the screen. Run moves the time on, and its length decides
 * whether the arrow is still being launched, is flying or has landed. What matters at the end is
 * how the spin finishes: as complete, or with an extra message when there is no rival or no
 * answer.
 */
#include "data/GlobalParam.h"
#include "data/popups/MinePopups.h"
#include "data/popups/ShopPopups.h"
#include "engine/widgets/RawImage.h"
#include "net/NetConst.h"
#include "tests/ApiTest.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class MineAttackTest : public ApiTest {
protected:
    // The rival has to be set before the popup is shown, since a popup that finds none ends the
    // spin.
    MineAttackTest() {
        Global::playerData->UpdateMysteryMineTarget(Message<pb::PlayerSimpleInfo>(
            "playerId: 8 playerName: 'Bo' civilization { playerMine { coinMine { id: 1 level: 250 count: 12500 } "
            "holyWatherMine { id: 2 count: 60 damageLevel: 1 } crystalMine { id: 3 count: 7 } } }"));
        UIManager::ShowPopup(PopupConst::MysteryMineAttackPopup);
        Run(1);
    }
    // The flag is static and would outlive the test that sets it, taking the video offer away from
    // later ones.
    ~MineAttackTest() override { NetConst::isFestivitiesActivity = false; }

    void Shoot(const char* mine, const std::string& sent) {
        Press(mine);
        // The request leaves between 0.4 and 0.6 s after the press, so a shorter wait could find
        // nothing sent.
        Run(0.6);
        EXPECT_EQ(TakeSent(), sent);
    }
    static bool IsOpen(const char* popup) { return UIManager::ContainsOpenPopup(popup); }
    engine::Node& Part(const std::string& name) const { return Find(("MysteryMineAttackPopup/" + name).c_str()); }
    float PlaceOf(const char* part) const { return Part(part).transform.Position().x; }

    const std::string kOver = "SpinComplete " + CfgData::GetText("yichang_tips");
    WatchedSlotPage page;
};

TEST_F(MineAttackTest, ThereIsOneShotAtOneMine) {
    for (const char* text : {"Bo", "12,500", "60", "7"}) EXPECT_TRUE(Shown(text)) << text;
    EXPECT_EQ(Part("ImgMineDoor1").Get<engine::RawImage>()->texture->name, "goldHole_gold3");
    // Smoke rises for the holy water mine, whose damageLevel is 1, and not for the undamaged coin
    // mine.
    EXPECT_TRUE(Part("treeSmokeEff").Active());
    EXPECT_FALSE(Part("mineSmokeEff").Active());

    Press("BtnAttackCrystal");
    // This second press comes while the first shot is being launched and is ignored: the request
    // names mine 3, the crystals.
    Press("BtnAttackMine");
    Run(0.4);
    EXPECT_EQ(TakeSent(), "");
    Run(0.2);
    EXPECT_EQ(TakeSent(), "CTS_SPIN_MINE_ATTACK targetId: 8 mineId: 3 (masked)");
    Answer("STC_SPIN_MINE_ATTACK win: true bet: 20 winItem { id: 99 count: 40 } attacker { hp: 7 sumHp: 90 }");
    Run(0.1);
    EXPECT_NEAR(PlaceOf("Fx_Attack_Fire_Fly"), PlaceOf("BtnAttackCrystal"), 0.01);
    Run(1.6);
    for (const char* text : {"Victory!", "Bet x20", "40", "7/90"}) EXPECT_TRUE(Shown(text)) << text;
    Press("BtnSure");
    EXPECT_EQ(TakeTold(), "SpinComplete");
    EXPECT_FALSE(IsOpen("MysteryMineAttackResultPopup") || IsOpen("MysteryMineAttackPopup"));
}

TEST_F(MineAttackTest, AShieldTakesTheShotAndLeavesASmallReward) {
    Shoot("BtnAttackMine", "CTS_SPIN_MINE_ATTACK targetId: 8 mineId: 1 (masked)");
    Answer("STC_SPIN_MINE_ATTACK defenseShield: true winItem { id: 1 count: 200 }");
    Run(0.1);
    EXPECT_NEAR(PlaceOf("Fx_Attack_Fire_Fly"), PlaceOf("ArrowCenterHitNode"), 0.01);
    Run(2.5);
    EXPECT_TRUE(Shown("200"));
    // The spin isn't over while the reward is on the screen; it is told once that popup is closed.
    EXPECT_EQ(TakeTold(), "");
    Press("CommonRewardPopup/Mask");
    EXPECT_EQ(TakeTold(), "SpinComplete");
    EXPECT_FALSE(IsOpen("MysteryMineAttackPopup"));
}

TEST_F(MineAttackTest, AnotherRivalIsFoundForDiamondsOrForRevenge) {
    EXPECT_TRUE(Shown(CfgData::GetParam(GlobalParam::MineSearchPrice).c_str()));
    Press("BtnRevenge");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_MINE_REVENGE_LIST (masked)");
    Answer(
        "STC_QUERY_MINE_REVENGE_LIST players { playerName: 'Di' } players { playerId: 9 playerName: 'Ed' "
        "maxAttackCoin: 1234567 civilization { playerMine { holyWatherMine { id: 2 count: 1234 } } } }");
    Run(0.5);
    EXPECT_TRUE(Shown("1234567"));
    Press("btnAttack#2");
    EXPECT_FALSE(IsOpen("MysteryMineRevengeListPopup"));
    EXPECT_TRUE(Shown("Ed") && Shown("1,234"));

    Press("BtnAttackWater");  // and while the arrow is launched:
    Press("BtnSearch");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_MINE_ATTACT_LIST (masked)");
    Answer(
        "STC_QUERY_MINE_ATTACT_LIST players { playerId: 10 playerName: 'Flo' civilization { playerMine { "
        "holyWatherMine { id: 2 } } } }");
    EXPECT_TRUE(Shown("Flo"));
    // The target is read when the shot is sent, not when the button is pressed: mine 2 was chosen
    // with Ed in view, yet the request goes to Flo, 10.
    Run(0.5);
    EXPECT_EQ(TakeSent(), "CTS_SPIN_MINE_ATTACK targetId: 10 mineId: 2 (masked)");
}

TEST_F(MineAttackTest, AnAttackWithoutAnAnswerEndsTheSpin) {
    Press("BtnAttackMine");
    Press("BtnSearch");
    Run(0.6);
    Answer("STC_QUERY_MINE_ATTACT_LIST");  // which ends the waiting mask of the attack too
    // The attack itself gets no reply, and within this wait the popup gives up and closes.
    Run(24);
    EXPECT_EQ(TakeTold(), kOver);
    EXPECT_FALSE(IsOpen("MysteryMineAttackPopup"));
}

TEST_F(MineAttackTest, WithoutARivalTheSpinEnds) {
    UIManager::CloseAllPopup();
    Global::playerData->UpdateMysteryMineTarget({});
    UIManager::ShowPopup(PopupConst::MysteryMineAttackPopup);
    Run(0.1);
    EXPECT_EQ(TakeTold(), kOver);
    EXPECT_FALSE(IsOpen("MysteryMineAttackPopup"));
}

TEST_F(MineAttackTest, AVideoAddsAGiftToTheResult) {
    const auto result = [](const std::string& reply) {
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(PopupConst::MysteryMineAttackResultPopup, Message<pb::STC_SPIN_MINE_ATTACK_MSG>(reply));
        Run(0.3);
    };
    const auto offers = [this] {
        const bool offered = Find("MysteryMineAttackResultPopup/BtnAds").Active();
        // Exactly one of the two may be active, the video button or the text for closing.
        EXPECT_NE(offered, Find("MysteryMineAttackResultPopup/TextClose").Active());
        return offered;
    };
    result("win: false");
    EXPECT_TRUE(Shown("Defeat"));
    EXPECT_FALSE(offers());
    result("win: true watchAdItem { id: 1 count: 1500000 }");
    EXPECT_TRUE(offers() && Shown("1.5M"));

    Watch({"CommonAdTicketCostPopup"});
    Global::playerData->AdCard = 1;
    Press("BtnAds");
    EXPECT_EQ(std::any_cast<AdTicketParam>(WatchedPopup::parameter).sceneId, ModuleId::GoldHole);
    UIManager::ClosePopup(PopupConst::CommonAdTicketCostPopup);
    // The watched popup stands in for the real one, so the test reports the used ticket itself,
    // and that sends the request.
    Global::playerData->AdCardUseBack(AdTicketUseType::UseTicket);
    EXPECT_EQ(TakeSent(), "CTS_ADVERTISEMENT_MINE_ATTACK watchType: 2 (masked)");
    EXPECT_FALSE(offers());

    NetConst::isFestivitiesActivity = true;
    // The reply is the same as the one that offered a video above, so the flag alone makes the
    // difference.
    result("win: true watchAdItem { id: 1 count: 1500000 }");
    EXPECT_FALSE(offers());
}

}  // namespace
}  // namespace VX
