/*
 * Leads the player through the union window: finding, founding, joining, running and leaving a
 * union, asking for a card, and the red dots on the union and friend tabs. A test opens the page
 * with Open or OpenAsMember, answers as the server, presses nodes by name and reads texts, popups
 * and requests. The replies change the player data behind the page, so a button may appear or a
 * popup close only after the right Answer. The short runs between the steps give new pages and
 * popups time to appear before they are read or pressed.
 */
#include "core/PlayerPrefsEncrypt.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "tests/ApiTest.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class UnionScreensTest : public ApiTest {
protected:
    // The id must be set before the window is made, since it decides what is asked for: 0 brings
    // the recommended unions, another id the player's own.
    void Open(int unionId) {
        player.UnionId = unionId;
        page = Make(R"({"@use": "UnionWindow"})").Get<MainWindowBase>();
        page->MoveIn();
        Run(0.1);
    }
    // The extra text goes inside the guild, so a repeated field such as members adds to those of
    // Reds. What was sent on opening is dropped at the end.
    void OpenAsMember(const std::string& more = "") {
        Open(5);
        Answer("STC_GUILD_SELF guild { " + Reds(more) + " }");
        Run(0.1);
        TakeSent();
    }
    // Bo's 7200000 ms offline are the "2 h ago" read in the join test, and limitLevel 3 is the
    // level needed there.
    static std::string Reds(const std::string& more = "") {  // led by Bo; the player is a member
        return "id: 5 guildName: 'Reds' icon: 'huiqi_2' notice: 'Hi' count: 2 maxCount: 30 star: 9 limitLevel: 3 "
               "members { title: 1 info { playerId: 11 playerName: 'Bo' playerCode: 'B' offlineMs: 7200000 } } "
               "members { info { playerId: 7 playerName: 'Ada' online: true } } " +
               more;
    }
    static std::string Texts(const char* list, const char* part) {  // of its rows, from the top down
        std::string texts;
        // Rows switched off are skipped, so a cleared list reads as an empty text.
        for (auto* row : engine::Screen::Find(list)->Children())
            if (row->Active()) Told::Add(texts, row->Find(part)->Get<engine::Text>()->text);
        return texts;
    }
    // Looks below the tab, where a dot that is off can still be found and gives false.
    static bool Dot(const char* tab) { return engine::Screen::Find(tab)->Find("ImgRedDot")->Active(); }
    static bool IsOpen(const char* popup) { return UIManager::ContainsOpenPopup(popup); }
    std::string Toast() { return TakeTold(); }

    PlayerData& player = *Global::playerData;
    // Null until Open has run.
    MainWindowBase* page = nullptr;
};

