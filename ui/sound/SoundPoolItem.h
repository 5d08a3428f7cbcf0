#pragma once
#include "engine/sound/Audio.h"

namespace VX {

// A player of the pool: busy while its node is active.
class SoundPoolItem : public engine::Component {
public:
    using Component::Component;
    engine::AudioSource& Source() const { return *node.Get<engine::AudioSource>(); }
    void ForceDeactivate() { node.SetActive(false); }  // it is free again

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    void HandleFxStateChange(bool isFxOn) { Source().mute = !isFxOn; }
};

}  // namespace VX
