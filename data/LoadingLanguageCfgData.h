#pragma once
#include <fmt/core.h>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/TextTables.h"

namespace VX {

// The texts of the loading screens, which show before the other tables are there.
class LoadingLanguageCfgData {
public:
    static std::shared_ptr<const VX::CfgLoadingLang> CfgLoadingLang;  // empty when it could not be loaded
    static inline int LangType = 0;  // as stored: the player's choice counts even if CfgLanguageParam lacks it
    static inline bool IsLoadComplete = false;

    static void InitializeAsync();

    template <class... Args>
    static std::string GetText(std::string_view id, const Args&... args) {
        return GetText(id, std::vector<std::string>{fmt::format("{}", args)...});
    }
    static std::string GetText(std::string_view id, const std::vector<std::string>& args);
};

}  // namespace VX
