/*
 * Plays the whole client for a long time against a game server in the same process, reached
 * through a line that replaces the socket. One test follows the guide from a new player to the
 * second chapter, one spins thousands of times while requests fail, and one presses whatever can
 * be touched. Server data is prepared before Enter, which starts the client and logs in. The tests
 * steer by what is on the screen and compare the client's numbers with the server's. Seeds are set
 * for the server, the engine and the tests' own choices.
 */
#include <map>

#include "data/GuideConst.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/Control.h"
#include "monkey/DirectLine.h"
#include "tests/ClientTest.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

// Long plays of the whole client against a game server on the same thread, so that each run is the same.
class LongPlayTest : public ClientTest {
protected:
    LongPlayTest() {
        Socket::make = [this](const std::string&, Socket::Sink sink) {
            return std::make_shared<DirectLine>(game, std::move(sink));
        };
        game.random.seed(1);
        engine::Settings::Set("accountSdk", {{"pay", "cancelled"}});  // `game` would never hear of a payment
    }
    // The maker set in the constructor holds a pointer to this fixture, so it must not outlive it.
    ~LongPlayTest() override { Socket::make = mMakeSocket; }

    // One who has seen the guide and may go everywhere.
    void MakeOldPlayer() {
        // Works on the server's data, so it has to come before Enter: the client learns of it as
        // it logs in. Every step of the guide is marked as seen under its node.
        game.MakePlayer("Ada");
        for (auto& building : *game.Village().mutable_bulidings()) game.SetLevel(game.Village(), building, 9);
        for (auto& step : game.tables.CfgNewPlayerGuide.items()) game.Values().add_guidevalues()->set_id(step.node());
        game.Village().set_spin(20'000);
    }
    void Enter() {
        Start();
        LogIn();
        ASSERT_TRUE(WaitFor([] { return CanTouch("SlotSpinButton"); })) << engine::Screen::Outline();
        engine::Log::level = engine::Log::kNone;
        // Seeded only now, so the play doesn't depend on how many random numbers the start has
        // used.
        engine::Random::Seed(1);
    }

    // The name may belong to a part of a control, such as its picture, so the control is looked
    // for from there upwards. A missing node, a control that is not usable and anything lying over
    // it all give false.
    static bool CanTouch(const char* name) {
        const engine::Node* node = engine::Screen::Find(name);
        const auto* control = node ? node->GetAbove<engine::Control>() : nullptr;
        return control && control->Usable() && engine::Touch::Obstacle(*node).empty();
    }
    // The order of the names is their priority, and one call presses at most one of them.
    static bool PressFirst(std::initializer_list<const char*> names) {  // that can be touched
        const auto found = std::ranges::find_if(names, &CanTouch);
        if (found != names.end()) Press(*found);
        return found != names.end();
    }
    static bool AnswerPopup() {  // whatever a spin or a level has opened
        return PressFirst({"NewPlayerGuidePopup/BtnOK", "BtnSure", "OK", "next", "CommonRewardPopup/Mask",
                           "AttackPopup/BtnAttack3", "BtnAttackMine", "StealTarget1", "StealTarget2", "StealTarget3",
                           "BtnChoice", "BtnCollect"});
    }

    // Whether nothing has been spun or built for some minutes.
    bool Hangs() {
        // Progress is a change in the server's spin counter or stars. The exchange stores the new
        // pair and hands back the old one, so the clock restarts only on a change. After 240
        // seconds of game time without one, the play counts as stuck.
        const std::pair done(game.Values().spincounter(), game.Values().star());
        if (std::exchange(mDone, done) != done) mDoneAt = engine::Time::now;
        return engine::Time::now > mDoneAt + 240;
    }

    sandbox::Game game;

private:
    // Initialised before the constructor's body runs, so it keeps the maker that was there before
    // the body replaces it.
    const Socket::Maker mMakeSocket = Socket::make;
    std::pair<int, int> mDone;
    double mDoneAt = engine::Time::now;
};

TEST_F(LongPlayTest, ANewPlayerReachesTheSecondChapter) {
    Enter();
    const PlayerData& player = *Global::playerData;
    // Counts only the buildings at the village's current level. Those already ahead need nothing
    // for the next one.
    const auto canBuild = [&player] {
        int64_t cost = 0;
        for (const auto& building : player.CivilizationData->bulidings())
            if (building.level() == player.GetCiviUpdateLv()) cost += building.upgradecoin();
        return player.Coin >= cost;
    };
    while (player.CivilizationId < 2) {
        ASSERT_FALSE(Hangs()) << engine::Screen::Outline();
        constexpr int64_t kHour = 3'600'000;
        // With fewer spins left than the bet takes, nothing could be spun, so time moves on for
        // the server instead of the test waiting.
        if (game.Village().spin() < Global::betData->CurBet()) game.Pass(kHour);
        // At most one press each round, the first that is possible. Popups come first, as they
        // cover the rest. BtnAutoBuy stands before CloseBtn, or the window would be closed before
        // anything is bought in it.
        AnswerPopup() ||
            (canBuild() ? PressFirst({"BtnAutoBuy", "CloseBtn", "BtnLevelUp", "BtnMainCity/ActiveButton"})
                        : PressFirst({"CloseBtn", "BtnSlotMachine/ActiveButton", "SlotSpinButton"})) ||
            PressFirst({"SlotSpinButton", "BtnSlotMachine/ActiveButton", "BtnMainCity/ActiveButton", "BtnLevelUp",
                        "BtnAutoBuy", "BtnQuest", "BtnChallengeTower", "BtnChallenge", "BtnAttack1", "BetButton",
                        "Menu", "BtnSetting"});  // where the guide leads
        Run(0.5);
    }
    EXPECT_TRUE(RunUntil([] { return Shown("Chapter 2"); }));
    using G = GuideConst;
    for (const int step : {G::Slot1, G::Slot2, G::Home0, G::BackSpin, G::Attack1, G::Task2, G::ChallengeTower0, G::Bet1,
                           G::BindingAccout1})
        EXPECT_TRUE(player.CheckGuideOver(step)) << step;
}

// Ten thousand spins in all, by players whose chances differ, since tests run side by side.
class ManySpinsTest : public LongPlayTest, public testing::WithParamInterface<int> {};
// The end of the range is excluded, so this makes players 1 to 5, with 2000 spins each.
INSTANTIATE_TEST_SUITE_P(Players, ManySpinsTest, testing::Range(1, 6));

TEST_P(ManySpinsTest, AutomaticSpinsEndReadyForTheNext) {
    MakeOldPlayer();
    game.random.seed(GetParam());
    // Out of 940 in all, so about 96 of 100 spins bring coins.
    game.weights[pb::SPIN_AWARD_COIN] = 900;  // the others, of 40 together, take a screen and touches each
    Enter();

    // Now and then a request is refused, or its reply comes late or never.
    std::mt19937 chance(GetParam());
    // Picks a request, a spin in three cases of seven, and has the server refuse it, hold its
    // reply back or drop it. The choices have a generator of their own, so they repeat for each
    // player.
    const auto disturb = [&] {
        constexpr pb::COMMAND_ID kRequests[] = {
            pb::CTS_SPIN_START, pb::CTS_SPIN_START, pb::CTS_SPIN_START,   pb::CTS_QUERY_PLAYER_CIVILIZATION,
            pb::CTS_STEAL_DIG,  pb::CTS_ATTACK,     pb::CTS_RANDOM_EVENT,
        };
        const auto request = kRequests[chance() % std::size(kRequests)];
        const auto fault = chance() % 3;
        fault == 0 ? game.Refuse(request, pb::FAILURE) : fault == 1 ? game.Hold(request) : game.Drop(request);
    };
    // No new faults are set in the last 100 spins, which leaves the client time to catch up before
    // the final comparison.
    constexpr int kSpins = 2000, kCalm = 100;  // at the end
    for (int spins = 0; spins < kSpins;) {
        ASSERT_FALSE(Hangs()) << engine::Screen::Outline();
        // Waits up to 6 seconds (24 frames of 0.25) for the next spin and stops as soon as the
        // server has counted one.
        for (int frame = 0; frame < 24 && game.Values().spincounter() == spins; ++frame) engine::Frame::Run(0.25);
        if (const int before = std::exchange(spins, game.Values().spincounter()); spins != before) {
            if (spins < kSpins - kCalm && chance() % 20 == 0) disturb();
            continue;
        }
        // Only reached when no spin came in that time. A reply held back may be the cause, so one
        // time in three they are released. Otherwise a popup wants an answer, or the automatic
        // spins have ended and a long press starts them again.
        if (chance() % 3 == 0) game.Release();
        if (!AnswerPopup() && engine::Screen::Find("SlotSpinButton/AutoLook")) Hold("SlotSpinButton", 1.2);
    }

    ASSERT_TRUE(RunUntil([] { return CanTouch("SlotSpinButton"); }));
    Press("SlotSpinButton");  // to stop
    // Swiping is off while a spin runs, so its return tells that the last one has ended. The
    // single spin that follows must take it away and give it back in the same way.
    ASSERT_TRUE(RunUntil(&SwipeManager::IsActive));
    game.nextAward = pb::SPIN_AWARD_COIN;
    Press("SlotSpinButton");
    EXPECT_FALSE(SwipeManager::IsActive());
    ASSERT_TRUE(RunUntil(&SwipeManager::IsActive));
    // Exactly one more, so stopping must not let another automatic spin through.
    EXPECT_EQ(game.Values().spincounter(), kSpins + 1);
    EXPECT_EQ(Global::playerData->Coin, game.Values().gold());
    EXPECT_EQ(Global::playerData->CivilizationData->spin(), game.Village().spin());
}

// Opens about ninety screens, and mostly uses what it has used least.
TEST_F(LongPlayTest, WhoeverPressesThisAndThatStaysInStepWithTheServer) {
    MakeOldPlayer();
    // Plenty of both, so that the presses seldom fail for want of money.
    game.Values().set_gold(9'000'000'000);
    game.Values().set_diamond(9'000'000);
    Enter();
    // Names a control by its screen and its own name. Equal names on one screen, such as the rows
    // of a list, count as one.
    const auto nameOf = [](const engine::Control* control) {
        const engine::Node* screen = control->node.Parent();
        while (screen && !screen->IsScreen()) screen = screen->Parent();
        return (screen ? screen->name + "/" : "") + control->node.name;
    };
    std::mt19937 chance(1);
    std::map<std::string, int> used;
    // Looks up with find, since the index operator would add an entry for every control that is
    // merely compared, and the size of the map decides when the loop ends.
    const auto uses = [&](const engine::Control* control) {
        const auto found = used.find(nameOf(control));
        return found == used.end() ? 0 : found->second;
    };
    for (int step = 0, apart = 0; step < 10000 && used.size() <= 300; ++step) {
        auto controls = engine::Scene::Root().GetAll<engine::Control>(false);
        // Puts the least used first and keeps the order of the tree among equals. One time in
        // three the shuffle undoes this, so that the paths vary.
        std::ranges::stable_sort(controls, {}, uses);
        if (chance() % 3 == 0) std::ranges::shuffle(controls, chance);
        const engine::Reach reach;
        const auto next = std::ranges::find_if(
            controls, [&reach](auto* each) { return each->Usable() && reach.Obstacle(each->node).empty(); });
        if (next == controls.end()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(3));  // who changes the language starts anew
            engine::Frame::Run(0.05);
            continue;
        }
        engine::Control& control = **next;
        // Taken before the press, which may close the screen and destroy the control.
        const std::string name = nameOf(&control);
        ++used[name];
        if (chance() % 10 == 0) engine::Touch::Type(control.node, "7");
        engine::Touch::Press(control.node);
        // Moves the finger before it is lifted, by -100 to 99 across and -200 to 199 up or down.
        // The remainder becomes a float before the subtraction, as it is unsigned and would wrap
        // around below zero.
        if (chance() % 10 == 0) engine::Touch::MoveBy({float(chance() % 200) - 100, float(chance() % 400) - 200});
        engine::Touch::Up();
        for (auto frames = chance() % 20; frames > 0; --frames) engine::Frame::Run(0.05);
        const PlayerData& player = *Global::playerData;
        const bool same = player.Coin == game.Values().gold() && player.Diamond == game.Values().diamond() &&
                          player.Star == game.Values().star() && player.Cup == game.Values().cup();
        // Counts the steps in a row on which the two sides differ. One match, or being logged out,
        // sets it back to 0, and 40 in a row fail the test.
        apart = same || !player.isLogin ? 0 : apart + 1;  // a reward counts once it has been shown
        ASSERT_LT(apart, 40) << "after " << name << "\n" << engine::Screen::Outline();
    }
    // Fails if the 10000 steps, idle ones included, ran out before 301 different names were
    // pressed.
    EXPECT_GT(used.size(), 300u);
}

}  // namespace
}  // namespace VX
