/*
 * Plays spins on the slot page, with the test in the role of the server. A press sends the
 * request, the answer brings symbols and award, the reels stop, the award is told, and
 * SlotComplete marks the end. The helpers follow that path: Spin, AwaitAward, AwaitEnd. Around it
 * the tests check late or failed answers, numbers that must not be shown too early, popups that
 * hold the end back, the guide, and spinning by a held button. Reading what was sent or told also
 * empties it, so the order of the checks matters.
 */
#include "data/events/MainEvents.h"
#include "data/events/SlotEvents.h"
#include "engine/motion/Animator.h"
#include "tests/GameTest.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

class SpinTest : public GameTest {
protected:
    // SlotComplete is heard from the start; it appears in the told text as 20001.
    SpinTest() { Hear(EventIds::SlotComplete); }
    // Hides the fixture's Enter to switch the guide off, which would otherwise cover the page. The
    // guide's own test calls GameTest::Enter directly.
    void Enter(int level = 9, int spins = 50) {
        player.NoShowGuide = true;
        GameTest::Enter(level, spins);
    }

    // The result goes inside spinResult, and rest behind its closing brace, where targets, events
    // and shields belong. 49 spins are left of the usual 50 after a bet of 1.
    static std::string Result(const std::string& result, const std::string& rest = "") {
        return "STC_SPIN_START leftSpin: 49 spinCounter: 99 spinResult { bet: 1 slotId: [1, 2, 4] " + result + "} " +
               rest;
    }
    // Reading the names empties the record, so a second call in a row tells whether there was
    // another request.
    bool Asks() { return SentNames().find("CTS_SPIN_START") != std::string::npos; }  // for a spin, since last time
    // With an empty reply the request stays open, and the test decides how it goes on.
    void Spin(const std::string& reply) {
        Press("SlotSpinButton");
        EXPECT_TRUE(Asks());
        if (!reply.empty()) Answer(reply);
    }
    // Until the reels have stopped and the award is told
    void AwaitAward() {
        ASSERT_TRUE(RunUntil([] {
            return engine::Screen::Find("WinTextHolder")->Get<engine::Animator>()->State() == "winTextAnimation";
        }));
    }
    // The page can be swiped again once the spin is over. Comparing the whole told text also
    // proves that SlotComplete came once and nothing else was told.
    void AwaitEnd() {
        ASSERT_TRUE(RunUntil(&SwipeManager::IsActive));
        EXPECT_EQ(TakeTold(), "20001");
    }
    // The animation the button is in, which shows whether a press was taken or refused.
    static std::string Looks() { return engine::Screen::Find("SlotSpinButton")->Get<engine::Animator>()->State(); }
    // The picture at which a reel stands, as its symbol is named
    static std::string Middle(const char* reel) {
        for (const engine::Node* cell : engine::Screen::Find(reel)->Find("RegularGroup")->Children())
            if (std::abs(cell->transform.LocalPosition().y) < 1) return cell->Get<engine::Image>()->sprite->name;
        return "none";
    }
    // Bar 3 comes first because it takes the first slotId: [1, 2, 4] reads "Coin GoldSack Steal".
    static std::string Symbols() { return Middle("SlotBar3") + " " + Middle("SlotBar2") + " " + Middle("SlotBar1"); }
    static std::string SpinNumber() { return TextOf("MainWindow/SpinNumText"); }
};

