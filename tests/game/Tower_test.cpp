/*
 * Runs the challenge tower from the list of floors through a fight to its result and back. Open
 * loads the layers the server would report and shows the list, Fight leads to the first shot, and
 * Floors turns the visible list into a short text that can be compared before and after. The fight
 * sends its request only about two seconds after the shot, so a test has to let that time pass
 * before it answers. The guided variant walks a new player along the same path.
 */
#include "data/GuideConst.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/TowerPopups.h"
#include "tests/Guided.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class TowerTest : public ApiTest {
protected:
    TowerTest() {
        NetProxy::ReqSaveGuide(GuideConst::ChallengeTower0);
        TakeSent();
    }
    void Open(const std::string& layers) {
        // A popup left open would keep showing the old floors, so it is closed before the new data
        // is loaded.
        UIManager::CloseAllPopup();
        Global::playerData->InitChallengeTowerData(Message<pb::PlayerPata>(layers));
        UIManager::ShowPopup(PopupConst::ChallengeTowerPopup);
        Run(0.2);
    }
    void Fight() {
        Press("BtnChallenge");
        Run(0.2);
        // A failed ASSERT leaves just this helper, not the test that called it.
        ASSERT_TRUE(IsOpen(PopupConst::ChallengeTowerAttackPopup));
        Press("BtnAttack1");
    }
    template <class T>
    static bool IsOpen(ScreenName<T> popup) {
        return UIManager::ContainsOpenPopup(popup);
    }

    // The floors in view, from the top down: "3?" lies under a cloud, "2!" can be challenged, "1*" is beaten and
    // "1*o" has an open chest.
    std::string Floors() const {
        std::string floors;
        for (const engine::Node* cell : Find("ChallengeTowerPopup/Content").Children()) {
            if (!cell->Active()) continue;
            const auto shows = [cell](const char* part) { return cell->Find(part)->Active(); };
            // A floor shows exactly one of the two chest pictures, and its light goes together
            // with its button.
            EXPECT_NE(shows("BtnBoxClose"), shows("ImgBoxOpen"));
            EXPECT_EQ(shows("BtnChallenge"), shows("ImgLight"));
            // Cuts off the six characters before the number; a shorter text would throw.
            Told::Add(floors, cell->Find("TextTowerLevel")->Get<engine::Text>()->text.substr(6));
            floors += shows("NodeCloud") ? "?" : "";
            floors += shows("BtnChallenge") ? "!" : "";
            floors += shows("ImgPass") ? "*" : "";
            floors += shows("ImgBoxOpen") ? "o" : "";
        }
        return floors;
    }
};

TEST_F(TowerTest, OpensAtThePlayersFloorWithTheNextOnesUnderClouds) {
    Open("layers { id: 1 }");
    EXPECT_EQ(Floors(), "3? 2? 1!");
    // A layer without a state can be challenged, state 1 is beaten with the chest still closed,
    // and state 2 is beaten with the chest opened. Floors that the server hasn't listed lie under
    // clouds, as floor 5 does here.
    Open("layers { id: 1 state: 2 } layers { id: 2 state: 1 } layers { id: 3 state: 2 } layers { id: 4 }");
    EXPECT_EQ(Floors(), "5? 4! 3*o");
    Open("layers { id: 1 state: 2 } layers { id: 2 state: 1 }");  // all beaten
    EXPECT_EQ(Floors(), "3? 2* 1*o");
}

TEST_F(TowerTest, AChestShowsWhatIsInIt) {
    Open("layers { id: 1 }");
    const engine::Node& tip = Find("ChallengeTowerPopup/ImgTip");
    // Starts above any expected height. The chests are numbered from the top, so the tip has to
    // sit lower for the third than for the first.
    float last = 2000;
    for (const auto& [chest, amount] : {std::pair("BtnBoxClose#1", "8"), {"BtnBoxClose#3", "10K"}}) {
        Press(chest);
        EXPECT_TRUE(Shown(amount)) << engine::Screen::Outline();
        const float height = Find("ChallengeTowerPopup/ImgTip/TipBox").transform.Position().y;
        EXPECT_LT(height, last);
        last = height;
        Press("ImgTip");
        EXPECT_FALSE(tip.Active());
    }
}

