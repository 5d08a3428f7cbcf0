/*
 * Builds a link from the row of a key and hands it to SdkPlugin, either to share or to invite
 * friends. A key without a row opens nothing.
 */
#include "services/FbShareUtils.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/PresentationTables.h"
#include "engine/program/Log.h"
#include "services/SdkPlugin.h"

namespace VX {
namespace {

std::string LinkOf(const std::string& key) {  // empty without a row
    const auto* row = CfgData::CfgShare->Get(key);
    if (!row) return {};
    // A url of base, the language text L and player 42 give base_L.html?label=42. The player's
    // data must be loaded by then.
    const std::string link =
        fmt::format("{}_{}.html?label={}", row->url(), CfgData::GetLangTypeStr(), Global::playerData->PlayerId);
    engine::Log::Info("{}", link);
    return link;
}

}  // namespace

void FbShareUtils::ShareWithKey(const std::string& key) {
    if (const std::string link = LinkOf(key); !link.empty()) ShareLink(link);
}

void FbShareUtils::ShareLink(const std::string& url) { SdkPlugin::FacebookShare("", "", url, ""); }

void FbShareUtils::InviteFriends(const std::string& key) {
    if (const std::string link = LinkOf(key); !link.empty()) SdkPlugin::FacebookFriendsShare(link);
}

}  // namespace VX