TEST_F(SpinTest, EachAwardIsShownToItsEnd) {
    Enter();
    // Agrees with the currentValue in the answers below.
    player.Coin = 2500;
    const struct {
        std::string award, rest, shows;
        double seconds;
        // The reply's 49 already holds the spins just won, so they are kept back until they have
        // been shown: 49 - 20 = 29. Shields beyond the limit come back as spins in the same way:
        // 49 - 4 = 45, while the text counts 1 + 4 = 5 shields.
        const char* spinsMeanwhile = "+49 spins left";
    } cases[] = {
        {"awardType: 1 awardValue: 1500 currentValue: 2500", "", "1,500", 0.5},
        {"awardType: 1", "", "", 0.6},
        {"awardType: 2", "", "Try again!", 0.6},
        {"awardType: 6 awardValue: 20", "", "+20 spins", 4, "+29 spins left"},
        {"awardType: 7 awardValue: 1500 currentValue: 2500", "", "Jackpot!", 0.6},
        {"awardType: 9", "spinShield { addShield: 3 }", "+3 shields", 1.6},
        {"awardType: 9", "spinShield { addShield: 1 backSpin: 4 }", "+5 shields", 5.6, "+45 spins left"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.award);
        Spin(Result(each.award, each.rest));
        AwaitAward();
        if (each.award.starts_with("awardType: 7")) EXPECT_TRUE(Shown("+1,500"));
        EXPECT_EQ(TextOf("MainWindow/ResultText"), each.shows);
        EXPECT_EQ(SpinNumber(), each.spinsMeanwhile);
        const double start = engine::Time::now;
        AwaitEnd();
        // Measured from the award's text to the end of the spin, to within about three frames at
        // 60 a second.
        EXPECT_NEAR(engine::Time::now - start, each.seconds, 3.1 / 60);
        EXPECT_EQ(SpinNumber(), "+49 spins left");
    }
}

TEST_F(SpinTest, WithoutAResultItWinsNothing) {
    Enter();
    // The missing reply has to come last: its request stays open, so the press after the loop
    // sends none, and Spin would fail on that.
    for (const std::string reply : {"STC_SPIN_START errorCode: 12", "STC_SPIN_START", ""}) {
        SCOPED_TRACE(reply);
        Spin(reply);
        if (reply.empty()) MaskManager::CloseNetWaiting();  // another reply did, and with it went the time-out
        EXPECT_EQ(TakeTold(), reply.ends_with("12") ? CfgData::GetText("error_code_12") : "");
        AwaitEnd();
        // A line that wins nothing, shown for lack of a result; the spin is given back as well, so
        // the number is 50 again.
        EXPECT_EQ(Symbols(), "Spins Steal Attack");
        EXPECT_EQ(TextOf("ResultText"), "");
        EXPECT_EQ(SpinNumber(), "+50 spins left");
    }
    Press("SlotSpinButton");
    EXPECT_FALSE(Asks()) << "the one before, which may be paid, can still come";
    // The late answer serves the spin now turning, with its symbols and its award.
    Answer(Result("awardType: 1 awardValue: 70"));
    AwaitAward();
    EXPECT_EQ(TextOf("ResultText"), "70");
    EXPECT_EQ(Symbols(), "Coin GoldSack Steal");
}

TEST_F(SpinTest, ABusyOrPennilessPageStartsNone) {
    Enter();
    Spin(Result("awardType: 1 awardValue: 70"));
    // While the reels still turn, a press is refused and forgotten; no request follows once the
    // spin has ended.
    Press("SlotSpinButton");
    EXPECT_EQ(Looks(), "spin_press_fail_out");
    AwaitEnd();
    Run(0.1);
    EXPECT_FALSE(Asks());

    const std::string before = Symbols();
    // With a bet of 3, neither 0 nor 2 spins are enough. The server is asked all the same, as it
    // may know of more spins than the page does. When it refuses, a player with some spins left is
    // told to lower the bet, and one with none gets the server's error.
    Global::betData->SetCurBet(3);
    for (const int spins : {0, 2}) {
        player.UpdateSpins(spins);
        Spin("STC_SPIN_START errorCode: 12");
        EXPECT_EQ(TakeTold(), CfgData::GetText(spins ? "spin_lower_bet_text" : "error_code_12"));
    }
    Run(1);
    // The reels haven't moved and the page is free, unlike after a failed answer to a spin that
    // could be paid.
    EXPECT_EQ(Symbols(), before);
    EXPECT_TRUE(SwipeManager::IsActive());
}

TEST_F(SpinTest, NewSpinsAreSpunBeforeThePageHasHeardOfThem) {
    Enter();
    // The page knows of no spins, but the answer proves that there were some. The reels have to
    // turn on that one answer, without a second request.
    player.UpdateSpins(0);
    Spin(Result("awardType: 1 awardValue: 70"));
    AwaitAward();
    EXPECT_EQ(Symbols(), "Coin GoldSack Steal");
    EXPECT_EQ(SpinNumber(), "+49 spins left");
    EXPECT_FALSE(Asks()) << "once more";
    AwaitEnd();
}