TEST_F(UnionScreensTest, WhoHasNoneFindsAUnionAndJoins) {
    constexpr const char* kList = "UnionDefaultPanelItem/Content";
    Open(0);
    EXPECT_EQ(TakeSent(), "CTS_GUILD_RECOMMEND_LIST");
    Answer("STC_GUILD_RECOMMEND_LIST guilds { " + Reds() + " } guilds { id: 6 guildName: 'Blues' }");
    Run(0.1);
    EXPECT_EQ(Texts(kList, "UnionName"), "Reds Blues");
    EXPECT_TRUE(Shown("(2/30)")) << engine::Screen::Outline();
    TakeSent();

    Press("SearchForBtn");
    EXPECT_EQ(Toast(), CfgData::GetText("search_gonghui_tips_kong"));
    // Typing a name sends nothing by itself; the button sends it without the blanks around it.
    Type("SearchForName", " Gr ");
    EXPECT_EQ(TakeSent(), "");
    Press("SearchForBtn");
    EXPECT_EQ(TakeSent(), R"(CTS_GUILD_SEARCH searchKey: "Gr" (masked))");
    // The old rows go as soon as the search is sent, before its reply.
    EXPECT_EQ(Texts(kList, "UnionName"), "");
    Answer("STC_GUILD_SEARCH");
    EXPECT_TRUE(Shown(CfgData::GetText("union_not_found_text").c_str()));
    Answer("STC_GUILD_SEARCH guilds { id: 8 guildName: 'Greens' }");
    EXPECT_EQ(Texts(kList, "UnionName"), "Greens");
    Press("ClearSearchfor");
    EXPECT_EQ(Texts(kList, "UnionName"), "Reds Blues");
    Type("SearchForName", "  ");
    // Clearing and typing blanks lead to one request between them, as nothing was taken in
    // between.
    EXPECT_EQ(TakeSent(), "CTS_GUILD_RECOMMEND_LIST");

    Press("AddUnion");
    Run(0.1);
    EXPECT_TRUE(Shown("Members:2/30") && Shown((CfgData::GetText("gonghui_dengjixianzhi") + "3").c_str()) &&
                Shown("2 h ago"))
        << engine::Screen::Outline();
    // Level 2 is refused without a request, while level 3, equal to the limit, is enough.
    player.Level = 2;
    Press("JoinBtn");
    EXPECT_EQ(Toast(), CfgData::GetText("gonghui_gonghuidengji_tips"));
    EXPECT_EQ(TakeSent(), "");
    player.Level = 3;
    Press("JoinBtn");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_JOIN guildId: 5 (masked)");
    Answer("STC_GUILD_JOIN guild { " + Reds() + " }");
    EXPECT_FALSE(IsOpen("ApplicationUnionPopup"));
    EXPECT_EQ(engine::Screen::Find(kList), nullptr);
    EXPECT_TRUE(Shown("Reds") && Shown("2/30"));
}

TEST_F(UnionScreensTest, ALostReplyIsAskedForAgain) {
    // No reply to the union request is ever given here, so coming back to the page must send it
    // again.
    Open(5);
    TakeSent();
    page->Invoke("ShowFriend", "");
    EXPECT_TRUE(engine::Screen::Find("BtnManager"));
    MaskManager::CloseNetWaiting();
    page->MoveOut();
    // Time passes with the page out, and what was sent until then is dropped, so the last check
    // sees only what moving in sends.
    Run(13);
    TakeSent();
    page->MoveIn();
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SELF CTS_FRIEND_DATA");
}

TEST_F(UnionScreensTest, TheTabsShowWhatIsNewWhileTheOtherIsOpen) {
    const auto write = [this](int id) {
        Answer(fmt::format("STC_GUILD_MESSAGE_NOTIFY guildMessage {{ msgId: {} info {{ playerId: 11 }} }}", id));
    };
    OpenAsMember();
    write(1);
    // The union tab is the open one, so its own message lights no dot.
    EXPECT_FALSE(Dot("Union"));
    Answer("STC_FRIEND_DATA playerFriend { requests { playerId: 12 } }");
    Answer("STC_FRIEND_ADD_RESPONSE request { playerId: 13 info { playerId: 13 } }");
    EXPECT_TRUE(Dot("Friend"));

    page->Invoke("ShowFriend", "");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_DATA (masked)");
    // No reply follows, so the waiting is ended by hand before the test goes on.
    MaskManager::CloseNetWaiting();
    EXPECT_TRUE(engine::Screen::Find("BtnManager") && !Shown("Reds"));
    EXPECT_FALSE(Dot("Friend"));
    write(2);
    write(3);
    EXPECT_TRUE(Dot("Union"));
    page->OnApplicationQuit();
    // The fallback of -1 tells a number that was never saved from a saved one.
    EXPECT_EQ(PlayerPrefsEncrypt::GetInt("unionRedDot", -1), 2);

    Press("Union");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SELF sceneId: 1");
    EXPECT_FALSE(Dot("Union"));
    // The friend requests are still unanswered, so their dot returns once that tab is left.
    EXPECT_TRUE(Dot("Friend") && Shown("Reds"));
    page->OnApplicationQuit();
    EXPECT_EQ(PlayerPrefsEncrypt::GetInt("unionRedDot", -1), 3);

    page->MoveOut();
    write(4);
    EXPECT_EQ(player.currUnionRedCount, 1);
    page->MoveOut();  // at every change between other pages
    EXPECT_EQ(player.currUnionRedCount, 0);
}

