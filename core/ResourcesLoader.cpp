/*
 * Loads one asset by kind and path, and reports through completion in either case: with AssetsData
 * on success, with null after a logged failure. A std::exception from completion ends here, in the
 * log.
 */
#include "core/ResourcesLoader.h"

#include "engine/program/Log.h"

namespace VX {

using engine::Log;

engine::Routine ResourcesLoader::LoadAssetIEnumerator(std::string path, AssetKind kind, Completion completion) {
    const auto load = kind.builtIn(path);
    co_await load.Wait();
    if (!load.Succeeded()) Log::Error("Loading failed：details->{}<-", path);
    try {
        completion(load.Succeeded() ? std::make_shared<AssetsData>(path, load.Result()) : nullptr);
    } catch (const std::exception& failure) {
        Log::Info("call back exception：details->{}", failure.what());
    }
}

}  // namespace VX
