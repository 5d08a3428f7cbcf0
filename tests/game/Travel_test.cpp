/*
 * Covers the travel page, where a spin moves a light around a ring of 18 cells, and the popups
 * that its rewards, zones and areas bring. Most tests enter the page with Travel, press the play
 * button and answer with a roulette reply; what the reply contains decides which popups follow and
 * in which order. Other tests open single popups directly with a parameter. Popups named in Watch
 * are told by name when they open or close, so the order can be compared as text. Requests and
 * told texts gather until they are taken, which is why the helpers drop what the set-up has
 * caused.
 */
#include "data/CfgData.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "engine/motion/Animation.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

// Both areas are open with just their first zone, so there is a locked zone in each and a second
// area to travel to. There is no zone 203, which a later test relies on.
constexpr const char* kAreas =
    "areas { id: 10 isOpen: true zones { id: 101 isOpen: true } zones { id: 102 } zones { id: 103 } }"
    " areas { id: 20 isOpen: true zones { id: 201 isOpen: true } zones { id: 202 } }";

class TravelTest : public GameTest {
protected:
    TravelTest() {
        player.NoShowGuide = true;
        player.Diamond = 500;
        player.InitPlayerTech(Message<pb::PlayerTechnology>(std::string("currentAreaId: 10 zoneId: 101 ") + kAreas));
    }
    // The default level is the one at which spinning is unlocked; a test passes 8 to find it
    // locked. What loading the page has sent and told is dropped at the end.
    void Travel(int level = 9) {
        Enter(level);
        Press("BtnTech/ActiveButton");
        Run(0.5);
        Forget();
    }
    // Returns the request if there is one and otherwise the message to the player. An empty result
    // means that the press had no effect, as while a spin is playing.
    std::string AskToPlay() {
        Press("BtnPlay");
        const std::string asked = TakeSent();
        return asked.empty() ? TakeTold() : asked;
    }
    void Play(const std::string& reply, int diamonds = 500) {
        // The 24 characters are the name of the request with its space, so the bet and the kind of
        // payment may differ from test to test.
        EXPECT_EQ(AskToPlay().substr(0, 24), "CTS_TECHNOLOGY_ROULETTE ");
        Answer(fmt::format("STC_TECHNOLOGY_ROULETTE currentDiamond: {} areaId: 10 {}", diamonds, reply));
    }
    // The position has to be from 1 to 18, as a cell that isn't found would be a null pointer
    // here.
    static engine::Image& Light(int position) {
        return *engine::Screen::Find(fmt::format("Item{}/Node/ImgLightNode/Img1", position))->Get<engine::Image>();
    }
    static bool IsActive(const char* node) { return engine::Screen::Find(node) != nullptr; }
};

