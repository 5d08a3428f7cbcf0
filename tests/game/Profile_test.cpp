/*
 * Checks the popups around the player's own account: name, picture, roles, settings, leaderboards
 * and help. The fixture gives the player a village, and Open waits until a popup is really there
 * before a test touches it. From then on a test presses nodes by name, compares what was sent and
 * answers as the server would. Some settings live in globals that outlast a test, so the server
 * address and the language are put back.
 */
#include "core/UserData.h"
#include "data/LanguageData.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/ProfilePopups.h"
#include "data/popups/SettingsPopups.h"
#include "net/NetConst.h"
#include "tests/GameTest.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/LimitWidth.h"

namespace VX {
namespace {

class ProfileTest : public GameTest {
protected:
    ProfileTest() { HaveVillage(9); }
    // ServerUrl is static and would otherwise carry over into the next test.
    ~ProfileTest() override { NetConst::ServerUrl.clear(); }

    // A failed assertion in here leaves just this helper; the test itself goes on. The last 0.1
    // seconds let the popup settle before its nodes are read.
    template <class Parameter, class... Value>
    void Open(ScreenName<Parameter> popup, const Value&... value) {
        UIManager::ShowPopup(popup, value...);
        ASSERT_TRUE(RunUntil([&] { return IsOpen(popup.name); }));
        Run(0.1);
    }
    // Inactive rows are skipped because a list may keep rows it doesn't need at the moment. An
    // active row must contain the part, since the result of Find is used unchecked.
    static std::string Texts(const char* list, const char* part) {  // of the rows shown
        std::string texts;
        for (auto* row : engine::Screen::Find(list)->Children())
            if (row->Active()) Told::Add(texts, row->Find(part)->Get<engine::Text>()->text);
        return texts;
    }
    // A missing node counts as inactive, so a misspelt name passes unnoticed where false is
    // expected. A node that is on under a parent that is off is inactive too.
    static bool Active(const char* node) {
        const auto* found = engine::Screen::Find(node);
        return found && found->ActiveInTree();
    }
};

TEST_F(ProfileTest, ANameFitsItsWidth) {
    // The limit is a width of 12, while LengthWithin gives the length in bytes that substr needs.
    // A Latin letter counts 1, with or without an accent, and a Chinese one 2, so six of those
    // fit. Ten letters leave room for one Chinese character but not for the emoji, which is
    // dropped whole.
    const std::pair<const char*, const char*> kTyped[] = {{"abcdefghijklm", "abcdefghijkl"},
                                                          {"一二三四五六七", "一二三四五六"},
                                                          {"abcdefghij一二", "abcdefghij一"},
                                                          {"ééééééééééééé", "éééééééééééé"},
                                                          {"abcdefghij🎰", "abcdefghij"}};
    for (const auto& [typed, fits] : kTyped) EXPECT_EQ(std::string(typed).substr(0, LengthWithin(12, typed)), fits);

    Open(PopupConst::PlayerInfoPopup);
    EXPECT_TRUE(Shown("Ada")) << engine::Screen::Outline();
    Press("BtnChangeName");
    ASSERT_TRUE(RunUntil([] { return IsOpen("ChangePlayerNamePopup"); }));
    Run(0.1);
    auto& field = *engine::Screen::Find("InputField")->Get<engine::InputField>();
    // Nothing has been typed yet, so nothing may be sent.
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "");
    // "Lovelace the" is 8 + 1 + 3 = 12 wide, so the field cuts the rest while it is typed.
    field.Type("Lovelace the first");
    EXPECT_EQ(field.GetText(), "Lovelace the");
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "CTS_MODIFY_PLAYER_INFOMATION playerName: \"Lovelace the\" (masked)");
    // A refusal leaves the popup open for another try. The name changes with the answer that
    // carries it, not with the request.
    Answer("STC_MODIFY_PLAYER_INFOMATION errorCode: GUILD_CREATE_NAME_ERROR");
    EXPECT_TRUE(IsOpen("ChangePlayerNamePopup"));
    Press("BtnOk");
    Answer("STC_MODIFY_PLAYER_INFOMATION playerName: 'Lovelace'");
    EXPECT_FALSE(IsOpen("ChangePlayerNamePopup"));
    EXPECT_TRUE(Shown("Lovelace"));
}

