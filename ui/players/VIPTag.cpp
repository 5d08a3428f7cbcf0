/*
 * Switches its own node on or off by the player's VIP state, at first in Awake and then at two
 * player events.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"

namespace VX {

// Shows exactly while the player is a VIP.
class VIPTag : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        // Listens before the first SelfActive, which may switch off this very node.
        EventManager::Listen(EventIds::UpdateVIPCrown, engine::Call<&VIPTag::SelfActive>(*this));
        EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&VIPTag::SelfActive>(*this));
        SelfActive();
    }

private:
    void SelfActive() { node.SetActive(Global::playerData->VIP); }
};

WIDGET(VIPTag);

}  // namespace VX
