#include "data/GuideConst.h"
#include "data/events/MainEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/SettingsPopups.h"
#include "data/tables/ShopTables.h"
#include "tests/GameTest.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Stands for a page.
struct WatchedPage : MainWindowBase {
    using MainWindowBase::MainWindowBase;
    // Coming in adds the page's name, going out the name with a minus, so a change from one page
    // to another reads "-UnionWindow ShopWindow".
    void MoveIn() override { Told::Add(node.name), mIsIn = true; }
    void MoveOut() override {
        // A page may be told to go while it isn't in; such a call is left out of the record.
        if (std::exchange(mIsIn, false)) Told::Add("-" + node.name);
    }
    void Invoke(const std::string& method, const std::string& argument) override {
        Told::Add(method + "(" + argument + ")");
    }
    bool mIsIn = false;
};
// Lets the layouts offered below name this type under "@is".
COMPONENT(WatchedPage);

class MainWindowTest : public GameTest {
protected:
    MainWindowTest() {
        player.NoShowGuide = true;
        // Offered before any test calls Enter(), so the window finds these layouts when it makes
        // its pages.
        for (const char* page : {"TechAdventureWindow", "UnionWindow", "ShopWindow"})
            Offer(page, R"({"@is": "WatchedPage"})");
    }
    static engine::Node& In(const char* place) { return *engine::Screen::Find(place); }
    static bool IsRed(const char* button) { return In(button).Find("ImgRedDot")->Active(); }
    static void Jump(const PageJump& jump) { EventManager::Broadcast(EventIds::Event_SkipToAnywhere, jump); }
};

TEST_F(MainWindowTest, PagesComeByTheirButtonsAndByJumps) {
    Enter(9);
    // The button of the page in front shows its PassiveButton, the others their ActiveButton,
    // which is why the presses here name that child.
    EXPECT_TRUE(In("BtnSlotMachine").Find("PassiveButton")->Active());
    EXPECT_FALSE(In("BtnSlotMachine").Find("ActiveButton")->Active());
    Press("BtnTech/ActiveButton");
    EXPECT_EQ(TakeTold(), "TechAdventureWindow");
    EXPECT_TRUE(engine::Screen::Find("TopResBar"));
    Press("BtnUnion/ActiveButton");
    EXPECT_EQ(TakeTold(), "-TechAdventureWindow UnionWindow");
    EXPECT_FALSE(engine::Screen::Find("TopResBar"));

    // While swiping is disabled a press on a page button is kept, not lost: the page changes as
    // soon as swiping is enabled, with no second press.
    SwipeManager::SetSwipeDisable(SwipeConst::Build);
    Press("BtnShop/ActiveButton");
    Run(1);
    EXPECT_EQ(TakeTold(), "");
    SwipeManager::SetSwipeEnable(SwipeConst::Build);
    Run(0.1);
    EXPECT_EQ(TakeTold(), "-UnionWindow ShopWindow");
    Press("BtnUnion/ActiveButton");
    // The order is that of the pages from left to right, not of leaving and coming: here the page
    // coming in is told first.
    EXPECT_EQ(TakeTold(), "UnionWindow -ShopWindow");

    UIManager::ShowPopup(PopupConst::GameHelpPopup);
    Jump({MainWindowType::Shop, pb::SHOP_COIN});
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GameHelpPopup)) << "it would hide the page";
    EXPECT_EQ(player.ShopItemType, pb::SHOP_COIN);
    EXPECT_EQ(TakeTold(), "-UnionWindow ShopWindow");
    // The shop is already in front, so it gets a call to scroll instead of a move. A jump without
    // an item type keeps the one chosen before.
    Jump({MainWindowType::Shop});
    EXPECT_EQ(player.ShopItemType, pb::SHOP_COIN) << "it names none";
    EXPECT_EQ(TakeTold(), "ScrollTo()");
    EventManager::Broadcast(EventIds::SkipShopAndScrollTo, pb::SHOP_DIAMOND);
    EXPECT_EQ(player.ShopItemType, pb::SHOP_DIAMOND);
    EXPECT_EQ(TakeTold(), "ScrollTo()");

    // The method is called after the page has moved in, so it is told last.
    PageJump jump{MainWindowType::Tech};
    jump.method = "Open", jump.argument = "3";
    Jump(jump);
    EXPECT_EQ(TakeTold(), "TechAdventureWindow -ShopWindow Open(3)");
    // A new screen width makes the current page move in again, without moving out first, and take
    // on the new width.
    engine::Screen::width = 1000;
    Run(0.5);
    EXPECT_EQ(TakeTold(), "TechAdventureWindow");
    EXPECT_FLOAT_EQ(In("TechAdventureWindow").transform.Size().x, ScreenSizeChecker::RealScreenSize.x);
}