TEST_F(TravelTest, TheBetIsOneThatThePlayerCanPay) {
    Travel();
    // Sets the purse first and then presses the button. With an empty name it broadcasts the
    // update instead, so that the page fits its bet to the new purse by itself. The bet carries
    // over from call to call, so the order of the checks matters.
    const auto pays = [&](int diamonds, int cards, const char* button) {
        player.Diamond = diamonds, player.TravelCard = cards;
        if (*button) Press(button);
        if (!*button) EventManager::Broadcast(EventIds::ForceUpdateInfo);
        std::string shown = TextOf("TextBet");
        if (IsActive("TextTravalCost")) shown += ", cards " + TextOf("TextTravalCost");
        if (IsActive("TextDiamondCost")) shown += ", diamonds " + TextOf("TextDiamondCost");
        return shown;
    };
    EXPECT_EQ(pays(70, 3, ""), "Bet x1, cards 1");
    EXPECT_EQ(pays(70, 3, "BtnBet_R"), "Bet x2, cards 2");
    // A bet costs as many cards as its factor, and each card that the player lacks costs 10
    // diamonds: 5 - 3 = 2 cards, so 20 diamonds. For x10 it is 7 cards and 70 diamonds, exactly
    // what the player has.
    EXPECT_EQ(pays(70, 3, "TextBet"), "Bet x5, cards 3, diamonds 20");
    EXPECT_EQ(pays(70, 3, "BtnBet_R"), "Bet x10, cards 3, diamonds 70");
    // With 60 diamonds x10 can't be paid any more, so the bet falls to x5.
    EXPECT_EQ(pays(60, 3, ""), "Bet x5, cards 3, diamonds 20");
    EXPECT_EQ(pays(60, 3, "BtnBet_R"), "Bet x1, cards 1") << "the next one is too high";
    // Raising the bet goes round to x1, but lowering it stops there.
    EXPECT_EQ(pays(60, 3, "BtnBet_L"), "Bet x1, cards 1");
    const auto look = [] {
        Run(0.1);
        return engine::Screen::Find("BtnPlay")->Get<engine::Image>()->sprite->name;
    };
    const std::string withCards = look();
    // Even with an empty purse the lowest bet stays, with its full price in diamonds.
    EXPECT_EQ(pays(0, 0, ""), "Bet x1, diamonds 10");
    EXPECT_NE(look(), withCards);

    Forget();
    // Nothing can be paid beyond x1, so both directions only bring a message: one that this is the
    // lowest bet, the other the text of error 121.
    Press("BtnBet_L");
    EXPECT_EQ(TakeTold(), CfgData::GetText("travel_lowest_bet_text"));
    Press("BtnBet_R");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_121"));
}

TEST_F(TravelTest, WhoCannotPayIsToldWhy) {
    Watch({"DailyDealPopup"});
    // One level below the unlock, so the answer names level 9.
    Travel(8);
    EXPECT_EQ(AskToPlay(), CfgData::GetText("jiesuo_tips", 9));
    HaveVillage(9);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    // The second row is refused with 9 diamonds although there are three cards; the last one goes
    // through with the 10 diamonds that a single bet costs. In the third row one card is enough
    // without any diamonds.
    const struct {
        int ads, diamonds, cards;
        std::string brings;
    } cases[] = {
        {0, 0, 0, "DailyDealPopup"},
        {1, 9, 3, CfgData::GetText("error_code_121")},
        {0, 0, 1, "CTS_TECHNOLOGY_ROULETTE areaId: 10 bet: 1 costType: 1 (masked)"},
        {1, 10, 0, "CTS_TECHNOLOGY_ROULETTE areaId: 10 bet: 1 costType: 1 (masked)"},
    };
    for (const auto& [ads, diamonds, cards, brings] : cases) {
        player.TechAdventureAd2StartNum = ads, player.Diamond = diamonds, player.TravelCard = cards;
        Press("BtnPlay");
        Run(0.1);
        std::string brought = TakeSent();
        EXPECT_EQ(brought.empty() ? TakeTold() : brought, brings);
        // The refusal ends a spin that was sent, as the page would ignore the next press while it
        // waits. Popups and messages are cleared too, so that the rows don't influence each other.
        Answer("STC_TECHNOLOGY_ROULETTE errorCode: 1");
        UIManager::CloseAllPopup();
        Forget();
    }
}