TEST_F(ProfileTest, APictureIsWornOnceConfirmed) {
    player.UpdateHeadImg(Message<pb::HeadImage>("type: 1 headUrl: '3'"));
    Open(PopupConst::PlayerInfoPopup);
    Press("Icon");
    ASSERT_TRUE(RunUntil([] { return IsOpen("RoleHeadChoicePopup"); }));
    Run(0.1);
    // Gives the places of the ticked pictures, counted from 1 like the number after # in a node's
    // name. More than one tick would show up as a longer string.
    const auto ticked = [] {
        std::string all;
        const auto rows = engine::Screen::Find("RoleHeadChoicePopup/Content")->Children();
        for (size_t i = 0; i < rows.size(); ++i)
            if (rows[i]->Find("ImgChoice")->Active()) Told::Add(all, std::to_string(i + 1));
        return all;
    };
    EXPECT_EQ(ticked(), "3");
    Press("PlayerInfoSelf#5");
    EXPECT_EQ(ticked(), "5");
    // Closing without BtnSure drops the choice, so picture 3 is the chosen one again.
    Press("RoleHeadChoicePopup/CloseBtn");
    EXPECT_EQ(player.RoleHeadChoiceId, 3);

    Open(PopupConst::RoleHeadChoicePopup);
    Press("PlayerInfoSelf#5");
    Press("BtnSure");
    // The picture changes and the popup closes without an answer from the server.
    EXPECT_EQ(TakeSent(), "CTS_SET_HEAD_IMAGE type: 1 headUrl: \"5\"");
    EXPECT_EQ(player.HeadImage->headurl(), "5");
    EXPECT_FALSE(IsOpen("RoleHeadChoicePopup"));
}

TEST_F(ProfileTest, AnotherRoleIsPlayedOnlyOnceThePlayerIsSure) {
    // The message names player 8 as current, yet the mark is expected on the first row. The second
    // row is Bo's, and pressing it asks about a change to player 8.
    const auto roles = Message<pb::STC_USER_ALL_PLAYER_MSG>(
        "currentPlayerId: 8 players { playerId: 7 playerName: 'Ada' playerCode: 'A7' level: 9 }"
        " players { playerId: 8 playerName: 'Bo' playerCode: 'B8' level: 2 }");
    Open(PopupConst::ChangeRolePopup, roles);
    EXPECT_TRUE(Shown("ID:B8")) << engine::Screen::Outline();
    EXPECT_TRUE(Shown(CfgData::GetText("roles_new_text").c_str())) << "an account has up to three";
    EXPECT_TRUE(Active("ImgSelected"));
    EXPECT_FALSE(Active("ImgSelected#2"));
    Press("Node#2");
    ASSERT_TRUE(RunUntil([] { return IsOpen("MessageBoxPopup"); }));
    Run(0.1);
    EXPECT_TRUE(Shown(CfgData::GetText("juese_qiehuan1", "Bo").c_str()));
    // The press on the row opened just the question; the request goes out with BtnOk.
    EXPECT_EQ(TakeSent(), "");
    Press("BtnOk");
    EXPECT_EQ(TakeSent(), "CTS_USER_CHANGE_PLAYER playerId: 8 (masked)");
    MaskManager::CloseNetWaiting();
}

TEST_F(ProfileTest, SettingsAreKept) {
    Global::platformData->UpdateUserType(SDKLoginType::Guest);
    NetConst::ServerUrl = "wss://play.example/ws";
    player.NoShowGuide = true;
    Open(PopupConst::SettingPopup);
    EXPECT_FALSE(Active("BtnDebug") || Active("BtnChangeAccount"));
    EXPECT_TRUE(Active("BtnBindingAccount"));
    const auto& background = engine::Screen::Find("bg_1")->transform;
    // Measures from the lower edge of the background up to that of the buttons, both in the space
    // of the background's parent. It should stay near 26 when a button goes, which means that the
    // background shrinks along with the list.
    const auto reach = [&background] {  // below the last button
        const auto* buttons = &engine::Screen::Find("Btns")->transform;
        return buttons->BoundsIn(background.Parent()).min.y - background.BoundsIn(background.Parent()).min.y;
    };
    EXPECT_NEAR(reach(), 26, 1);
    Global::platformData->UpdateUserType(SDKLoginType::Facebook);
    // The popup is already open, so it learns of the new account type through this event.
    EventManager::Broadcast(EventIds::Event_Binding);
    Run(0.1);
    EXPECT_FALSE(Active("BtnBindingAccount"));
    EXPECT_NEAR(reach(), 26, 1);

    Press("MusicSwitch");
    // The default of 1 means on, so a 0 can only come from a stored value.
    EXPECT_EQ(UserData::GetValueInt("IsMusicOn", 1), 0);
    EXPECT_TRUE(Active("MusicSwitch/Off") && Active("SoundSwitch/On"));

    // The second round picks the language already in use. One request after both rounds shows that
    // this sends nothing.
    for (int i = 0; i < 2; ++i) {
        Press("ChangeLan");
        EXPECT_EQ(Texts("BoxLan", "TextLang"), "English Deutsch Español Français 简体中文 繁體中文");
        Press("LangItem#2");
        EXPECT_FALSE(Active("BoxLan"));
    }
    EXPECT_EQ(TakeSent(), "CTS_RESET_LANGUAGE languageType: German");
    EXPECT_EQ(TextOf("CurLan"), "Deutsch");
    // The language belongs to a single shared instance, so later tests would otherwise run in
    // German.
    LanguageData::Instance().ChangeLanguage(English);
    UIManager::CloseAllPopup();

    // With a local address the debug and account buttons appear, which the first address kept
    // hidden. The popup is opened anew for this.
    NetConst::ServerUrl = "ws://localhost:9001/ws?zone=1";
    Open(PopupConst::SettingPopup);
    EXPECT_TRUE(Active("BtnDebug") && Active("BtnChangeAccount"));
}