TEST_F(SpinTest, WhatThePlayerOwnsIsShownSoonButNotBeforeItIsTold) {
    Enter();
    const auto push = [this](int coins) {
        Answer(fmt::format("STC_BELONGINGS_CHANGE type: BELONG_GOLD_COIN currentValue: {}", coins));
    };
    const auto shown = [] { return TextOf("CashButtonHolder/Text"); };
    push(100);
    // A little over a second is enough for a pushed amount to appear when no spin is under way.
    Run(1.1);
    EXPECT_EQ(shown(), "100") << "by itself";

    // The request is left open so that the push comes before the result, while the reels turn.
    Spin("");
    push(200);
    Answer(Result("awardType: 6 awardValue: 20"));
    Run(0.5);
    // Names the full 49 spins, which would give away the 20 just won if it were shown at once.
    Answer("STC_GUILD_RECEIVE_SPIN_NOTIFY playerName: 'Bo' currentSpin: 49");
    EXPECT_EQ(shown() + " " + SpinNumber(), "100 +29 spins left") << "while the reels turn";
    AwaitAward();
    ASSERT_TRUE(RunUntil(&SwipeManager::IsActive));
    EXPECT_EQ(shown() + " " + SpinNumber(), "200 +49 spins left");

    int coins = 200;
    for (const std::string reply : {"STC_TASK_COLLECT_AWARD items { id: 1 count: 100 }",
                                    "STC_SHOP_LOTTO_USE_TICKET grid { id: 101 awards { id: 1 count: 100 } }"})
        for (const bool pushesFirst : {true, false}) {
            SCOPED_TRACE(reply);
            // Gives the page the grid 101 that the ticket's reply refers to.
            Answer("STC_SHOP_LOTTO_QUERY shopLotto { grids { id: 101 awards { id: 1 count: 100 } } }");
            const std::string before = shown();
            if (pushesFirst) push(coins += 100);
            Answer(reply);
            if (!pushesFirst) push(coins += 100);
            EXPECT_TRUE(RunUntil([] { return IsOpen("CommonRewardPopup"); }));
            Run(3);
            EXPECT_EQ(shown(), before) << "until the feast ends";
            UIManager::ClosePopup("CommonRewardPopup");
            Run(0.1);
            EXPECT_EQ(shown(), std::to_string(coins));
            // Clears whatever else the reward opened, so that the next round starts on a free
            // page.
            UIManager::CloseAllPopup();
        }
}

TEST_F(SpinTest, WhatItWonIsCountedUpToWhatThePlayerHas) {
    Enter();
    // The count starts at what the player has now less the win of 1500: 2000 - 1500 = 500. It
    // doesn't go below 0, hence 200 starts there. In the last case the amount is still the 1000
    // from before the spin, so there is nothing to count and the number stands still.
    const struct {
        int now;
        const char *from, *to, *why;
    } cases[] = {{2500, "1,000", "2,500", "nothing else came or went"},
                 {2000, "500", "2,000", "something was paid since"},
                 {200, "0", "200", "nearly all was paid since"},
                 {1000, "1,000", "1,000", "the win has yet to arrive"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.why);
        // Brings the number back to 1,000 before each case.
        Answer("STC_BELONGINGS_CHANGE type: BELONG_GOLD_COIN currentValue: 1000");
        Run(1.1);
        Spin(Result("awardType: 1 awardValue: 1500 currentValue: 2500"));
        // Set after the reply, so that the count finds this amount and not one that the reply
        // brought.
        player.Coin = each.now;
        AwaitAward();
        EXPECT_EQ(TextOf("CashButtonHolder/Text"), each.from);
        AwaitEnd();
        EXPECT_EQ(TextOf("CashButtonHolder/Text"), each.to);
    }
}

TEST_F(SpinTest, APressIsRememberedOnceTheReelsRest) {
    Enter();
    Spin(Result("awardType: 1 awardValue: 70"));
    AwaitAward();
    // The reels rest and just the award is being shown: the press sends nothing yet, but starts a
    // spin as soon as this one ends.
    Press("SlotSpinButton");
    EXPECT_FALSE(Asks());
    AwaitEnd();
    Run(0.1);
    EXPECT_TRUE(Asks());
}

