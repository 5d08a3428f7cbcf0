/*
 * Sets up the controller that does the loading and guards access to it. Initialize must come
 * before the first load.
 */
#include "core/ResourceManager.h"

#include <stdexcept>

#include "engine/program/Log.h"

namespace VX {

void ResourceManager::Initialize(AssetsLoadType type, bool useCache) {
    loadType = type;
    UseCache = useCache;
    // A second call replaces the controller, and the manager lets go of the earlier one.
    loadAssetsController = std::make_unique<AssetsLoadController>(type, useCache);
    engine::Log::Info("ResourceManager init ..AssetsLoadType：{}..useCache：{}",
                      type == AssetsLoadType::Addressable ? "Addressable" : "Resources", useCache ? "True" : "False");
}

AssetsLoadController& ResourceManager::Controller() {
    if (!loadAssetsController) throw std::logic_error("ResourceManager: no load before Initialize");
    return *loadAssetsController;
}

void ResourceManager::ClearCaches() {
    // Does nothing before Initialize, where a load would throw.
    if (loadAssetsController) loadAssetsController->GetLoadAssets().clear();
}

}  // namespace VX
