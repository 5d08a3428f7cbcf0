#pragma once
#include "engine/scene/Node.h"

namespace VX {

// While the servers are open, finds out beside the game whether this device would be let in if they weren't.
class WhitelistManager : public engine::Component {
public:
    using Component::Component;
    void StartPull() { StartRoutine(Pull()); }

private:
    engine::Routine Pull();
};

}  // namespace VX