TEST_F(MainWindowTest, APageThatCannotBeMadeStaysEmpty) {
    Offer("TechAdventureWindow", R"({"@is": "Nonsense"})");
    Enter(9);
    Press("BtnTech/ActiveButton");
    // The page counts as current although its layout names an unknown type; the press must not
    // fail or fall back to another page.
    EXPECT_EQ(MainWindow::Instance->CurrentPage(), MainWindowType::Tech);
}

TEST_F(MainWindowTest, RedDotsShowWhereSomethingWaits) {
    player.RazurReaBool = false;
    Enter(9);
    EXPECT_TRUE(IsRed("BtnShop")) << "the first time on a day";
    // This event takes the dot of the first visit away; the flag set next lights it again for
    // another reason.
    EventManager::Broadcast(EventIds::RefreshAdventureShopRed);
    EXPECT_FALSE(IsRed("BtnShop"));
    player.RazurReaBool = true;
    EventManager::Broadcast(EventIds::RefreshRazurRed);
    EXPECT_TRUE(IsRed("BtnShop"));

    EXPECT_FALSE(IsRed("BtnSlotMachine") || IsRed("BtnMainCity") || IsRed("BtnUnion"));
    // No event is broadcast for these two, so the dots have to come from the window's own regular
    // check, which takes a second at most or little more.
    player.Mails = LIST(Message<pb::MailBox>("mails {}"), mails);
    player.currUnionRedCount = 2;
    Run(1.1);
    EXPECT_TRUE(IsRed("BtnMainCity") && IsRed("BtnUnion"));
    Press("BtnMainCity/ActiveButton");
    // The check leaves out the page in front: the mail is gone, yet the dot is still lit when the
    // page is left and goes out with the next round.
    player.Mails.Clear();
    Run(1.1);
    Press("BtnTech/ActiveButton");
    EXPECT_TRUE(IsRed("BtnMainCity")) << "it rests while its page is in front";
    Run(1.1);
    EXPECT_FALSE(IsRed("BtnMainCity"));

    Global::questData->DailyQuestData = Message<pb::TaskPack>("tasks { id: 101001 state: TASK_COMPLETE }");
    EventManager::Broadcast(EventIds::Event_Quest_RedDot);
    EXPECT_TRUE(IsRed("BtnSlotMachine"));
}

