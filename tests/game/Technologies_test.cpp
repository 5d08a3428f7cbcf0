/*
 * Checks the popups that list, upgrade, explain and smelt technologies. A test describes what the
 * player knows as short rows of id, level and pieces, which the fixture turns into protobuf text
 * and loads into the player data before a popup is opened. The popups read that data and then
 * follow server replies and broadcast events, so the tests compare icons, progress texts and
 * buttons before and after each answer. The data has to be loaded before Open, which closes
 * whatever is open and shows the popup anew.
 */
#include "data/CfgData.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "engine/widgets/Slider.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class TechnologiesTest : public GameTest {
protected:
    struct Known {
        int id, level, pieces;
    };
    // Doubled braces give single ones in the formatted text.
    static std::string Fields(const Known& known) {
        return fmt::format("id: {} level: {} fragments {{ count: {} }}", known.id, known.level, known.pieces);
    }
    // Puts all technologies into zone 101 of area 10, both open. The same text serves as the
    // starting data and as the area in a server reply.
    static std::string Area(const std::vector<Known>& technologies) {
        std::string area = "id: 10 isOpen: true zones { id: 101 isOpen: true";
        for (const Known& each : technologies) area += " technologies { " + Fields(each) + " }";
        return area + " }";
    }
    void Know(const std::vector<Known>& technologies) {
        player.InitPlayerTech(Message<pb::PlayerTechnology>("areas { " + Area(technologies) + " }"));
    }
    void Open(ScreenName<> popup) {
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(popup);
        Run(0.1);
    }
    static engine::Node& List(const char* name) { return *engine::Screen::Find(name); }
    // The pictures in a list, in its order.
    static std::string Icons(const char* list) {
        // Inactive cells are skipped, so the result holds what the player sees; an empty string
        // means an empty list.
        std::string icons;
        for (const engine::Node* cell : List(list).Children())
            if (cell->Active()) Told::Add(icons, cell->Find("ImgIcon")->Get<engine::Image>()->sprite->name);
        return icons;
    }
    static bool CanUse(const char* button) { return engine::Screen::Find(button)->Get<ExButton>()->Usable(); }
    // The search gives null for a node that isn't shown, so this is false for hidden and for
    // absent nodes. A suffix such as "#2" picks the second match.
    static bool IsActive(const char* node) { return engine::Screen::Find(node) != nullptr; }
};

TEST_F(TechnologiesTest, AreShownByKindTheBestFirst) {
    // In these rows the last digit of an id decides the tab: 1012 is under ToggleTab1 and 1014
    // under ToggleTab3. In the first tab the ids from 2000 come before the others whatever their
    // level, then 1031 with level 2 comes before 1011 and 1021 with level 1.
    Know({{1011, 1, 0},
          {1021, 1, 0},
          {2031, 1, 2},
          {1031, 2, 5},
          {2011, 1, 3},
          {1012, 4, 24},
          {1013, 5, 99},
          {1014, 0, 1}});
    Open(PopupConst::TechPopup);
    EXPECT_EQ(Icons("ContentMain"), "tech_2011 tech_2031 tech_1031 tech_1011 tech_1021");
    EXPECT_TRUE(IsActive("TechItem/ImgRed") && !IsActive("TechItem/ImgRed#2")) << "only the first can be upgraded";
    // There is one star fewer than the level, so 1031 at level 2 has ImgStar0 and those at level 1
    // have none.
    EXPECT_TRUE(IsActive("TechItem/ImgStar0") && !IsActive("TechItem/ImgStar0#2") && !IsActive("TechItem/ImgStar1"));

    const auto marked = [] {
        std::string tabs;
        for (int i = 0; i < 5; ++i) tabs += IsActive(fmt::format("ToggleTab{}/ImgRedDot", i).c_str()) ? '!' : '.';
        return tabs;
    };
    // A dot marks a tab with something to upgrade, except the tab that is open. 1012 has its 24
    // pieces of 24, while 1013 is at the top level despite its 99 pieces and 1014 is still at
    // level 0. After the switch the first tab gets its dot for 2011.
    EXPECT_EQ(marked(), ".!...");
    Press("ToggleTab1");
    Run(0.1);
    EXPECT_EQ(marked(), "!....");
    EXPECT_EQ(Icons("ContentMain"), "tech_1012");
    Press("ToggleTab3");
    EXPECT_TRUE(Icons("ContentMain").empty() && IsActive("TetNoSmelt")) << "it has only pieces yet";

    // From here on the event is told by its number, which shows that closing the popup broadcasts
    // it.
    Hear(EventIds::RefreshAdventureTechRed);
    Press("TechPopup/CloseBtn");
    EXPECT_EQ(TakeTold(), "160023");
}