TEST_F(SpinTest, AwardsWithAScreenOfTheirOwnOpenItOrEnd) {
    Enter();
    Watch({"AttackPopup", "RandomEventPopup", "StealPopup"});
    // The raid is on player 8, whom the answer names as its target too.
    player.RichlingData = Message<pb::Richling>("playerId: 8");
    const std::string rival = "{ playerId: 8 civilization { id: 1 } }";
    // An award whose target or event is missing opens nothing and ends the spin by itself; the
    // others wait for their popup.
    const struct {
        std::string award, rest, opens;
    } cases[] = {
        {"awardType: 5", "", ""},
        {"awardType: 3", "attackTarget " + rival, "AttackPopup"},
        {"awardType: 4", "raidTarget " + rival, "StealPopup"},
        {"awardType: 5", "event { items { id: 1 } }", "RandomEventPopup"},
        {"awardType: 3", "", ""},
        {"awardType: 8", "", ""},
    };
    for (const auto& [award, rest, opens] : cases) {
        SCOPED_TRACE(award + " " + rest);
        Spin(Result(award, rest));
        Run(7);
        if (award == "awardType: 4") {
            EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_CIVILIZATION playerId: 8 (masked)");
            // The raid opens after the target's village has arrived, so the test has to answer
            // this query first.
            Answer("STC_QUERY_PLAYER_CIVILIZATION civilization { id: 1 }");
        }
        EXPECT_EQ(TakeTold(), opens.empty() ? "20001" : opens);
        EXPECT_EQ(SwipeManager::IsActive(), opens.empty());
        UIManager::CloseAllPopup();
        SpinComplete();  // as the screen does
        // The second call must change nothing: 20001 is told once, and not again for an award that
        // had already ended by itself.
        SpinComplete();  // and whoever else
        EXPECT_EQ(TakeTold(), opens.empty() ? "" : "-" + opens + " 20001");
        EXPECT_TRUE(SwipeManager::IsActive());
    }
}

TEST_F(SpinTest, ALuckyEventEndsTheSpinAlsoWithoutAChoice) {
    Enter();
    Spin(Result("awardType: 5", "event { items { id: 1 } }"));
    ASSERT_TRUE(RunUntil([] { return engine::Screen::Find("BtnChoice"); }));
    EXPECT_EQ(TakeTold(), "");
    // No choice was made and SpinComplete isn't called here; closing the popup has to end the
    // spin, or the page would stay locked.
    UIManager::CloseAllPopup();  // as a way to the shop does
    EXPECT_EQ(TakeTold(), "20001");
}

TEST_F(SpinTest, AScreenThatCannotOpenEndsTheSpin) {
    Enter();
    // Puts a node with an unknown component in the place of each popup, so that none of them can
    // open.
    for (const char* screen : {"AttackPopup", "StealPopup", "RandomEventPopup", "MysteryMineAttackPopup"})
        Offer(screen, R"({"@is": "Nonsense"})");
    const std::pair<const char*, const char*> awards[] = {
        {"awardType: 3", "attackTarget {}"},
        {"awardType: 4", "raidTarget {}"},
        {"awardType: 5", "event { items { id: 1 } }"},
        {"awardType: 8", "spinMineAttack { targetPlayer {} }"},
    };
    for (const auto& [award, target] : awards) {
        SCOPED_TRACE(award);
        Spin(Result(award, target));
        // The village is asked for before the popup is tried, so without an answer the spin would
        // wait here.
        if (award == std::string("awardType: 4")) {
            ASSERT_TRUE(
                RunUntil([this] { return SentNames().find("CTS_QUERY_PLAYER_CIVILIZATION") != std::string::npos; }));
            Answer("STC_QUERY_PLAYER_CIVILIZATION");
        }
        AwaitEnd();
        Run(1.5);  // the change of scene still covers the button
    }
}

