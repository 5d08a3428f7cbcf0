/*
 * Finds the token of a key for the running platform and sends it to the analytics, for revenue
 * with an amount. An unknown key or another platform gives an empty token, and then nothing is
 * sent. TrackLevel also tells the game of the new level, whether or not that has a token.
 */
#include "services/CoinAdjust.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/ShopTables.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "platform/Analytics.h"

namespace VX {

std::string CoinAdjust::GetToken(const std::string& key) {
    const auto* row = CfgData::CfgAdjust->Get(key);
    using engine::Application;
    if (!row || Application::platform == Application::Platform::Other) return {};
    return Application::platform == Application::Platform::Android ? row->gp_token() : row->ios_token();
}

void CoinAdjust::TrackKey(const std::string& key) {
    if (const std::string token = GetToken(key); !token.empty()) platform::Analytics::Track({token, 0, ""});
}

void CoinAdjust::TrackLevel(const pb::Civilization* village) {
    // Without buildings the check below would hold for any level, so an empty list is turned away
    // first.
    if (!village || village->bulidings().empty()) return;
    const int level = village->level();
    if (!std::ranges::all_of(village->bulidings(), [=](const pb::Building& one) { return one.level() == level; }))
        return;
    EventManager::Broadcast(EventIds::Player_LevelUp);
    TrackKey("level_" + std::to_string(level));
}

void CoinAdjust::TrackRevenue(int productId) {
    constexpr int kMoney = 3;
    const auto* row = productId < 1 ? nullptr : CfgData::CfgShop->Get(productId);
    if (!row || row->costType() != kMoney) return;
    const std::string token = GetToken("revenue_total");
    if (token.empty()) return;
    // The table has hundredths: a price of 499 is sent as 4.99.
    const double revenue = row->price() * 0.01;
    engine::Log::Info("revenue_total {} {} USD", token, revenue);
    platform::Analytics::Track({token, revenue, "USD"});
}

}  // namespace VX