// The light passes the cells between start and target, wrapping from 18 to 1. From 5 to 9 these
// are 6, 7 and 8; from 17 to 2 they are 18 and 1. A spin that ends where it began goes all the way
// round, 18 - 1 = 17 cells. Starting from 0 means no earlier position, and the light goes straight
// to its target.
TEST_F(TravelTest, TheLightRunsForwardToTheCellReached) {
    Travel();
    const struct {
        int from, to, passed;
        const char* first;
    } cases[] = {{5, 9, 3, "6 7 8"}, {9, 9, 17, "10 11 12"}, {17, 2, 2, "18 1"}, {0, 2, 0, ""}};
    for (const auto& [from, to, passed, first] : cases) {
        SCOPED_TRACE(from);
        // The page takes its starting cell from the player data when the map changes, so the value
        // has to be set before the event.
        player.TechAdventureLastGridIndex = from;
        EventManager::Broadcast(EventIds::Event_TechAdventure_ChangeMap);
        const std::string diamonds = TextOf("DiamondButtonHolder/Text");
        // Adding the start gives each row its own balance, so the later update can't be mistaken
        // for the old number.
        Play(fmt::format("zoneId: 101 position: {}", to), 600 + from);
        std::string way;
        int count = 0;
        // Watches 25 frames of 0.016 s, 0.4 s in all. A cell counts in a frame when its light is
        // at full strength, so the exact total demands that a passed cell be at full strength in
        // just one frame. The target isn't reached in this time.
        for (int frame = 0; frame < 25; ++frame) {
            for (int cell = 1; cell <= 18; ++cell)
                if (Light(cell).color.a == 1) ++count, Told::Add(way, std::to_string(cell));
            Run(0.016);
        }
        EXPECT_EQ(count, passed) << way;
        EXPECT_TRUE(way.starts_with(first)) << way;
        EXPECT_EQ(AskToPlay(), "") << "it still plays";
        EXPECT_EQ(TextOf("DiamondButtonHolder/Text"), diamonds) << "what has been won isn't told yet";
        Run(2);
        EXPECT_EQ(TextOf("DiamondButtonHolder/Text"), std::to_string(600 + from));
        // At rest the target's light is the only one left, with no trace of the run.
        for (int cell = 1; cell <= 18; ++cell) EXPECT_EQ(Light(cell).Visible(), cell == to) << cell;
    }
}

TEST_F(TravelTest, ThePageLeadsToWhatBelongsToIt) {
    Watch({"TechRewardPopup", "TechPopup", "TechAdventureEventsPopup"});
    Travel();
    // An empty name presses nothing and just collects what an event has brought. The popup is
    // closed and the notice of that dropped, so the next call starts clean.
    const auto brings = [this](const char* button) {
        if (*button) Press(button);
        Run(0.1);
        const std::string popup = TakeTold();
        UIManager::CloseAllPopup();
        Forget();
        return popup;
    };
    EXPECT_EQ(brings("Rewards"), "TechRewardPopup");
    EXPECT_EQ(brings("TechAdventureWindow/BtnTech"), "TechPopup");
    EXPECT_EQ(brings("BtnEvent"), "TechAdventureEventsPopup");
    // Holds the parameter of the popup seen last, so it has to be read before another one opens.
    // The cast throws if it isn't an int.
    EXPECT_EQ(std::any_cast<int>(WatchedPopup::parameter), 10) << "the area";
    // The method name in the jump makes the page open the technologies without a button.
    PageJump hint{MainWindowType::Tech};
    hint.method = "AiOpenTechUpgrade";
    EventManager::Broadcast(EventIds::Event_SkipToAnywhere, hint);
    EXPECT_EQ(brings(""), "TechPopup");
}

class TravelResultsTest : public TravelTest {
protected:
    TravelResultsTest() {
        Watch({"TechAdventureOneRewardPopup", "TechAdventureRewardPopup", "TechAdventureAdsRewardPopup",
               "TechAdventureShowSpecialItemPopup", "TechAdventureEventRewardPopup", "TechAdventureUnlockAreaPopup"});
        Travel();
    }
    // The popups that a spin brings, by the middle of their names. Each is closed when it is seen.
    std::string Results() {
        // Looks every 0.1 s for 4 s. Closing a popup lets the next in the queue come, and the
        // notice of the closing is taken at once so that it isn't mistaken for a new popup.
        std::string results;
        for (int i = 0; i < 40; ++i) {
            Run(0.1);
            std::string popup = TakeTold();
            if (popup.empty()) continue;
            UIManager::ClosePopup(popup);
            EXPECT_EQ(TakeTold(), "-" + popup);
            // Removes "TechAdventure" with 13 characters in front and "Popup" with 5 behind, 18
            // together, so "TechAdventureOneRewardPopup" becomes "OneReward". Other names would be
            // cut wrongly.
            Told::Add(results, popup.substr(13, popup.size() - 18));
        }
        return results;
    }
};