TEST_F(TowerTest, AWonFightOpensTheNextFloor) {
    Open("layers { id: 1 }");
    Fight();
    // At 1.9 s the shot is still under way: no request yet and no way back. At 2.1 s the request
    // has gone out.
    Run(1.9);
    EXPECT_EQ(TakeSent(), "");
    EXPECT_FALSE(Find("ChallengeTowerAttackPopup/BtnBack").Active());
    Run(0.2);
    EXPECT_EQ(TakeSent(), "CTS_PATA_CHALLENGE layer: 1 (masked)");
    Answer(
        "STC_PATA_CHALLENGE fightResult: 1 pataLayer { id: 1 state: 2 } nextLayer { id: 2 } "
        "awards { id: 1 count: 2000 } awards { id: 3 count: 7 } "
        "attacker { attack: 50 hp: 30 sumHp: 90 defense: 6 } defender { attack: 48 hp: 0 sumHp: 240 defense: 40 }");
    Run(0.2);
    for (const char* text : {"Victory!", "Ada", "30/90", "Tower guard", "0/240", "2K", "7"})
        EXPECT_TRUE(Shown(text)) << text;
    EXPECT_EQ(Find("ChallengeTowerAttackResultPopup/EnemyInfo").Find("Icon")->Get<engine::Image>()->sprite->name,
              "tower_guard_1");

    Hear(EventIds::ForceUpdateInfo);
    Press("BtnSure");
    EXPECT_EQ(TakeTold(), "1201");
    EXPECT_FALSE(IsOpen(PopupConst::ChallengeTowerAttackPopup));
    // The list has taken both layers from the reply: floor 1 is beaten with its chest open, and
    // nextLayer has lifted the cloud from floor 2.
    EXPECT_EQ(Floors(), "3? 2! 1*o");
}

TEST_F(TowerTest, ALostOrRefusedFightLeadsBackToTheFloor) {
    Open("layers { id: 1 }");
    Fight();
    Run(2.2);
    Answer("STC_PATA_CHALLENGE fightResult: 2 pataLayer { id: 1 }");
    Run(0.2);
    EXPECT_TRUE(Shown("Defeat"));
    Press("BtnSure");
    EXPECT_EQ(Floors(), "3? 2? 1!");

    // Fights again from the same list, which shows that a defeat leaves the floor open. A refusal
    // then closes the fight and changes no floor.
    Fight();
    Run(2.2);
    Answer("STC_PATA_CHALLENGE errorCode: 1");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_1"));
    EXPECT_FALSE(IsOpen(PopupConst::ChallengeTowerAttackPopup));
    EXPECT_EQ(Floors(), "3? 2? 1!");
}

using TowerGuideTest = Guided<TowerTest>;

TEST_F(TowerGuideTest, ANewPlayerIsGuidedToTheFirstShot) {
    // Undoes the step that the fixture stored, so that the guide starts.
    Global::playerData->GuideValues.Clear();
    Global::playerData->UpdateLevel(4);
    Open("layers { id: 1 }");
    EXPECT_EQ(Step(), GuideConst::ChallengeTower2);
    Pass(GuideConst::ChallengeTower2);
    EXPECT_EQ(Step(), GuideConst::ChallengeTower3);
    Pass(GuideConst::ChallengeTower3);
    EXPECT_EQ(Step(), GuideConst::ChallengeTower4);
    Press("BtnChallenge");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    EXPECT_EQ(Step(), GuideConst::ChallengeTower5);
    TakeSent();
    Press("BtnAttack1");
    // Just the guide step is sent at once; the challenge itself would follow about two seconds
    // later.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 23 value: 1");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
}

}  // namespace
}  // namespace VX
