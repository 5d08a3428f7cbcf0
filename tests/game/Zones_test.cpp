/*
 * Checks three popups of the tech adventure: the technologies and events of each zone, the rewards
 * of a finished event, and the bar on which rewards for exploring are claimed. A test loads area
 * 10 from protobuf text or hands the popup its message, opens the popup and reads its nodes. Cells
 * are addressed by their place in a list, so the order of the data and of the children matters.
 */
#include "core/Tool.h"
#include "data/popups/TravelPopups.h"
#include "engine/motion/Animation.h"
#include "engine/widgets/Slider.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

// What the popups tell of the zones of the tech adventure.
class ZonesTest : public GameTest {
protected:
    void Explore(const std::string& zones) {
        player.InitPlayerTech(Message<pb::PlayerTechnology>("areas { id: 10 isOpen: true " + zones + " }"));
    }
    // type_identity_t keeps the parameter out of deduction: T comes from the popup's name alone,
    // and a plain 10 or a braced {101, {}} is converted to it.
    template <class T>
    void Open(ScreenName<T> popup, const std::type_identity_t<T>& parameter) {
        // With other popups closed, a node found by name can't belong to one opened earlier.
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(popup, parameter);
        Run(0.5);
    }
    static engine::Node& At(const char* name) { return *engine::Screen::Find(name); }
    // Counts children that are switched off too, and the index must be within the list.
    static engine::Node& Cell(const char* list, int index) { return *At(list).Children()[size_t(index)]; }
    // The cell must have each part from 0 to most - 1, since Find is used unchecked.
    static int Count(const engine::Node& cell, const char* parts, int most = 5) {  // shown ones of parts0, parts1 …
        int count = 0;
        for (int i = 0; i < most; ++i) count += cell.Find(fmt::format("{}{}", parts, i))->Active();
        return count;
    }
    static int CountShown(const engine::Node& list) {
        return int(std::ranges::count_if(list.Children(), [](const auto* cell) { return cell->Active(); }));
    }
    // Relies on the search of the screen passing over nodes that are switched off.
    static bool IsActive(const char* node) { return engine::Screen::Find(node) != nullptr; }
};

TEST_F(ZonesTest, TechnologiesAndEventsAreShownByZone) {
    Explore(
        "zones { id: 101 isOpen: true technologies { id: 1012 level: 3 }"
        " events { id: 10101 count: 3 maxCount: 3 }"
        " events { id: 10102 count: 2 maxCount: 5 awards { id: 3 count: 20 } awards { id: 2 count: 5 } } }");
    Tool::Preload();
    Run(0.1);
    Open(PopupConst::TechAdventureEventsPopup, 10);
    EXPECT_EQ(TextOf("TxtTitle"), "The Old Road");
    EXPECT_TRUE(Shown("Miller’s Rise") && Shown("Charcoal Forest") && Shown("Old Bridge"));

    // Only technology 1012 is in the data, as the second card. The first has no entry and is shown
    // in grey.
    const engine::Node &unknown = Cell("Content/Cards", 0), &known = Cell("Content/Cards", 1);
    EXPECT_EQ(CountShown(At("Content/Cards")), 5);
    EXPECT_TRUE(unknown.Find("ImgIcon")->Get<engine::Image>()->material);
    EXPECT_FALSE(known.Find("ImgIcon")->Get<engine::Image>()->material);
    EXPECT_EQ(Count(unknown, "imgStarE"), 5);
    // Level 3 gives three full stars and two empty ones, five in all.
    EXPECT_EQ(Count(known, "imgStar"), 3);
    EXPECT_EQ(Count(known, "imgStarE"), 2);
    Press("TechGridItem/ImgBg");
    EXPECT_TRUE(Shown("Waterwheel") && Shown("Hit points +60")) << "what its first level will bring";
    Press("TipCardNode");
    Press("TechGridItem/ImgBg#2");
    EXPECT_TRUE(Shown("Sling") && Shown("Attack +84"));
    Press("TipCardNode");

    // An event at 3 of 3 shows a tick in place of its number, while the one at 2 of 5 keeps the
    // number.
    EXPECT_TRUE(Cell("Content/Events", 0).Find("ImgGou")->Active() &&
                !Cell("Content/Events", 0).Find("TextNum")->Active());
    EXPECT_EQ(TextOf("TechAdventureEventItem/TextNum"), "<color=#FF5454>2</color>/5");
    Press("TechAdventureEventItem/Node#2");
    EXPECT_EQ(TextOf("CountText"), "<color=#FF5454>2</color>/5");
    // 2 of 5 is 0.4 of the bar.
    EXPECT_FLOAT_EQ(At("TipEventProgress").Get<engine::Slider>()->NormalizedValue(), 0.4f);
    EXPECT_EQ(CountShown(At("TipEventRewardNode")), 2);
    Press("TipEventNode");

    // The player's data holds nothing of this zone, yet its events are listed at zero. The second
    // card had three stars before and must not keep them.
    Press("ToggleZone2");
    EXPECT_TRUE(Shown("Track the Wolves") && Shown("0/3"));
    EXPECT_EQ(Count(Cell("Content/Cards", 1), "imgStar"), 0) << "cells are used again";
    Press("TechAdventureEventsPopup/CloseBtn");
    EXPECT_FALSE(IsOpen("TechAdventureEventsPopup"));
}