TEST_F(MainWindowTest, TheHomePageLeadsToAllThatBelongsToTheVillage) {
    Watch({"BuildingShopPopup", "ChapterChoicePopup", "InviteFriendsPopup", "GameHelpPopup", "BountyPopup"});
    Enter(3);
    Press("BtnMainCity/ActiveButton");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("home_levelup_text", 3).c_str()));
    // What each button asks of the server and what it brings up at once. Buttons that need fresh
    // data just send their request. At village 3 the tower and the bounty are still locked and
    // answer with the level they need. BtnFriend stands last because it leaves the home page,
    // where the other buttons are.
    const struct {
        const char *button, *asks;
        std::string brings;
    } cases[] = {
        {"BtnChallengeTower", "", CfgData::GetText("jiesuo_tips", 4)},
        {"BtnBounty", "", CfgData::GetText("jiesuo_tips", CfgData::CfgGrowthPlan->Row(101).value())},
        {"BtnLevelUp", "", "BuildingShopPopup"},
        {"BtnGate", "", "ChapterChoicePopup"},
        {"BtnMap", "", "ChapterChoicePopup"},
        {"BtnShare", "", "InviteFriendsPopup"},
        {"BtnGameHelp", "", "GameHelpPopup"},
        {"BtnQuest", "CTS_TASK_GET_DATA (masked)", ""},
        {"BtnRank", "CTS_QUERY_RANK rankType: RANK_LEVEL sceneId: 1 globalRank: true (masked)", ""},
        {"BtnMail", "CTS_MAILBOX sceneId: 1 (masked)", ""},
        {"BtnNews", "CTS_NEWS_VILLAGE_DATA sceneId: 1 (masked)", ""},
        {"BtnAds", "CTS_ADVERTISEMENT_DATA sceneId: 1 (masked)", ""},
        {"BtnGoldHole", "CTS_PLAYER_MINE_QUERY sceneId: 1 (masked)", ""},
        {"BtnFriend", "", "UnionWindow ShowFriend()"},
    };
    for (const auto& [button, asks, brings] : cases) {
        SCOPED_TRACE(button);
        TakeSent();
        Press(button);
        EXPECT_EQ(TakeSent(), asks);
        EXPECT_EQ(TakeTold(), brings);
        // Nobody answers the requests, so the waiting mask has to be closed by hand before the
        // next button can be pressed. The last TakeTold() drops what the closing told.
        UIManager::CloseAllPopup();
        MaskManager::CloseNetWaiting();
        TakeTold();
    }
}

TEST_F(MainWindowTest, TheHomePageMarksWhatWaits) {
    Enter(9);
    Press("BtnMainCity/ActiveButton");
    EXPECT_FALSE(IsRed("BtnQuest") || IsRed("BtnMail") || IsRed("BtnNews") || IsRed("BtnFriend"));
    Global::questData->DailyQuestData =
        Message<pb::TaskPack>("tasks { id: 101001 state: TASK_COMPLETE } tasks { id: 102001 state: TASK_COMPLETE }");
    EventManager::Broadcast(EventIds::Event_Quest_RedDot);
    // Two finished tasks, one for each of the two ids, give the number 2.
    EXPECT_EQ(TextOf("BtnQuest/ImgRedDot/Text"), "2");
    player.Mails = LIST(Message<pb::MailBox>("mails {}"), mails);
    EventManager::Broadcast(EventIds::RefreshMail);
    EXPECT_TRUE(IsRed("BtnMail") && !IsRed("BtnNews"));
    player.playerFriends = Message<pb::PlayerFriend>("requests {}");
    EXPECT_FALSE(IsRed("BtnFriend"));
    // A request from a friend alone doesn't light the dot. It takes a call of this method, which a
    // jump to the page already in front delivers.
    Jump({.page = MainWindowType::Home, .method = "FriendsRedDotUpdaste"});
    EXPECT_TRUE(IsRed("BtnFriend"));
}

TEST_F(MainWindowTest, TheBarAboveShowsTheWalletAndLeadsToTheShop) {
    player.Coin = 1234;
    Enter(9);
    EXPECT_TRUE(Shown("1,234"));
    EXPECT_EQ(TextOf("DiamondButtonHolder/Text"), "5");
    // Two changes in quick succession, 5 to 25 to 1005. The number counts up, so it isn't there
    // after half a second but is after 1.1 s.
    player.Diamond = 25;
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    player.Diamond = 1005;
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    Run(0.5);
    EXPECT_NE(TextOf("DiamondButtonHolder/Text"), "1,005");
    Run(0.6);
    EXPECT_EQ(TextOf("DiamondButtonHolder/Text"), "1,005");

    // The icon has one child of its own; each further one is a burst, which removes itself after
    // about a second.
    const auto bursts = [] { return In("CashButtonHolder/Icon").ChildCount() - 1; };
    ITopResBar::Instance->PlayCoinCollect();
    Run(0.9);
    EXPECT_EQ(bursts(), 1);
    Run(0.2);
    EXPECT_EQ(bursts(), 0);

    Press("CashButtonHolder");
    EXPECT_EQ(TakeTold(), "ShopWindow");
    EXPECT_EQ(player.ShopItemType, pb::SHOP_COIN);
    // The shop is in front by now, so this press scrolls it to the diamonds where the one before
    // had to open it.
    Press("DiamondButtonHolder");
    EXPECT_EQ(TakeTold(), "ScrollTo()");
    EXPECT_EQ(player.ShopItemType, pb::SHOP_DIAMOND);

    Watch({"PlayerInfoPopup"});
    Press("TopResBar/PlayerInfo");
    EXPECT_EQ(TakeTold(), "PlayerInfoPopup");
}

