/*
 * Commands are written into a pipe that the terminal reads, and what it prints is collected in a
 * string. The fixture builds a small shop whose buttons change its title, so the effect of a
 * command can be read from the next outline or from the screen itself. Time passes only in Run,
 * which makes waits and failures predictable. The last test uses a real terminal in a process of
 * its own.
 */
#include "engine/terminal/Terminal.h"

#include <pty.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <csignal>
#include <sstream>

#include "engine/program/Application.h"
#include "engine/stage/Screen.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Text.h"
#include "tests/World.h"

using namespace engine;

namespace {

class Shop : public Component {
public:
    using Component::Component;
    void Start() override {
        for (Node* cell : node.Find("Goods")->Children())
            cell->Find("BtnBuy")->Get<Button>()->onClick += Callback<>(*this, [this, cell] {
                // A button that can't be pressed is printed in round brackets instead of square
                // ones, so the outline shows this too.
                cell->Find("BtnBuy")->Get<Button>()->interactable = false;
                node.Find("Title")->Get<Text>()->text = "Bought " + cell->Find("Name")->Get<Text>()->text;
            });
    }
};
COMPONENT(Shop);

// Does nothing itself. It marks a node as a row, which gets a line of its own in the outline.
class Good : public Component {
public:
    using Component::Component;
};
COMPONENT(Good);

class TerminalTest : public World {
protected:
    TerminalTest() {
        if (pipe(mPipe) != 0) ADD_FAILURE();
        Make(
            R"({"@is": "Shop", "Title": {"@is": "Text", "@richText": true, "@size": [400, 50], "@pos": [0, 500], "@text": "Shop <b>12</b>"},
                 "Name": {"@is": "InputField Image", "@size": [400, 80], "@pos": [0, 300], "Text": "Text"},
                 "Goods": {
                     "One": {"@is": "Good", "Name": {"@is": "Text", "@size": [90, 50], "@pos": [-200, 0], "@text": "coins"},
                             "BtnBuy": {"@is": "Image Button", "@size": [90, 90], "Label": {"@is": "Text", "@text": "Buy"}}},
                     "Two": {"@is": "Good", "@pos": [0, -200],
                             "Name": {"@is": "Text", "@size": [90, 50], "@pos": [-200, 0], "@text": "spins"},
                             "BtnBuy": {"@is": "Image Button", "@size": [90, 90]}}}})",
            "ShopPopup");
        terminal = std::make_unique<Terminal>(mPipe[0], output);
    }
    ~TerminalTest() override {
        close(mPipe[0]);
        if (mPipe[1] >= 0) close(mPipe[1]);
    }
    // Returns only what was printed since this call. An empty text writes nothing and just lets
    // time pass.
    std::string Say(const std::string& lines, double seconds = 2) {
        output.str("");
        EXPECT_EQ(write(mPipe[1], lines.data(), lines.size()), ssize_t(lines.size()));
        Run(seconds);
        return output.str();
    }
    // The reader now meets the end of its input. The -1 tells the destructor that this end is
    // closed already.
    void End() { close(std::exchange(mPipe[1], -1)); }

    std::ostringstream output;
    std::unique_ptr<Terminal> terminal;

private:
    int mPipe[2];
};

TEST_F(TerminalTest, ShowsTheScreenWhenItChangesAndTakesCommands) {
    EXPECT_EQ(Say(""),
              "ShopPopup: Shop 12 · [Name: \"\"]\n"
              "  One: coins · [BtnBuy: Buy]\n"
              "  Two: spins · [BtnBuy#2]\n");
    Screen::Find("Title")->Get<Text>()->text = "Shop 11";  // as a countdown does
    // Only a number has changed, which isn't worth a new outline, or a countdown would print one
    // every second.
    EXPECT_EQ(Say(""), "");
    EXPECT_EQ(Say("press BtnBuy#2\n"),
              "> press BtnBuy#2\n"
              "ShopPopup: Bought spins · [Name: \"\"]\n"
              "  One: coins · [BtnBuy: Buy]\n"
              "  Two: spins · (BtnBuy#2)\n");
    EXPECT_NE(Say("type Name \"Ann Lee\"\n").find("[Name: \"Ann Lee\"]"), std::string::npos);
    // Mistakes are reported and the next line is taken, so the program still runs after them.
    EXPECT_EQ(Say("press Sell\njump\nwait nothing 0.5\n", 3),
              "> press Sell\nthere is no Sell on the screen\n"
              "> jump\nthere is no command jump; help lists them\n"
              "> wait nothing 0.5\nnothing didn't show\n");
    EXPECT_TRUE(Application::running);
}

