#pragma once
#include <nlohmann/json.hpp>

#include "engine/program/Settings.h"
#include "engine/widgets/Control.h"
#include "platform/AccountSdk.h"
#include "services/SdkPlugin.h"
#include "tests/ApiTest.h"

// For what is sold. The phone's store refuses every payment, so nothing follows from it but what a test answers.
class OfferTest : public ApiTest {
protected:
    OfferTest() {
        VX::CfgData::GameConfig.UseSdk = true;
        engine::Settings::Set("accountSdk", {{"pay", "failed"}});
        canvas->AddChild("Store").Add<VX::SdkPlugin>();
        VX::SdkPlugin::InitHavix();
    }
    ~OfferTest() override { VX::CfgData::GameConfig = {}; }

    // What the player was asked to pay since: the amount and the offer.
    std::string Paid() {
        std::string paid;
        for (const std::string& call : std::exchange(platform::AccountSdk::calls, {}))
            if (call.starts_with("HavixPay(Store, ")) {
                EXPECT_NE(call.find(", coin_"), call.npos) << "another store's product: " << call;
                Told::Add(paid, call.substr(16, call.find(",7, ") - 16));
            }
        Run(0.5);  // until the store has answered
        return paid;
    }
    // Time, also for the countdowns of the player's model.
    void Pass(int seconds) {
        for (player.Update(); seconds > 0; --seconds) {
            Run(1);
            player.Update();
        }
    }
    static bool CanPress(const char* button) { return engine::Screen::Find(button)->Get<engine::Control>()->Usable(); }

    VX::PlayerData& player = *VX::Global::playerData;
};
