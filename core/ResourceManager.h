#pragma once
#include "core/AssetsLoadController.h"
#include "core/ResourcesConfigManager.h"
#include "engine/base/Callback.h"

namespace VX {

// Loads every asset that screens show or play:
//     ResourceManager::LoadAssetAsync<Sprite>("icon_coin", {*this, [this](auto sprite) { … }});
// The callback gets null when the asset can't be loaded or was loaded as another kind before. It comes
// inside the call for a cached asset, else in a later frame.
class ResourceManager {
public:
    template <class T>
    using CallBack = engine::Callback<std::shared_ptr<const T>>;

    static void Initialize(AssetsLoadType loadType = AssetsLoadType::Addressable, bool useCache = true);
    static AssetsLoadType LoadType() { return loadType; }
    static AssetsLoadController* GetLoadAssetsController() { return loadAssetsController.get(); }
    static inline bool UseCache = false;

    template <class T>
    static void LoadAssetAsync(const std::string& name, CallBack<T> callBack = nullptr) {
        LoadAssetAsyncOfPath<T>(ResourcesConfigManager::GetLoadPath(loadType, name), std::move(callBack));
    }
    template <class T>  // without the manifest
    static void LoadAssetAsyncOfPath(const std::string& path, CallBack<T> callBack = nullptr) {
        Controller().LoadAssetAsync(path, AssetKind::Of<T>(), As<T>(std::move(callBack)));
    }
    template <class T>  // one callback for each name, in the order in which they arrive
    static void LoadAssetsAsync(const std::vector<std::string>& names, CallBack<T> callBack = nullptr) {
        Controller().LoadAssetsAsync(ResourcesConfigManager::GetLoadPaths(loadType, names), AssetKind::Of<T>(),
                                     As<T>(std::move(callBack)));
    }
    static void ClearCaches();

private:
    static AssetsLoadController& Controller();
    template <class T>
    static AssetsLoadController::Deliver As(CallBack<T> callBack) {
        return [callBack = std::move(callBack)](const AssetPtr& asset) {
            callBack(std::dynamic_pointer_cast<const T>(asset));
        };
    }

    static inline AssetsLoadType loadType = AssetsLoadType::Addressable;
    static inline std::unique_ptr<AssetsLoadController> loadAssetsController;
};

}  // namespace VX
