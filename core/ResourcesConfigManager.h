#pragma once
#include "core/AssetsLoadType.h"
#include "core/DataTable.h"
#include "engine/base/Callback.h"
#include "engine/scene/Routine.h"

namespace VX {

// The resource manifest: where the asset of each name lies.
class ResourcesConfigManager {
public:
    static constexpr const char* c_ManifestFileName = "ResourcesManifest";
    static constexpr const char* c_PathKey = "Path";
    static constexpr const char* ManifestFileLocalFullPath = "ResourcesManifest/ResourcesManifest.txt";

    // Tells whether there is a manifest now; one that can't be read leaves the earlier one in place.
    static void InitializeAsync(engine::Callback<bool> callback) { LoadResourceConfig(std::move(callback)); }
    static void LoadResourceConfig(engine::Callback<bool> callBack);

    static std::string GetResourcePath(const std::string& assetsName);  // without a row: an "error" path
    static std::string GetLoadPath(AssetsLoadType assetsloadType, const std::string& name);
    static std::vector<std::string> GetLoadPaths(AssetsLoadType assetsloadType, const std::vector<std::string>& names);
    static bool GetIsExitRes(const std::string& assetsName);

private:
    static engine::Routine LoadByKey(const engine::Object& owner, engine::Callback<bool> callBack);
    static bool Read(const std::string& path, const std::string& text);
    static inline std::shared_ptr<const DataTable> s_config;
};

}  // namespace VX
