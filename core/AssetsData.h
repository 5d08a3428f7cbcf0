/*
 * Holds the assets loaded under one path together with their total size in memory. Setting the
 * list replaces it whole and adds up the size again, so the two always agree; the getter by type
 * searches that list.
 */
#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/assets/Asset.h"

namespace VX {

using AssetPtr = std::shared_ptr<const engine::Asset>;

// What was loaded under a path.
class AssetsData {
public:
    // Goes through SetAssest so that the size is counted. The asset must not be null, because its
    // size is read there.
    AssetsData(std::string path, AssetPtr asset) : assesPath(std::move(path)) { SetAssest({std::move(asset)}); }

    int refCount = 0;  // deliveries, while the cache is on
    const std::string assesPath;

    const std::vector<AssetPtr>& Assest() const { return mAssets; }
    void SetAssest(std::vector<AssetPtr> assets) {
        mAssets = std::move(assets);
        mObjectsSize = 0;
        for (auto& asset : mAssets) mObjectsSize += asset->memorySize;
    }
    int64_t GetObjectsMemorySize() const { return mObjectsSize; }
    template <class T>  // no subclasses
    std::shared_ptr<const T> GetAssest() const {
        // Takes the first asset whose actual type is exactly T, which is what makes the static
        // cast valid.
        for (auto& each : mAssets)
            if (const engine::Asset& asset = *each; typeid(asset) == typeid(T))
                return std::static_pointer_cast<const T>(each);
        return nullptr;
    }

private:
    std::vector<AssetPtr> mAssets;
    int64_t mObjectsSize = -1;
};

}  // namespace VX
