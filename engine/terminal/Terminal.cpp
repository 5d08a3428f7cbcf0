/*
 * Plays the game by text commands, in a coroutine that moves on each time a frame comes in. Play
 * waits for a line, takes the command's name off it and awaits the routine of that name, so a
 * command that lasts several frames holds back the next line. Commands that touch something first
 * await Aim, which leaves the target in mAim, or null after printing what is in the way. While no
 * line is waiting, HasLine also looks for changes on the screen to print.
 */
#include "engine/terminal/Terminal.h"

#include <fmt/core.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/draw/Snapshot.h"
#include "engine/draw/Workers.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "engine/stage/Screen.h"
#include "engine/terminal/Preview.h"
#include "engine/touch/Touch.h"
#include "engine/widgets/Button.h"

namespace engine {
namespace {

void Trim(std::string& text) {
    // For a blank text the search gives npos, which min turns into the whole length. In the next
    // line npos + 1 is 0, which suits an empty text.
    text.erase(0, std::min(text.find_first_not_of(" \t\r"), text.size()));
    text.erase(text.find_last_not_of(" \t\r") + 1);
}

// The first word, or what stands in quotation marks.
std::string TakeWord(std::string& text) {
    Trim(text);
    const bool quoted = text.starts_with('"');
    // As a number, quoted is 0 or 1 and steps over the quotation marks. From "Play now" 3 with its
    // marks, the end is 9, the word is Play now, and 3 is left. Without a closing mark the word
    // takes all the rest.
    const size_t end = std::min(text.find_first_of(quoted ? "\"" : " \t", quoted), text.size());
    std::string word = text.substr(quoted, end - quoted);
    text.erase(0, end + quoted);
    Trim(text);
    return word;
}

// The last word, if it is a number.
std::optional<float> TakeNumber(std::string& text) {
    Trim(text);
    const size_t start = text.find_last_of(" \t") + 1;  // npos + 1 is 0
    float number = 0;
    const char* end = text.data() + text.size();
    // The word must be a number to its very end: "BtnBuy 2.5" gives 2.5 and leaves BtnBuy, while
    // BtnBuy#2 stays as it is.
    if (start == text.size() || std::from_chars(text.data() + start, end, number).ptr != end) return {};
    text.erase(start);
    Trim(text);
    return number;
}

// Without quotation marks the blanks stay in, so press Play now needs none.
std::string Whole(std::string text) { return text.starts_with('"') ? TakeWord(text) : text; }

bool IsThere(const std::string& what) {
    const Node* node = Screen::Find(what);
    // A text counts as soon as it shows; a node found by name must also be free to touch.
    return Screen::Shows(what) || (node && Touch::Obstacle(*node).empty());
}

// Two texts that differ only in a countdown are equal without their digits.
std::string WithoutDigits(std::string text) {
    std::erase_if(text, [](char character) { return character >= '0' && character <= '9'; });
    return text;
}

// The system stops whoever reads a terminal from its background (./play &). Only a terminal has a foreground.
bool MayRead(int input) {
    const pid_t foreground = tcgetpgrp(input);
    // For a pipe or a file tcgetpgrp gives -1, and reading is fine.
    return foreground < 0 || foreground == getpgrp();
}

}  // namespace

struct Terminal::Command {
    std::string name, arguments, meaning;
    Routine (Terminal::*run)(std::string);
};

const std::vector<Terminal::Command>& Terminal::Commands() {
    static const std::vector<Command> commands{
        {"press", "WHAT", "a button, by its name or its text; BtnBuy#2 is the second BtnBuy", &Terminal::Press},
        {"hold", "WHAT [SECONDS]", "until then, or until released", &Terminal::Hold},
        {"release", "", "what is held", &Terminal::Release},
        {"drag", "WHAT RIGHT UP", "by so many of the screen's 720 x 1280 pixels", &Terminal::Drag},
        {"type", "WHAT TEXT", "into an input field", &Terminal::Type},
        {"wait", "[WHAT] [SECONDS]", "until a text shows or a button works, for 10 seconds at most", &Terminal::Wait},
        {"expect", "WHAT [SECONDS]", "likewise, and end the program as failed if it doesn't show", &Terminal::Expect},
        {"capture", "FILE", "what the screen shows, as a PNG", &Terminal::Capture},
        {"open", "POPUP", "by its name, unless it is opened with something to show", &Terminal::Open},
        {"preview", "LAYOUT FILE", "a screen's or a cell's layout without its data, likewise", &Terminal::Preview},
        {"film", "FOLDER [SECONDS]", "a picture every 0.1 seconds, for 3 seconds", &Terminal::Film},
        {"measure", "[SECONDS]", "the slowest frame in 3 seconds, without a graphics card", &Terminal::Measure},
        {"show", "", "what is on the screen", &Terminal::Show},
        {"quit", "", "the game", &Terminal::Quit},
        {"help", "", "is this list", &Terminal::Help},
    };
    return commands;
}

Terminal::Terminal(int input, std::ostream& output)
    : mInput(input), mOutput(output), mPerson(isatty(input)), mPlay(Play()) {
    Frame::OnIncoming() += Callback<>(*this, [this] {
        // Commands go first, so that the frame drawn for a measurement has their effect in it.
        mPlay.Step();
        if (mFrames) DrawMeasured();
    });
    if (mPerson) Print("Type help for a list of what you can do.");
}

Routine Terminal::Play() {
    for (;;) {
        co_await Until([this] { return HasLine(); });
        std::string line = TakeLine();
        // A person sees what they typed; a script's lines are echoed so that the output shows
        // which command an answer belongs to.
        if (!mPerson) Print("> " + line);
        const std::string name = TakeWord(line);
        if (name.empty() || name.starts_with('#')) continue;
        const auto command = std::ranges::find(Commands(), name, &Command::name);
        if (command == Commands().end()) {
            Print(fmt::format("there is no command {}; help lists them", name));
            continue;
        }
        // A command that throws is logged, and the next line still gets its turn.
        try {
            co_await (this->*command->run)(line);
        } catch (const std::exception& failure) {
            Log::Exception(name, failure);
        }
        mAnswers = true;
    }
}

bool Terminal::HasLine() {
    // Input is read only when no whole line is left, so several lines that arrive together are
    // taken one by one.
    if (mTyped.find('\n') == mTyped.npos) ReadInput();
    if (mTyped.find('\n') != mTyped.npos) return true;
    ShowChanges();
    return false;
}

void Terminal::ReadInput() {
    if (mEnded || !MayRead(mInput)) return;
    pollfd source{mInput, POLLIN, 0};
    // A timeout of 0 keeps the frame from waiting for input. At the end of the input poll reports
    // it as ready, and read then gives 0.
    if (poll(&source, 1, 0) <= 0) return;
    char buffer[4096];
    const auto count = read(mInput, buffer, sizeof buffer);
    mEnded = count <= 0;
    if (!mEnded) mTyped.append(buffer, size_t(count));
    // The first line break completes a last line that had none, so a script ending in "show" still
    // runs that before it quits.
    if (mEnded && isAlone) mTyped += "\nquit\n";
}

std::string Terminal::TakeLine() {
    // Needs a whole line in mTyped, which HasLine has made sure of.
    const size_t end = mTyped.find('\n');
    std::string line = mTyped.substr(0, end);
    mTyped.erase(0, end + 1);
    return line;
}

// Once the screen has come to rest.
void Terminal::ShowChanges() {
    if (!isAlone || Time::real < mLooked + 0.25) return;
    mLooked = Time::real;
    const std::string before = std::exchange(mSeen, Screen::Outline());
    // Two looks at least a quarter of a second apart must agree but for digits, else a running
    // countdown would never count as rest.
    const bool rests = WithoutDigits(mSeen) == WithoutDigits(before);
    // After a command a changed number is news, as when 5 coins become 4. Otherwise digits don't
    // count, or a countdown would print the outline again and again.
    const bool changed = mAnswers ? mSeen != mShown : WithoutDigits(mSeen) != WithoutDigits(mShown);
    if (!rests || !changed || mSeen.empty()) return;
    mAnswers = false;
    mShown = mSeen;
    Print(mShown);
}

void Terminal::Print(const std::string& text) { mOutput << text << (text.ends_with('\n') ? "" : "\n") << std::flush; }

// Gives what is still to come a moment, as the answer of a server.
Routine Terminal::Aim(std::string name) {
    name = Whole(name);
    // Tries once a frame for a second; continue still runs the co_await in the loop's head. A
    // target that is free at once costs no frame.
    for (const double end = Time::real + 1;; co_await Frames(1)) {
        mAim = Screen::Find(name);
        const auto obstacle = mAim ? Touch::Obstacle(*mAim) : fmt::format("there is no {} on the screen", name);
        if (obstacle.empty()) co_return;
        if (Time::real < end) continue;
        mAim = nullptr;
        Print(obstacle);
        co_return;
    }
}

Routine Terminal::Press(std::string name) {
    co_await Aim(name);
    if (!mAim) co_return;
    // Only a hint: the press below is made all the same.
    if (auto* button = mAim->Get<Button>(); button && button->onClick.Empty() && button->onDown.Empty())
        Print("nobody listens to " + mAim->name);
    Touch::Press(*mAim);
    Touch::Up();
}

Routine Terminal::Hold(std::string name) {
    const auto seconds = TakeNumber(name);
    co_await Aim(name);
    if (!mAim) co_return;
    Touch::Press(*mAim);
    // The finger stays down until a later release.
    if (!seconds) co_return;
    co_await RealSeconds(*seconds);
    Touch::Up();
}

Routine Terminal::Release(std::string) {
    Touch::Up();
    // Without a co_return or co_await this wouldn't be a coroutine and would have no Routine to
    // return.
    co_return;
}

Routine Terminal::Drag(std::string name) {
    // Numbers come off the end, so the last one, up, is taken first: "List 0 300" is 0 to the
    // right and 300 up.
    const auto up = TakeNumber(name), right = TakeNumber(name);
    if (!up || !right) co_return Print("drag what, how far to the right and how far up?");
    co_await Aim(name);
    if (!mAim) co_return;
    Touch::Press(*mAim);
    constexpr int kSteps = 12;
    // Spread over frames, so that the game sees a finger moving and not a jump: 300 pixels become
    // 25 in each of 12 frames.
    for (int i = 0; i < kSteps; ++i) {
        co_await Frames(1);
        Touch::MoveBy(Vector2{*right, *up} * (1.0f / kSteps));
    }
    Touch::Up();
}

Routine Terminal::Type(std::string text) {
    // TakeWord cuts the target off the text, and what is left is typed. A target with blanks needs
    // quotation marks.
    co_await Aim(TakeWord(text));
    if (!mAim) co_return;
    if (const auto problem = Touch::Type(*mAim, Whole(text)); !problem.empty()) Print(problem);
}

Routine Terminal::Wait(std::string what) {
    mFound = false;
    const auto seconds = TakeNumber(what);
    what = Whole(what);
    if (what.empty()) {
        co_await RealSeconds(seconds.value_or(1));
        co_return;
    }
    const double end = Time::real + seconds.value_or(10);
    // The screen is checked before the clock, so what shows in the very last frame still counts.
    // Expect reads mFound afterwards.
    co_await Until([&] { return (mFound = IsThere(what)) || Time::real >= end; });
    if (!mFound) Print(fmt::format("{} didn't show", what));
}

Routine Terminal::Expect(std::string what) {
    co_await Wait(what);
    if (mFound) co_return;
    // Set before quitting, for whoever asks Failed() then.
    mFailed = true;
    Print(Screen::Outline());
    Application::Quit();
}

Routine Terminal::Show(std::string) {
    // Noted as shown, so ShowChanges doesn't print the same outline again.
    mShown = Screen::Outline();
    Print(mShown.empty() ? "nothing is on the screen" : mShown);
    co_return;
}

Routine Terminal::Capture(std::string file) {
    Snapshot::Save(Snapshot::Take(), Whole(file));
    co_return;
}

Routine Terminal::Open(std::string screen) {
    onOpen(Whole(screen));
    co_return;
}

Routine Terminal::Preview(std::string file) {
    const std::string layout = TakeWord(file);
    // The member of the same name hides the function, hence engine::.
    const Ref<Node> shown = &engine::Preview(layout);
    co_await Frames(3);  // lists and labels find their places
    Snapshot::Save(Snapshot::Take(), Whole(file));
    shown->Destroy();
}

// Each picture may take as long as it likes: the game waits for it.
Routine Terminal::Film(std::string folder) {
    const float seconds = TakeNumber(folder).value_or(3);
    const std::filesystem::path path = Whole(folder);
    std::filesystem::create_directories(path);
    Time::pace = 1 / 60.0;
    // Both ends count: 3 seconds give 31 pictures, 000 to 030.
    for (int i = 0; float(i) * 0.1f <= seconds; ++i) {
        // An exception that left the loop would skip setting Time::pace back below.
        Guarded("film", [&] { Snapshot::Save(Snapshot::Take(), path / fmt::format("{:03}.png", i)); });
        co_await RealSeconds(0.1);
    }
    Time::pace = 0;
}

Routine Terminal::Measure(std::string seconds) {
    // Starts from the work done so far, or the first frame would be charged with all of it.
    mBusy = Workers::Busy();
    mFrames.emplace();
    co_await RealSeconds(TakeNumber(seconds).value_or(3));
    // Once sorted, the last is the slowest and the middle one the median: of 180 frames, numbers
    // 179 and 90.
    std::ranges::sort(*mFrames);
    const auto milliseconds = [this](size_t frame) { return (*mFrames)[frame] * 1000; };
    Print(fmt::format("{:.1f} ms, half of the frames {:.1f} ms at most", milliseconds(mFrames->size() - 1),
                      milliseconds(mFrames->size() / 2)));
}

// From the first measure on, as a window would: else all that has come since the last one would be drawn at once.
void Terminal::DrawMeasured() {
    const double busy = Workers::Busy();  // which doesn't depend on what else the machine does
    // Busy only adds up, so a frame's share is the difference from the last reading. It is read
    // before drawing, so this frame's picture counts towards the next entry.
    mFrames->push_back(busy - std::exchange(mBusy, busy));
    Snapshot::Draw();
}

Routine Terminal::Quit(std::string) {
    Application::Quit();
    co_return;
}

Routine Terminal::Help(std::string) {
    for (auto& command : Commands())
        Print(fmt::format("  {:<8}{:<17}{}", command.name, command.arguments, command.meaning));
    co_return;
}

}  // namespace engine
