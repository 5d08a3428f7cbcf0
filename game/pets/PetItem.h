#pragma once
#include "engine/motion/Skeleton.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A pet on its patch of grass: an egg, or the pet itself.
class PetItem : public engine::Component {
public:
    enum EggState { Locked, CanHatch, Hatched };
    enum class PetAnimationType { EggIdle = 1, EggIdleJump, EggBoom, UnActive = 11, Active, Eat, LevelUp };

    static constexpr double kHatchTime = 4.7;  // until the pet has come out and rests

    using Component::Component;
    engine::Callback<PetItem&> OnClickAction;
    void Start() override;
    void SetData(const Record<pb::Pet>& pet);
    void SetData(const Record<pb::Pet>& pet, PetAnimationType petAnim);  // which plays once, then the pet rests
    void Renew(const Record<pb::Pet>& pet);                              // what it does goes on
    void PlayEatEffect(const std::shared_ptr<const engine::Sprite>& food, engine::Vector3 startPos);  // into its mouth
    const Record<pb::Pet>& PetData() const { return petData; }

private:
    struct Element {
        engine::Node *idle, *open;
    };

    Element ElementOf(const pb::Pet& pet) const;
    void Rest();
    void Play(const std::string& animation, bool loop);
    engine::Routine EggBoom();
    engine::Routine PlayOnce(std::string animation);
    void PopIn();

    Record<pb::Pet> petData;
    engine::Node* curEffect = nullptr;
    engine::Bound<engine::Skeleton> m_SkBackGrass{*this, "BackGrass"}, m_SkFrontGrass{*this, "FrontGrass"},
        m_SkEgg{*this, "Egg"}, m_SkPet{*this, "Figure"};
    engine::Bound<> m_Soil_Idle{*this, "Soil_Idle"}, m_Soil_Open{*this, "Soil_Open"}, m_Fire_Idle{*this, "Fire_Idle"},
        m_Fire_Open{*this, "Fire_Open"}, m_Water_Idle{*this, "Water_Idle"}, m_Water_Open{*this, "Water_Open"};
    engine::Bound<> m_Mouth{*this, "Mouth"}, m_FoodCollect{*this, "FoodCollect"}, m_Birth{*this, "Birth"};
    engine::Bound<engine::Image> m_Food{*this, "Food"};
};

}  // namespace VX
