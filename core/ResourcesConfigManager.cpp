/*
 * Keeps one parsed manifest, s_config, shared by all callers, and turns asset names into paths
 * with it. LoadResourceConfig fetches the text, through the LoadByKey routine for the Addressable
 * type and by a direct read otherwise. Both ways meet in Read, which alone replaces the table. The
 * lookups work on whatever table is there, so they belong after the callback has reported true.
 */
#include "core/ResourcesConfigManager.h"

#include <algorithm>
#include <cctype>

#include "core/CoroutineRunner.h"
#include "core/FileTool.h"
#include "core/PathTool.h"
#include "core/ResourceIOTool.h"
#include "core/ResourceManager.h"
#include "engine/assets/Assets.h"
#include "engine/program/Log.h"

namespace VX {

using engine::Log;

namespace {

void LogFailure(const std::string& path, const std::string& reason) {
    Log::Error(" ResourcesConfigManager down load error ！details->{}..Failed..{}<- ", path, reason);
}

}  // namespace

void ResourcesConfigManager::LoadResourceConfig(engine::Callback<bool> callBack) {
    if (ResourceManager::LoadType() == AssetsLoadType::Addressable) {
        CoroutineRunner::instance().StartRoutine(LoadByKey(engine::Process(), std::move(callBack)));
    } else {
        Read(ManifestFileLocalFullPath, ResourceIOTool::ReadStringByResource(ManifestFileLocalFullPath));
        callBack(s_config != nullptr);
    }
}

// callBack is taken by value, so it lives in the routine across the wait. It runs after a failed
// load too, since its argument only tells whether some table is present.
engine::Routine ResourcesConfigManager::LoadByKey(const engine::Object&, engine::Callback<bool> callBack) {
    const std::string key = PathTool::GetAbsolutePath(ResLoadLocation::Local, ManifestFileLocalFullPath);
    const auto load = engine::Assets::Load<engine::TextAsset>(key);
    co_await load.Wait();
    if (load.Succeeded()) {
        if (Read(key, load.Result()->text))
            Log::Info("<color=#D74CB1>ResourcesConfigManager down load complete</color>");
    } else {
        LogFailure(key, load.Error());
    }
    callBack(s_config != nullptr);
}

bool ResourcesConfigManager::Read(const std::string& path, const std::string& text) {
    try {
        // The new table is assigned only once the whole text has been parsed. Catching here also
        // lets LoadByKey go on to its callback after bad text.
        s_config = DataTable::Analysis(text);
        return true;
    } catch (const std::exception& failure) {
        LogFailure(path, failure.what());
        return false;
    }
}

// Without a manifest or a row the result is text such as "error assetName: icon", not an empty
// string, so a test for emptiness doesn't detect it.
std::string ResourcesConfigManager::GetResourcePath(const std::string& assetsName) {
    const std::string none = "error assetName: " + assetsName;
    if (!s_config) {
        Log::Error("s_config is null: --> {}", none);
        return none;
    }
    const SingleData* row = s_config->Find(assetsName);
    if (!row) {
        Log::Error("RecourcesConfigManager can't find ->{}<-", assetsName);
        return none;
    }
    return row->GetString(c_PathKey).value_or("");
}

std::string ResourcesConfigManager::GetLoadPath(AssetsLoadType assetsloadType, const std::string& name) {
    const std::string path = GetResourcePath(name);
    return assetsloadType == AssetsLoadType::Addressable ? PathTool::GetAbsolutePath(ResLoadLocation::Local, path)
                                                         : FileTool::RemoveExpandName(path);
}

std::vector<std::string> ResourcesConfigManager::GetLoadPaths(AssetsLoadType assetsloadType,
                                                              const std::vector<std::string>& names) {
    std::vector<std::string> paths;
    for (auto& name : names) paths.push_back(GetLoadPath(assetsloadType, name));
    return paths;
}

bool ResourcesConfigManager::GetIsExitRes(const std::string& assetsName) {
    std::string lower = assetsName;
    // Looks up "Icon" as "icon". The unsigned char matters, since tolower is undefined for
    // negative values other than EOF.
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return s_config && s_config->Find(lower);
}

}  // namespace VX
