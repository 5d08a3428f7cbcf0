#pragma once
#include <functional>
#include <vector>

#include "ui/screens/PopupBase.h"
#include "ui/sound/LoopSound.h"

namespace VX {

// A screen on which fire is shot at something of a rival's: a village, a mine or a floor of the tower. Its
// layout has the launcher, "Arrow_Attack_Fire2", the node in which shots fly, "Center", and a "Hint" that says what to
// do until one flies.
class AttackScene : public PopupBase {
public:
    using PopupBase::PopupBase;

protected:
    void ShowLauncher();
    engine::Routine Ready();                                              // until it can shoot
    void Charge();                                                        // from 2 s later it hums, until it launches
    void Aim(const std::vector<engine::Animator*>& targets, int chosen);  // the icons over what can be hit
    engine::Routine Launch();
    engine::Routine Fly(const engine::Node& target);  // until the shot hits
    void Hit(const engine::Node& target);

    // An effect in the scene, just before a target, once it has loaded.
    void AddEffect(const std::string& name, const engine::Node& target, std::function<void(engine::Node&)> play);

private:
    engine::Routine Hum();

    engine::Bound<engine::Animator, LoopSound> m_Arrow_Attack_Fire2{*this, "Arrow_Attack_Fire2"};
    engine::Bound<> m_Center{*this, "Center"}, m_Hint{*this, "Hint"};
};

}  // namespace VX
