/*
 * Checks the player's own mines across their popups: the main view, upgrades, exchange, speeds and
 * the notice that leads there. Have loads a village with given mines into the shared player data,
 * Show opens a popup on it, and then presses, replies and time change what is shown. Since the
 * data outlives a popup, Show closes everything and loads the mines anew before it opens one. The
 * guided tests at the end run the same popups with the new player's guide on top, where the saved
 * guide step, the building levels and the holy water decide whether it speaks up.
 */
#include "data/Mines.h"

#include "data/GuideConst.h"
#include "data/events/MainEvents.h"
#include "data/events/MineEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MinePopups.h"
#include "engine/widgets/RawImage.h"
#include "tests/Guided.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class MinesTest : public ApiTest {
protected:
    // The tip is watched instead of really opened, so its name and its parameter can be compared.
    MinesTest() { Watch({"MinerDiamondTipPopup"}); }

    void Have(const std::string& mines, int level = 1) {
        // Shield and building ids are fixed here; tests vary the mines and, for the guide, the
        // level of the five buildings.
        std::string village = "id: 1 shield: 3 playerMine { " + mines + " } ";
        for (int id = 1; id <= 5; ++id) village += fmt::format("bulidings {{ id: {} level: {} }} ", id, level);
        player.UpdateSelfCivilizationData(Message<pb::Civilization>(village));
    }
    void Show(ScreenName<> popup, const std::string& mines) {
        UIManager::CloseAllPopup();
        Have(mines);
        UIManager::ShowPopup(popup);
        Run(0.1);
        // Drops what opening the popup has told, so that later comparisons see just the effects of
        // the test's own steps.
        TakeTold();
    }
    void Open(const std::string& mines) { Show(PopupConst::GoldHolePopup, mines); }
    template <class T>
    static bool IsOpen(ScreenName<T> popup) {
        return UIManager::ContainsOpenPopup(popup);
    }
    engine::Node& Part(const std::string& name) const { return Find(("GoldHolePopup/" + name).c_str()); }
    std::string PictureOf(const char* name) const {
        const engine::Node& node = Part(name);
        // A picture is either a RawImage with a texture or an Image with a sprite; a node passed
        // here must carry one of them.
        const auto* raw = node.Get<engine::RawImage>();
        return raw ? raw->texture->name : node.Get<engine::Image>()->sprite->name;
    }
    // Takes the node by name from the whole screen, not just from the mines' popup, and needs it
    // to exist.
    static std::string TextOf(const char* node) { return engine::Screen::Find(node)->Get<engine::Text>()->text; }
    static std::string Say(const char* key, int number) { return CfgData::GetText(key, number); }

    // The amounts matter: one exchange costs 200 holy water, so 650 is enough for three with 50
    // left, while 20 crystals are not enough for one.
    const std::string kCoinMine = "coinMine { id: 1 level: 12 count: 1000 speed: 150 } ",
                      kOthers =
                          "holyWatherMine { id: 2 level: 3 count: 650 speed: 4 } "
                          "crystalMine { id: 3 level: 4 count: 20 speed: 1 } ";
    PlayerData& player = *Global::playerData;
};

TEST_F(MinesTest, TheCoinMineFillsUpBetweenTwoMessages) {
    Open(kCoinMine);
    EXPECT_EQ(TextOf("TextProgress"), "1,000");
    Run(3.5);
    // At 150 a minute, 3.5 s are worth more than 8 coins, but the text moves on only when a car
    // arrives, so it still shows 4 more.
    EXPECT_EQ(TextOf("TextProgress"), "1,004") << "after 2 s, when the car has brought them";
    EXPECT_FALSE(Part("Gold1").Active());

    // One coin below what a mine of level 1 holds. The wait would bring several, yet the count has
    // to stop at 28,800.
    Open("coinMine { id: 1 level: 1 count: 28799 speed: 150 }");
    Run(3.5);
    EXPECT_EQ(TextOf("TextProgress"), "28,800") << "it is full";
    EXPECT_TRUE(Part("Gold1").Active());

    // A message from the server overrides the number counted on the screen, even downwards and
    // with no reply to a collect request.
    Answer(
        "STC_SYNC_PLAYER_INFOMATION player { values {} bag {} "
        "civilization { id: 1 playerMine { coinMine { id: 1 level: 1 count: 7 } } } }");
    EXPECT_EQ(TextOf("TextProgress"), "7") << "they were collected, but the reply was lost";
}

