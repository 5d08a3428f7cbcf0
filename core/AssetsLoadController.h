#pragma once
#include <map>

#include "core/AssetsLoadType.h"
#include "core/LoaderBase.h"

namespace VX {

// Serves assets out of its cache, or has its loader fetch them. Loads in flight are not merged.
class AssetsLoadController {
public:
    using Deliver = std::function<void(const AssetPtr&)>;  // null when the load failed

    AssetsLoadController(AssetsLoadType loadType, bool useCache);

    void LoadAssetAsync(const std::string& path, AssetKind kind, Deliver callBack);
    void LoadAssetsAsync(const std::vector<std::string>& paths, AssetKind kind, Deliver callBack);  // once for each

    std::map<std::string, std::shared_ptr<AssetsData>>& GetLoadAssets() { return assetsCaches; }

private:
    bool DeliverCached(const std::string& path, const Deliver& callBack);
    LoaderBase::Completion WhenLoaded(Deliver callBack);

    std::map<std::string, std::shared_ptr<AssetsData>> assetsCaches;  // by load path
    std::unique_ptr<LoaderBase> loader;
    const bool useCache;
};

}  // namespace VX
