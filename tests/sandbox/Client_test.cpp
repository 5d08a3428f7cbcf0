// The whole client against the game server, over real sockets.
#include <nlohmann/json.hpp>
#include <thread>

#include "data/Global.h"
#include "engine/Assets.h"
#include "engine/Settings.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "sandbox/Server.h"
#include "tests/World.h"

namespace VX {
namespace {

// Runs the real client against a sandbox server in the same process. The constructor first points
// the settings at that server and then opens the splash scene, so that the scene starts with the
// new addresses. Tests press buttons and send requests, and Await keeps the game running until an
// answer shows in Global::playerData.
class ClientTest : public World {
protected:
    ClientTest() {
        auto environments = engine::Settings::Get<engine::Layout>("environments");
        for (auto& environment : environments)
            environment["serverListUrl"] = mServer.WebAddress() + "/serverlist_{0}.json";
        // The list above is a copy, so the changed addresses count only once they are set again.
        engine::Settings::Set("environments", environments);
        engine::Settings::Set("addressEcho", mServer.WebAddress());
        canvas->Destroy();
        const std::string splash = engine::Assets::BuiltInText("Scenes/SplashScene");
        engine::Scene::Open(engine::ObjectTemplate("SplashScene", splash).layout, "SplashScene");
    }

    // Game time runs a little slower than it could, so that answers come in time.
    template <class Condition>
    static bool Await(Condition condition) {
        return RunUntil([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return condition();
        });
    }
    static bool LoggedIn() { return Global::playerData && Global::playerData->isLogin; }

    sandbox::Server mServer;
};

TEST_F(ClientTest, LogsInAndSpins) {
    ASSERT_TRUE(Await([] { return engine::Screen::Find("BtnGuestLogin"); }));
    Press("BtnGuestLogin");
    ASSERT_TRUE(Await(LoggedIn));
    const int spins = Global::playerData->CivilizationData->spin();
    NetProxy::ReqSlotMachineStart(2);
    ASSERT_TRUE(Await([] { return Global::playerData->SpinCounter == 1; }));
    EXPECT_EQ(Global::playerData->ResultBet, 2);
    // Just a lower bound: the bet takes two spins, but the result may bring some back.
    EXPECT_LE(spins - 2, Global::playerData->CivilizationData->spin());
}

}  // namespace
}  // namespace VX
