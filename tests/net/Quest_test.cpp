/*
 * Checks the pet and quest requests: each row of Play sends one or feeds an unrequested reply,
 * then compares the sent and told texts, and the stored data is compared at the end. Replies about
 * a single pet, task or box change that entry within the data already held, while others bring a
 * whole pet record or task pack. Rows build on one another, so the data has to be loaded before
 * the rows that change parts of it. The last test covers refused claims, which make the client
 * load its data again.
 */
#include "data/events/MineEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/QuestEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

using QuestTest = ApiTest;
using PetTest = ApiTest;

// PetTest and QuestTest are two names for the same fixture class, which lets both suites have a
// test of this name.
TEST_F(PetTest, RequestsAndTheirReplies) {
    const std::string failed = CfgData::GetText("error_code_1");
    const auto feed = [] { NetProxy::ReqFeedPetFood(2, PetFoodType::BigFood); };
    PlayerData& player = *Global::playerData;
    player.playerPet = Message<pb::PlayerPet>("selectPetId: 1 pets { id: 1 } pets { id: 2 lock: 1 }");
    // A second handle on the same record. The check after the first Play goes through it and so
    // also proves that the replies changed the record in place.
    const auto pets = player.playerPet;
    Hear(EventIds::Event_Pet_Unlock, EventIds::Event_Pet_Selected_Change, EventIds::Event_Pet_Feed_Update,
         EventIds::Event_Pet_Upgrade, EventIds::Event_Pet_Egg_Notify);
    Play({
        {[] { NetProxy::ReqPetUnlock(2); }, "CTS_PET_UNLOCK petId: 2 (masked)",
         "STC_PET_UNLOCK errorCode: 1 pet { id: 2 lock: 3 }", failed},
        {[] { NetProxy::ReqPetUnlock(2); }, "CTS_PET_UNLOCK petId: 2 (masked)",
         "STC_PET_UNLOCK pet { id: 2 lock: 2 } selectPetId: 2", "7001 7011"},
        {[] { NetProxy::ReqPetSelect(1); }, "CTS_PET_SELECT petId: 1 (masked)", "STC_PET_SELECT selectPetId: 1",
         "7011"},
        {{}, "", "STC_PET_SELECT errorCode: 1 selectPetId: 2", failed},
        {[] { NetProxy::ReqFeedPetExp(1); }, "CTS_PET_UPGRADE petId: 1 (masked)",
         "STC_PET_UPGRADE pet { id: 1 level: 3 } curPetExp: 40", "7031"},
        {{}, "", "STC_PET_UPGRADE errorCode: 1", failed},
        {{}, "", "STC_PET_EGG_NOTIFY pet { id: 1 level: 3 lock: 1 }", "7041"},
    });
    // petExp 40 and level 3 come from the upgrade, lock 1 of pet 1 from the egg notice and lock 2
    // of pet 2 from the accepted unlocking. That reply also selected pet 2, until pet 1 was chosen
    // again. The refused lock: 3 and selectPetId: 2 left no trace.
    EXPECT_EQ(pets->ShortDebugString(),
              "petExp: 40 pets { id: 1 level: 3 lock: 1 } pets { id: 2 lock: 2 } selectPetId: 1");
    // Feeding has its own Play because its reply brings a whole playerPet, after which the pets
    // checked above are gone.
    Play({{feed, "CTS_PET_FEED foodType: 2 petId: 2 (masked)", "STC_PET_FEED errorCode: 1 playerPet {}", failed},
          {feed, "CTS_PET_FEED foodType: 2 petId: 2 (masked)", "STC_PET_FEED playerPet { bigFoodCount: 4 }", "7021"}});
    EXPECT_EQ(player.playerPet->ShortDebugString(), "bigFoodCount: 4");
}