TEST_F(MinesTest, WhoLooksAtThemSeesAnAttack) {
    Open(kCoinMine + kOthers);
    Run(2.8);  // the number runs up just now
    // The reply comes while the text is still counting up, so it must stop that run and settle on
    // the lower 700.
    Answer(
        "STC_PLAYER_MINE_QUERY shield: 2 playerMine { coinMine { id: 1 level: 12 count: 700 damageLevel: 1 } "
        "holyWatherMine { id: 2 level: 3 count: 40 } }");
    Run(0.5);
    EXPECT_EQ(TextOf("TextProgress"), "700");
    EXPECT_EQ(TextOf("ImgShieldBoxNum"), "2");
    EXPECT_TRUE(Part("CoinSmoke_01").Active());
    EXPECT_EQ(PictureOf("BtnHolyWater"), "hu1");
}

TEST_F(MinesTest, TheyLookLikeTheirLevelsAndTheirState) {
    const auto pictures = [this] {
        std::string names;
        for (const char* name : {"ImgMineDoor1", "ImgMine", "ImgTree", "ImgBowl1", "BtnHolyWater", "BtnCrystal"})
            Told::Add(names, PictureOf(name));
        return names;
    };
    // The pictures follow level and amount. Here 199 holy water shows the plain hu1; the second
    // set, with 200 at a higher level, shows hu3_f. The red dot on the exchange appears there too,
    // as the price of 200 is reached.
    Open("coinMine { id: 1 level: 29 } holyWatherMine { id: 2 level: 13 count: 199 } crystalMine { id: 3 level: 14 }");
    EXPECT_EQ(pictures(), "goldHole_gold1 goldHole_mine1 goldHole_tree1 goldHole_Pot1 hu1 crystal_box2_empty");
    EXPECT_FALSE(Part("BtnChange/reddot").Active());

    Open(
        "coinMine { id: 1 level: 100 damageLevel: 2 } "
        "holyWatherMine { id: 2 level: 27 count: 200 mineBuff { value: 5 leftMs: 62500 } } "
        "crystalMine { id: 3 level: 999 count: 50 damageLevel: 7 }");
    EXPECT_EQ(pictures(), "goldHole_gold2 goldHole_mine10 goldHole_tree2 goldHole_Pot3 hu3_f crystal_box3_full");
    EXPECT_TRUE(Part("BtnChange/reddot").Active());
    std::string smokes;
    for (const char* smoke : {"CoinSmoke_01", "CoinSmoke_02", "CoinSmoke_03", "TreeSmoke_01", "TreeSmoke_02",
                              "TreeSmoke_03", "DiamondSmoke_01", "DiamondSmoke_02", "DiamondSmoke_03"})
        if (Part(smoke).Active()) Told::Add(smokes, smoke);
    // The number of the smoke is the damageLevel, but there are just three of them: 2 gives the
    // second, and 7 is held at the third. The undamaged holy water mine shows none.
    EXPECT_EQ(smokes, "CoinSmoke_02 DiamondSmoke_03");
    EXPECT_EQ(TextOf("ImgShieldBoxNum"), "3");
    EXPECT_FALSE(Part("ImgCrystale").Active());
    // 62500 ms are 62.5 s, and the half second is cut off, not rounded up.
    EXPECT_EQ(TextOf("TxtWaterTime"), "00:01:02");
    Press("GoldHolePopup/ImgWater");
    EXPECT_TRUE(Shown(Say("mine_buff_text", 5).c_str()));
    // The player data and the screen are moved on together, 120 frames of 1/60 s. That takes 2 s
    // from 62.5 s and leaves 60.5 s, shown as one minute.
    for (int frame = 0; frame < 60 * 2; ++frame) {
        player.Update();
        Run(1 / 60.0);
    }
    EXPECT_EQ(TextOf("TxtWaterTime"), "00:01:00");
}

