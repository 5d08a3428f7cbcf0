/*
 * Checks the building shop, the village picture and the upgrades that join them. A test writes a
 * village as message text, Show puts it into Global::playerData and opens the shop, and presses
 * and replies then change it. A building that is ahead of the others can't be raised until they
 * catch up. Once a chapter's buildings are done the shop gives way to the next chapter, if the
 * tables have one. Building n occupies row n - 1, and its table rows are numbered n x 10000 +
 * level.
 */
#include <array>
#include <cmath>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/GuideConst.h"
#include "data/events/MainEvents.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/VillageTables.h"
#include "game/village/VillageBuildings.h"
#include "tests/Guided.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class BuildingTest : public ApiTest {
protected:
    BuildingTest() {
        // An unbound account is sent off to be bound after some upgrades, which would close the
        // shop in the middle of a test.
        Global::platformData->IsBinding = true;
        Global::playerData->Coin = 1'000'000;
    }

    // The levels of buildings 1 to 5, whose types are the same numbers.
    static std::string Village(int chapter, const std::vector<int>& levels) {
        // Doubled braces are literal ones for fmt, so Village(1, {2}) gives civilization { id: 1
        // bulidings { id: 1 level: 2 } }. The spelling bulidings is the field's name in the
        // message and has to stay.
        std::string village = fmt::format("civilization {{ id: {}", chapter);
        for (size_t i = 0; i < levels.size(); ++i)
            village += fmt::format(" bulidings {{ id: {} level: {} }}", i + 1, levels[i]);
        return village + " }";
    }
    void Show(int chapter, const std::vector<int>& levels) {
        UIManager::CloseAllPopup();
        // The text is parsed as an upgrade reply merely to get a civilization record out of it. It
        // must be stored before the popup opens, since it decides whether the shop appears.
        Global::playerData->UpdateSelfCivilizationData(
            RECORD(Message<pb::STC_BUILDING_UPGRADE_MSG>(Village(chapter, levels)), civilization));
        UIManager::ShowPopup(PopupConst::BuildingShopPopup, 0);
        Run(0.1);
    }
    static bool IsOpen() { return UIManager::ContainsOpenPopup(PopupConst::BuildingShopPopup); }

    engine::Node& Part(int row, const std::string& name) const {
        return *Find("BuildingShopPopup/Content").Children()[size_t(row)]->Find(name);
    }
    std::string Text(int row, const char* name) const { return Part(row, name).Get<engine::Text>()->text; }
    // Gives one sign per row, + where it can be bought and - where it can't, and checks that
    // exactly one of button and completion mark is active.
    std::string Upgradable() const {
        std::string rows;
        for (int row = 0; row < 5; ++row) {
            const bool can = Part(row, "BtnBuy").Active();
            EXPECT_NE(can, Part(row, "ImgComplete").Active());
            rows += can ? "+" : "-";
        }
        return rows;
    }
    engine::Color CostColor(int row) const { return Part(row, "TextCoinCost").Get<engine::Text>()->color; }
};

TEST_F(BuildingTest, ABuildingThatIsAheadWaitsForTheOthers) {
    // Building 3 is one level ahead and waits. The other four cost 13.8K each, so the total is 4 x
    // 13.8K = 55.2K, without the 17.8K of the waiting one.
    Show(1, {5, 5, 6, 5, 5});
    EXPECT_TRUE(Shown("Level 5"));
    EXPECT_EQ(Upgradable(), "++-++");
    EXPECT_EQ(Text(0, "TextAttr"), "+60");
    EXPECT_EQ(Text(0, "TextCoinCost"), "13.8K");
    EXPECT_EQ(Text(2, "TextCoinCost"), "17.8K");
    EXPECT_TRUE(Shown("55.2K")) << "all that can be raised";
    EXPECT_TRUE(Text(3, "TextAttr").ends_with(" coins/min")) << Text(3, "TextAttr");
    EXPECT_EQ(CostColor(0), engine::Color::Hex("#AD7B4EFF"));

    Global::playerData->Coin = 10;
    // With 10 coins the prices that can't be paid turn grey, but the waiting building keeps its
    // usual colour because it isn't for sale yet.
    Show(1, {5, 5, 6, 5, 5});
    EXPECT_EQ(CostColor(0), engine::Color::Hex("#898B89FF"));
    EXPECT_EQ(CostColor(2), engine::Color::Hex("#AD7B4EFF"));
}

