#pragma once
#include <string_view>
#include <vector>

#include "data/GuideConst.h"
#include "engine/scene/Node.h"

namespace VX {

// The new-player guide is the table in GuideStory.cpp, which reads from top to bottom. NewPlayerGuide leads the player
// through it; the screens know nothing of it. A new step takes three lines:
//  1. its number in GuideConst,
//  2. its row in CfgNewPlayerGuide.json: `"_Type": 1` is a finger, 2 has a text; a sequence shares its `"_Node"`,
//  3. its place in the table, by the names that the terminal lists.
// log.txt tells each step that comes, and what one waits for. The local server's "grow" ends the story for its player.
struct GuideStep {
    enum Kind {
        Press,  // a finger points at a button
        Go,     // likewise, at the button of a page, until that is in front
        Read,   // something is lit and explained
    };
    int id;
    Kind kind;
    std::string_view node;  // with the screen that has to be in front: "MainWindow" is each page; or the page to go to
    struct More {
        double pause = 0;  // seconds for which the node can be reached first
        bool (*when)() = nullptr;
        void (*then)() = nullptr;  // for whoever was led here, once the button has acted
    } more = {};

    std::string_view Screen() const { return kind == Go ? "MainWindow" : node.substr(0, node.find('/')); }
};

// Steps that belong together: the last one ends them, and is saved. Those that the player has passed don't come again
// before the next login.
struct GuideSequence {
    int after = 0;              // a step that has to be over
    bool (*when)() = nullptr;   // for whoever hasn't begun
    bool atEveryLevel = false;  // for what opens later; else it ends with village level 5
    bool onUpgrade = false;     // begins as a building rises, whose screen then makes room
    bool known = false;         // who presses its last button before it has begun needs no guide either
    std::vector<GuideStep> steps;
};

const std::vector<GuideSequence>& GuideStory();

// A new player's first wins are explained before they are shown. Whether that happens to this one.
bool ExplainWin(int awardType, engine::Node& reels);

}  // namespace VX
