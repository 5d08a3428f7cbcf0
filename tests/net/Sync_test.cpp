#include "data/events/CardEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/TowerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/events/VillageEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class SyncTest : public ApiTest {
protected:
    SyncTest() {
        Watch({"ChapterChoicePopup", "AlertNextTimesPopup"});
        Hear(EventIds::CardsGroupInfoUpdate, EventIds::Event_ChallengeTower_Update, EventIds::RefreshBounty,
             EventIds::RefreshCarnival, EventIds::RefreshDailySign, EventIds::RefreshTech,
             EventIds::Event_Pet_Egg_Notify, EventIds::Event_Pet_Selected_Change, EventIds::Event_Building_Upgrade,
             EventIds::Event_Civilization_Changed, EventIds::UpdateVIPCrown);
    }
    static std::string Player(const std::string& values, const std::string& village = "id: 1",
                              const std::string& bag = "") {
        return "STC_SYNC_PLAYER_INFOMATION player { values { " + values + " } civilization { " + village + " } bag { " +
               bag + " } }";
    }
    std::string After(const std::string& sync) {
        Answer(sync);
        return TakeTold();
    }
};

TEST_F(SyncTest, ScreensHearOfWhatHasChanged) {
    const std::pair<std::string, const char*> cases[] = {
        {Player("", "id: 1", "cardPackages { id: 4 }"), "5201"},
        {Player("playerPata { layers { id: 1 state: AWARD_COMPLETE } }"), "5201 3302"},
        {Player("playerGift { plans { id: 1 } carnivalPlan { id: 1 } }"), "3302 152000 152001"},
        {Player("playerSign {}"), "152000 152001"},
        {Player("playerSign { signWeek { dayRewards { id: 1 } } }"), "130000"},
        {Player("playerPet { pets { id: 1 lock: 2 } selectPetId: 1 }"), "130000 7041 7011"},
        {Player("playerPet { pets { id: 1 lock: 2 hungerCDTime: 7 } selectPetId: 1 } vip: true"), "210002"},
        {Player("vip: true", "id: 1 bulidings { id: 1 level: 2 }"), "2001"},
        {Player("vip: true", "id: 1 bulidings { id: 1 level: 2 } collectCoin: 7"), ""},
    };
    Answer(Player(""));
    TakeTold();
    for (const auto& [sync, told] : cases) {
        EXPECT_EQ(After(sync), told) << sync;
        EXPECT_EQ(After(sync), "") << "once more: " << sync;
    }
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(SyncTest, TheNextChapterOpensAlsoWhenItsReplyWasLost) {
    UIManager::ShowPopup("AlertNextTimesPopup", {}, {});
    TakeTold();
    EXPECT_EQ(After(Player("", "id: 2")), "-AlertNextTimesPopup 5201 2010 ChapterChoicePopup");
    EXPECT_EQ(TakeSent(), "CTS_SHOP_QUERY");
}

TEST_F(SyncTest, AGuildThatTheClientDoesNotKnowIsAskedFor) {
    Answer(Player("guildId: 5"));
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SELF");
    Answer(Player("guildId: 5"));
    EXPECT_EQ(TakeSent(), "");
    Watch({"ApplicationUnionPopup"});
    UIManager::ShowPopup("ApplicationUnionPopup", {}, {});
    TakeTold();
    EXPECT_EQ(After("STC_GUILD_SELF guild { id: 5 }"), "-ApplicationUnionPopup");
    EXPECT_TRUE(Global::playerData->HasJoinUnion());
    Answer(Player(""));
    Answer("STC_GUILD_SELF");
    EXPECT_FALSE(Global::playerData->HasJoinUnion());
}

}  // namespace
}  // namespace VX
