/*
 * Runs two loads one after the other, the resource configuration first and then the tables, by
 * driving frames by hand. Each gets at most nine frames, so a silent load ends in false, as does
 * an answer of false.
 */
#pragma once
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "engine/scene/Frame.h"

// The game's own tables and texts, loaded as at start.
inline bool LoadTables() {
    using namespace VX;
    if (!ResourceManager::GetLoadAssetsController()) ResourceManager::Initialize();
    int answers = 0;
    bool success = true;
    const engine::Callback<bool> note(engine::Process(), [&](bool done) { ++answers, success = success && done; });
    ResourcesConfigManager::InitializeAsync(note);
    for (int frame = 0; frame < 9 && answers < 1; ++frame) engine::Frame::Run(0.01);
    CfgData::Init(note);
    for (int frame = 0; frame < 9 && answers < 2; ++frame) engine::Frame::Run(0.01);
    return answers == 2 && success;
}