TEST_F(SpinTest, WithoutSpinsTheFingerPointsToWhereTheyComeFrom) {
    Enter(3);
    // With one spin left the finger points to the spin button, with none to the place where spins
    // come from. The two fingers exclude each other.
    for (const int left : {1, 0}) {
        Spin(fmt::format("STC_SPIN_START leftSpin: {} spinCounter: 9 spinResult {{ awardType: 1 slotId: [1, 2, 4] }}",
                         left));
        AwaitAward();
        AwaitEnd();
        Run(0.5);
        const engine::Node& page = *engine::Screen::Find("MysteryMachineWindow");
        EXPECT_EQ(page.Find("Finger")->Active(), left > 0);
        EXPECT_EQ(page.Find("FingerToSpins")->Active(), left < 1);
    }
}

// The strip has none: another symbol's place wears the picture, until it is shown itself.
TEST_F(SpinTest, JackpotsAreShownOnAStripWithoutThem) {
    Enter();
    const auto symbols = [this](const std::string& slotIds) {
        Spin("STC_SPIN_START leftSpin: 49 spinCounter: 99 spinResult { awardType: 7 slotId: " + slotIds + "}");
        AwaitAward();
        // Read before the end of the spin, while the reels stand at the result.
        const std::string shown = Symbols();
        AwaitEnd();
        return shown;
    };
    // The jackpots come first, so that some place on the strip has worn the borrowed picture. The
    // triples after them then prove that those five symbols have their own pictures back.
    EXPECT_EQ(symbols("[7, 7, 7]"), "Jackpot Jackpot Jackpot");
    EXPECT_EQ(symbols("[7, 3, 4]"), "Jackpot Attack Steal");
    for (const auto& [id, name] :
         {std::pair{3, "Attack"}, {4, "Steal"}, {5, "LuckyEvent"}, {6, "Spins"}, {9, "Shield"}})
        EXPECT_EQ(symbols(fmt::format("[{0}, {0}, {0}]", id)), fmt::format("{0} {0} {0}", name));
}

TEST_F(SpinTest, TheGuideLeadsThroughTheFirstSpins) {
    GameTest::Enter(1);
    Watch({"AttackPopup"});
    const auto isGuided = [] { return IsOpen("NewPlayerGuidePopup"); };
    // Leaves spinResult open: the award text closes it, and may add a target behind it as the
    // attack below does.
    const auto first = [](const std::string& award) {
        return "STC_SPIN_START leftSpin: 49 spinCounter: 1 spinResult { slotId: [1, 2, 4] awardType: " + award;
    };
    ASSERT_TRUE(RunUntil(isGuided));
    Run(0.1);
    TakeSent();
    // The guide covers the bet button but lets the press on the spin button through.
    EXPECT_NE(Obstacle("BetButton"), "");
    Press("SlotSpinButton");
    // The guide's step is saved before the spin is asked for, and both go out with one press.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 2 value: 1 CTS_SPIN_START bet: 1 (masked)");
    EXPECT_FALSE(isGuided());
    Answer(first("1 awardValue: 70 }"));
    ASSERT_TRUE(RunUntil(isGuided));
    // Far longer than an award takes, to show that it waits for the guide's button and not for
    // time.
    Run(5);
    EXPECT_FALSE(Shown("70"));
    Press("BtnOK");
    EXPECT_TRUE(RunUntil([] { return Shown("70"); }));

    ASSERT_TRUE(RunUntil(isGuided));
    Press("SlotSpinButton");
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 3 value: 1 CTS_SPIN_START bet: 1 (masked)");
    Answer(first("3 } attackTarget {}"));
    ASSERT_TRUE(RunUntil(isGuided));
    // The attack waits in the same way: the popup may open after the guide has been confirmed, not
    // before.
    Run(5);
    EXPECT_FALSE(IsOpen("AttackPopup"));
    Press("BtnOK");
    Run(2.5);
    EXPECT_TRUE(IsOpen("AttackPopup"));
}