TEST_F(MinesTest, TheMerchantPaysOutFromTenDiamondsOn) {
    // The level is asked before the amount: at level 9 even 50 diamonds are refused, at level 10
    // the refusal is for having 9 instead of 10. An empty answer means that no tip opens and the
    // diamonds are requested.
    const struct {
        int level, diamonds;
        std::string says, answers;
    } cases[] = {
        {9, 50, Say("shangren_jiesuo2", 10), Say("shangren_jiesuo", 10)},
        {10, 9, CfgData::GetText("shangren_maoyizhong"), CfgData::GetText("shangren_tishi", "0.5")},
        {10, 10, Say("shangren_kelingqu", 10), ""},
    };
    for (const auto& [level, diamonds, says, answers] : cases) {
        Open(fmt::format("coinMine {{ id: 1 level: {} diamond: {} speedDiamond: 0.5 }}", level, diamonds));
        Run(1);
        EXPECT_TRUE(Shown(says.c_str())) << says;
        Press("BtnDiamondReback");
        Run(0.1);
        EXPECT_EQ(TakeTold(), answers.empty() ? "" : "MinerDiamondTipPopup");
        if (!answers.empty()) {
            EXPECT_EQ(std::any_cast<std::string>(WatchedPopup::parameter), answers);
        }
    }
    // The requests weren't taken inside the loop, so a single one here also proves that the two
    // refused presses sent nothing.
    EXPECT_EQ(TakeSent(), "CTS_MINE_COLLECT_DIAMOND (masked)");
    // The diamonds stay on the screen until the reply confirms them.
    EXPECT_TRUE(Part("ImgDiamond").Active());
    Answer("STC_MINE_COLLECT_DIAMOND collectDiamond: 10");
    EXPECT_FALSE(Part("ImgDiamond").Active());
}

TEST_F(MinesTest, CoinsAreCollectedAndThenTheRestIsOfferedForExchange) {
    Open(kCoinMine + kOthers);
    Press("BtnClaim");
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_COLLECT (masked)");
    // The mine comes back without a count, which is zero, so the text has to fall to 0 whatever it
    // had counted up to.
    Answer("STC_GOLD_HOLE_COLLECT coin: 1002 mine { id: 1 level: 12 speed: 150 }");
    Run(1);
    // The exchange must not cover the reward, so it waits until that popup is closed.
    EXPECT_FALSE(IsOpen(PopupConst::GoldHoleExchangePopup));
    Press("CommonRewardPopup/Mask");
    EXPECT_EQ(TextOf("GoldHolePopup/TextProgress"), "0");
    EXPECT_TRUE(IsOpen(PopupConst::GoldHoleExchangePopup));
    UIManager::ClosePopup(PopupConst::GoldHoleExchangePopup);
    Press("BtnClaim");  // again only after 10 s
    EXPECT_EQ(TakeSent(), "");
    Run(10);
    Press("BtnClaim");
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_COLLECT (masked)");
    // Two replies give two rewards in a row. The exchange may follow only after the second is
    // closed, not between them.
    for (const char* coins : {"1002", "7"})  // it was late
        Answer(std::string("STC_GOLD_HOLE_COLLECT mine { id: 1 level: 12 speed: 150 } coin: ") + coins);
    Run(1);
    Press("CommonRewardPopup/Mask");
    EXPECT_FALSE(IsOpen(PopupConst::GoldHoleExchangePopup)) << "it would hide what the first one has brought";
    Press("CommonRewardPopup/Mask");
    EXPECT_TRUE(IsOpen(PopupConst::GoldHoleExchangePopup));
}

