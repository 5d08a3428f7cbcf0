/*
 * Drives the TechAdventure and Razur requests of NetProxy against replies written as text, and
 * checks what is sent, what is told and what ends up in the global player data. The fixture picks
 * the events and popups to listen for and gives the player two areas. Each Play row then holds a
 * call, the text it should send, the reply, and the events, popups or error text expected from it.
 * A row with an empty call feeds a reply that no request asked for. The rows of a table share one
 * player, so the checks after it see what they all left behind.
 */
#include "data/events/MainEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/TravelEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class TechAdventureTest : public ApiTest {
protected:
    TechAdventureTest() {
        Hear(EventIds::Event_TopResBar_Update_Diamond, EventIds::ScienceExchange, EventIds::RefreshTechUpgrade,
             EventIds::RefreshTech, EventIds::Event_TechAdventure_Slot, EventIds::Event_TechAdventure_ChangeMap,
             EventIds::Event_TechAdventure_ZoneProgressAward_Update, EventIds::Event_TechAdventure_Result_Double,
             EventIds::Event_TechAdventure_AreaStateChanged, EventIds::Event_TechAdventure_AreaProgressChanged,
             EventIds::Event_TechAdventure_ZoneStateChanged, EventIds::Event_TechAdventure_ZoneProgressChanged,
             EventIds::RefreshRazur);
        Watch({"CommonRewardPopup", "TechAdventureAreaPopup", "TechAdventureUnlockAreaPopup", "RazurPopup"});
        // The player reference is declared further down but is bound before this body runs. Zones
        // 11 and 12 are the ones that replies below report progress for; area 2 starts without
        // zones.
        player.PlayerTechnology =
            Message<pb::PlayerTechnology>("areas { id: 1 zones { id: 11 } zones { id: 12 } } areas { id: 2 }");
    }
    PlayerData& player = *Global::playerData;
    // Looked up by key, so the rows for failures hold whatever the text says.
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(TechAdventureTest, RequestsAndTheirReplies) {
    const auto upgrade = [] { NetProxy::ReqTechUpgrade(5); };
    const auto award = [] { NetProxy::ReqTechAdventureZoneAward(3); };
    const auto move = [] { NetProxy::ReqChangeMap(2); };
    // Both popups are opened so that the change of area has something to close. TakeTold then
    // drops what opening them told.
    UIManager::ShowPopup("TechAdventureAreaPopup", {}, {});
    UIManager::ShowPopup("TechAdventureUnlockAreaPopup", {}, {});
    TakeTold();
    // A reply with errorCode: 1 must tell the error text alone, even when it carries other fields
    // such as currentDiamond: 9. A leading minus marks a popup that closes. An upgrade reply
    // without a technology tells nothing.
    Play({
        {[] { NetProxy::ReqScienceExchange(1); }, "CTS_TECHNOLOGY_FRAGMENTS_RECYCLE (masked)",
         "STC_TECHNOLOGY_FRAGMENTS_RECYCLE errorCode: 1 currentDiamond: 9", failed},
        {[] { NetProxy::ReqScienceExchange(1); }, "CTS_TECHNOLOGY_FRAGMENTS_RECYCLE (masked)",
         "STC_TECHNOLOGY_FRAGMENTS_RECYCLE currentDiamond: 9 playerTechnology { watchAdLeftTimes: 2 }", "2602 5102"},
        {upgrade, "CTS_TECHNOLOGY_UPGRADE technologyId: 5 (masked)",
         "STC_TECHNOLOGY_UPGRADE technology { id: 5 } civilization { id: 3 }", "160001"},
        {upgrade, "CTS_TECHNOLOGY_UPGRADE technologyId: 5 (masked)", "STC_TECHNOLOGY_UPGRADE", ""},
        {{}, "", "STC_TECHNOLOGY_UPGRADE errorCode: 1 technology {}", failed},
        {award, "CTS_TECHNOLOGY_ZONE_AWARD progressId: 3 (masked)",
         "STC_TECHNOLOGY_ZONE_AWARD technologyZone { id: 11 progress: 1 } progressId: 3",
         "5319 CommonRewardPopup 5319 5312"},
        {award, "CTS_TECHNOLOGY_ZONE_AWARD progressId: 3 (masked)", "STC_TECHNOLOGY_ZONE_AWARD errorCode: 1", failed},
        {move, "CTS_TECHNOLOGY_CHANGE_AREA areaId: 2 (masked)", "STC_TECHNOLOGY_CHANGE_AREA errorCode: 1", failed},
        {move, "CTS_TECHNOLOGY_CHANGE_AREA areaId: 2 (masked)",
         "STC_TECHNOLOGY_CHANGE_AREA area { id: 2 } zoneId: 21 position: 4",
         "5311 -TechAdventureAreaPopup -TechAdventureUnlockAreaPopup"},
        {[] { NetProxy::ReqRouletteDoubleReward(1); }, "CTS_TECHNOLOGY_WATCH_ADS adType: 1 (masked)",
         "STC_TECHNOLOGY_WATCH_ADS item { id: 3 } item { id: 4 }", "5315"},
        {{}, "", "STC_TECHNOLOGY_WATCH_ADS errorCode: 1 item {}", failed},
    });
    EXPECT_EQ(player.Diamond, 9);
    EXPECT_EQ(player.TechAdventureAd2StartNum, 2);
    // Set by the first upgrade reply; the empty one after it must leave the 3 alone.
    EXPECT_EQ(player.CivilizationId, 3);
    EXPECT_EQ(player.GetZoneProgress(11), 1);
    EXPECT_EQ(std::tuple(player.TechAdventureAreaId, player.TechAdventureZoneId, player.TechAdventureLastGridIndex),
              std::tuple(2, 21, 4));
    // These are the two items of the successful ad reply. The failed one after it brings a single
    // empty item, which must not replace them.
    EXPECT_EQ(player.TechReward.size(), 2u);
}

