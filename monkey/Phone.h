#pragma once
#include <sstream>
#include <string>
#include <vector>

#include "sandbox/Web.h"

namespace VX {

// The whole game, client and local server, in simulated time and without a network: the same words lead to the same
// state.
class Phone {
public:
    Phone();  // shows the login window

    // What the player does, in the terminal's words, or what happens to them. Nothing, where it can't be done.
    //     press MainWindow/Menu
    //     hold SlotSpinButton 1.2
    //     drag QuestPopup/BtnCollect 0 90
    //     type InputField 7
    //     wait 0.5
    //     window 1080 2400
    //     characters                            their list, as the settings open it
    //     chance 17                             what the game leaves to chance from now on
    //     server grow 10                        any of sandbox/Commands.h
    //     refuse, lose, late 12 or cut          what becomes of the next request
    void Do(const std::string& line);

    sandbox::Game server;
    std::vector<std::string> thrown;  // by the game

private:
    struct FaultyLine;
    void Run(double seconds);
    void Touch(const std::string& verb, std::istringstream& words);
    bool Arrives(pb::COMMAND_ID request);

    const sandbox::Web mWeb{{}, "ws://127.0.0.1/ws"};
    std::string mFault;     // for the next request
    double mReleaseAt = 0;  // what comes late
};

}  // namespace VX
