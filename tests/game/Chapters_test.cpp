/*
 * Tests how a player gets from a finished chapter to the next one, and the popup that lists the
 * chapters. Replies are fed in as text with Answer, buttons are pressed on the screen, and the
 * outcome is read from the visible texts, the sent requests and what was told. The first test
 * reaches the list through the building shop, the second opens it directly with Show.
 */
#include "data/events/CardEvents.h"
#include "data/events/FightEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/VillagePopups.h"
#include "engine/widgets/RawImage.h"
#include "tests/ApiTest.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class ChaptersTest : public ApiTest {
protected:
    void Show(int chapter) {
        Global::playerData->CivilizationId = chapter;
        UIManager::ShowPopup(PopupConst::ChapterChoicePopup);
        Run(0.1);
    }
};

TEST_F(ChaptersTest, WithTheLastBuildingTheNextChapterIsOffered) {
    Watch({"BuildingShopPopup"});
    Hear(EventIds::CardsGroupInfoUpdate, EventIds::Event_Civilization_Changed, EventIds::Event_Update_GateInfo);
    UIManager::ShowPopup(PopupConst::BuildingShopPopup, 0);
    // Drops what opening the shop has told, so the next check sees only what the reply causes.
    TakeTold();
    // Building 1 comes twice, at level 21 by itself and at 20 within the civilization; the chapter
    // must count as finished all the same.
    Answer(
        "STC_BUILDING_UPGRADE building { id: 1 level: 21 } "
        "civilization { id: 1 bulidings { id: 1 level: 20 } bulidings { id: 2 level: 21 } }");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "-BuildingShopPopup");
    EXPECT_TRUE(Shown("Every building in Green Valley is finished"));

    Press("next");
    EXPECT_EQ(TakeSent(), "CTS_OPEN_CIVILIZATION (masked)");
    Answer("STC_OPEN_CIVILIZATION civilization { id: 2 }");
    // Events are told by number. Two of the three that are heard come with the reply, while 2011
    // follows only once the list is closed.
    EXPECT_EQ(TakeTold(), "5201 2010");
    Run(0.1);
    EXPECT_TRUE(Shown("Amber Desert") && !Shown("Every building"));
    Press("CloseBtn");
    EXPECT_EQ(TakeTold(), "2011");
    EXPECT_FALSE(Shown("Amber Desert"));
}

TEST_F(ChaptersTest, TheListOpensAtThePlayersChapterWithTheLaterOnesAbove) {
    Show(2);
    EXPECT_TRUE(Shown("Chapter 3") && Shown("Chapter 2") && !Shown("Chapter 1")) << engine::Screen::Outline();
    EXPECT_TRUE(Shown("Lv21-40") && !Shown("Lv41-60"));
    // Two chapters are in view but only one story button may be found, as #2 would be the second.
    EXPECT_FALSE(engine::Screen::Find("BtnStory#2"));
    Run(0.2);
    const engine::Node& picture = *engine::Screen::Find("Chapter 2")->Parent()->Find("CardArtIcon");
    EXPECT_EQ(picture.Get<engine::RawImage>()->color.a, 1);
    EXPECT_EQ(picture.transform.LocalPosition(), engine::Vector3(0, -60));

    const std::string story = "Beyond the valley the caravans trade amber for stories.";
    Press("BtnStory");
    Run(0.5);
    EXPECT_FALSE(Shown(story.c_str())) << "it is typed";
    // The first press on the text ends the typing and shows the whole story; only the second
    // closes the popup.
    Press("SectionStoryPopup/ScrollView");
    EXPECT_TRUE(Shown(story.c_str()));
    Press("SectionStoryPopup/ScrollView");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::SectionStoryPopup));
    Drag("ChapterItem", {0, 900});
    Run(0.1);
    EXPECT_TRUE(Shown("Lv1-20") && !Shown("Chapter 3")) << engine::Screen::Outline();
}

}  // namespace
}  // namespace VX