TEST_F(TravelResultsTest, ComeOneAfterAnother) {
    const std::string one = "rouletteResults { item { id: 11011 count: 1 } canWatchAds: true } ";
    // The cell decides how a single reward is shown: position 1 brings a popup, position 2 lets it
    // fly. Doubling two rewards takes two tickets, so with one ticket the offer is skipped. The
    // last row has no reward; the made technology and its two events bring three popups of one
    // kind, followed by the completed event and the new area.
    const struct {
        const char* what;
        int tickets;
        std::string reply, brings;
    } cases[] = {
        {"a cell with a popup", 0, "bet: 1 position: 1 " + one, "OneReward"},
        {"a cell whose reward flies", 0, "bet: 1 position: 2 " + one, ""},
        {"too few tickets to double all", 1, "bet: 5 position: 2 " + one + one, "Reward"},
        {"enough tickets", 2, "bet: 5 position: 2 " + one + one, "Reward AdsReward"},
        {"no reward, but more", 0,
         "position: 3 composeTechnology { id: 1011 } events { id: 10101 } events { id: 10102 }"
         " completeEvents { id: 10102 } openNextArea { id: 20 }",
         "ShowSpecialItem ShowSpecialItem ShowSpecialItem EventReward UnlockArea"},
    };
    for (const auto& [what, tickets, reply, brings] : cases) {
        SCOPED_TRACE(what);
        player.AdCard = tickets;
        Play("zoneId: 101 " + reply);
        EXPECT_EQ(Results(), brings);
        TakeSent();  // what the doubled reward has asked for in vain
    }
}

TEST_F(TravelTest, DoubledRewardsAreShownBeforeWhatIsMadeOfThem) {
    // TechAdventureAdsRewardPopup isn't watched here, so that the real one opens and its button
    // can be pressed.
    Watch({"TechAdventureRewardPopup", "CommonRewardPopup", "TechAdventureShowSpecialItemPopup"});
    // One reward can be doubled, so one ticket is enough for the offer to appear.
    player.AdCard = 1;
    Travel();
    Play(
        "zoneId: 101 position: 2 bet: 5 rouletteResults { item { id: 11011 count: 1 } canWatchAds: true }"
        " composeTechnology { id: 1011 }");
    ASSERT_TRUE(RunUntil([] { return IsOpen("TechAdventureRewardPopup"); }));
    // The offer to double comes only after the list of rewards has been closed.
    UIManager::ClosePopup("TechAdventureRewardPopup");
    Run(0.5);
    Press("BtnCollect");
    TakeTold();
    Answer("STC_TECHNOLOGY_WATCH_ADS item { id: 11011 count: 1 }");
    Run(0.5);
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    UIManager::ClosePopup("CommonRewardPopup");
    Run(0.1);
    // The made technology has waited for the doubled reward to be closed; both notices arrive in
    // that order.
    EXPECT_EQ(TakeTold(), "-CommonRewardPopup TechAdventureShowSpecialItemPopup");
}

TEST_F(TravelResultsTest, AZoneThatOpensIsOnTheMapAtOnce) {
    const std::string forest = CfgData::GetText("zone_102");
    EXPECT_FALSE(Shown(forest.c_str()));
    Press("LockDowm");
    // The message for the locked zone names the zone before it, which has to be explored first.
    EXPECT_EQ(TakeTold(), CfgData::GetText("yiji_jiesuo", CfgData::GetText("zone_101")));
    Play(
        "zoneId: 101 position: 3 technologyArea { id: 10 zones { id: 101 isOpen: true } zones { id: 102 isOpen: true } "
        "}");
    // No time has run since the reply, so the map has changed before the popup that announces it.
    EXPECT_TRUE(Shown(forest.c_str()));
    EXPECT_FALSE(IsActive("LockDowm"));
    EXPECT_EQ(Results(), "UnlockArea");
    // The popup is closed by now, but its parameter is still kept.
    EXPECT_EQ(ParameterOf(PopupConst::TechAdventureUnlockAreaPopup, WatchedPopup::parameter).zoneId, 102);
}

