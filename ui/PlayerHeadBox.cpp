#include "core/EventManager.h"
#include "data/Global.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace VX {

// The frame around the player's own head, and the colour of the name beside it: "@playerName" says which node.
class PlayerHeadBox : public engine::Component {
public:
    using Component::Component;
    void Awake() override { SelfActive(); }
    void Start() override {
        EventManager::Listen(EventIds::UpdateVIPCrown, engine::Call<&PlayerHeadBox::SelfActive>(*this));
    }

private:
    void SelfActive() {
        const PlayerData& player = *Global::playerData;
        player.LoadHeadBox(node.Get<engine::Image>(), player.VIP);
        const engine::Node* name = node.Parent()->Find(node.Setting<std::string>("playerName"));
        player.SetPlayerNameColor(name ? name->Get<engine::Text>() : nullptr, player.VIP);
    }
};

WIDGET(PlayerHeadBox);

}  // namespace VX
