/*
 * Checks how features open as the player's level rises, with a small table whose required levels
 * fall from row to row. Init() decides anew for all features from the current level, while
 * Refresh() looks at one feature per call and raises RefreshFunctionOpen, which the listener
 * counts.
 */
#include "data/FunctionOpenManager.h"

#include <gtest/gtest.h>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/GlobalTables.h"

namespace VX {
namespace {

struct Listener : engine::Object {
    void OnRefresh() { ++refreshes; }
    int refreshes = 0;
};

TEST(FunctionOpenManager, OneUpgradeLooksAtTheFirstClosedFeatureOnly) {
    CfgData::CfgFunctionOpen = std::make_shared<CfgFunctionOpen>(
        R"({"_Items": [{"_Id": 1001, "_OpenLv": 10}, {"_Id": 1002, "_OpenLv": 5}, {"_Id": 1003, "_OpenLv": 1}]})");
    int& level = Global::playerData->Level;
    level = 4;
    Listener listener;
    EventManager::Listen(EventIds::RefreshFunctionOpen, engine::Call<&Listener::OnRefresh>(listener));
    const auto open = [] {
        std::string ids;
        for (int id : {999, 1001, 1002, 1003})
            if (FunctionOpenManager::IsOpen(id)) ids += std::to_string(id) + " ";
        return ids;
    };

    FunctionOpenManager::Init();
    EXPECT_EQ(open(), "1003 ");
    // At level 6 the first closed feature, 1001, needs 10, so 1002 stays shut although 5 would do.
    // At 10 it takes two calls to open 1001 and then 1002. With nothing left closed, no event
    // follows.
    const struct {
        int level;
        std::string open;
        int refreshes;
    } upgrades[] = {{6, "1003 ", 1}, {10, "1001 1003 ", 2}, {10, "1001 1002 1003 ", 3}, {11, "1001 1002 1003 ", 3}};
    for (const auto& upgrade : upgrades) {
        level = upgrade.level;
        FunctionOpenManager::Refresh();
        EXPECT_EQ(open(), upgrade.open);
        EXPECT_EQ(listener.refreshes, upgrade.refreshes);
    }
    level = 6;
    FunctionOpenManager::Init();
    EXPECT_EQ(open(), "1002 1003 ");
}

}  // namespace
}  // namespace VX
