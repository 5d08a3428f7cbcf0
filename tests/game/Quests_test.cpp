/*
 * Tests the quest window: the order and buttons of its rows, its tabs, the boxes on the bar of
 * points, where a running quest leads, videos and the guide to the first quest. Open asks for the
 * quest data and answers with the groups a test gives it, which brings up the window. The row
 * helpers then read the list as it stands, so they have to be called again after a change. What
 * popups and events report goes into one record, read with TakeTold.
 */
#include "data/CfgData.h"
#include "data/events/MainEvents.h"
#include "data/events/QuestEvents.h"
#include "data/popups/MainPopups.h"
#include "data/popups/QuestPopups.h"
#include "engine/widgets/ScrollRect.h"
#include "engine/widgets/Slider.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class QuestsTest : public GameTest {
protected:
    // Guide 52 points at the first daily quest. It is marked as done so that it doesn't get in the
    // way; the last test takes this back.
    QuestsTest() {
        player.UpdateLevel(50);
        AddDoneGuide(52);
    }
    void AddDoneGuide(int id) { player.GuideValues.Add(*Message<pb::GuideValue>(fmt::format("id: {} value: 1", id))); }
    // The window isn't shown by hand: the answer to the request opens it. TakeSent at the end
    // drops that request, so a test sees just what it causes itself.
    void Open(const std::string& groups) {
        UIManager::CloseAllPopup();
        NetProxy::ReqGetQuestData();
        Answer("STC_TASK_GET_DATA playerTask { " + groups + " }");
        Run(0.1);
        TakeSent();
    }
    static std::vector<engine::Node*> Rows() { return engine::Screen::Find("QuestPopup/Content")->Children(); }
    // A row without the node would break this. With a bar of points the first row is of another
    // kind, so tests with boxes read their rows in other ways.
    static std::string Texts(const char* node) {
        std::string texts;
        for (const auto* row : Rows()) Told::Add(texts, row->Find(node)->Get<engine::Text>()->text);
        return texts;
    }
    // One letter per row: v for a video, c for the button to collect or go, d for done, - for none
    // of them. The first that fits wins.
    static std::string Buttons() {  // what each row offers
        std::string buttons;
        for (const auto* row : Rows()) {
            const auto shows = [row](const char* name) { return row->Find(name)->Active(); };
            buttons += shows("BtnAd") ? 'v' : shows("BtnCollect") ? 'c' : shows("ImgDone") ? 'd' : '-';
        }
        return buttons;
    }
};

TEST_F(QuestsTest, ClaimableOnesComeFirstAndClaimedOnesLast) {
    Open("");
    EXPECT_TRUE(Shown(CfgData::GetText("quest_none_text")));
    player.UpdateLevel(3);  // from where on there are videos
    // Six quests make four rows: the hidden one and the unknown id 999 are left out. The finished
    // 107001 moves to the top, the two still running keep their order, and the collected 102001
    // goes last.
    Open(R"(dailyTask { id: 1
        tasks { id: 101001 type: 1 maxValue: 30 value: 12 }
        tasks { id: 102001 type: 1 maxValue: 3 value: 3 state: TASK_COLLECT }
        tasks { id: 127001 type: 1 maxValue: 2 }
        tasks { id: 107001 type: 1 maxValue: 20000 value: 20000 state: TASK_COMPLETE }
        tasks { id: 103001 type: 1 maxValue: 2 hide: true }
        tasks { id: 999 type: 1 } })");
    EXPECT_EQ(Texts("TextProgress"), "20K/20K 12/30 0/2 3/3");
    EXPECT_EQ(Buttons(), "ccvd");
    EXPECT_FALSE(Shown(CfgData::GetText("quest_none_text")));
    // The label reads Go while a quest isn't finished, and rows whose button is hidden have it
    // too.
    EXPECT_EQ(Texts("TextCollect"), "Collect Go Go Go");

    player.UpdateLevel(2);  // too low for videos
    // The event makes the open window build its rows again. The video quest then has no row at
    // all, rather than a row without a button.
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    EXPECT_EQ(Buttons(), "ccd");
    player.UpdateLevel(50);
    NetConst::isFestivitiesActivity = true;
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    // The flag is static, so it is reset as soon as the rows are built.
    NetConst::isFestivitiesActivity = false;
    EXPECT_EQ(Buttons(), "ccd");
}