TEST_F(BuildingTest, UpgradeAllSaysWhatTheCoinsAreEnoughFor) {
    const auto offer = [this](int64_t coins) {
        Global::playerData->Coin = coins;
        EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
        return Find("BuildingShopPopup/TextAutoCost").Get<engine::Text>()->text;
    };
    const auto isGrey = [this] { return bool(Find("BuildingShopPopup/BtnAutoBuy").Get<engine::Image>()->material); };
    Tool::GrayMaterialMaterial();
    Show(1, {5, 5, 6, 5, 5});
    EXPECT_TRUE(Shown("Upgrade all") && !isGrey());
    // 30,000 pays for two of the four, 2 x 13.8K = 27.6K, as a third would need 41.4K. At 10,000
    // not even one is possible, so the full price returns on a grey button.
    EXPECT_EQ(offer(30'000), "27.6K");
    EXPECT_TRUE(Shown(CfgData::GetText("building_some_text", 2, 4)) && !Shown("Upgrade all") && !isGrey());
    EXPECT_EQ(offer(10'000), "55.2K");
    EXPECT_TRUE(Shown("Upgrade all") && isGrey());
}

TEST_F(BuildingTest, TheHighestLevelOfTheGameCostsNothing) {
    // Chapter 30 ends at 30 x 20 + 1 = 601, as chapter 1 ends at 21. There is no price beyond it,
    // so the price and coin icon vanish while the attribute still shows.
    Show(30, {601, 600, 600, 600, 600});
    EXPECT_EQ(Upgradable(), "-++++");
    EXPECT_EQ(Text(0, "TextCoinCost"), "");
    EXPECT_FALSE(Part(0, "ImgCoinCost").Active());
    EXPECT_TRUE(Part(1, "ImgCoinCost").Active());
    EXPECT_EQ(Text(0, "TextAttr"), "+" + std::to_string(CfgData::CfgBuilding->Row(10601).attrValue()));
}

TEST_F(BuildingTest, WhoIsAheadOfTheTablesBuildsOnAtTheServersPrice) {
    Show(31, {615, 615, 616, 615, 615});
    EXPECT_TRUE(Shown("Level 615"));
    EXPECT_EQ(Upgradable(), "-----") << "at an unknown price";
    // Pictures fall back on chapter 30. A price the tables lack can come with the building itself,
    // and then just that row goes on sale.
    EXPECT_EQ(Part(0, "ImgBuilding").Get<engine::Image>()->sprite->name, "village_30_1");
    Global::playerData->CivilizationData->mutable_bulidings(0)->set_upgradecoin(7700);
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    EXPECT_EQ(Upgradable(), "+----");
    EXPECT_EQ(Text(0, "TextCoinCost"), "7.7K");
}

TEST_F(BuildingTest, AnUpgradeRedrawsTheBuildingsAndLightsUpTheRaisedOne) {
    Show(1, {2, 2, 2, 2, 2});
    Press("BtnBuy#2");
    EXPECT_EQ(TakeSent(), "CTS_BUILDING_UPGRADE id: 2 (masked)");
    Answer("STC_BUILDING_UPGRADE building { id: 2 level: 3 } currentCoin: 7 " + Village(1, {2, 3, 2, 2, 2}));
    EXPECT_EQ(Upgradable(), "+-+++");
    EXPECT_EQ(CostColor(0), engine::Color::Hex("#898B89FF"));
    const auto lit = [this](int row) { return Part(row, "Fx_shengjianniu").Active(); };
    EXPECT_TRUE(lit(1) && !lit(0));
    Run(1.1);
    EXPECT_FALSE(lit(1));

    Press("BtnAutoBuy");
    EXPECT_EQ(TakeSent(), "CTS_BUILDING_UPGRADE id: -1 (masked)");
    Answer("STC_BUILDING_UPGRADE errorCode: 101");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("jinbibuzu_tips").c_str()));
    Press("OK");
    EXPECT_FALSE(IsOpen());
}

TEST_F(BuildingTest, AnUpgradeWhoseReplyWasLostEndsTheChapterAllTheSame) {
    Watch({"AlertNextTimesPopup"});
    Show(1, {20, 21, 21, 21, 21});
    Press("BtnBuy");
    Answer("STC_BUILDING_UPGRADE errorCode: 103");
    Answer("STC_SYNC_PLAYER_INFOMATION player { values {} " + Village(1, {21, 21, 21, 21, 21}) + " }");
    Run(0.1);
    EXPECT_TRUE(!IsOpen() && UIManager::ContainsOpenPopup(PopupConst::AlertNextTimesPopup));
}

TEST_F(BuildingTest, TheVillageGrowsOnceThePlayerSeesIt) {
    auto& village = *Make(R"({"@use": "VillageBuildings"})").Get<VillageBuildings>();
    const auto built = [&village](const char* name) {
        return int(std::lround(village.node.Find(name)->Get<engine::Image>()->FillAmount() * 100));
    };
    const auto has = [&village](const char* part) { return village.node.Find(part)->Active(); };
    // Homes, Tower, Wall, Market and Landmark are buildings 1 to 5. In chapter 2 level 21 is an
    // empty site, 22 is 40 percent built, 23 is 60 and 25 is 100. The flag is there at 26, but
    // Done is not until later; the Wall has it at 41.
    Show(2, {21, 22, 41, 25, 26});
    village.Show(2, *Global::playerData->CivilizationData);
    EXPECT_EQ((std::array{built("Homes"), built("Tower"), built("Market")}), (std::array{0, 40, 100}));
    EXPECT_TRUE(has("Homes/Site") && !has("Tower/Site") && has("Tower/Scaffold") && !has("Market/Scaffold"));
    EXPECT_TRUE(!has("Market/Yard/Flag") && has("Landmark/Yard/Flag") && has("Wall/Yard/Flag"));
    EXPECT_TRUE(!has("Landmark/Done") && has("Wall/Done"));
    Run(0.1);
    EXPECT_EQ(village.node.Find("Wall/Yard/Small")->Get<engine::Image>()->sprite->name, "village_2_3");

    Show(2, {21, 23, 41, 26, 26});
    // RiseTo animates to the new levels and holds back while the shop covers the village; Show
    // draws them at once.
    village.RiseTo(*Global::playerData->CivilizationData);
    Run(3);
    EXPECT_EQ(built("Tower"), 40);  // the shop is before it
    UIManager::CloseAllPopup();
    Run(3);
    EXPECT_TRUE(built("Tower") == 60 && has("Market/Yard/Flag"));

    village.Show(2, {});  // a rival's of whom no buildings are known
    EXPECT_TRUE(built("Tower") == 0 && !has("Wall/Yard/Flag"));
}

TEST_F(BuildingTest, TheShopLeadsToTheNextChapterOnceAllIsBuilt) {
    Show(1, {21, 21, 21, 21, 21});  // it was refused when the last building was done
    EXPECT_FALSE(IsOpen());
    Press("next");
    EXPECT_EQ(TakeSent(), "CTS_OPEN_CIVILIZATION (masked)");
    // No chapter follows in the tables, so the shop opens after all, with its five rows complete.
    Show(30, {601, 601, 601, 601, 601});
    EXPECT_EQ(Upgradable(), "-----");
}

TEST_F(BuildingTest, OnDemandEachBuildingIsRaisedOnceAsFarAsTheCoinsGo) {
    Show(1, {1, 1, 2, 1, 1});
    // Coins for exactly one step of buildings 1 and 2. Building 3 is ahead and skipped, and
    // nothing is left for 4 and 5.
    Global::playerData->Coin =
        CfgData::CfgBuilding->Row(10001).upgradeCoin() + CfgData::CfgBuilding->Row(20001).upgradeCoin();
    Find("BuildingShopPopup").Send("YieldAuto", "");
    Run(0.2);
    EXPECT_EQ(TakeSent(), "CTS_BUILDING_UPGRADE id: 1 CTS_BUILDING_UPGRADE id: 2 (masked)");
}

using BuildingGuideTest = Guided<BuildingTest>;

TEST_F(BuildingGuideTest, ALevelThatOpensSomethingLeadsThere) {
    Global::platformData->IsBinding = true;
    // The reply repeats the level the shop already shows, as it is the reply that may lead the
    // player away; the result tells whether the shop is still open.
    const auto staysAt = [this](int level) {
        const std::vector<int> levels(5, level);
        Show(1, levels);
        Answer(fmt::format("STC_BUILDING_UPGRADE building {{ id: 1 level: {} }} {}", level, Village(1, levels)));
        return IsOpen();
    };
    EXPECT_TRUE(staysAt(3));
    EXPECT_FALSE(staysAt(4)) << "the tower";
    EXPECT_TRUE(staysAt(4)) << "once is enough";
    EXPECT_FALSE(staysAt(5)) << "higher bets";
    EXPECT_TRUE(staysAt(8));
    Global::platformData->IsBinding = false;
    EXPECT_FALSE(staysAt(8)) << "an account to keep it all";
}

TEST_F(BuildingGuideTest, ANewPlayerIsGuidedToTheFirstUpgrade) {
    NetProxy::ReqSaveGuide(GuideConst::Slot1_2);
    Show(1, {1, 1, 1, 1, 1});
    EXPECT_EQ(Step(), GuideConst::Home2_1);
    Pass(GuideConst::Home2_1);
    EXPECT_EQ(Step(), GuideConst::Home3);
    TakeSent();

    Press("BtnAutoBuy");
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 5 value: 1 CTS_BUILDING_UPGRADE id: -1 (masked)");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    Run(0.1);
    EXPECT_FALSE(IsOpen()) << "the houses are seen to rise";
}

}  // namespace
}  // namespace VX
