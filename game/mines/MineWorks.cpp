/*
 * Animates the mines in two endless routines started together, one for the pick and one for the
 * water. They share the pen effects: the pick routine plays them and the water routine switches
 * them off from time to time.
 */
#include <array>

#include "core/Tool.h"
#include "data/Mines.h"
#include "engine/scene/Bound.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Bound, engine::Routine, engine::Seconds;

// On the player's mines: the pick in the crystal mine and the drops of the holy spring.
class MineWorks : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    Routine PlayCrystalAnimatgion();
    Routine PlayWaterAnimatgion();

    Bound<> m_ImgAni0{*this, "ImgAni0"}, m_ImgAni1{*this, "ImgAni1"}, m_Water_01{*this, "Water_01"},
        m_Water_02{*this, "Water_02"};
    std::array<Bound<>, 3> m_Diamond_Pens{
        {{*this, "Diamond_Pen_01"}, {*this, "Diamond_Pen_02"}, {*this, "Diamond_Pen_03"}}};
};

COMPONENT(MineWorks);

void MineWorks::Start() {
    // Depths are set before the routines start, so no effect plays with the wrong order.
    const int order = GetBaseOrderId(*this);
    for (engine::Node* drops : {m_Water_01.node, m_Water_02.node}) Tool::FixEffectDepth(*drops, order);
    for (const auto& pen : m_Diamond_Pens) Tool::FixEffectDepth(*pen.node, order);
    StartRoutine(PlayCrystalAnimatgion());
    StartRoutine(PlayWaterAnimatgion());
}

Routine MineWorks::PlayCrystalAnimatgion() {
    constexpr int kLevelsOfAPen = 60;
    // Each pose lasts half a second, so the pick strikes once a second, first after half a second.
    for (bool strikes = false;; strikes = !strikes) {
        m_ImgAni0.node->SetActive(!strikes);
        m_ImgAni1.node->SetActive(strikes);
        if (strikes) {
            // The crystal mine's level chooses the effect: 59 gives index 0, 60 gives 1, and 120
            // or more gives 2. The clamp keeps level 200, which would give 3, inside the array.
            const int pen = std::clamp(OwnMine(GoldHoleType::crystal).level() / kLevelsOfAPen, 0, 2);
            Tool::PlayEffect(*m_Diamond_Pens[size_t(pen)].node);
            SoundManager::PlayFx(SoundConst::MinePick);
        }
        co_await Seconds(0.5);
    }
}

Routine MineWorks::PlayWaterAnimatgion() {
    while (true) {
        // The wait comes first, so the first drop falls three seconds after the start.
        co_await Seconds(3);
        for (engine::Node* drops : {m_Water_01.node, m_Water_02.node}) drops->SetActive(false);
        // The pens are cleared as well; the next strike plays its own again.
        for (const auto& pen : m_Diamond_Pens) pen.node->SetActive(false);
        Tool::PlayEffect(*m_Water_01.node);
        SoundManager::PlayFxDelay(SoundConst::MineWater, 0.2f);
    }
}

}  // namespace VX