TEST_F(MinesTest, AQuestLeadsToTheUpgradesUntilItIsDone) {
    const auto have = [this](const std::string& task) {
        // The popup learns of a changed quest through the event, so setting the data has to come
        // first and the broadcast after it.
        player.UpdateMineTask(LIST(Message<pb::TaskPack>(task), tasks));
        EventManager::Broadcast(EventIds::Event_MineTask_Update);
    };
    Open(kCoinMine);
    EXPECT_FALSE(Part("GradeDraw").Active());
    have("tasks { id: 423001 value: 1 maxValue: 2 items { id: 3 count: 25 } }");
    const std::string task = Say("task_23", 2);
    // The progress is coloured while it is below the goal and plain once it reaches it, as in 2/2
    // further down.
    EXPECT_EQ(TextOf("GradeDrawText"), task + " (<color=#FF5B45>1</color>/2)");
    // While the quest is unfinished, the box just shows what is inside. Once it is done, the same
    // press asks for the reward.
    Press("ImgRewardBox");
    EXPECT_TRUE(Shown("25"));
    Press("TaskImgTip");
    EXPECT_FALSE(Shown("25"));
    Press("GradeDrawText");
    EXPECT_TRUE(IsOpen(PopupConst::GoldHoleLvUpPopup));
    UIManager::ClosePopup(PopupConst::GoldHoleLvUpPopup);
    EXPECT_EQ(TakeSent(), "");

    Press("ImgRewardBox");
    // The quest is completed while its tip is open, and the update has to close the tip.
    have("tasks { id: 423001 value: 2 maxValue: 2 }");
    EXPECT_FALSE(Shown("25"));
    EXPECT_EQ(TextOf("GradeDrawText"), task + " (2/2)");
    Press("ImgRewardBox");
    EXPECT_EQ(TakeSent(), "CTS_MINE_TASK_COLLECT_AWARD taskId: 423001 (masked)");
    // The reply carries the next quest, which replaces the old one without a broadcast from the
    // test.
    Answer("STC_MINE_TASK_COLLECT_AWARD taskPack { tasks { id: 423002 value: 2 maxValue: 5 } }");
    EXPECT_EQ(TextOf("GradeDrawText"), Say("task_23", 5) + " (<color=#FF5B45>2</color>/5)");
    have("tasks { id: 423002 value: 5 maxValue: 5 state: TASK_COLLECT }");
    EXPECT_FALSE(Part("GradeDraw").Active()) << "it was the last one";
}

TEST_F(MinesTest, AMineIsRaisedOrRepaired) {
    Show(PopupConst::GoldHoleLvUpPopup,
         "coinMine { id: 1 level: 5 speed: 1234 costCoin: 7500 } holyWatherMine { id: 2 level: 3 costDiamond: 7 } "
         "crystalMine { id: 3 level: 2 damageLevel: 1 }");
    for (const char* text : {"Output: 1,234/min", "7,500", "7", "Level 5"}) EXPECT_TRUE(Shown(text)) << text;
    // Holy water at level 3 can't be raised while the gold mine is at level 5: the message asks
    // for level 6, and nothing is sent. After the gold mine has reached 6, the same button works.
    Press("BtnBuy#2");
    EXPECT_EQ(TakeTold(), Say("kuangdong_xianzhi", 6)) << "of the gold mine";
    EXPECT_EQ(TakeSent(), "");
    Press("BtnRepair");
    // Repairing uses the same request as upgrading; the damaged mine has a different button for
    // it.
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_UPGRADE mineId: 3 (masked)");
    Answer("STC_GOLD_HOLE_UPGRADE mine { id: 3 level: 2 cutDown: 15 }");
    EXPECT_TRUE(Shown("15%"));
    Press("BtnBuy");
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_UPGRADE mineId: 1 (masked)");
    Answer("STC_GOLD_HOLE_UPGRADE mine { id: 1 level: 6 }");
    EXPECT_TRUE(Shown("Level 6"));
    Press("BtnBuy#2");
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_UPGRADE mineId: 2 (masked)");
}

