#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

// The music of a screen, "@music", while it is open. Then that of the village plays again.
class SceneMusic : public engine::Component {
public:
    using Component::Component;
    void Awake() override { SoundManager::PlayBackgroundMusic(node.Setting("music", int(SoundConst::VillageMusic))); }
    void OnDestroy() override {
        if (SoundManager::InstanceExists()) SoundManager::PlayBackgroundMusic(int(SoundConst::VillageMusic));
    }
};

WIDGET(SceneMusic);

}  // namespace VX