TEST_F(TechAdventureTest, ASpinOfTheRouletteMovesThePlayer) {
    const auto spin = [] { NetProxy::ReqTechAdventureSlot(1, 5, TechAdventureCostType::Diamond); };
    const std::string sent = "CTS_TECHNOLOGY_ROULETTE areaId: 1 bet: 5 costType: 1 (masked)";
    Play({
        {spin, sent, "STC_TECHNOLOGY_ROULETTE errorCode: 1 areaId: 9", failed},
        {spin, sent,
         "STC_TECHNOLOGY_ROULETTE areaId: 1 zoneId: 12 position: 3 currentDiamond: 8 watchAdLeftTimes: 6"
         " technologyArea { id: 1 progress: 5 zones { id: 11 } zones { id: 12 progress: 5 } }"
         " openNextArea { id: 2 isOpen: true } civilization { id: 4 }"
         " rouletteResults { item { id: 3 } } rouletteResults { position: 2 }",
         "5317 5319 5316 160002 2602 5310"},
    });
    EXPECT_EQ(player.TechAdventureLastGridIndex, 3);
    EXPECT_EQ(player.TechAdventureAd2StartNum, 6);
    EXPECT_EQ(player.Diamond, 8);
    EXPECT_EQ(player.CivilizationId, 4);
    // Two results came, but the second has only a position, so one reward is kept.
    EXPECT_EQ(player.TechReward.size(), 1u);

    // Heard only from here on, so the table above is checked without this event. No reply is fed
    // to this spin: after 12.1 the wait must have ended by itself, with one event told and the
    // mask gone.
    Hear(EventIds::NetEvent_Req_TechAdventureSlot);
    spin();
    Run(12.1);
    EXPECT_EQ(TakeTold(), "9002");
    EXPECT_FALSE(Masked());
}

TEST_F(TechAdventureTest, RazurBoard) {
    const auto spin = [] { NetProxy::ReqRazurSpin(2); };
    const std::string sent = "CTS_RAZUR_SPIN bet: 2 (masked)";
    Play({
        {{}, "", "STC_RAZUR_QUERY errorCode: 1 sceneId: 1 razur {}", failed},
        {{}, "", "STC_RAZUR_QUERY sceneId: 2 razur { id: 1 awards { id: 1 } awards { id: 2 } }", ""},
        {{}, "", "STC_RAZUR_QUERY sceneId: 1", "RazurPopup"},
        {spin, sent, "STC_RAZUR_SPIN errorCode: 1 razurCard: 9", failed},
        {spin, sent, "STC_RAZUR_SPIN razurCard: 4 awards { id: 2 state: 1 } awards { id: 7 } razur { id: 5 }",
         "160020"},
    });
    EXPECT_EQ(player.RazurCard, 4);
    // The board came with sceneId: 2, which opens no popup, and the sceneId: 1 reply without a
    // board left it in place. The spin updates award 2, matched by id, while award 7 has no match
    // and is not added.
    EXPECT_EQ(player.MyRazur->ShortDebugString(), "id: 1 awards { id: 1 } awards { id: 2 state: 1 }");
    EXPECT_EQ(player.NewRazur->id(), 5);
    // The board with id 5 waits in NewRazur while MyRazur keeps id 1. Another spin reply, this
    // time empty, must not drop it.
    Answer("STC_RAZUR_SPIN");
    EXPECT_TRUE(player.NewRazur) << "until the light has stopped";
}

}  // namespace
}  // namespace VX