TEST_F(UnionScreensTest, AUnionIsFoundedForDiamonds) {
    Open(0);
    Answer("STC_GUILD_RECOMMEND_LIST");
    Run(0.1);
    Press("CreaetUnion");
    Run(0.1);
    EXPECT_TRUE(Shown("300"));
    // The name is checked before the price: with neither in order, the toast is about the name.
    Press("CreatOrEditBtn");
    EXPECT_EQ(Toast(), CfgData::GetText("gonghui_Name_tips_kong"));
    Type("UnioInput", "Owls ");
    Press("CreatOrEditBtn");
    EXPECT_EQ(Toast(), CfgData::GetText("error_code_121"));
    TakeSent();

    // Exactly the price is enough.
    player.Diamond = 300;
    // Two steps up and one down make one step up, sent as limitLevel 10.
    Press("NeedLv_R");
    Press("NeedLv_R");
    Press("NeedLv_L");
    Press("SeleIconBtn");
    Run(0.1);  // until they have their places
    // The later choice counts, so huiqi_4 is sent.
    Press("SelectUnionIconItem#3");
    Press("SelectUnionIconItem#4");
    Press("IconsMask");
    Press("CreatOrEditBtn");
    EXPECT_EQ(TakeSent(), R"(CTS_GUILD_CREATE guildName: "Owls" icon: "huiqi_4" limitLevel: 10 (masked))");
    Answer("STC_GUILD_CREATE guild { id: 9 guildName: 'Owls' members { title: 1 info { playerId: 7 } } }");
    EXPECT_FALSE(IsOpen("CreateUnionPopup"));
    EXPECT_TRUE(Shown("Owls"));
}

TEST_F(UnionScreensTest, TheLeaderChangesTheUnionAndItsMembers) {
    // Cy is a friend from the start, which is why his details offer no BtnAddFriend later.
    player.playerFriends = Message<pb::PlayerFriend>("friends { playerId: 12 info { playerId: 12 } }");
    OpenAsMember("members { info { playerId: 12 playerName: 'Cy' } }");
    Press("UnionInfo");
    Run(0.1);
    // The three comes from the members listed, as the count field of Reds still says 2.
    EXPECT_TRUE(Shown("Members: 3/30") && !Shown("Edit")) << engine::Screen::Outline();
    EXPECT_FALSE(engine::Screen::Find("UnionInfoItem#2")->Get<ExButton>()->Usable()) << "the player's own row";
    Press("UnionInfoItem");
    Run(0.1);
    EXPECT_TRUE(Shown("ID:B") && !Shown("Make leader"));
    // The button goes at once, before a reply, so a friend can't be asked twice.
    Press("BtnAddFriend");
    EXPECT_EQ(engine::Screen::Find("BtnAddFriend"), nullptr);
    Press("UnionPlayerInfoPopup/CloseBtn");

    // Title 1 makes the player the leader while the info popup is open, and BtnEdit becomes
    // available in it.
    Answer("STC_GUILD_MEMBER_JOIN_EXIT_NOTITY type: 3 member { title: 1 info { playerId: 7 playerName: 'Ada' } }");
    TakeSent();
    Press("BtnEdit");
    Run(0.1);
    // An edit that changes nothing is refused with a toast.
    Press("CreatOrEditBtn");
    EXPECT_EQ(Toast(), CfgData::GetText("gonghui_edit_tips_kong"));
    Press("NeedLv_L");
    Press("CreatOrEditBtn");
    // After the step down from 3 no limitLevel is printed, as protobuf text leaves out a plain
    // field at zero.
    EXPECT_EQ(TakeSent(), R"(CTS_GUILD_EDIT guildName: "Reds" notice: "Hi" icon: "huiqi_2" (masked))");
    MaskManager::CloseNetWaiting();
    Press("CreateUnionPopup/CloseBtn");

    Press("UnionInfoItem#3");
    Run(0.1);
    EXPECT_EQ(engine::Screen::Find("BtnAddFriend"), nullptr) << "a friend already";
    TakeSent();
    Press("BtnKick");
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("gonghui_tichu", "Cy")));
    // Kicking needs a confirmation; after cancelling, the member's popup is still there for the
    // next press.
    Press("Cancel");
    EXPECT_EQ(TakeSent(), "");
    Press("BtnChangeBoss");
    Run(0.1);
    Press("OkBtn");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_SET_MASTER targetPlayerId: 12 (masked)");
    EXPECT_FALSE(IsOpen("UnionPlayerInfoPopup"));
    MaskManager::CloseNetWaiting();

    Press("BtnOut");
    Run(0.1);
    Press("OkBtn");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_EXIT (masked)");
    EXPECT_FALSE(IsOpen("UnionInfoPopup"));
    // Only with this reply does the page turn back to the one for players without a union.
    Answer("STC_GUILD_EXIT");
    EXPECT_FALSE(Shown("Reds"));
    EXPECT_TRUE(engine::Screen::Find("CreaetUnion"));
}