TEST_F(TravelResultsTest, WaitForAPlayerWhoHasLeft) {
    Play("zoneId: 101 bet: 1 position: 1 rouletteResults { item { id: 11011 count: 1 } }");
    // The reward waits here until it is shown. Leaving the page empties this list, while the popup
    // itself is kept for the return.
    EXPECT_EQ(player.TechReward.size(), 1u);
    Press("BtnSlotMachine/ActiveButton");
    EXPECT_TRUE(player.TechReward.empty());
    EXPECT_EQ(Results(), "");
    Press("BtnTech/ActiveButton");
    EXPECT_EQ(Results(), "OneReward");

    Press("BtnSlotMachine/ActiveButton");
    // Fed in directly, since the play button is out of reach on the other page.
    Answer(
        "STC_TECHNOLOGY_ROULETTE currentDiamond: 500 areaId: 10 zoneId: 101 bet: 1 position: 1 "
        "rouletteResults { item { id: 11011 count: 1 } }");
    EXPECT_EQ(Results(), "") << "also when the reply is late";
    Press("BtnTech/ActiveButton");
    EXPECT_EQ(Results(), "OneReward");
    TakeSent();  // as what the page has asked wasn't answered
    // A last spin shows that the page still accepts one after the interruptions.
    Play("zoneId: 101 position: 1");
}

class TravelPopupsTest : public TravelTest {
protected:
    template <class T>
    void Open(ScreenName<T> popup, const std::type_identity_t<T>& parameter) {
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(popup, parameter);
        Run(0.1);
    }
    static size_t Count() { return Grid().Find("Content")->Children().size(); }
    static engine::Node& Grid() { return *engine::Screen::Find("Rewards"); }
    // The counts run from 1 upwards, so the rewards can be told apart. The inner braces are
    // doubled for the formatter, and position 1 is a cell that shows a popup.
    static Record<pb::STC_TECHNOLOGY_ROULETTE_MSG> Reply(int bet, int rewards) {
        std::string reply = fmt::format("bet: {} zoneId: 101 position: 1 ", bet);
        for (int i = 1; i <= rewards; ++i) reply += fmt::format("rouletteResults {{ item {{ id: 3 count: {} }} }} ", i);
        return Message<pb::STC_TECHNOLOGY_ROULETTE_MSG>(reply);
    }
};

TEST_F(TravelPopupsTest, ASingleRewardIsDoubledOnce) {
    player.AdCard = 2;
    Open(PopupConst::TechAdventureOneRewardPopup, Reply(1, 1));
    // The press opens a question first; the request goes out when the player agrees to pay the
    // ticket.
    Press("BtnAds");
    Run(0.1);
    Press("CommonAdTicketCostPopup/BtnYes");
    EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_WATCH_ADS adType: 2 (masked)");
    Answer("STC_TECHNOLOGY_WATCH_ADS item { id: 3 count: 1 }");
    Run(0.3);
    // The doubled reward joins the first one in the list, and the button goes, so it can't be
    // doubled again.
    EXPECT_EQ(Count(), 2u);
    EXPECT_FALSE(IsActive("BtnAds"));
    // With a bet of 2 the same single reward gets no button for doubling.
    Open(PopupConst::TechAdventureOneRewardPopup, Reply(2, 1));
    EXPECT_FALSE(IsActive("BtnAds"));
}

