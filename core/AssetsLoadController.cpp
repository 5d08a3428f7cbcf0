/*
 * Delivers assets from the cache, or starts a routine of the loader whose completion stores the
 * record and then delivers. Both ways hand over the first asset of a record. Without useCache
 * nothing is stored or counted here, but records put in through GetLoadAssets are still served.
 */
#include "core/AssetsLoadController.h"

#include "core/AdressableLoader.h"
#include "core/CoroutineRunner.h"
#include "core/FrameHookRunner.h"
#include "core/ResourcesLoader.h"
#include "engine/program/Log.h"

namespace VX {

using engine::Log;

AssetsLoadController::AssetsLoadController(AssetsLoadType loadType, bool useCache) : useCache(useCache) {
    if (loadType == AssetsLoadType::Addressable) loader = std::make_unique<AdressableLoader>();
    if (loadType == AssetsLoadType::Resources) loader = std::make_unique<ResourcesLoader>();
}

void AssetsLoadController::LoadAssetAsync(const std::string& path, AssetKind kind, Deliver callBack) {
    try {
        // A cached asset is delivered before this method returns, so a failing callback is caught
        // here.
        if (DeliverCached(path, callBack)) return;
    } catch (const std::exception& failure) {
        return Log::Error("call back exception：details->{}", failure.what());
    }
    // Without a runner no load starts, and the callback is never called.
    if (auto* runner = FrameHookRunner::Instance())
        runner->StartRoutine(loader->LoadAssetIEnumerator(path, kind, WhenLoaded(std::move(callBack))));
}

// Here a callback that fails ends the whole walk.
void AssetsLoadController::LoadAssetsAsync(const std::vector<std::string>& paths, AssetKind kind, Deliver callBack) {
    engine::Guarded("LoadAssetsAsync", [&] {
        // Cached assets are delivered during the walk and others when their load ends, so the
        // deliveries may come in another order than the paths.
        for (auto& path : paths)
            if (!DeliverCached(path, callBack))
                CoroutineRunner::instance().StartRoutine(
                    loader->LoadAssetIEnumerator(path, kind, WhenLoaded(callBack)));
    });
}

bool AssetsLoadController::DeliverCached(const std::string& path, const Deliver& callBack) {
    const auto cached = assetsCaches.find(path);
    if (cached == assetsCaches.end()) return false;
    const auto record = cached->second;  // the callee may empty the cache
    if (useCache) ++record->refCount;
    callBack(record->Assest().front());
    return true;
}

LoaderBase::Completion AssetsLoadController::WhenLoaded(Deliver callBack) {
    // Holds a bare pointer to the controller, which must therefore outlive its loads in flight.
    return [this, callBack = std::move(callBack)](std::shared_ptr<AssetsData> record) {
        if (record && useCache) {
            // When two loads of one path overlap, the second record isn't stored: its asset is
            // still delivered, but the count goes up on that record and not on the cached one.
            assetsCaches.emplace(record->assesPath, record);  // unless another load was faster
            ++record->refCount;
        }
        // A failed load leaves nothing in the cache, so the next request tries again.
        callBack(record ? record->Assest().front() : nullptr);
    };
}

}  // namespace VX