// Until a spin is asked for, which wins some coins.
class AutoSpinTest : public SpinTest {
protected:
    void Win(int leftSpin = 49) {
        ASSERT_TRUE(RunUntil([this] { return Asks(); }));
        Answer(fmt::format("STC_SPIN_START leftSpin: {} spinResult {{ awardType: 1 awardValue: 9 slotId: [1, 2, 4] }}",
                           leftSpin));
    }
    // The first win answers the request made by holding; the second answers one that came without
    // another press, which proves that the page goes on by itself.
    void Begin() {
        Hold("SlotSpinButton", 1.2);
        EXPECT_TRUE(IsAuto());
        Win();
        Win();
    }
    // Also checks on each call that time runs at 1.3 while the button says Stop, and at 1
    // otherwise.
    static bool IsAuto() {
        const bool isAuto = Shown("Stop");
        EXPECT_EQ(engine::Time::scale, isAuto ? 1.3f : 1);
        return isAuto;
    }
    // Drops the requests made so far, then gives a new one 10 s to come.
    bool GoesOn() {
        SentNames();
        Run(10);
        return Asks();
    }
};

TEST_F(AutoSpinTest, AHeldButtonSpinsUntilItIsTapped) {
    Enter();
    // Too short a hold is a plain press, which makes one spin; 1.2 s starts the automatic ones.
    Hold("SlotSpinButton", 0.9);
    EXPECT_FALSE(IsAuto());
    Win();
    AwaitEnd();
    EXPECT_FALSE(GoesOn());
    Begin();
    // Stops the series, not the spin already turning, which may still finish.
    Press("SlotSpinButton");
    EXPECT_FALSE(IsAuto());
    EXPECT_FALSE(GoesOn());
}

TEST_F(AutoSpinTest, DiamondsAreCountedToTheEndMeanwhile) {
    Enter();
    player.Diamond += 108;
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    // Just long enough for the number to start moving; it has to arrive although automatic spins
    // start meanwhile.
    Run(0.1);
    Begin();
    EXPECT_EQ(TextOf("DiamondButtonHolder/Text"), std::to_string(player.Diamond));
}

TEST_F(AutoSpinTest, ItEndsWithTheSpinsOrWhenThePlayerLeaves) {
    Enter();
    Begin();
    // An answer with no spins left ends the series without a press.
    Win(0);
    EXPECT_FALSE(GoesOn());
    EXPECT_FALSE(IsAuto());
    player.UpdateSpins(50);
    Begin();
    // Leaving ends the series at once, but the page changes after the spin under way is done. Time
    // has to be back at its normal speed by then, which IsAuto checks too.
    Press("BtnMainCity/ActiveButton");
    EXPECT_FALSE(Shown("Stop"));
    EXPECT_EQ(MainWindow::Instance->CurrentPage(), MainWindowType::SlotMachine) << "a spin is under way";
    EXPECT_TRUE(RunUntil([] { return MainWindow::Instance->CurrentPage() == MainWindowType::Home; }));
    EXPECT_FALSE(IsAuto());
}

TEST_F(AutoSpinTest, NewPlayersHaveNone) {
    Enter(4);
    Hold("SlotSpinButton", 1.2);
    EXPECT_FALSE(IsAuto() || Shown(CfgData::GetText("slot_hold_text").c_str()));
    Win();
    // Level 5 is reached while the spin still turns. That brings the hint about holding, but must
    // not turn the earlier hold into automatic spins.
    HaveVillage(5);
    AwaitEnd();
    EXPECT_FALSE(GoesOn()) << "nobody holds the button";
    EXPECT_TRUE(Shown(CfgData::GetText("slot_hold_text").c_str()));
}

TEST_F(AutoSpinTest, BetsComeWithTheVillagesLevel) {
    Enter(4);
    Press("BetButton");
    EXPECT_EQ(TakeTold(), CfgData::GetText("beilv_kaiqi_tips", 5));
    HaveVillage(5);
    // The bet starts at 1 and goes around: 2, 3, back to 1, then 2, which the next request has to
    // carry.
    for (const char* bet : {"Bet x2", "Bet x3", "Bet x1", "Bet x2"}) {
        Press("BetButton");
        EXPECT_TRUE(Shown(bet)) << bet;
    }
    TakeSent();
    Press("SlotSpinButton");
    EXPECT_EQ(TakeSent(), "CTS_SPIN_START bet: 2 (masked)");
    Answer("STC_SPIN_START leftSpin: 49 spinResult { awardType: 1 slotId: [1, 2, 4] }");
    // A bet can't be changed once its spin has been asked for, so the press has no effect.
    Press("BetButton");
    EXPECT_TRUE(Shown("Bet x2")) << "for the spin that turns";
}

}  // namespace
}  // namespace VX
