#include <nlohmann/json.hpp>
#include <thread>

#include "core/EventManager.h"
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/Assets.h"
#include "engine/Settings.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "sandbox/Server.h"
#include "services/SdkPlugin.h"
#include "tests/World.h"
#include "ui/SwipeManager.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

struct Spun : engine::Object {
    void OnSpinResponse(const bool& brought) { result = brought; }
    std::optional<bool> result;
};

// The whole client, as it starts on a phone, with a game server.
class SessionTest : public World {
protected:
    SessionTest() {
        const std::string list = server.WebAddress() + "/internal/debug/serverlist_{0}.json";
        engine::Settings::Set("environments", {{"0",
                                                {{"serverUrl", server.GameAddress()},
                                                 {"remoteUrl", ""},
                                                 {"serverListUrl", list},
                                                 {"useServerList", true}}}});
        engine::Settings::Set("paidOrders", server.WebAddress() + "/paid");
        const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
        engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
        EXPECT_TRUE(WaitFor([] { return engine::Scene::Find("AppMain"); }));
        RemoteLoadPathConfig::RemoteLoadPath = server.WebAddress() + "/assetshot/debug";
    }
    ~SessionTest() override {
        UIManager::CloseAll();
        NetManager::Instance()->CloseSocket();
        Global::Reset();
        Global::IsSdkInitFinish = false;
    }

    // The server needs real time, and gets some in each frame.
    template <class Condition>
    static bool WaitFor(Condition condition) {
        return RunUntil([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(3));
            return condition();
        });
    }
    void LogIn() {
        ASSERT_TRUE(WaitFor([] { return engine::Screen::Find("BtnGuestLogin"); })) << engine::Screen::Outline();
        Press("BtnGuestLogin");
    }
    static bool IsLoggedIn() { return Global::playerData->isLogin; }

    sandbox::Server server;
};

TEST_F(SessionTest, APlayerSpinsLosesTheConnectionAndIsBackInTheGame) {
    LogIn();
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();

    Spun spun;
    EventManager::Listen(EventIds::Event_Spin_Response, engine::Call<&Spun::OnSpinResponse>(spun));
    const int spins = Global::playerData->CivilizationData->spin();
    server.Do([](sandbox::Game& game) { game.nextAward = pb::SPIN_AWARD_COIN; });
    server.Do([](sandbox::Game& game) { game.nextAward = pb::SPIN_AWARD_COIN; });  // others may bring spins
    NetProxy::ReqSlotMachineStart(2);
    ASSERT_TRUE(WaitFor([&] { return spun.result; }));
    EXPECT_TRUE(*spun.result);
    EXPECT_EQ(Global::playerData->CivilizationData->spin(), spins - 2);

    const engine::Ref<PlayerData> before = Global::playerData.get();
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    server.Do([](sandbox::Game& game) { game.Cut(); });
    ASSERT_TRUE(WaitFor([&] { return !before; }));
    EXPECT_FALSE(IsLoggedIn());
    EXPECT_TRUE(SwipeManager::IsActive());
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();  // by itself, as the guest of before
    EXPECT_EQ(Global::playerData->CivilizationData->spin(), spins - 2);
}

TEST_F(SessionTest, APaidOrderBringsItsGoods) {
    LogIn();
    ASSERT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
    const auto& offers = CfgData::CfgShop->items();
    const auto offer = std::ranges::find_if(
        offers, [](auto& row) { return row.costType() == pb::COST_PAY && row.itemId() == pb::BELONG_DIAMOND; });
    for (const char* payment : {"done", "late"}) {
        engine::Settings::Set("accountSdk", {{"pay", payment}});
        const int64_t diamonds = Global::playerData->Diamond;
        SdkPlugin::HavixPay("4.99", std::to_string(offer->id()), "Diamonds", CfgData::GetProductId(*offer));
        EXPECT_TRUE(WaitFor([=] { return Global::playerData->Diamond == diamonds + offer->itemCount(); })) << payment;
    }
    engine::Settings::Set("accountSdk", {{"pay", "done"}});
}

TEST_F(SessionTest, ARefusedPlayerMayTryAgain) {
    server.Do([](sandbox::Game& game) { game.Refuse(pb::CTS_GATE_LOGIN, pb::FAILURE); });
    LogIn();
    ASSERT_TRUE(WaitFor([] { return !engine::Screen::Find("BtnGuestLogin"); }));
    LogIn();
    EXPECT_TRUE(WaitFor(IsLoggedIn)) << engine::Screen::Outline();
}

}  // namespace
}  // namespace VX