TEST_F(MainWindowTest, WithoutSpinsTheirCounterLeadsToSome) {
    Enter(9, 1);
    EXPECT_EQ(TextOf("MainWindow/SpinNumText"), "+1 spin left");
    player.UpdateSpins(0);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    // The button tries three sources in turn. A mine holding 200 comes first; with 199 it is
    // passed over for the advertisements, and once those are used up, 5 of 5, the shop is left.
    player.CivilizationData->mutable_playermine()->mutable_holywathermine()->set_id(2);
    player.CivilizationData->mutable_playermine()->mutable_holywathermine()->set_count(200);
    player.mAdsData = Message<pb::PlayerAdvertisement>("advertisements { id: 11 maxValue: 5 item { id: 3 } }");
    Press("Get spins");
    EXPECT_EQ(TakeSent(), "CTS_PLAYER_MINE_QUERY sceneId: 1 (masked)");
    player.CivilizationData->mutable_playermine()->mutable_holywathermine()->set_count(199);
    Forget();
    Press("Get spins");
    EXPECT_EQ(TakeSent(), "CTS_ADVERTISEMENT_DATA sceneId: 1 (masked)");
    player.mAdsData->mutable_advertisements(0)->set_value(5);
    Forget();
    Press("Get spins");
    EXPECT_EQ(TakeTold(), "ShopWindow");
    EXPECT_EQ(player.ShopItemType, pb::SHOP_SPIN);
}

TEST_F(MainWindowTest, TheMenuSlidesOutBeforeItDoesWhatWasChosen) {
    Watch({"PetsPopup", "SettingPopup"});
    Enter(14);
    const auto place = [] { return In("MainWindow/Offset").transform.LocalPosition().x; };
    const auto isDown = [] { return In("StateBar/Menu").Find("Down")->Active(); };
    // Waits until the menu has slid in, as its entries don't react before that.
    const auto choose = [](const char* entry) {
        Press("StateBar/Menu");
        Run(0.5);
        Press(entry);
    };
    Press("StateBar/Menu");
    Run(0.3);
    // Pressed after 0.3 s, while the menu is still sliding in: the press is ignored and the menu
    // stays.
    Press("BtnPet");
    Run(0.5);
    EXPECT_TRUE(IsOpen("ExtendMenuPopup") && isDown()) << "it still came when that was pressed";
    EXPECT_NEAR(place(), -300, 0.01);
    // The first choice counts and the second is ignored. PetsPopup opens when the menu has slid
    // out, between 0.3 and 0.6 s later, with the window back at 0.
    Press("BtnPet");
    Press("BtnSetting");
    Run(0.3);
    EXPECT_EQ(TakeTold(), "");
    Run(0.3);
    EXPECT_EQ(TakeTold(), "PetsPopup");
    EXPECT_FALSE(IsOpen("ExtendMenuPopup") || isDown());
    EXPECT_NEAR(place(), 0, 0.01);
    UIManager::CloseAllPopup();
    TakeTold();

    choose("BtnDailySign");
    // A locked entry gives its hint and leaves the menu open, so it has to be closed through the
    // mask.
    EXPECT_EQ(TakeTold(), CfgData::GetText("jiesuo_tips", 15));
    EXPECT_TRUE(IsOpen("ExtendMenuPopup"));
    Press("ExtendMenuPopup/Mask");
    Run(0.5);
    EXPECT_FALSE(IsOpen("ExtendMenuPopup") || isDown());
    HaveVillage(15);
    TakeSent();
    choose("BtnDailySign");
    Run(0.5);
    // Searched for among the names, since other messages may be sent along with it.
    EXPECT_NE(SentNames().find("CTS_SIGN_QUERY"), std::string::npos);
}

}  // namespace
}  // namespace VX
