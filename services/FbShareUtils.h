#pragma once
#include <string>

namespace VX {

// Links to the game that players share; whoever comes by one counts as invited by them. The keys are those
// of CfgShare.
struct FbShareUtils {
    static void ShareWithKey(const std::string& key);
    static void ShareLink(const std::string& url);
    static void ShaderDynamic(const std::string& key) { ShareWithKey(key); }
    static void InviteFriends(const std::string& key);
};

}  // namespace VX
