#include <chrono>
#include <exception>
#include <iostream>
#include <thread>

#include "core/PlayerPrefsEncrypt.h"
#include "engine/Application.h"
#include "engine/Assets.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Terminal.h"

namespace {

void OpenFirstScene() {
    const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
    engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
}

void Play() {
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    for (auto last = Clock::now(); engine::Application::running;) {
        std::this_thread::sleep_until(last + Seconds(1 / 60.0));
        const auto now = Clock::now();
        const double passed = Seconds(now - last).count();
        const bool wasStopped = passed > 1;  // with Ctrl+Z: the player was elsewhere
        if (wasStopped) engine::Application::SetFocus(false);
        engine::Frame::Run(passed);
        engine::Application::SetFocus(true);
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
        engine::Terminal terminal;
        Play();
        return terminal.Failed();
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 2;
    }
}
