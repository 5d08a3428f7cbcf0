/*
 * Covers three popups that deal in messages: the village news, the invitation of friends and the
 * command console. ShowNews() feeds one server answer to the news list, and tables pair an input
 * with the text, icon or value it should give. The invitation is checked by the calls that reach
 * the account SDK, the console by what it sends, buys or sets in DebugConfig.
 */
#include <nlohmann/json.hpp>

#include "data/CfgData.h"
#include "data/DebugConfig.h"
#include "data/LanguageData.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/SettingsPopups.h"
#include "engine/widgets/Slider.h"
#include "tests/OfferTest.h"

namespace VX {
namespace {

class MessagesTest : public OfferTest {
protected:
    static std::string TextOf(const char* node) { return engine::Screen::Find(node)->Get<engine::Text>()->Shown(); }
    void ShowNews(const std::string& newses) {
        // The list of the case before is closed first, so the texts found belong to this answer.
        // Showing the news also reports them as read.
        UIManager::CloseAllPopup();
        Answer("STC_NEWS_VILLAGE_DATA sceneId: 1 villageNews { " + newses + " }");
        Run(0.1);
        EXPECT_EQ(TakeSent(), "CTS_NEWS_READ");
    }
};

TEST_F(MessagesTest, NewsTellWhoDidWhat) {
    // The brace of mineAttackData stays open; each case adds its own fields and closes it.
    const std::string mine = "type: NEWS_MINE_ATTACK playerName: 'Bo' mineAttackData { mineId: 1 ";
    // Cups are shown for an attack, with their sign, but not for a raid, even if it brings 9. For
    // a mine the text depends on the fields: a win against a shield, no win, or a win that took an
    // item. A missing name becomes "Somebody".
    const struct {
        std::string news, text, icon, cups;
    } cases[] = {
        {"type: NEWS_RAID playerName: 'Bo' coin: 1234567 cup: 9",
         CfgData::GetText("xinwen_xunbao_xinxi", "Bo", "1,234,567"), "IconRaid", ""},
        {"type: NEWS_ATTACK playerName: 'Bo' coin: 50 cup: 3", CfgData::GetText("xinwen_gongji_xinxi", "Bo", 50),
         "IconAttack", "+3"},
        {"type: NEWS_ATTACK playerName: 'Bo' coin: 50 cup: -5", CfgData::GetText("xinwen_gongji_xinxi", "Bo", 50),
         "IconAttack", "-5"},
        {"type: NEWS_PET_DEFENSE playerName: 'Bo'", CfgData::GetText("xinwen_fangshou", "Bo"), "IconAttack", ""},
        {mine + "shield: 2 win: true }", CfgData::GetText("qiangduo_dunpai", "Bo", "gold mine"), "IconMine", ""},
        {mine + "}", CfgData::GetText("qiangduo_fangshou", "Bo", "gold mine"), "IconMine", ""},
        {mine + "win: true item { id: 2 count: 1500 } }",
         CfgData::GetText("qiangduo_shibai", "Bo", "gold mine", "1,500 diamonds"), "IconMine", ""},
        {"type: NEWS_RAID coin: 5", CfgData::GetText("xinwen_xunbao_xinxi", "Somebody", 5), "IconRaid", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.news);
        ShowNews("newses { " + each.news + " }");
        EXPECT_EQ(TextOf("TextDes"), each.text);
        // Of the three icons just the expected one may be found.
        for (const char* icon : {"IconAttack", "IconMine", "IconRaid"})
            EXPECT_EQ(engine::Screen::Find(icon) != nullptr, icon == each.icon) << icon;
        EXPECT_EQ(engine::Screen::Find("TextCup") ? TextOf("TextCup") : "", each.cups);
    }
    LanguageData::Instance().LangType = ChineseSimplified;
    ShowNews("newses { " + mine + "win: true item { id: 2 count: 1500 } } }");
    LanguageData::Instance().LangType = English;
    // Chinese puts no space between the amount and the item's name.
    EXPECT_TRUE(Shown("抢走了1,500钻石"));
    // News of an unknown type is left out, and as it was the sole one the list says it is empty.
    ShowNews("newses { type: 9 playerName: 'Bo' }");  // of a newer server
    EXPECT_TRUE(Shown(CfgData::GetText("news_empty_text")));
}

TEST_F(MessagesTest, LongNewsAreWrittenSmaller) {
    const auto fontSize = [this](size_t nameLength) {
        // Pads an empty string with the letter a to the given length, so 2 gives the name 'aa'.
        ShowNews(fmt::format("newses {{ type: NEWS_PET_DEFENSE playerName: '{:a>{}}' }}", "", nameLength));
        return engine::Screen::Find("TextDes")->Get<engine::Text>()->fontSize;
    };
    const int usual = fontSize(2), small = fontSize(60);
    EXPECT_LT(small, usual);
    EXPECT_GT(small, 2);
    // The shrinking ends at size 2, however long the name is; with 60 letters it stops earlier.
    EXPECT_EQ(fontSize(20'000), 2);
}

TEST_F(MessagesTest, FriendsAreInvitedByALink) {
    UIManager::ShowPopup(PopupConst::InviteFriendsPopup);
    Run(0.1);
    const auto promises = [] { return Shown(CfgData::GetText("invite_reward_text")); };
    // Without share data the popup still invites, but promises no reward and has no box to open.
    EXPECT_FALSE(promises() || engine::Screen::Find("BtnBox")) << "nothing is known yet";
    EXPECT_TRUE(Shown(CfgData::GetText("invite_text")));
    UIManager::CloseAllPopup();

    player.AdjustShare = Message<pb::AdjustShare>(
        "shardCount: 3 maxCount: 10 shardOneAward { id: 3 count: 25 }"
        "shardFinishAward { id: 1 count: 1000000 } shardFinishAward { id: 2 count: 40 }");
    UIManager::ShowPopup(PopupConst::InviteFriendsPopup);
    Run(0.1);
    EXPECT_TRUE(Shown("3/10") && Shown("25") && promises());
    EXPECT_FLOAT_EQ(Find("InviteFriendsPopup/Progress").Get<engine::Slider>()->NormalizedValue(), 0.3f);
    // Done twice to see that the tip opens again after it was closed and that its two rewards
    // don't pile up: a third cell must not appear.
    for (int times = 0; times < 2; ++times) {
        Press("BtnBox");
        EXPECT_TRUE(Shown("1000000") && Shown("40"));
        EXPECT_FALSE(engine::Screen::Find("RewardItem#3"));
        Press("RewardTip");
        EXPECT_FALSE(Find("InviteFriendsPopup/RewardTip").Active());
    }

    platform::AccountSdk::calls.clear();
    Press("BtnShare");
    Press("BtnInvite");
    const auto& calls = platform::AccountSdk::calls;
    // Asserted, not expected, because the lines below index into the list.
    ASSERT_EQ(calls.size(), 2u);
    EXPECT_NE(calls[0].find("https://share.example/invite_en.html?label=7"), std::string::npos) << calls[0];
    EXPECT_NE(calls[1].find("https://share.example/friends_en.html?label=7"), std::string::npos) << calls[1];
}

TEST_F(MessagesTest, TheConsoleCommandsTheServerAndTheClient) {
    UIManager::ShowPopup(PopupConst::GmPopup);
    Run(0.1);
    const auto send = [this](const char* line) {
        Type("InputField", line);
        Press("BtnSend");
        return TakeSent();
    };
    // The input isn't typed in yet: the console opens with a coin command ready to send, while
    // BtnCoin sends one of its own.
    Press("BtnSend");
    Press("BtnCoin");
    EXPECT_EQ(TakeSent(), R"(CTS_GM_COMMAND command: "coin 10000000" CTS_GM_COMMAND command: "item 1 10000000")");
    // Commands in small letters that begin with sys are carried out by the client; in capitals the
    // line goes to the server like any other.
    EXPECT_EQ(send("SYS gate 2"), R"(CTS_GM_COMMAND command: "SYS gate 2")");

    const struct {
        const char* line;
        int chapter;
    } gates[] = {{"sys gate 12", 12}, {"sys gate x", 12}, {"sys gate 0", -1}, {"sys gate 3", 3}, {"sys gate -3", -1}};
    // The rows build on each other: "x" is no number and leaves the 12 of the row before, while 0
    // and -3 both set -1.
    for (const auto& gate : gates) {
        EXPECT_EQ(send(gate.line), "");
        EXPECT_EQ(DebugConfig::lockGateNum, gate.chapter) << gate.line;
    }
    // Drops purchases noted earlier, so the next Paid() speaks for this command alone. An unknown
    // product, as 999999 below, buys nothing.
    Paid();
    send("sys buy 103");
    EXPECT_EQ(Paid(), "4, 103");
    send("sys buy 999999");
    EXPECT_EQ(Paid(), "");

    Type("InputField", "");
    EXPECT_FALSE(CanPress("BtnSend"));
    // This one does reach the server, as a request for the player's list, and closes the console.
    EXPECT_EQ(send("sys change"), "CTS_USER_ALL_PLAYER (masked)");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GmPopup));
}

}  // namespace
}  // namespace VX
