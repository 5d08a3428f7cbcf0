/*
 * Reads the game, server and server list configurations from JSON text or an environment number
 * and checks defaults, rejected input and what reaches the log. The results are static members of
 * CfgData, so they outlast a test; the fixture collects log lines while a test runs and restores
 * the log afterwards.
 */
#include "data/GameConfig.h"

#include <gtest/gtest.h>

#include "data/CfgData.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

using engine::Log;

class GameConfigTest : public testing::Test {
protected:
    void SetUp() override {
        Log::sink = [this](auto, const std::string& text) { log += text + "\n"; };
    }
    void TearDown() override {
        // The sink holds a pointer to this fixture and must not outlive it.
        Log::sink = nullptr;
        Log::level = Log::kInfo;
    }
    std::string log;
};

TEST_F(GameConfigTest, WhatTheTextLeavesOutHasItsDefault) {
    CfgData::InitGameConfig("{}");
    const GameConfig& config = CfgData::GameConfig;
    EXPECT_TRUE(config.UseSdk);
    EXPECT_EQ(config.BundleVersionCode, 1);
    EXPECT_EQ(config.Version, "1.0.1");
    EXPECT_EQ(Log::level, Log::kInfo);

    // The unknown SdkType falls back to VX_PC, the unknown key is ignored, and IsRelease raises
    // the log level to errors.
    CfgData::InitGameConfig(R"({"SdkType": 99, "NetType": 3, "IsRelease": true, "Other": [1], "RemoteLoadPath": "r"})");
    EXPECT_EQ(config.SdkType, SdkType::VX_PC);
    EXPECT_EQ(config.NetType, VX_WWW_BanShuEnv);
    EXPECT_EQ(RemoteLoadPathConfig::RemoteLoadPath, "r");
    EXPECT_FALSE(Log::On(Log::kWarning));
    EXPECT_TRUE(Log::On(Log::kError));

    // No JSON, no object and a value of the wrong type all throw, and the settings read before
    // stay in force.
    for (const char* none : {"", "[]", R"({"UseSdk": "no"})"}) EXPECT_ANY_THROW(CfgData::InitGameConfig(none)) << none;
    EXPECT_EQ(config.SdkType, SdkType::VX_PC);
}

TEST_F(GameConfigTest, TheLogShowsNoSecrets) {
    CfgData::InitGameConfig(R"({"Version": "2.0.0", "AdjustKey" : "s3\"cret", "appSecretId": "s3cret"})");
    // The value must be masked up to its real end: the escaped quote in s3\"cret doesn't close it.
    // The configuration itself keeps the full text.
    EXPECT_EQ(log, "GameConfig: {\"Version\": \"2.0.0\", \"AdjustKey\" : \"***\", \"appSecretId\": \"***\"}\n");
    EXPECT_EQ(CfgData::GameConfig.AdjustKey, "s3\"cret");
}

TEST_F(GameConfigTest, EveryEnvironmentHasItsServers) {
    // 5 is left out because it throws, as checked below, and leaves the previous servers in place.
    for (int type : {0, 1, 2, 3, 4, 6, 7, 8, 9}) {
        CfgData::InitServerConfig(ApkNetEnum(type));
        // True for 0, 1, 4, 6 and 7, false for 2, 3, 8 and 9.
        EXPECT_EQ(CfgData::ServerConfig.useServerList, type != 2 && type != 3 && type < 8) << type;
        EXPECT_TRUE(CfgData::ServerConfig.serverUrl.ends_with("/ws")) << type;
        EXPECT_TRUE(CfgData::ServerConfig.serverListUrl.ends_with("/serverlist_{0}.json")) << type;
    }
    EXPECT_THROW(CfgData::InitServerConfig(ApkNetEnum(5)), std::runtime_error);
    EXPECT_TRUE(CfgData::ServerConfig.serverUrl.ends_with("/ws"));
}

TEST_F(GameConfigTest, TheServerListMayLackWhatItHasNot) {
    CfgData::InitServerListConfig(R"({"version": "1.2.3", "notice": {"en": "Soon"}, "ips": null, "new": 1})");
    EXPECT_EQ(CfgData::ServerlistObject->version, "1.2.3");
    EXPECT_EQ(CfgData::ServerlistObject->notice.at("en"), "Soon");
    EXPECT_TRUE(CfgData::ServerlistObject->ips.empty());
    // A rejected list must leave the last good one untouched.
    for (const char* none : {"<html>", "[]", "1", R"({"version": 2})"}) {
        EXPECT_ANY_THROW(CfgData::InitServerListConfig(none)) << none;
        EXPECT_EQ(CfgData::ServerlistObject->version, "1.2.3");
    }
}

}  // namespace
}  // namespace VX
