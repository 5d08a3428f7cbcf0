/*
 * Checks which hints the assistant gives for a given player state, and how they look and lead on.
 * The fixture starts from a state that yields no hint. The tests then write player and quest data
 * straight into the global objects and either read the advised types as a string of digits or open
 * the main window and press the hints. The last test runs the component on its own, where hints
 * come and go with time alone. Data set earlier in a test stays in force until it is overwritten.
 */
#include "data/LanguageData.h"
#include "data/events/MainEvents.h"
#include "data/tables/VillageTables.h"
#include "engine/draw/Paragraph.h"
#include "game/main/GameAssistantMono.h"
#include "game/main/MainWindow.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class GameAssistantTest : public ApiTest {
protected:
    GameAssistantTest() {
        player.NoShowGuide = true;
        Village(9);
    }
    // All buildings at a level, but the second one higher.
    void Village(int level) {
        // Village(9) puts buildings 1, 3, 4 and 5 at level 9 and building 2 at 10, since the
        // comparison adds one. The power of 450 is what the floor cases are measured against.
        // Doubled braces are fmt's way to write a literal one.
        std::string village = "id: 1 power: 450 ";
        for (int id = 1; id <= 5; ++id)
            village += fmt::format("bulidings {{ id: {} level: {} }} ", id, level + (id == 2));
        player.UpdateSelfCivilizationData(Message<pb::Civilization>(village));
    }
    // Gives the advised types as digits in ascending order, so "35" means types 3 and 5. This can
    // be read back only while the types have one digit. Each call also checks that CheckShowTip
    // agrees with whether there is a hint.
    static std::string Hints() {
        std::string hints;
        for (int type = 1; type < int(GameAssistantType::End); ++type)
            if (GameAssistantUtils::IsAdvised(GameAssistantType(type))) hints += std::to_string(type);
        EXPECT_EQ(GameAssistantUtils::CheckShowTip(), !hints.empty());
        return hints;
    }
    // Bound once, when the fixture is built, so the tests must change this object in place; a new
    // object in Global::playerData would go unnoticed here.
    PlayerData& player = *Global::playerData;
};

TEST_F(GameAssistantTest, AdvisesToBuildWhenTheCoinsAreEnough) {
    EXPECT_EQ(Hints(), "");
    int64_t cost = 0;
    // A row number is the building's id times 10000 plus its level, so building 3 at level 9 is
    // 30009. Building 2 is left out because it is already one level ahead. The hint needs the sum
    // for all four: one coin less gives none.
    for (const int row : {10009, 30009, 40009, 50009}) cost += CfgData::CfgBuilding->Row(row).upgradeCoin();
    player.Coin = cost - 1;
    EXPECT_EQ(Hints(), "");
    player.Coin = cost;
    EXPECT_EQ(Hints(), "1");
    Village(601);
    EXPECT_EQ(Hints(), "") << "they can't grow any more";
}

