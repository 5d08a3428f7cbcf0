#pragma once
#include <string>

namespace VX {

// This client's version against the one that the server list publishes. A text that isn't
// major.minor.patch counts as missing, and no client fits that.
struct VersionCompareUtils {
    static bool IsValidClient(const std::string& serverVersion);    // recent enough to play
    static bool IsPreViewClient(const std::string& serverVersion);  // newer, so it tries what comes next
};

}  // namespace VX
