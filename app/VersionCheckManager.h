#pragma once
#include <string>

#include "core/MonoSingleton.h"
#include "engine/scene/Pending.h"

namespace VX {

// Decides by the published server list whether this client may play now, and on which server. A client
// that may not stops here, with a box that says why.
class VersionCheckManager : public MonoSingleton<VersionCheckManager> {
public:
    using MonoSingleton::MonoSingleton;

    engine::Pending<bool> StartCheck();  // done with true, or not at all; ends the check before it
    static std::string ServerlistPath();
    static std::string serverListContent();  // why the servers are closed, in the player's language

    bool isInWhitelist = false;

private:
    engine::Routine Check(engine::Pending<bool> outcome);
    engine::Routine PullServerlist();
    engine::Routine TellMaintenance();
    static void AskForNewPackage();

    engine::RoutineHandle mCheck;
};

}  // namespace VX