TEST_F(GameAssistantTest, AdvisesWhatCanBeDone) {
    // Enough for hint 6, which is gone at 49 in the last check below.
    player.Diamond = 50;
    // Each of these helpers replaces its whole record, so nothing of an earlier case of the same
    // kind is left. Mails and floors get another entry in front, so looking at the first one alone
    // would not pass.
    const auto technology = [this](const std::string& group) {
        player.Bag = Message<pb::Bag>("civilizationSciences {" + group + "}");
    };
    const auto mail = [this](const std::string& mail) {
        player.Mails = LIST(Message<pb::MailBox>("mails {} mails {" + mail + "}"), mails);
    };
    const auto floor = [this](const std::string& floor) {
        player.pataData = Message<pb::PlayerPata>("layers { id: 9 state: AWARD_COLLECT } layers {" + floor + "}");
    };
    const auto quests = [](const std::string& tasks) {
        Global::questData->DailyQuestData = Message<pb::TaskPack>(tasks);
    };
    // The cases share one player and run in order. The last case of each kind expects no hint, or
    // its digit would turn up in the results of the next kind. For technology, a count of 3 over
    // an upgradeCount of 2 is advised, while 2 over 2 is not, nor is star 5.
    const struct {
        std::function<void(const std::string&)> have;
        const char *what, *hints;
    } cases[] = {
        {technology, "id: 2 sciences {} sciences { count: 3 upgradeCount: 2 star: 4 }", "2"},
        {technology, "id: 2 sciences { count: 3 upgradeCount: 2 star: 5 }", ""},
        {technology, "id: 2 sciences { count: 2 upgradeCount: 2 }", ""},
        {technology, "id: 30 sciences { count: 3 upgradeCount: 2 }", ""},  // of the last era
        {mail, "state: 1 items { id: 1 }", "3"},
        {mail, "state: 2 items { id: 1 }", ""},
        {mail, "state: 0", ""},
        {floor, "id: 1", "4"},  // asks for 336, the village has 450
        {floor, "id: 2", ""},
        {quests, "tasks { id: 101001 state: TASK_COMPLETE }", "5"},
        {quests, "tasks { id: 125001 state: TASK_COLLECT } tasks { id: 125002 } tasks { id: 101001 }", "6"},
        {quests, "tasks { id: 125001 } tasks { id: 125002 state: TASK_COLLECT }", ""},
    };
    for (const auto& each : cases) {
        each.have(each.what);
        EXPECT_EQ(Hints(), each.hints) << each.what;
    }
    quests("tasks { id: 125002 }");
    player.Diamond = 49;
    EXPECT_EQ(Hints(), "");
}

// The button shows on the slot page only, and leads there.
TEST_F(GameAssistantTest, HintsLeadToTheirPages) {
    player.Mails = LIST(Message<pb::MailBox>("mails { items { id: 1 } }"), mails);
    Global::questData->DailyQuestData = Message<pb::TaskPack>("tasks { id: 101001 state: TASK_COMPLETE }");
    UIManager::ShowWindow(WindowConst::MainWindow);
    ASSERT_TRUE(RunUntil([] { return Shown("Spin"); }));
    MaskManager::CloseNetWaiting();  // of what it asked for
    const auto isShown = [this] { return Find("MainWindow/ImgHelper").Active(); };
    EXPECT_TRUE(isShown());
    Press("ImgHelper");
    EXPECT_EQ(Find("MainWindow/HelpContent").ChildCount(), 2);
    EXPECT_TRUE(Shown("There’s a gift in your mail."));
    EXPECT_EQ(Find("MainWindow/ImgTipBg").transform.Size(), engine::Vector2(230, 120));
    Run(0.02);
    // Drops what was sent so far, so that the next check sees only what the press on the hint
    // sends.
    TakeSent();
    // Hints stand in the order of their types, so #1 is the mail (3) and #2 the finished quest
    // (5).
    Press("HelpContent/ImgIconBg#2");
    EXPECT_EQ(TakeSent(), "CTS_TASK_GET_DATA (masked)");
    MaskManager::CloseNetWaiting();
    EXPECT_TRUE(Global::questData->Tap2Reward);
    EXPECT_FALSE(Find("MainWindow/BoxTipNode").Active());

    // Opening the hints again after a press on BoxTipNode must leave them usable: the next press
    // still has to lead to the mail.
    Press("ImgHelper");
    Press("BoxTipNode");
    Press("ImgHelper");
    Run(0.02);
    Press("HelpContent/ImgIconBg#1");
    EXPECT_EQ(TakeSent(), "CTS_MAILBOX sceneId: 1 (masked)");
    EXPECT_EQ(MainWindow::Instance->CurrentPage(), MainWindowType::Home);
    EXPECT_FALSE(isShown());

    MaskManager::CloseNetWaiting();
    // The finished quest alone now keeps the button there.
    player.Mails.Clear();
    Press("BtnSlotMachine/ActiveButton");
    EXPECT_TRUE(isShown());
    Global::questData->DailyQuestData = NewRecord<pb::TaskPack>();
    // Nothing announces that the quests are gone, so the window has to notice by itself within
    // this time.
    Run(1.1);
    EXPECT_FALSE(isShown());
}