TEST_F(TechnologiesTest, RiseWithTheirPieces) {
    Know({{1011, 3, 36}});
    Open(PopupConst::TechPopup);
    Press("TechItem/Node");
    Run(0.5);
    const auto shown = [] {
        const engine::Slider& bar = *engine::Screen::Find("MainProgress")->Get<engine::Slider>();
        std::string all = TextOf("TextProgress") + fmt::format(" {:.2f}", bar.NormalizedValue());
        for (const char* text : {"TextAttr0", "TextAttr1", "TextAttr2"})
            if (IsActive(text)) all += ", " + TextOf(text);
        return all;
    };
    // The reply states the result twice, as the technology and within its area, and both have to
    // agree.
    const auto upgrade = [this](Known to) {
        Press("RewardButton");
        EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_UPGRADE technologyId: 1011 (masked)");
        Answer(fmt::format("STC_TECHNOLOGY_UPGRADE technology {{ {} }} currentArea {{ {} }}", Fields(to), Area({to})));
    };
    // 36 of 12 pieces would be three times the bar, so its value stops at 1.00.
    EXPECT_EQ(shown(), "36/12 1.00, Hit points +420, +840");
    EXPECT_TRUE(Shown("Waterwheel") && Shown(CfgData::GetText("yiji_suipianhuode", "The Old Road", "Miller’s Rise")));
    // 36 - 12 would leave 24, but the reply says 23. The panel has to show the server's count, 23
    // / 24 = 0.96, and one piece too few refuses the next upgrade without a request.
    upgrade({1011, 4, 23});
    EXPECT_EQ(shown(), "23/24 0.96, Hit points +840, +1680");
    Press("RewardButton");
    EXPECT_EQ(TakeSent(), "");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_11"));

    // The event alone brings the missing piece to the open popup, so the button works again
    // without reopening it.
    EventManager::Broadcast(EventIds::RefreshTechUpgrade, Message<pb::Technology>(Fields({1011, 4, 24})));
    upgrade({1011, 5, 0});
    // At the top level there is no next value and no count of pieces, and the bar is full.
    EXPECT_EQ(shown(), "Max 1.00, Hit points +1680");
    EXPECT_FALSE(CanUse("RewardButton"));
    Press("TechLvUpPopup/CloseBtn");
    EXPECT_TRUE(IsActive("TechItem/ImgStar3")) << "the list behind it follows";
}

TEST_F(TechnologiesTest, PiecesAreListedAndExplained) {
    Know({{1011, 5, 7}, {1012, 2, 0}, {1013, 1, 2}, {1014, 0, 1}});
    Open(PopupConst::TechPiecePopup);
    // 1012 is left out as it has no pieces. 1014 comes first: at level 0 it has the one piece it
    // needs.
    EXPECT_EQ(Icons("TechPiecePopup/Content"), "tech_1014 tech_1011 tech_1013");
    // Items are counted from 1. The tip is closed again before returning, so that the next call
    // can press another item.
    const auto tip = [](int item) {
        const std::string count = TextOf(fmt::format("TechPieceItem/TextNum#{}", item).c_str());
        Press(fmt::format("TechPieceItem/Node#{}", item).c_str());
        const engine::Slider& bar = *engine::Screen::Find("TipProgress")->Get<engine::Slider>();
        const std::string told =
            fmt::format("{}: {} {} {:.2f}", count, TextOf("TxtTipAttr"), TextOf("TextProgress"), bar.NormalizedValue());
        Press("BoxTip");
        EXPECT_FALSE(IsActive("BoxTip"));
        return told;
    };
    EXPECT_EQ(tip(1), "1/1: Coin production+16 1/1 1.00");
    // At the top level nothing is left to collect for, so the count stands alone and the bar is
    // full. The next one has 2 of 3 pieces, which is 0.67.
    EXPECT_EQ(tip(2), "7: Hit points+1680 7 1.00");
    EXPECT_EQ(tip(3), "2: Defence+30 2/3 0.67");

    Know({{1011, 5, 0}, {1013, 1, 0}, {1014, 0, 0}});
    Open(PopupConst::TechPiecePopup);
    EXPECT_TRUE(Icons("TechPiecePopup/Content").empty() && IsActive("Tips"));
}

