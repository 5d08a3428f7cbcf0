#pragma once
#include <map>
#include <optional>
#include <vector>

#include "core/LoaderBase.h"
#include "engine/scene/Node.h"

namespace VX {

// Loads what came with the program, by paths without extension, and counts who uses it. Objects made from it are
// parked when they are given back, and handed out again. Nothing uses it yet: ResourceManager loads what screens show.
class ResourcesHolder : public engine::Object {
public:
    // Null when it can't be loaded or is of another kind. Inside the call when it is there already.
    template <class T>
    void GetResources(const std::string& path, engine::Callback<std::shared_ptr<const T>> callback) {
        GetResources(path, AssetKind::Of<T>(), [callback = std::move(callback)](const AssetPtr& resource) {
            callback(std::dynamic_pointer_cast<const T>(resource));
        });
    }
    bool ReleaseResources(const AssetPtr& resource);  // one user less

    struct Place {
        engine::Vector3 position;
        engine::Quaternion rotation;
    };
    void GetInstance(const std::string& path, engine::Callback<engine::Node*> callback, bool actived = true,
                     std::optional<Place> place = {});
    bool ReleaseInstance(engine::Node& instance);  // false for what isn't in use or not from here

    bool ReleaseUnused();                            // whether nothing is left in use
    int GetRefCount(const std::string& path) const;  // -1 while it isn't loaded
    int GetRefCount(const AssetPtr& resource) const;

private:
    using Deliver = std::function<void(const AssetPtr&)>;
    using Instances = std::map<int, std::vector<engine::Ref<engine::Node>>>;
    struct Resource {
        AssetPtr asset;
        int refCount;
    };
    void GetResources(const std::string& path, AssetKind kind, Deliver deliver);
    engine::Routine Load(int key, AssetKind kind);
    engine::Node* TakeCached(int key);
    bool ReleaseUnusedInstances();

    // By the hashes of their paths
    std::map<int, std::vector<Deliver>> mLoadings;
    std::map<int, Resource> mLoaded;
    Instances mUsingInstances, mCachedInstances;
};

}  // namespace VX