TEST_F(UnionScreensTest, WhoIsSentAwayNoLongerSeesTheUnion) {
    OpenAsMember();
    Press("UnionInfo");
    Run(0.1);
    // The notice comes unasked and must close the open popup as well as take the union off the
    // page.
    Answer("STC_GUILD_KICK_NOTIFY guildId: 5");
    EXPECT_FALSE(IsOpen("UnionInfoPopup"));
    EXPECT_FALSE(Shown("Reds"));
}

TEST_F(UnionScreensTest, ACardIsAskedForOnceInAWhile) {
    FunctionOpenManager::Init();
    OpenAsMember();
    Press("AskforCard");
    EXPECT_EQ(Toast(), CfgData::GetText("jiesuo_tips", 6));
    // What is unlocked is worked out from the player's data, so Init runs again after the
    // buildings have changed.
    player.UpdateSelfCivilizationData(Message<pb::Civilization>(
        "id: 1 bulidings { id: 1 level: 9 } bulidings { id: 2 level: 9 } bulidings { id: 3 level: 9 } "
        "bulidings { id: 4 level: 9 } bulidings { id: 5 level: 9 }"));
    FunctionOpenManager::Init();
    Run(1);
    Press("AskforCard");
    Run(0.1);
    Press("EnableArea#3");
    EXPECT_EQ(Toast(), CfgData::GetText("card_group_unlock", 2));
    Press("EnableArea");
    Run(0.1);
    // A second press on the same card takes the choice back.
    Press("ClickableArea");
    Press("ClickableArea");
    Press("BtnSend");
    EXPECT_EQ(Toast(), CfgData::GetText("card_choose_text")) << "chosen twice is not chosen";
    Press("ClickableArea");
    // Choosing another card replaces the first, so the request carries the second card's id alone.
    Press("ClickableArea#2");
    Press("BtnSend");
    EXPECT_EQ(TakeSent(), "CTS_GUILD_ASK_CARD cardId: 201012 (masked)");
    EXPECT_FALSE(IsOpen("UnionReqCardPopup") || IsOpen("UnionReqCardGroupPopup"));
    Answer("STC_GUILD_ASK_CARD askGuildCardCdTime: 3600000 guildMessage { msgId: 1 type: 2 askValue: 201012 }");
    Press("AskforCard");
    // 3600000 ms are one hour; until it is over the button gives a toast instead of the card
    // groups.
    EXPECT_EQ(Toast(), CfgData::GetText("shenqing_cd", "01:00:00"));
    EXPECT_FALSE(IsOpen("UnionReqCardGroupPopup"));
}

}  // namespace
}  // namespace VX