TEST_F(ProfileTest, LeaderboardsAreOfAllOfTheRegionAndOfFriends) {
    player.UpdatePlayerName("Ada");
    std::string board = "rankType: RANK_LEVEL sceneId: 1 selfRankInfo { rank: 999999 score: 9 } ";
    // Rank and name follow i, while score and player id are both 100 - i: the fourth entry is P4
    // with 96. Doubled braces are literal ones for fmt.
    for (int i = 1; i <= 5; ++i)
        board += fmt::format(
            "rankInfos {{ rank: {0} rankType: RANK_LEVEL score: {1} info {{ playerId: {1} playerName: "
            "'P{0}' level: 1 }} }} ",
            i, 100 - i);
    Answer("STC_QUERY_RANK " + board);
    ASSERT_TRUE(RunUntil([] { return IsOpen("RankBranchFriendPopup"); }));
    Run(0.1);
    EXPECT_EQ(TakeSent(), "CTS_RANK_FRIEND_DATA");
    // The first three ranks have places of their own, so the list below begins with the fourth,
    // whose score is 96.
    EXPECT_EQ(Texts("TopOne", "TextMyRanName") + Texts("TopTwo", "TextMyRanName") + Texts("Tophree", "TextMyRanName"),
              "P1P2P3");
    EXPECT_EQ(Texts("RankBranchFriendPopup/Content", "TextValue"), "96 95");
    // A rank of 999999 stands for not being ranked, and a text is shown instead of the number.
    EXPECT_EQ(TextOf("MyRank/TextMyRank"), CfgData::GetText("paihangbang_tips_weishangbang"));

    Answer(
        "STC_RANK_FRIEND_DATA playerFriend { friends { info { playerId: 11 playerName: 'Bo' level: 20 power: 1 } }"
        " friends { info { playerId: 12 playerName: 'Cy' level: 20 power: 2 } } }");
    Press("ToggleFriend");
    // Bo and Cy share level 20, so the higher power puts Cy first. The player is ranked among the
    // friends, and here the list holds the leaders as well.
    EXPECT_EQ(Texts("RankBranchFriendPopup/Content", "TextMyRanName"), "Cy Bo Ada");
    EXPECT_TRUE(Active("MyRank/ImgRank"));
    // Friends come with their power, so this needs no request. The choice of power is kept, which
    // is why ToggleArea then asks for RANK_POWER.
    Press("TogglePower");
    EXPECT_EQ(TakeSent(), "");
    Press("ToggleArea");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_RANK rankType: RANK_POWER sceneId: 2 (masked)");
    Answer(
        "STC_QUERY_RANK rankType: RANK_POWER sceneId: 2 rankInfos { rank: 1 rankType: RANK_POWER score: 77 info { "
        "playerId: 5 playerName: 'Di' } } selfRankInfo { rank: 4 score: 3 }");
    EXPECT_EQ(Texts("TopOne", "TextMyRanName") + Texts("TopTwo", "TextMyRanName"), "Di");
    // With one entry in the ranking the list below has no active rows left.
    EXPECT_EQ(Texts("RankBranchFriendPopup/Content", "TextValue"), "");
    EXPECT_EQ(TextOf("MyRank/TextMyRank"), "4");
    Press("TopOne/PlayerInfo");
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_INFO playerId: 5");
}

TEST_F(ProfileTest, ATabOfTheHelpLeadsToItsPage) {
    Open(PopupConst::GameHelpPopup);
    const auto& view = *engine::Screen::Find("GameHelpPopup/ScrollView")->Get<engine::ScrollRect>();
    const float top = view.NormalizedPosition().y;
    const auto pages = view.content->Children();
    // The line separates a page from the one before it, so the first page goes without.
    EXPECT_FALSE(pages[1]->Find("line")->Active());
    EXPECT_TRUE(pages[2]->Find("line")->Active());
    Press("HelpBtnItem#5");
    Run(0.6);
    EXPECT_LT(view.NormalizedPosition().y, top);
    // The fifth tab belongs to child 5 of the content, counted from 0. After the scroll its centre
    // must match that of the viewport within one unit.
    const auto& viewport = *view.content->transform.Parent();
    EXPECT_NEAR(pages[5]->transform.BoundsIn(&viewport).Center().y, viewport.LocalRect().Center().y, 1);
}

}  // namespace
}  // namespace VX