TEST_F(QuestTest, RequestsAndTheirReplies) {
    const std::string failed = CfgData::GetText("error_code_1");
    const auto reward = [] { NetProxy::ReqQuestReward(5); };
    const auto box = [] { NetProxy::ReqQuestBoxReward(6); };
    Hear(EventIds::Event_Quest_GetReward);
    Watch({"QuestPopup", "CommonRewardPopup"});
    // The notice and the box reply name entries 5 and 6, which the second row has loaded; before
    // it there would be nothing to update.
    Play({
        {&NetProxy::ReqGetQuestData, "CTS_TASK_GET_DATA (masked)", "STC_TASK_GET_DATA errorCode: 1", failed},
        {&NetProxy::ReqGetQuestData, "CTS_TASK_GET_DATA (masked)",
         "STC_TASK_GET_DATA playerTask { dailyTask { id: 1 tasks { id: 5 type: 1 } taskBoxes { id: 6 type: 1 } } }",
         "QuestPopup"},
        {{}, "", "STC_TASK_NOTIFY tasks { id: 5 type: 1 state: 1 }", "8110"},
        {{}, "", "STC_TASK_NOTIFY errorCode: 1", failed},
        {box, "CTS_TASK_BOX_COLLECT_AWARD boxId: 6 (masked)",
         "STC_TASK_BOX_COLLECT_AWARD taskBox { id: 6 type: 1 state: 2 }", "8110 CommonRewardPopup"},
        {box, "CTS_TASK_BOX_COLLECT_AWARD boxId: 6 (masked)", "STC_TASK_BOX_COLLECT_AWARD errorCode: 1", failed},
        {[] { NetProxy::ReqWatchAds(5); }, "CTS_TASK_WATCH_ADS taskId: 5 (masked)", "STC_TASK_WATCH_ADS", ""},
        {{}, "", "STC_TASK_WATCH_ADS errorCode: 1", failed},
    });
    const auto daily = Global::questData->DailyQuestData;
    EXPECT_EQ(daily->tasks(0).state(), pb::TASK_COMPLETE);
    EXPECT_EQ(daily->taskboxes(0).state(), pb::TASK_COLLECT);
    // The reply's pack has the id of the daily one but no tasks, so the collected task disappears.
    // This has to follow the checks on task 5 above.
    Play({{reward, "CTS_TASK_COLLECT_AWARD taskId: 5 (masked)", "STC_TASK_COLLECT_AWARD errorCode: 1", failed},
          {reward, "CTS_TASK_COLLECT_AWARD taskId: 5 (masked)", "STC_TASK_COLLECT_AWARD taskPack { id: 1 }",
           "8110 CommonRewardPopup"}});
    EXPECT_EQ(Global::questData->DailyQuestData->tasks_size(), 0);
}

TEST_F(QuestTest, ARefusedRewardBringsFreshQuestsToTheScreenThatIsOpen) {
    Hear(EventIds::Event_Quest_GetReward, EventIds::Event_MineTask_Update);
    Watch({"QuestPopup"});
    // Both claims take an int and return nothing, so one pointer type serves for the two screens.
    const std::pair<void (*)(int), std::string> claims[] = {{&NetProxy::ReqQuestReward, "STC_TASK_COLLECT_AWARD"},
                                                            {&NetProxy::GetGradeDraws, "STC_MINE_TASK_COLLECT_AWARD"}};
    for (const auto& [claim, reply] : claims) {
        claim(5);
        TakeSent();
        Answer(reply + " errorCode: PARAMETER_ERROR");
        // The refusal suggests that the client's data is out of date, so player and tasks are both
        // asked for again.
        EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION CTS_TASK_GET_DATA");
        TakeTold();
        Answer("STC_TASK_GET_DATA playerTask { mineTask { id: 4 tasks { id: 7 } } }");
        // QuestPopup is watched but must not open: the player did not ask for this data, and so
        // just the two update events are told.
        EXPECT_EQ(TakeTold(), "8110 3404");
        EXPECT_EQ(Global::playerData->MineTask->id(), 7);
    }
}

}  // namespace
}  // namespace VX