TEST_F(QuestsTest, TheWindowOpensWhereSomethingWaits) {
    const std::string main = R"(
        mainTask { id: 3 tasks { id: 309001 type: 3 maxValue: 2 state: TASK_COMPLETE activeNum: 5
                                 items { id: 1 count: 2000 } items { id: 2 count: 3 } } })";
    const std::string weekly = "weekTask { id: 2 tasks { id: 201003 type: 2 maxValue: 9 } } ";
    // The weekly quest is still running and the main one is finished, so the window opens on the
    // main tab although weekly comes first in the data.
    Open(weekly + main);
    EXPECT_EQ(Texts("TextDesc"), CfgData::GetText("task_9", CfgData::GetText("civilization_2_text")));
    // Two items and the 5 points of activeNum make three rewards.
    EXPECT_EQ(Rows().front()->Find("Rewards")->ChildCount(), 3);
    EXPECT_TRUE(Shown("2K"));
    EXPECT_EQ(TextOf("ToggleMain/ImgRedDot/Text"), "1");
    EXPECT_FALSE(Find("QuestPopup/ToggleWeekly/ImgRedDot").Active());

    Press("ToggleWeekly");
    EXPECT_EQ(Texts("TextStage"), CfgData::GetText("task_jindu", 3));

    Press("ToggleMain");
    Run(0.1);
    Watch({"CommonRewardPopup"});
    Press("BtnCollect");
    EXPECT_EQ(TakeSent(), "CTS_TASK_COLLECT_AWARD taskId: 309001 (masked)");
    // The answer carries just the new state of the quest. The row stays as done, and the red dot
    // goes because nothing is left to collect.
    Answer("STC_TASK_COLLECT_AWARD taskPack { id: 3 tasks { id: 309001 type: 3 state: TASK_COLLECT } }");
    EXPECT_EQ(Buttons(), "d");
    EXPECT_FALSE(Find("QuestPopup/ToggleMain/ImgRedDot").Active());
}

TEST_F(QuestsTest, EachTabBeginsAtItsTop) {
    std::string quests;
    // Twelve rows are more than the view can hold, so there is something to scroll.
    for (int i = 0; i < 12; ++i) quests += " tasks { id: 101001 maxValue: 30 }";
    Open("dailyTask { id: 1" + quests + " } weekTask { id: 2" + quests + " }");
    auto& view = *engine::Screen::Find("QuestPopup/ScrollView")->Get<engine::ScrollRect>();
    // A normalized height of 0 is the bottom of the list and 1 is the top.
    view.SetNormalizedPosition({0, 0});
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    Run(0.1);
    EXPECT_EQ(view.NormalizedPosition().y, 0) << "a reward leaves the list where it is";
    Press("ToggleWeekly");
    Run(0.1);
    EXPECT_EQ(view.NormalizedPosition().y, 1);
}

TEST_F(QuestsTest, BoxesStandWhereTheBarOfPointsOpensThem) {
    Open(R"(dailyTask { id: 1 activeNum: 30 maxAactiveNum: 80
        tasks { id: 101001 type: 1 maxValue: 30 value: 12 }
        taskBoxes { id: 101 type: 1 activeNum: 20 state: TASK_COMPLETE }
        taskBoxes { id: 102 type: 1 activeNum: 40 } })");
    Watch({"CommonRewardPopup"});
    ASSERT_EQ(Rows().size(), 2);
    const auto bar = []() -> engine::Node& { return *Rows().front()->Find("Bar"); };
    // Both helpers look the nodes up again on each call, so they still hold after the answer has
    // changed the list. The first child of the bar isn't a box, hence the + 1.
    const auto box = [bar](size_t index) -> engine::Node& { return *bar().Children()[index + 1]; };
    EXPECT_EQ(bar().Get<engine::Slider>()->Value(), 30);
    // Positions count from the middle of the bar. The box at 20 of 80 points stands at a quarter
    // of the width, which is -1/4 from the middle; the one at 40 stands exactly there.
    EXPECT_EQ(box(0).transform.anchoredPosition.x, -bar().transform.Size().x / 4);
    EXPECT_EQ(box(1).transform.anchoredPosition.x, 0);
    // It opens at 40 points and there are 30.
    EXPECT_FALSE(box(1).Get<ExButton>()->interactable);
    Press("QuestBox");
    EXPECT_EQ(TakeSent(), "CTS_TASK_BOX_COLLECT_AWARD boxId: 101 (masked)");
    Answer("STC_TASK_BOX_COLLECT_AWARD taskBox { id: 101 type: 1 state: TASK_COLLECT }");
    EXPECT_TRUE(box(0).Find("ImgDone")->Active());
}