TEST_F(GameAssistantTest, HintsFitInEachLanguage) {
    player.Coin = 1'000'000'000;
    player.Diamond = 50;
    player.Bag = Message<pb::Bag>("civilizationSciences { id: 2 sciences { count: 3 upgradeCount: 2 } }");
    player.Mails = LIST(Message<pb::MailBox>("mails { items { id: 1 } }"), mails);
    player.pataData = Message<pb::PlayerPata>("layers { id: 1 }");
    Global::questData->DailyQuestData =
        Message<pb::TaskPack>("tasks { id: 101001 state: TASK_COMPLETE } tasks { id: 125002 }");
    // All six hints have to be there, or the loop below would measure fewer texts than it should.
    ASSERT_EQ(Hints(), "123456");
    UIManager::ShowWindow(WindowConst::MainWindow);
    ASSERT_TRUE(RunUntil([] { return Shown("Spin"); }));
    MaskManager::CloseNetWaiting();
    // The index is used as the LanguageType too, so kLanguages has to follow the order of that
    // enum.
    for (size_t language = 0; language < std::size(kLanguages); ++language) {
        SCOPED_TRACE(kLanguages[language].column);
        LanguageData::Instance().LangType = LanguageType(language);
        Press("ImgHelper");
        for (engine::Node* hint : Find("MainWindow/HelpContent").Children()) {
            const auto& text = *hint->Find("TextGo")->Get<engine::Text>();
            // Sizes are divided by the font size, so room counts in letter heights: a label of 200
            // by 50 at size 25 has room for 8 by 2. The check of the height allows a fifth of a
            // letter more.
            const engine::Vector2 room = text.node.transform.Size() * (1.0f / float(text.fontSize));
            const auto lines = engine::Paragraph(text.text, false, float(text.fontSize)).Lines(room.x);
            EXPECT_TRUE(std::ranges::none_of(lines, &engine::Paragraph::Line::partsWord)) << text.text;
            EXPECT_LE(engine::Paragraph::HeightOf(lines), room.y + 0.2f) << text.text;
        }
        Press("BoxTipNode");
        Run(0.02);
    }
    // The language belongs to a shared instance that outlives this test, so it is put back for the
    // tests after it.
    LanguageData::Instance().LangType = English;
}

TEST_F(GameAssistantTest, HintsComeAndGoByThemselves) {
    Hear(EventIds::Event_SkipToAnywhere);
    engine::Node& hint = Make(R"({"@use": "GameAssistantItem", "@active": false})", "hint");
    engine::Node& parent = Make(R"({"@size": [90, 600]})", "hints");
    parent.Add<GameAssistantMono>().Init(parent, hint);
    player.Mails = LIST(Message<pb::MailBox>("mails { items { id: 1 } }"), mails);
    // The mail could be advised from the start, yet nothing may show for the first minute. The
    // hint has to be there three seconds later.
    Run(60.5);
    EXPECT_EQ(parent.ChildCount(), 0);
    Run(3);
    const char* sentence = "There’s a gift in your mail.";
    EXPECT_TRUE(Shown(sentence));
    // Looks the banner up on each call. It slides 360 to the left within five seconds, while the
    // hint itself stays and can still be pressed.
    const auto bannerAt = [&] { return parent.Find("hint")->Find("TextBg")->transform.LocalPosition().x; };
    EXPECT_EQ(bannerAt(), 0);
    Run(5);
    EXPECT_EQ(bannerAt(), -360);
    Press("hint");
    EXPECT_EQ(TakeTold(), "30020");
    player.Mails.Clear();
    Run(61);
    EXPECT_EQ(parent.ChildCount(), 0);
}

}  // namespace
}  // namespace VX
