#pragma once
#include <iostream>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

// How the game is played: it shows as text what is on the screen and takes a command a line, from a person
// or from a script ("help" lists them). The end of the input ends the program; a script that expects in
// vain ends it as failed.
class Terminal : public Object {
public:
    explicit Terminal(int input = 0, std::ostream& output = std::cout);

    bool Failed() const { return mFailed; }
    Callback<const std::string&> onOpen;  // how the game opens a screen by its name
    bool isAlone = true;  // else a window shows the game: it only takes commands, and their end ends nothing

private:
    struct Command;
    static const std::vector<Command>& Commands();

    Routine Play();
    bool HasLine();
    std::string TakeLine();
    void ReadInput();
    void ShowChanges();
    void Print(const std::string& text);
    void DrawMeasured();

    Routine Aim(std::string name);
    Routine Press(std::string name);
    Routine Hold(std::string name);
    Routine Release(std::string);
    Routine Drag(std::string name);
    Routine Type(std::string name);
    Routine Wait(std::string what);
    Routine Expect(std::string what);
    Routine Show(std::string);
    Routine Capture(std::string file);
    Routine Open(std::string screen);
    Routine Preview(std::string file);
    Routine Film(std::string folder);
    Routine Measure(std::string seconds);
    Routine Quit(std::string);
    Routine Help(std::string);

    const int mInput;
    std::ostream& mOutput;
    const bool mPerson;
    Routine mPlay;

    std::string mTyped;         // and not yet taken
    std::string mShown, mSeen;  // outlines: printed last, and a moment ago
    double mLooked = 0;
    bool mAnswers = true;  // a command has been run since the last outline
    Ref<Node> mAim;
    std::optional<std::vector<double>> mFrames;  // seconds that each took, once somebody measures them
    double mBusy = 0;
    bool mFound = false, mFailed = false, mEnded = false;
};

}  // namespace engine
