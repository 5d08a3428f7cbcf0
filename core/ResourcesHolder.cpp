/*
 * Hands out assets and node instances, both tracked by path hash, with one count per asset for its
 * users. A request is served from mLoaded, or waits in mLoadings until Load finishes. Each
 * instance made holds one count of its asset, and moves between mUsingInstances and
 * mCachedInstances as it is released and taken again; the count doesn't change on those moves. A
 * count of zero frees nothing by itself: that waits for ReleaseUnused.
 */
#include "core/ResourcesHolder.h"

#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/HashString.h"
#include "engine/program/Log.h"
#include "engine/scene/Scene.h"

namespace VX {
namespace {

using engine::Log, engine::Node, engine::Ref;

std::string PathOf(int key) { return HashString::GetString(key).value_or(""); }

// The Ref tests false once its node is gone, so the root is then made anew. Being inactive, it
// hides what is parked below it.
Node& CacheRoot() {
    static Ref<Node> root;
    if (!root) {
        root = &engine::Scene::Kept().AddChild("Resources Holder Cache");
        root->SetActive(false);
    }
    return *root;
}

void Show(Node& instance, bool actived, const std::optional<ResourcesHolder::Place>& place) {
    if (place) {
        // The place is set before activation, so a reused instance doesn't appear at its former
        // spot first.
        instance.transform.SetPosition(place->position);
        instance.transform.SetRotation(place->rotation);
    }
    instance.SetActive(actived);
}

}  // namespace

void ResourcesHolder::GetResources(const std::string& path, AssetKind kind, Deliver deliver) {
    if (path.empty()) return Log::Error("GetResourcesInternal<> param error file");
    const int key = HashString::ComputeHash(path);
    if (const auto loaded = mLoaded.find(key); loaded != mLoaded.end()) {
        // Counted before the callback, which may already call ReleaseResources.
        ++loaded->second.refCount;
        const AssetPtr asset = loaded->second.asset;  // whoever gets it may release it
        return engine::Guarded("GetResourcesInternal<> Callback", [&] { deliver(asset); });
    }
    // One load serves the requests that arrive while it runs: three of them start Load once and
    // leave a count of 3. The kind given by the first decides what is loaded.
    const auto [loading, isNew] = mLoadings.try_emplace(key);
    loading->second.push_back(std::move(deliver));
    if (isNew) CoroutineRunner::instance().StartRoutine(Load(key, kind));
}

engine::Routine ResourcesHolder::Load(int key, AssetKind kind) {
    const auto load = kind.builtIn(PathOf(key));
    co_await load.Wait();
    const AssetPtr asset = load.Result();
    // The list leaves mLoadings before the callbacks run, so a request made inside one finds the
    // loaded asset, or after a failure starts a fresh load, and doesn't grow the list being
    // walked.
    const auto waiting = std::move(mLoadings.extract(key).mapped());
    if (asset) {
        mLoaded[key] = {asset, int(waiting.size())};
    } else {
        Log::Error("OnLoaded() not exist:{}", PathOf(key));
    }
    for (const auto& deliver : waiting) engine::Guarded("OnLoaded()", [&] { deliver(asset); });
}

// Finds the asset by pointer, not by path. It stays loaded even at 0, ready to be counted up again
// by GetResources.
bool ResourcesHolder::ReleaseResources(const AssetPtr& resource) {
    for (auto& [key, loaded] : mLoaded)
        if (resource && loaded.asset == resource) return --loaded.refCount, true;
    if (resource) Log::Error("ReleaseResourcesInternal() No exist instance:{}", resource->name);
    return false;
}

void ResourcesHolder::GetInstance(const std::string& path, engine::Callback<Node*> callback, bool actived,
                                  std::optional<Place> place) {
    if (path.empty()) return;
    const int key = HashString::ComputeHash(path);
    if (Node* cached = TakeCached(key)) {
        Show(*cached, actived, place);
        return engine::Guarded("GetInstanceInternal<>", [&] { callback(cached); });
    }
    GetResources<engine::ObjectTemplate>(path, {*this, [=, this](std::shared_ptr<const engine::ObjectTemplate> asset) {
                                                    if (!asset) return callback(nullptr);
                                                    Node& made =
                                                        Node::Make(asset->layout, asset->name, engine::Scene::Root());
                                                    // Entered before the callback, so that
                                                    // ReleaseInstance works from inside it.
                                                    mUsingInstances[key].push_back(&made);
                                                    Show(made, actived, place);
                                                    callback(&made);
                                                }});
}

Node* ResourcesHolder::TakeCached(int key) {
    auto& cached = mCachedInstances[key];
    while (!cached.empty()) {
        const Ref<Node> instance = cached.front();
        cached.erase(cached.begin());
        if (!instance) {
            Log::Error("GetCachedInstance() Object instance of '{}' is destroyed unexpectedly", PathOf(key));
            continue;
        }
        mUsingInstances[key].push_back(instance);
        // Switched off before it leaves the inactive root, or it could show under the scene before
        // Show places it.
        instance->SetActive(false);
        instance->SetParent(engine::Scene::Root());
        return instance.Get();
    }
    return nullptr;
}

bool ResourcesHolder::ReleaseInstance(Node& instance) {
    for (auto& [key, instances] : mUsingInstances)
        if (std::erase_if(instances, [&](const auto& each) { return each.Get() == &instance; })) {
            mCachedInstances[key].push_back(&instance);
            instance.SetParent(CacheRoot());
            return true;
        }
    return false;
}

bool ResourcesHolder::ReleaseUnused() {
    // Instances go first, because destroying them lowers the counts that the next line tests.
    const bool noInstances = ReleaseUnusedInstances();
    std::erase_if(mLoaded, [](const auto& entry) { return entry.second.refCount <= 0; });
    return noInstances && mLoaded.empty();
}

bool ResourcesHolder::ReleaseUnusedInstances() {
    for (auto& [key, instances] : mCachedInstances) {
        if (instances.empty()) continue;
        const auto loaded = mLoaded.find(key);
        if (loaded == mLoaded.end()) {
            Log::Error("ReleaseUnusedInstancesInternal() No path:{}", PathOf(key));
            return false;
        }
        // Each parked entry gives back the count taken when it was made. With 3 made and 2 parked,
        // 3 - 2 leaves 1, so the asset stays.
        loaded->second.refCount -= int(instances.size());
        for (const auto& instance : std::exchange(instances, {}))
            if (instance) instance->Destroy();
    }
    return std::ranges::all_of(mUsingInstances, [](const auto& entry) { return entry.second.empty(); });
}

int ResourcesHolder::GetRefCount(const std::string& path) const {
    const auto loaded = mLoaded.find(HashString::ComputeHash(path));
    return loaded == mLoaded.end() ? -1 : loaded->second.refCount;
}

int ResourcesHolder::GetRefCount(const AssetPtr& resource) const {
    const auto loaded =
        std::ranges::find_if(mLoaded, [&](const auto& entry) { return entry.second.asset == resource; });
    return loaded == mLoaded.end() ? -1 : loaded->second.refCount;
}

}  // namespace VX