TEST_F(QuestsTest, ARunningQuestLeadsToWhereItIsDone) {
    // Writes a jump as page/shop type/method into the same record that the watched popups use, so
    // one string per case is enough for both kinds of target.
    struct Listener : engine::Object {
        void OnJump(const PageJump& jump) {
            Told::Add(fmt::format("{}/{}/{}", int(jump.page), int(jump.shopItemType), jump.method));
        }
    } listener;
    EventManager::Listen(EventIds::Event_SkipToAnywhere, engine::Call<&Listener::OnJump>(listener));
    Watch({"PetsPopup", "SettingPopup"});
    const std::pair<int, const char*> cases[] = {
        {101001, "2/0/"},
        {125001, "1/0/"},
        {106001, "0/0/"},
        {105001, "4/3/"},
        {110001, "0/0/OnLevelUpClicked"},
        {111001, "3/0/ShowFriend"},
        {132001, "3/0/"},
        {114001, "PetsPopup"},
        {324001, "SettingPopup"},
        {218001, ""},
    };
    for (const auto& [id, leads] : cases) {
        Open(fmt::format("dailyTask {{ id: 1 tasks {{ id: {} type: 1 maxValue: 3 }} }}", id));
        // Drops what opening the window has told, so that just the press counts.
        TakeTold();
        Press("BtnCollect");
        EXPECT_EQ(TakeTold(), leads) << id;
        EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::QuestPopup));
    }
}

TEST_F(QuestsTest, AVideoCountsEvenIfTheListChangedMeanwhile) {
    player.AdCard = 1;
    Watch({"CommonAdTicketCostPopup"});
    Open("dailyTask { id: 1 tasks { id: 127001 type: 1 maxValue: 2 } }");
    Press("BtnAd");
    // The notice replaces the quest while the ticket popup is still undecided. The request
    // afterwards must name the quest that was pressed, whatever became of its row.
    Answer("STC_TASK_NOTIFY tasks { id: 127001 type: 1 maxValue: 2 value: 1 }");
    player.AdCardUseBack(AdTicketUseType::UseTicket);
    EXPECT_EQ(TakeSent(), "CTS_TASK_WATCH_ADS taskId: 127001 (masked)");
}

TEST_F(QuestsTest, TheFirstDailyQuestIsPointedAtOnce) {
    // Takes back the mark the fixture set on guide 52, which is the one expected here.
    player.GuideValues.Clear();
    AddDoneGuide(47);
    HaveVillage(2);
    Make(R"({"@is": "NewPlayerGuide"})");
    Open("dailyTask { id: 1 tasks { id: 101001 type: 1 maxValue: 3 state: TASK_COMPLETE } }");
    ASSERT_TRUE(RunUntil([] { return UIManager::ContainsOpenPopup(PopupConst::NewPlayerGuidePopup); }));
    ASSERT_TRUE(RunUntil([] { return Obstacle("BtnCollect").empty(); }));  // the guide has loaded
    // One press does both: it ends the guide, which is reported first, and collects the reward.
    Press("BtnCollect");
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 52 value: 1 CTS_TASK_COLLECT_AWARD taskId: 101001 (masked)");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::NewPlayerGuidePopup));
}

}  // namespace
}  // namespace VX
