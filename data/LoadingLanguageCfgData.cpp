/*
 * Starts the asynchronous load of the loading-screen texts, picks the language and looks texts up.
 * OnLoaded puts a new table in place of the old one and marks the load as complete, even when no
 * asset came. GetText reads whichever table is there at the time of the call.
 */
#include "data/LoadingLanguageCfgData.h"

#include "core/ResourceManager.h"
#include "data/LanguageData.h"
#include "data/LocalText.h"
#include "engine/assets/Content.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

constexpr const char* kPath = "Assets/Code_A/AddressableResources/InitData/Configs/CfgLoadingLang.asset";

void OnLoaded(const std::shared_ptr<const engine::DataAsset>& asset) {
    engine::Guarded("CfgLoadingLang", [&asset] {
        if (!asset) return;
        LoadingLanguageCfgData::CfgLoadingLang =
            std::make_shared<VX::CfgLoadingLang>(asset->text, engine::Content::IsNewer());
    });
    LoadingLanguageCfgData::IsLoadComplete = true;  // the start goes on without texts too
}

}  // namespace

// Begins as an empty table, since GetText dereferences it without a check and may be called before
// the load ends.
std::shared_ptr<const VX::CfgLoadingLang> LoadingLanguageCfgData::CfgLoadingLang =
    std::make_shared<VX::CfgLoadingLang>();

void LoadingLanguageCfgData::InitializeAsync() {
    ResourceManager::LoadAssetAsyncOfPath<engine::DataAsset>(kPath, {engine::Process(), OnLoaded});
    // 0 is a valid stored language, so only a negative value leaves the choice to the system.
    const int stored = LanguageData::Stored();
    LangType = stored >= 0 ? stored : LanguageData::ChooseBySystem();
}

std::string LoadingLanguageCfgData::GetText(std::string_view id, const std::vector<std::string>& args) {
    return LocalText(*CfgLoadingLang, id, LangType, args);
}

}  // namespace VX
