/*
 * Asks for the device's public address up to five times and leaves the verdict in the flag of
 * VersionCheckManager.
 */
#include "app/WhitelistManager.h"

#include "app/PublicAddress.h"
#include "app/VersionCheckManager.h"
#include "engine/program/Log.h"

namespace VX {

COMPONENT(WhitelistManager);

engine::Routine WhitelistManager::Pull() {
    bool letIn = false;
    for (int attempt = 0; attempt < 5; ++attempt) {
        const auto answer = PublicAddress::Ask();
        co_await answer.Wait();
        // An empty answer uses up an attempt. After five of them the flag is still written, as
        // false.
        if (answer.Result().Text().empty()) continue;
        letIn = PublicAddress::IsLetIn(answer);
        break;
    }
    VersionCheckManager::Instance()->isInWhitelist = letIn;
    engine::Log::Info("inIps : {}", letIn ? "True" : "False");
}

}  // namespace VX
