/*
 * Draws the frame and colours the name by the player's VIP state. Awake finds the name's text and
 * draws once; from Start on, two player events draw again through the same SelfActive.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace VX {

// The frame around the player's own head, and the colour of the name beside it: "@playerName" says which node.
class PlayerHeadBox : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        const auto name = node.Setting<std::string>("playerName");
        const engine::Node* label = nullptr;
        // Climbs from the parent upwards and stops at the first ancestor under which the name is
        // found, so the nearest one wins when several have such a node.
        for (const auto* around = node.Parent(); around && !label; around = around->Parent())
            label = around->Find(name);
        mName = label ? label->Get<engine::Text>() : nullptr;
        // Also reported when the node is found but carries no Text.
        if (!mName) engine::Missing(*node.Parent(), name, "text");
        SelfActive();
    }
    void Start() override {
        EventManager::Listen(EventIds::UpdateVIPCrown, engine::Call<&PlayerHeadBox::SelfActive>(*this));
        EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&PlayerHeadBox::SelfActive>(*this));
    }

private:
    void SelfActive() {
        const PlayerData& player = *Global::playerData;
        player.LoadHeadBox(node.Get<engine::Image>(), player.VIP);
        player.SetPlayerNameColor(mName, player.VIP);
    }

    engine::Text* mName = nullptr;
};

WIDGET(PlayerHeadBox);

}  // namespace VX