TEST_F(TravelPopupsTest, ManyRewardsComeOneByOneAndThenTheyCanBeClosed) {
    Open(PopupConst::TechAdventureRewardPopup, Reply(5, 20));
    // Open has already run 0.1 s, so six rewards are there at 0.55 s and all twenty at 1.45 s.
    Run(0.45);
    EXPECT_EQ(Count(), 6u);
    Run(0.9);
    EXPECT_EQ(Count(), 20u) << "those after the sixteenth come at once";
    // The last rewards have just arrived and the popup doesn't close yet; 0.2 s later the same
    // press works.
    Press("Mask");
    EXPECT_TRUE(IsOpen("TechAdventureRewardPopup"));
    Run(0.2);
    Press("Mask");
    EXPECT_FALSE(IsOpen("TechAdventureRewardPopup"));
    const float cell = 128, gap = 20, edges = 20;
    // One row gives 128 + 20 = 148, two rows give 2 * 128 + 20 + 20 = 296. With eleven rewards the
    // view stops at two and a half rows, 320 + 40 + 20 = 380, and can be scrolled; the half row
    // hints that there is more.
    for (const auto& [rewards, height] : {std::pair(3, cell), {6, 2 * cell + gap}, {11, 2.5f * cell + 2 * gap}}) {
        Open(PopupConst::TechAdventureRewardPopup, Reply(5, rewards));
        const engine::Node& view = *Grid().Find("ScrollView");
        EXPECT_FLOAT_EQ(view.transform.Size().y, height + edges);
        EXPECT_EQ(view.Get<engine::ScrollRect>()->vertical, rewards == 11);
    }
}

TEST_F(TravelPopupsTest, TicketsDoubleAllRewards) {
    Watch({"CommonRewardPopup"});
    const auto open = [this] {
        // The price follows from the list: two rewards, two tickets.
        Open(PopupConst::TechAdventureAdsRewardPopup,
             LIST(Message<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>("item { id: 3 count: 1500 } item { id: 11011 count: 1 }"),
                  item));
        Run(0.2);
        EXPECT_TRUE(Shown("1.5K") && Shown("Double these rewards for 2 ad tickets?"));
        EXPECT_TRUE(IsActive("ImgQuality") && !IsActive("ImgQuality#2")) << "only pieces have one";
        Press("BtnCollect");
        EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_WATCH_ADS adType: 2 (masked)");
    };
    open();
    Answer("STC_TECHNOLOGY_WATCH_ADS errorCode: 1");
    // Drops the error message. A refusal leaves the popup open, so the player can try again.
    TakeTold();
    EXPECT_TRUE(IsOpen("TechAdventureAdsRewardPopup"));
    // A reply without items closes the popup and shows no rewards.
    Answer("STC_TECHNOLOGY_WATCH_ADS");
    EXPECT_EQ(TakeTold(), "");
    EXPECT_FALSE(IsOpen("TechAdventureAdsRewardPopup"));
    open();
    Answer("STC_TECHNOLOGY_WATCH_ADS item { id: 3 count: 1500 }");
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
}

TEST_F(TravelPopupsTest, TechnologiesAndEventsAreShown) {
    // The popup takes either a technology or an event and fills itself accordingly. The event
    // stands at 2 of 3, which gives two full stars and an empty one.
    Open(PopupConst::TechAdventureShowSpecialItemPopup, Message<pb::Technology>("id: 1011"));
    EXPECT_TRUE(Shown("Waterwheel") && Shown("+60"));
    Open(PopupConst::TechAdventureShowSpecialItemPopup, Message<pb::TechnologyEvent>("id: 10101 count: 2 maxCount: 3"));
    EXPECT_TRUE(Shown("Help the Miller") && Shown("2/3") && !Shown("Waterwheel"));
    EXPECT_TRUE(IsActive("ImgStarFull#2") && !IsActive("ImgStarFull#3") && IsActive("ImgStarEmpty"));
}

