/*
 * Starts the program, opens the first scene and runs one frame after another until the application
 * stops running. The settings are checked and the log file is opened before the scene, so that its
 * start can be logged. Without a window the same loop runs with neither picture nor sound. The
 * exit code comes from the terminal, or is 2 when an exception gets as far as main.
 */
#include <chrono>
#include <exception>
#include <iostream>
#include <memory>
#include <thread>

#include "core/PlayerPrefsEncrypt.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Content.h"
#include "engine/base/BootClock.h"
#include "engine/draw/Window.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Speaker.h"
#include "engine/terminal/Terminal.h"
#include "ui/screens/UIManager.h"

namespace {

void OpenFirstScene() {
    engine::Content::ReadLists();
    const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
    engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
}

double Now() {  // in seconds
    return std::chrono::duration<double>(engine::BootClock::now().time_since_epoch()).count();
}

void Play(const std::unique_ptr<engine::Window>& window) {
    // There is a speaker only where there is a window, so the sound step below may use the window
    // without asking.
    const auto speaker = window ? std::make_unique<engine::Speaker>() : nullptr;
    constexpr double kShortest = 1 / 250.0;  // a hidden window may not wait at all
    bool waited = false;                     // for the screen
    for (double last = Now(); engine::Application::running;) {
        // Sleeps until 1/60 s after the last frame began, or only 4 ms after it if the screen
        // already did the waiting. A frame that took 10 ms leaves about 6.7 ms to sleep; a late
        // one gives a negative time, which returns at once.
        std::this_thread::sleep_for(std::chrono::duration<double>(last + (waited ? kShortest : 1 / 60.0) - Now()));
        if (window && engine::Time::pace == 0) window->Rest();
        // A pace above zero replaces the measured time, so that each frame advances by the same
        // step.
        const double now = Now(), passed = engine::Time::pace > 0 ? engine::Time::pace : now - last;
        const bool wasStopped = passed > 1;  // by Ctrl+Z or sleep: the player was elsewhere
        // The game hears of the pause before it gets the long step. The real state follows after
        // the frame, from the window.
        if (wasStopped) engine::Application::SetPause(true), engine::Application::SetFocus(false);
        if (window) window->Listen();
        engine::Frame::Run(passed);
        // Cleared first, so that a Show that throws leaves it false and the next sleep is a full
        // one.
        waited = false;
        if (window) engine::Guarded("picture", [&] { waited = window->Show(); });
        if (speaker) engine::Guarded("sound", [&] { speaker->Follow(window->Hidden()); });
        engine::Application::SetPause(window && window->Hidden());
        engine::Application::SetFocus(!window || window->Focused());
        // The time from before the frame's work, so that this work counts towards the next step.
        last = now;
    }
}

}  // namespace

int main(int count, char** arguments) {
    try {
        engine::Application::Start(count, arguments);
        VX::PlayerPrefsEncrypt::CheckSettings();
        engine::Log::OpenFile(engine::Application::persistentPath / "log.txt");
        OpenFirstScene();
        const auto window = engine::Window::Possible() ? std::make_unique<engine::Window>() : nullptr;
        engine::Terminal terminal;
        terminal.isAlone = !window;
        terminal.onOpen = {engine::Process(), [](const std::string& name) { VX::UIManager::ShowPopup(name, {}, {}); }};
        Play(window);
        return terminal.Failed();
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 2;
    }
}
