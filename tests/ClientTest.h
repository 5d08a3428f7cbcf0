#pragma once
#include <nlohmann/json.hpp>
#include <thread>

#include "app/HotUpdateManager.h"
#include "core/EventManager.h"
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/assets/Assets.h"
#include "engine/program/Settings.h"
#include "net/NetManager.h"
#include "sandbox/Server.h"
#include "tests/World.h"
#include "ui/screens/UIManager.h"

// The whole client as it starts on a phone, and a game server that can be told what shall happen:
//     Start();    LogIn();    server.Do([](sandbox::Game& game) { game.Cut(); });
class ClientTest : public World {
protected:
    ClientTest() {
        VX::CfgData::ServerlistObject.reset();
        VX::HotUpdateManager::IsAlreadyHot = false;
        VX::UserData::SetValue("autoLoginType", "");
        server.Do(
            [this](VX::sandbox::Game& game) { game.log = [this](const std::string& line) { mAsked += line + '\n'; }; });
    }
    ~ClientTest() override {
        engine::Application::running = true;
        VX::UIManager::CloseAll();
        VX::NetManager::Instance()->CloseSocket();
        VX::Global::Reset();
        VX::Global::IsSdkInitFinish = false;
    }

    // From the splash scene to the version check.
    void Start() { Start(server.WebAddress()); }
    void Start(const std::string& web) {
        engine::Settings::Set("addressEcho", web + "/");
        engine::Settings::Set("paidOrders", web + "/paid");
        engine::Settings::Set(
            "environments",
            {{"0",
              {{"serverUrl", server.GameAddress()}, {"serverListUrl", web + "/internal/debug/serverlist_{0}.json"}}}});
        const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
        engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
        ASSERT_TRUE(WaitFor([] { return engine::Scene::Find("AppMain"); }));
        VX::RemoteLoadPathConfig::RemoteLoadPath = web + "/assetshot/debug";
    }
    void LogIn() {
        ASSERT_TRUE(WaitFor(IsAtTheDoor)) << engine::Screen::Outline();
        Press("BtnGuestLogin");
    }
    static bool IsAtTheDoor() { return engine::Screen::Find("BtnGuestLogin"); }
    static bool IsLoggedIn() { return VX::Global::playerData->isLogin; }
    static bool NeverAtTheDoor() { return !WaitFor(IsAtTheDoor, 3); }
    static bool Told(const char* text) {
        return WaitFor([text] { return Shown(text); });
    }
    static void ExpectTheEnd() {
        Run(0.5);  // with the account service's goodbye
        EXPECT_FALSE(engine::Application::running);
    }

    void Publish(const std::string& file, const std::string& content) {
        server.Do([&](VX::sandbox::Game& game) { game.files[file] = content; });
    }

    // Whether the server hears this request soon, since the last call.
    bool Asked(const std::string& request) {
        bool found = false;
        WaitFor(
            [&] {
                server.Do([&](VX::sandbox::Game&) { found = mAsked.find(request) != mAsked.npos; });
                return found;
            },
            1);
        server.Do([this](VX::sandbox::Game&) { mAsked.clear(); });
        return found;
    }

    // The server needs real time, and gets some in each frame.
    template <class Condition>
    static bool WaitFor(Condition condition, double most = 30) {
        return RunUntil(
            [&] {
                std::this_thread::sleep_for(std::chrono::milliseconds(3));
                return condition();
            },
            most);
    }

private:
    std::string mAsked;  // on the server's thread

protected:
    VX::sandbox::Server server;
};
