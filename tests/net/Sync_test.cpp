/*
 * Feeds whole player records, as they come after a lost reply, and checks that the client catches
 * up with what it missed. Each record is compared with what the client knew, and differences tell
 * events, close popups or send further requests. The events of the single changes come before
 * 1202, which closes the refresh. Several tests feed the same record twice, since a repeated one
 * must not repeat its request.
 */
#include "data/events/CardEvents.h"
#include "data/events/MineEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/events/VillageEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class SyncTest : public ApiTest {
protected:
    SyncTest() {
        Watch({"ChapterChoicePopup", "AlertNextTimesPopup"});
        Hear(EventIds::PlayerRefreshed, EventIds::CardsGroupInfoUpdate, EventIds::Event_Civilization_Changed,
             EventIds::Event_TechAdventure_ChangeMap, EventIds::Event_Pet_Egg_Notify, EventIds::GoldHoleUpgradeSuc);
    }
    // The arguments are pasted into the braces of the record as they are, so a value may hold
    // several fields, as the village with buildings and a mine does.
    static std::string Player(const std::string& values, const std::string& village = "id: 1",
                              const std::string& bag = "") {
        return "STC_SYNC_PLAYER_INFOMATION player { values { " + values + " } civilization { " + village + " } bag { " +
               bag + " } }";
    }
    // Returns just what was told; whatever was sent stays for TakeSent.
    std::string After(const std::string& sync) {
        Answer(sync);
        return TakeTold();
    }
};

TEST_F(SyncTest, OneEventTellsThatThePlayerWasRefreshed) {
    // Pets, VIP state and buildings change without events of their own, although the egg and
    // village events are being listened to.
    for (const auto& sync :
         {Player("playerPet { pets { id: 1 lock: 2 } selectPetId: 1 }"),
          Player("vip: true", "id: 1 bulidings { id: 1 level: 2 } playerMine { coinMine { id: 1 } }")})
        EXPECT_EQ(After(sync), "1202");
    EXPECT_EQ(After("STC_SYNC_PLAYER_INFOMATION errorCode: 1"), "");
    EXPECT_EQ(TakeSent(), "");
}

// What a lost reply would have led to
TEST_F(SyncTest, ACompleteGroupOfCardsIsClaimedOnce) {
    const std::string sync = Player("", "id: 1", "cardPackages { id: 4 state: AWARD_COMPLETE }");
    Answer(sync);
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 4 (masked)");
    Answer("STC_CARD_PACKAGE_COMPLETE errorCode: PARAMETER_ERROR");
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION");
    // The group is still complete in this record. Claiming it again would be refused again and
    // bring the next record, without end.
    Answer(sync);
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(SyncTest, WhoeverHasTravelledSeesTheNewArea) {
    Watch({"TechAdventureAreaPopup"});
    UIManager::ShowPopup("TechAdventureAreaPopup", {}, {});
    TakeTold();
    // 5311 and the closing of the area popup come before 1202, so listeners to the refresh no
    // longer find the old area open.
    EXPECT_EQ(After(Player("", "id: 1", "playerTechnology { currentAreaId: 20 zoneId: 201 }")),
              "5311 -TechAdventureAreaPopup 1202");
}

TEST_F(SyncTest, TheNextChapterOpensAlsoWhenItsReplyWasLost) {
    UIManager::ShowPopup("AlertNextTimesPopup", {}, {});
    TakeTold();
    // Village 2 instead of 1 is enough to start the next chapter, just as its own reply would have
    // done. The old popup goes before the choice appears.
    EXPECT_EQ(After(Player("", "id: 2")), "-AlertNextTimesPopup 5201 2010 ChapterChoicePopup 1202");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_QUERY");
}

TEST_F(SyncTest, AGuildThatTheClientDoesNotKnowIsAskedFor) {
    Answer(Player("guildId: 5"));
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SELF");
    Answer(Player("guildId: 5"));
    // The first question is still unanswered, so the same guild is not asked for twice.
    EXPECT_EQ(TakeSent(), "");
    Watch({"ApplicationUnionPopup"});
    UIManager::ShowPopup("ApplicationUnionPopup", {}, {});
    TakeTold();
    EXPECT_EQ(After("STC_GUILD_SELF guild { id: 5 }"), "-ApplicationUnionPopup");
    EXPECT_TRUE(Global::playerData->HasJoinUnion());
    // A record without a guild and an answer without one: together they end the membership.
    Answer(Player(""));
    Answer("STC_GUILD_SELF");
    EXPECT_FALSE(Global::playerData->HasJoinUnion());
}

}  // namespace
}  // namespace VX