TEST_F(ZonesTest, AFinishedEventShowsWhatItBrings) {
    Open(PopupConst::TechAdventureEventRewardPopup,
         Message<pb::TechnologyEvent>("id: 10101 count: 3 maxCount: 3 awards { id: 3 count: 20 }"));
    EXPECT_TRUE(Shown("Help the Miller") && Shown("3/3") && Shown("20"));
    EXPECT_TRUE(IsActive("ImgStarFull#3") && !IsActive("ImgStarEmpty"));
    Press("ImgMask");
    EXPECT_FALSE(IsOpen("TechAdventureEventRewardPopup"));
    // This is the largest 32-bit int; a star node for each step would exhaust memory.
    Open(PopupConst::TechAdventureEventRewardPopup, Message<pb::TechnologyEvent>("id: 10101 maxCount: 2147483647"));
    EXPECT_TRUE(Shown("0/2147483647")) << "and no star for each";
}

TEST_F(ZonesTest, RewardsForExploringAreClaimedOnTheirBar) {
    // The opening of a watched popup is reported by name through TakeTold.
    Watch({"CommonRewardPopup"});
    // Only the state of the second reward varies: first ready to claim, then claimed in the
    // server's reply. The first is claimed already, and the third lies beyond the progress of 60.
    const auto zone = [](const char* second) {
        return fmt::format(
            "id: 101 isOpen: true progress: 60 awards {{ id: 1011 state: AWARD_COLLECT awards {{ id: 2 count: 5 }} }}"
            " awards {{ id: 1012 state: {} }} awards {{ id: 1014 awards {{ id: 3 count: 1500 }} }}",
            second);
    };
    Explore("zones { " + zone("AWARD_COMPLETE") + " }");
    Open(PopupConst::TechAdventureAreaProgressPopup, {101, {}});
    EXPECT_EQ(TextOf("TechAdventureZoneProgressItem/TextProgress"), "60%");
    EXPECT_FLOAT_EQ(At("Slider").Get<engine::Slider>()->NormalizedValue(), 0.6f);
    const float width = At("Slider").transform.Size().x;
    for (const auto& [index, percent] : {std::pair(0, 25), {1, 50}, {2, 100}}) {
        const engine::Node& reward = Cell("Slider", index + 1);  // after the bar itself
        // Positions count from the middle of the bar: 25% lies at -0.25 of the width, 50% at 0 and
        // 100% at +0.5.
        EXPECT_FLOAT_EQ(reward.transform.LocalPosition().x, width * (float(percent) / 100 - 0.5f));
        EXPECT_EQ(reward.Find("TextProgress")->Get<engine::Text>()->text, fmt::format("{}%", percent));
    }

    const auto looks = [](int index) {
        const engine::Node& reward = Cell("Slider", index + 1);
        return std::string(reward.Find("Gou")->Active() ? "claimed" : "") +
               (reward.Find("GlowNode")->Active() ? "glows" : "") +
               (reward.Find("Box")->Get<engine::Animation>()->Playing() ? ", shakes" : "");
    };
    EXPECT_EQ(looks(0), "claimed");
    EXPECT_EQ(looks(1), "glows, shakes");
    EXPECT_EQ(looks(2), "");
    // A reward not yet reached shows its contents when pressed, with 1500 shortened to 1.5K.
    Press("BoxPreview/Box#3");
    EXPECT_TRUE(IsActive("BoxTipNode") && Shown("1.5K"));
    // This box sits at the right end of the bar, where its tip could leave the screen. The small
    // allowance is for float rounding.
    EXPECT_LE(At("BoxTip").transform.BoundsIn(nullptr).max.x, engine::Screen::Area().max.x + 1e-4f) << "seen whole";
    Press("BoxTipNode");

    // A reward that is ready is claimed by the same press that only previews the others.
    Press("BoxPreview/Box#2");
    EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_ZONE_AWARD progressId: 1012 (masked)");
    // The reply brings the whole zone again, and the open popup must take the new state from it.
    Answer("STC_TECHNOLOGY_ZONE_AWARD progressId: 1012 awards { id: 2 count: 5 } technologyZone { " +
           zone("AWARD_COLLECT") + " }");
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    EXPECT_EQ(looks(1), "claimed");
    UIManager::ClosePopup("CommonRewardPopup");
    Press("BoxPreview/Box#2");
    EXPECT_FALSE(IsActive("BoxTipNode")) << "it holds nothing";
    Press("TechAdventureAreaProgressPopup/Mask");
    EXPECT_FALSE(IsOpen("TechAdventureAreaProgressPopup"));
}

}  // namespace
}  // namespace VX
