/*
 * Waits for a load by key and then calls the completion once, with null if the load failed.
 */
#include "core/AdressableLoader.h"

#include "engine/program/Log.h"

namespace VX {

using engine::Log;

// Path and completion are taken by value, since the routine may outlive the caller's own.
engine::Routine AdressableLoader::LoadAssetIEnumerator(std::string path, AssetKind kind, Completion completion) {
    const auto load = kind.addressable(path);
    if (!load.Done()) co_await load.Wait();
    if (!load.Succeeded()) Log::Error("Addrtessable load Asset Async failed：details->{}..{}<-", path, load.Error());
    // What the callback throws is logged here and doesn't leave the routine.
    try {
        completion(load.Succeeded() ? std::make_shared<AssetsData>(path, load.Result()) : nullptr);
    } catch (const std::exception& failure) {
        Log::Error("Addrtessable load Asset Async call back exception：details->{}", failure.what());
    }
}

}  // namespace VX