TEST_F(MinesTest, AsMuchIsExchangedAsThePlayerChooses) {
    Show(PopupConst::GoldHoleExchangePopup, kOthers);  // 3 times the price in holy water, not once in crystals
    const auto number = [](const char* row) {
        return TextOf(("GoldHoleExchangePopup/TextNum" + std::string(row)).c_str());
    };
    // Row 1 is paid in crystals, row 2 in holy water. Each starts at the most the player can
    // afford: 20 crystals give 0, 650 / 200 gives 3.
    EXPECT_EQ(number("#1") + " " + number("#2"), "0 3") << engine::Screen::Outline();
    Press("BtnBuy#1");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_316"));
    // Neither button may leave the range: row 1 stays at 0, and row 2 can't go beyond the 3 that
    // are affordable.
    Press("BtnAdd#1");
    Press("BtnMinus#1");
    Press("BtnAdd#2");
    EXPECT_EQ(number("#1") + " " + number("#2"), "0 3");
    // One press more than there are steps down, and the number stops at 1, not at 0.
    for (int i = 0; i < 4; ++i) Press("BtnMinus#2");
    EXPECT_EQ(number("#2"), "1");
    Press("BtnAdd#2");
    Press("BtnBuy#2");
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_COMBINE mineId: 2 count: 2 (masked)");
    // 650 less 2 x 200 leaves 250, which is enough for one more, so the row goes back to 1.
    Answer("STC_GOLD_HOLE_COMBINE mine { id: 2 count: 250 }");
    EXPECT_EQ(number("#2"), "1");
    EXPECT_TRUE(Shown("250"));
}

TEST_F(MinesTest, SpeedsCountABuffWhileItLasts) {
    // The buff of the crystal mine has no time left and isn't counted, so 11 stays 11; the holy
    // water's has 9 s left, and 30 + 7 gives 37.
    Show(PopupConst::MinerSpeedPopup,
         "coinMine { speed: 1234 speedDiamond: 0.02 } crystalMine { speed: 11 mineBuff { value: 5 } } "
         "holyWatherMine { speed: 30 mineBuff { value: 7 leftMs: 9000 } }");
    for (const char* text : {"Gold mine: 1,234", "Crystal mine: 11", "Holy spring: 37", "Merchant: 0.02"})
        EXPECT_TRUE(Shown(text)) << text;
}

TEST_F(MinesTest, ANoticeLeadsToTheMines) {
    Show(PopupConst::GoldHoleNoticePopup, kOthers);
    Press("BtnCancel");
    EXPECT_FALSE(player.isAutoOpenExchange || IsOpen(PopupConst::GoldHoleNoticePopup));
    Show(PopupConst::GoldHoleNoticePopup, kOthers);
    Press("BtnOk");
    // The wish to see the exchange is kept in the player data, because the mines open only when
    // the query is answered.
    EXPECT_TRUE(player.isAutoOpenExchange);
    EXPECT_EQ(TakeSent(), "CTS_PLAYER_MINE_QUERY sceneId: 1 (masked)");
    Answer("STC_PLAYER_MINE_QUERY sceneId: 1");
    Run(0.1);
    EXPECT_TRUE(IsOpen(PopupConst::GoldHolePopup));
    EXPECT_TRUE(IsOpen(PopupConst::GoldHoleExchangePopup)) << "which the notice promised";
    // Opened again with the same amounts, the mines no longer bring up the exchange, as the wish
    // was used up the first time.
    Open(kCoinMine + kOthers);
    EXPECT_FALSE(IsOpen(PopupConst::GoldHoleExchangePopup)) << "once";
}

using MinesGuideTest = Guided<MinesTest>;

