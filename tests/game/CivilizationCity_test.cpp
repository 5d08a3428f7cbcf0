/*
 * Tests the village view in the three ways it is entered here: for revenge, to steal, and as the
 * player's own. Each test first puts a village into the player data and then calls Show, since the
 * view is filled from that data. Results are read from the active nodes, from the sent requests
 * and from the two click events, which Show turns into told text.
 */
#include "game/village/CivilizationCity.h"

#include "data/popups/FightPopups.h"
#include "tests/ApiTest.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class CivilizationCityTest : public ApiTest {
protected:
    CivilizationCity& Show(EnterCivilizationType type) {
        UIManager::ShowPopup("CivilizationCity", type, {});
        Run(0.1);
        auto& city = *Open<CivilizationCity>();
        city.OnBuildingClickEvent += {*canvas, [](int type, EnterCivilizationType why) {
                                          Told::Add(fmt::format("building {} {}", type, int(why)));
                                      }};
        city.OnStealPosClickEvent += {*canvas, [](int hole) { Told::Add(fmt::format("hole {}", hole)); }};
        return city;
    }
    // The stages at which the five buildings are shown.
    std::string Stages() const {
        std::string stages;
        // A building has one child for each stage, and the last character of the child's name is
        // the stage. None active gives "0"; two active at once would give two digits, so a stage
        // that isn't hidden in time shows up in the string.
        for (const char* name : {"BuildingHp", "BuildingAttack", "BuildingDefender", "BuildingCoin", "BuildingLucky"}) {
            std::string shown;
            for (const engine::Node* star : Find("CivilizationCity").Find(name)->Children())
                if (star->Get<CityBuildingItem>() && star->Find("Node")->Active()) shown += star->name.back();
            Told::Add(stages, shown.empty() ? "0" : shown);
        }
        return stages;
    }
    static Record<pb::Civilization> Village(const std::vector<int>& levels, const std::string& more = {}) {
        std::string village = "id: 1 " + more;
        // Ids follow the position in the list, so {0, 4} becomes building 1 at level 0 and
        // building 2 at level 4.
        for (size_t i = 0; i < levels.size(); ++i)
            village += fmt::format(" bulidings {{ id: {} level: {} }}", i + 1, levels[i]);
        return Message<pb::Civilization>(village);
    }
};

TEST_F(CivilizationCityTest, ARivalsBuildingsCanBeAimedAt) {
    const auto rival = NewRecord<pb::PlayerSimpleInfo>();
    *rival->mutable_civilization() = *Village({0, 4, 5, 24, 61});
    Global::playerData->UpdateAttackTarget(rival);
    Show(EnterCivilizationType::Revenge);
    // Levels 0, 4, 5, 24 and 61 give these stages: 4 is still in the first, 5 begins the second,
    // and 61 stays at the fifth. The building at level 0 has no stage and so can't be aimed at
    // either.
    EXPECT_EQ(Stages(), "0 1 2 5 5");
    EXPECT_FALSE(Find("CivilizationCity/AttackTarget_BuildingHp").Active());
    Press("AttackTarget_BuildingCoin");
    EXPECT_EQ(TakeTold(), "building 4 2");
}

TEST_F(CivilizationCityTest, ARaidedVillageHasHolesThatAppearInTurn) {
    Global::playerData->UpdateRichlingCivilizationData(Village({1, 1, 1, 1, 1}));
    auto& city = Show(EnterCivilizationType::Steal);
    Run(0.4);
    // Show has already run for 0.1 s, so this looks at about 0.5 s: hole 2 is out and hole 3 is
    // still to come.
    EXPECT_TRUE(Find("CivilizationCity/StealTarget2").Active() && !Find("CivilizationCity/StealTarget3").Active());
    Run(0.4);
    Press("StealTarget4");
    EXPECT_EQ(TakeTold(), "hole 4");
    EXPECT_EQ(city.GetHolePosition(4), Find("CivilizationCity/StealTarget4").transform.Position());
    // Hole 4 must go although the index is 1, so with true the call reaches beyond the hole it
    // names.
    city.HideHoleByIndex(1, true);
    EXPECT_FALSE(Find("CivilizationCity/StealTarget4").Active());
}

TEST_F(CivilizationCityTest, TheOwnVillagesCoinsAreCollectedOnce) {
    Global::playerData->UpdateSelfCivilizationData(Village({1, 1, 1, 1, 1}, "speedCoin: 10"));
    // The time is in milliseconds. The extra 900 outlast the 0.1 s that Show runs, so the clock
    // still reads a full hour.
    Global::playerData->UpdateBuildingRewardTime(3'600'900);
    Show(EnterCivilizationType::Self);
    EXPECT_TRUE(Shown("01:00:00")) << engine::Screen::Outline();
    Press("CoinRewardBtn");
    EXPECT_EQ(TakeSent(), "CTS_GET_BUILDING_COIN");
    Run(0.1);
    // The button goes without waiting for a reply, which keeps the coins from being asked for
    // twice.
    EXPECT_FALSE(Find("CivilizationCity/CoinRewardBtn").Active());
}

TEST_F(CivilizationCityTest, ABuildingRisesToItsNextStage) {
    Global::playerData->UpdateSelfCivilizationData(Village({4, 1, 1, 1, 1}));
    auto& city = Show(EnterCivilizationType::Self);
    const auto raise = [&city](const std::vector<int>& levels) {
        // The data is replaced first because the building handed to the view is taken from it.
        // Only the first building is passed on.
        Global::playerData->UpdateSelfCivilizationData(Village(levels));
        city.UpdateBuilding(Global::playerData->CivilizationData->bulidings(0));
    };
    raise({5, 1, 1, 1, 1});
    // Going from level 4 to 5 crosses into stage 2. The old stage must stay for 2.4 s and be
    // replaced by 2.6 s; the Build_qiaoda node is there at that moment and gone by 5.2 s.
    Run(2.4);
    EXPECT_EQ(Stages(), "1 1 1 1 1");
    Run(0.2);
    EXPECT_EQ(Stages(), "2 1 1 1 1");
    EXPECT_TRUE(Find("CivilizationCity/BuildingHp").Find("Build_qiaoda"));
    Run(2.6);
    EXPECT_FALSE(Find("CivilizationCity/BuildingHp").Find("Build_qiaoda"));
}

}  // namespace
}  // namespace VX
