#include "app/VersionCompareUtils.h"

#include <array>
#include <charconv>
#include <optional>

#include "data/CfgData.h"

namespace VX {
namespace {

using Version = std::array<int, 3>;

std::optional<Version> Read(const std::string& text) {
    Version version{};
    const char *at = text.data(), *const end = at + text.size();
    for (size_t i = 0; i < version.size(); ++i) {
        if (i > 0 && (at == end || *at++ != '.')) return {};
        const auto read = std::from_chars(at, end, version[i]);
        if (read.ec != std::errc()) return {};
        at = read.ptr;
    }
    if (at != end) return {};
    return version;
}

}  // namespace

bool VersionCompareUtils::IsValidClient(const std::string& serverVersion) {
    const auto client = Read(CfgData::GameConfig.Version), server = Read(serverVersion);
    if (!client || !server) return false;
    const auto [major, minor, patch] = *server;
    return (*client)[0] > major || ((*client)[0] == major && (*client)[1] >= minor);
}

bool VersionCompareUtils::IsPreViewClient(const std::string& serverVersion) {
    const auto client = Read(CfgData::GameConfig.Version), server = Read(serverVersion);
    return client && server && *client > *server;
}

}  // namespace VX