TEST_F(TravelTest, ABoxShowsHowFarItsZoneIsExplored) {
    Watch({"TechAdventureAreaProgressPopup"});
    Travel();
    // Returns the progress and adds "!" while the box moves. It moves only for an award that is
    // complete but not yet collected. No time runs in between, so the map has to follow the new
    // data at once.
    const auto explore = [this](int progress, const char* award) {
        player.UpdateTechnologyZone(Message<pb::TechnologyZone>(
            fmt::format("id: 101 isOpen: true progress: {} awards {{ id: 1011 state: {} }}", progress, award)));
        return TextOf("TextProgress") +
               (engine::Screen::Find("BoxIcon")->Get<engine::Animation>()->Playing() ? "!" : "");
    };
    EXPECT_EQ(explore(24, "AWARD_INCOMPLETE"), "24%");
    EXPECT_EQ(explore(25, "AWARD_COMPLETE"), "25%!");
    EXPECT_EQ(explore(26, "AWARD_COLLECT"), "26%");
    EXPECT_FALSE(IsActive("BtnBox#3")) << "only open zones have one";
    Press("ZoneBoxItem/BtnBox");
    EXPECT_EQ(TakeTold(), "TechAdventureAreaProgressPopup");
    EXPECT_EQ(ParameterOf(PopupConst::TechAdventureAreaProgressPopup, WatchedPopup::parameter).zoneId, 101);
}

TEST_F(TravelTest, OpenZonesLeadToOtherAreas) {
    Travel();
    Press("BtnTechAdventure");
    Run(0.5);
    const auto press = [this](const char* zone) {
        // Finds the zone by its visible name and calls the button above that label directly, so
        // the name has to be on the screen.
        engine::Screen::Find(CfgData::GetText(zone))->GetAbove<engine::Button>()->onClick();
        const std::string asked = TakeSent();
        return asked.empty() ? TakeTold() : asked;
    };
    // The player is already in this zone, so there is neither a request nor a message.
    EXPECT_EQ(press("zone_101"), "");
    EXPECT_EQ(press("zone_103"), CfgData::GetText("yiji_jiesuo", CfgData::GetText("zone_102")));
    EXPECT_EQ(press("zone_203"), "") << "the player knows nothing of it";
    EXPECT_EQ(press("zone_201"), "CTS_TECHNOLOGY_CHANGE_AREA areaId: 20 (masked)");
    Answer("STC_TECHNOLOGY_CHANGE_AREA area { id: 20 } zoneId: 201 position: 4");
    // The new area closes the map, changes the title and puts the light on the cell from the
    // reply.
    Run(0.1);
    EXPECT_FALSE(IsOpen("TechAdventureAreaPopup"));
    EXPECT_EQ(TextOf("TxtTitle"), "The Sunken Coast");
    EXPECT_TRUE(Light(4).Visible());
}

TEST_F(TravelTest, WhatHasOpenedIsAnnounced) {
    Hear(EventIds::Event_TechAdventure_ChangeMap);
    // Either a zone or an area is passed, and this decides the button: a zone is only confirmed,
    // while an area offers to go there.
    UIManager::ShowPopup(PopupConst::TechAdventureUnlockAreaPopup, {.zoneId = 102});
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("ditu_jiesuo_tips", "Charcoal Forest")) && !IsActive("BtnGo"));
    Press("BtnZoneConfirm");
    // Confirming a zone broadcasts the map change, told here by its number.
    EXPECT_EQ(TakeTold(), "5311");
    UIManager::ShowPopup(PopupConst::TechAdventureUnlockAreaPopup, {.areaId = 20});
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("ditu_jiesuo_tips", "The Sunken Coast")) && !IsActive("BtnZoneConfirm"));
    Press("BtnGo");
    EXPECT_EQ(TakeSent(), "CTS_TECHNOLOGY_CHANGE_AREA areaId: 20 (masked)");
    Answer("STC_TECHNOLOGY_CHANGE_AREA area { id: 20 } zoneId: 201 position: 1");
    // The popup closes after the area has changed, and the travel page needn't be open for that.
    EXPECT_FALSE(IsOpen("TechAdventureUnlockAreaPopup"));
}

}  // namespace
}  // namespace VX
