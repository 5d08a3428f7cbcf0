/*
 * Reads the build's configuration from JSON, and masks secrets in such a text by pattern, without
 * parsing it.
 */
#include "data/GameConfig.h"

#include <nlohmann/json.hpp>
#include <regex>

namespace VX {

// Keys that are absent keep the defaults of the struct.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(GameConfig, SdkType, UseSdk, NetType, BundleVersionCode, Version,
                                                IsRelease, AdjustKey, UseAdjust, AdjustEnvironment, UseObb,
                                                RemoteLoadPath)

GameConfig GameConfig::Parse(const std::string& text) { return nlohmann::json::parse(text).get<GameConfig>(); }

std::string GameConfig::WithoutSecrets(const std::string& text) {
    // "AdjustKey": "abc" becomes "AdjustKey": "***"; escaped quotes belong to the value, and
    // numbers don't match.
    static const std::regex kSecret(R"re(("\w*(?:key|secret|token|password)\w*"\s*:\s*)"(?:[^"\\]|\\.)*")re",
                                    std::regex::icase);
    return std::regex_replace(text, kSecret, "$1\"***\"");
}

}  // namespace VX
