/*
 * Splits the client's configured version and the server's text into three numbers each and
 * compares them; if either can't be read, both checks answer false.
 */
#include "app/VersionCompareUtils.h"

#include <algorithm>
#include <array>
#include <optional>

#include "data/CfgData.h"
#include "data/SplitInts.h"

namespace VX {
namespace {

using Version = std::array<int, 3>;

std::optional<Version> Read(const std::string& text) {
    const std::vector<int> numbers = SplitInts(text, '.');
    // The dots tell how many numbers there must be: "1.2" has too few parts, and a part that
    // yields no number makes the counts differ. Parts after the third are checked but not kept.
    const auto parts = size_t(std::ranges::count(text, '.') + 1);
    if (parts < 3 || numbers.size() != parts) return {};
    return Version{numbers[0], numbers[1], numbers[2]};
}

}  // namespace

bool VersionCompareUtils::IsValidClient(const std::string& serverVersion) {
    const auto client = Read(CfgData::GameConfig.Version), server = Read(serverVersion);
    if (!client || !server) return false;
    const auto [major, minor, patch] = *server;
    // The patch doesn't count: for server 1.4.9, client 1.4.0 passes, 2.0.0 passes and 1.3.9
    // doesn't.
    return (*client)[0] > major || ((*client)[0] == major && (*client)[1] >= minor);
}

bool VersionCompareUtils::IsPreViewClient(const std::string& serverVersion) {
    const auto client = Read(CfgData::GameConfig.Version), server = Read(serverVersion);
    // Arrays compare from the left and as numbers, so here the patch counts: 1.4.10 is newer than
    // 1.4.9.
    return client && server && *client > *server;
}

}  // namespace VX