// From the first upgrade over the first exchange back to the slot machine.
TEST_F(MinesGuideTest, ANewPlayerIsGuidedThroughThem) {
    // Sets the saved progress from which the guide goes on to the mines; it has to be there before
    // the popup opens.
    NetProxy::ReqSaveGuide(GuideConst::Home0);
    Have(kCoinMine + kOthers);
    UIManager::ShowPopup(PopupConst::GoldHolePopup);
    EXPECT_EQ(Step(), GuideConst::OneGoldHole4);
    Press("BtnUpgrade");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    EXPECT_EQ(Step(), GuideConst::OneGoldHole5);
    Pass(GuideConst::OneGoldHole5);
    EXPECT_EQ(Step(), GuideConst::OneGoldHole6);
    // Clears what the earlier steps have sent, so the next comparison holds just what this
    // purchase causes.
    TakeSent();
    Press("GoldHoleLvUpItem/BtnBuy");
    // The progress of the guide is saved before the upgrade is requested, and the order of the two
    // is part of the check.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 11 value: 1 CTS_GOLD_HOLE_UPGRADE mineId: 1 (masked)");
    Run(0.1);
    // In the guide the upgrade popup closes with the purchase, without waiting for the reply.
    // Outside of it, the popup stays open for more.
    EXPECT_FALSE(IsOpen(PopupConst::GoldHoleLvUpPopup));
    Answer("STC_GOLD_HOLE_UPGRADE mine { id: 1 level: 13 }");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");

    EXPECT_EQ(Step(), GuideConst::OneGoldHoleExc8);
    Press("BtnChange");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    EXPECT_EQ(Step(), GuideConst::OneGoldHoleExc9);
    Pass(GuideConst::OneGoldHoleExc9);
    EXPECT_EQ(Step(), GuideConst::OneGoldHoleExc11);
    Press("BtnBuy#2");  // the one of the holy water
    EXPECT_EQ(TakeSent(), "CTS_GOLD_HOLE_COMBINE mineId: 2 count: 3 (masked)");
    Run(0.1);
    EXPECT_FALSE(IsOpen(PopupConst::GoldHoleExchangePopup));
    // Three exchanges at 200 take 600 of the 650, which leaves 50.
    Answer("STC_GOLD_HOLE_COMBINE mine { id: 2 count: 50 } items { id: 3 count: 30 }");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    Run(1);
    Press("CommonRewardPopup/Mask");
    Run(0.2);
    UIManager::ClosePopup(PopupConst::RewardEffectPopup);  // there is no counter to fly to

    Run(4);  // a gift that glows there can be taken first
    EXPECT_EQ(Step(), GuideConst::OneGoldHoleExc12);
    Press("GoldHolePopup/CloseBtn");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 17 value: 1");
    EXPECT_FALSE(IsOpen(PopupConst::GoldHolePopup));
}

TEST_F(MinesGuideTest, WhoeverComesLaterWalksAlone) {
    struct Listener : engine::Object {
        void OnJump(const PageJump&) { ++jumps; }
        int jumps = 0;
    } listener;
    EventManager::Listen(EventIds::Event_SkipToAnywhere, engine::Call<&Listener::OnJump>(listener));
    NetProxy::ReqSaveGuide(GuideConst::Home0);
    // Mines and saved progress are those of the guided run; the buildings at level 6 instead of 1
    // are what keeps the guide silent.
    Have(kCoinMine + kOthers, 6);
    UIManager::ShowPopup(PopupConst::GoldHolePopup);
    Run(0.5);
    Press("BtnUpgrade");
    Run(0.1);
    Press("GoldHoleLvUpItem/BtnBuy");
    Answer("STC_GOLD_HOLE_UPGRADE mine { id: 1 level: 13 }");
    Run(0.5);
    ASSERT_TRUE(IsOpen(PopupConst::GoldHoleLvUpPopup)) << "for the next upgrade";
    Press("GoldHoleLvUpPopup/CloseBtn");
    Press("GoldHolePopup/CloseBtn");
    Run(0.1);
    EXPECT_EQ(listener.jumps, 0) << "the village is still in front";
    EXPECT_EQ(TakeTold(), "") << "no finger";
}

TEST_F(MinesGuideTest, TheExchangeWaitsForHolyWater) {
    NetProxy::ReqSaveGuide(GuideConst::OneGoldHole2);
    // 24 holy water is below the price of 200, so the step about the exchange can't be done and
    // must not start, even though there are 60 crystals.
    Open(kCoinMine + "holyWatherMine { id: 2 count: 24 } crystalMine { id: 3 count: 60 } ");
    Run(0.5);
    EXPECT_EQ(TakeTold(), "");
    Press("BtnChange");
    Run(0.5);
    EXPECT_EQ(TakeTold(), "");
    Press("BtnBuy#2");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_315"));
    EXPECT_TRUE(IsOpen(PopupConst::GoldHoleExchangePopup));
    Press("GoldHoleExchangePopup/CloseBtn");
    TakeSent();
    Press("GoldHolePopup/CloseBtn");
    EXPECT_EQ(TakeSent(), "") << "the guide isn't over";

    // With 650 holy water the guide picks up at the exchange, although the mines were opened and
    // closed in between.
    Have(kCoinMine + kOthers);
    UIManager::ShowPopup(PopupConst::GoldHolePopup);
    EXPECT_EQ(Step(), GuideConst::OneGoldHoleExc8);
}

}  // namespace
}  // namespace VX