TEST_F(TerminalTest, AScriptThatExpectsInVainFails) {
    // Buy is the label of the first button, so coins are bought, and both expectations are met.
    Say("expect \"Shop 12\"\npress Buy\nexpect Bought coins\n");
    EXPECT_TRUE(Application::running);
    EXPECT_NE(Say("expect Bought spins 1\n").find("Bought coins"), std::string::npos);  // what there is instead
    EXPECT_FALSE(Application::running);
    EXPECT_TRUE(terminal->Failed());
}

TEST_F(TerminalTest, AButtonIsFoundByAllItsTextsTogether) {
    Make(
        R"({"BtnQuest": {"@is": "Button", "Name": {"@is": "Text", "@text": "Quests"}, "Badge": {"@is": "Text", "@text": "8"}}})");
    // The texts are joined by a space in their order, so a name and its badge can be asked for as
    // one.
    EXPECT_EQ(Screen::Find("Quests 8"), Screen::Find("BtnQuest"));
    EXPECT_EQ(Screen::Find("Quests 9"), nullptr);
}

TEST_F(TerminalTest, RowsReadTheSameWhereverTheyAre) {
    Make(R"({"List": {"@is": "ScrollRect Image", "@size": [600, 300], "@pos": [0, 200], "Content": {
                 "@size": [600, 900], "@pos": [0, -300],
                 "Seen": {"@is": "Good", "@size": [600, 100], "@pos": [0, 400], "Text": {"@is": "Text", "@text": "7"}},
                 "Below": {"@is": "Good", "@size": [600, 100], "@pos": [0, -100], "Holds": {
                     "@is": "Good", "Prize": {"@is": "Image", "@sprite": "item_coin"}}}}},
             "Bar": {"@is": "Image", "@size": [720, 400], "@pos": [0, -300]}})");
    // Below lies 400 under the middle of a list that reaches only 150 down, and behind Bar as
    // well, yet it is listed like Seen. A row within a row is indented, and a picture is shown as
    // a sign.
    EXPECT_NE(Screen::Outline().find("Seen: 7\nBelow:\n  Holds: 🪙\n"), std::string::npos) << Screen::Outline();
}

TEST_F(TerminalTest, BesideAWindowItOutlivesItsInput) {
    terminal->isAlone = false;
    EXPECT_EQ(Say("press Buy\n"), "> press Buy\n");
    End();
    Run(0.5);
    EXPECT_TRUE(Application::running);
    EXPECT_TRUE(Shown("Bought coins"));
}

TEST_F(TerminalTest, TheEndOfAScriptEndsTheProgram) {
    // Has no line end, so it counts as a command only when the input ends. The wait of 0.5 then
    // outlasts the first 0.4 seconds but not the second.
    Say("wait 0.5", 0.1);
    End();
    Run(0.4);
    EXPECT_TRUE(Application::running);
    Run(0.4);
    EXPECT_FALSE(Application::running);
    EXPECT_FALSE(terminal->Failed());
}

TEST_F(TerminalTest, WhatIsTypedWhileItIsInTheBackgroundIsNotForIt) {
    const auto play = [this] {  // in a process of its own, which can have another terminal
        int keyboard, screen;
        // A new session has no terminal yet, so it can take this one as its own. The code 2 tells
        // a failed setup from a failed test.
        if (setsid() < 0 || openpty(&keyboard, &screen, nullptr, nullptr, nullptr) || ioctl(screen, TIOCSCTTY, 0))
            _exit(2);
        signal(SIGTTOU, SIG_IGN);  // it gives the terminal away and takes it back, as only a shell does
        const pid_t shell = fork();
        if (shell == 0) pause();
        // The shell needs a process group of its own before the terminal can be given to it, which
        // puts the game in the background.
        setpgid(shell, shell);
        tcsetpgrp(screen, shell);
        const Terminal game(screen, output);
        const bool isWritten = write(keyboard, "press Buy\n", 10) == 10;
        Run(1);
        // The command has been in the terminal for a second and must be neither carried out nor
        // taken as the end of the input.
        const bool hasWaited = !Shown("Bought coins") && Application::running;
        tcsetpgrp(screen, getpgrp());
        Run(1);
        // It would otherwise pause forever, as it is a process of its own.
        kill(shell, SIGKILL);
        _exit(isWritten && hasWaited && Shown("Bought coins") ? 0 : 1);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

}  // namespace