TEST_F(TechnologiesTest, WhatWasWonIsListed) {
    Open(PopupConst::TechRewardPopup);
    EXPECT_TRUE(IsActive("TetNoSmelt"));
    player.TechReward = {Message<pb::Item>("id: 3 count: 20"), Message<pb::Item>("id: 11011 count: 1")};
    Open(PopupConst::TechRewardPopup);
    EXPECT_FALSE(IsActive("TetNoSmelt"));
    EXPECT_EQ(List("TechRewardPopup/Content").ChildCount(), 2);
}

TEST_F(TechnologiesTest, LeftOverPiecesAreSmelted) {
    // Only pieces of technologies at the top level are left over: 1012 still needs its 99 at level
    // 4, and 1013 has none. The others give 7 + 2 + 30 = 39 diamonds in the reply below.
    Know({{1011, 5, 7}, {1012, 4, 99}, {1013, 5, 0}, {1014, 5, 2}, {1015, 5, 30}});
    Open(PopupConst::CollegeSmeltPopup);
    EXPECT_EQ(Icons("CollegeSmeltPopup/Content"), "tech_1011 tech_1014 tech_1015");
    Press("BtnHelp");
    EXPECT_TRUE(Shown(CfgData::GetText("science_shuoming").c_str()));
    Press("ImgHelp");

    Press("BtnSmelt");
    EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_FRAGMENTS_RECYCLE (masked)");
    Answer("STC_TECHNOLOGY_FRAGMENTS_RECYCLE errorCode: 1");
    EXPECT_NE(TakeTold(), "");
    // After the refusal this second button sends the same request, so a failed attempt can be
    // repeated.
    Press("next");
    EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_FRAGMENTS_RECYCLE (masked)");
    Answer("STC_TECHNOLOGY_FRAGMENTS_RECYCLE recycleDiamond: 39 currentDiamond: 44 playerTechnology { areas { " +
           Area({{1011, 5, 0}, {1014, 5, 0}, {1015, 5, 0}}) + " } }");
    EXPECT_EQ(player.Diamond, 44);
    EXPECT_FALSE(CanUse("BtnSmelt") || CanUse("next"));
    // The balance changes with the reply, but the cells stay for the animation and are gone only
    // after about 3 s.
    Run(2.7);
    EXPECT_EQ(List("CollegeSmeltPopup/Content").ChildCount(), 3);
    Run(0.3);
    EXPECT_EQ(List("CollegeSmeltPopup/Content").ChildCount(), 0);
    EXPECT_FALSE(IsActive("TetNoSmelt"));
    Press("BtnSmelt");
    // Joining both texts also proves that nothing is sent when there is nothing left to smelt.
    EXPECT_EQ(TakeSent() + TakeTold(), CfgData::GetText("science_ronglian_tips1"));
    Run(2.7);
    // The gain is counted up late: it still shows 0 at 5.7 s after the reply and has reached 39 at
    // 6.2 s.
    EXPECT_EQ(TextOf("TxtGetDiamond"), "0");
    Run(0.5);
    EXPECT_EQ(TextOf("TxtGetDiamond"), "39");
}

}  // namespace
}  // namespace VX
