/*
 * Plays a pet's attack animation, then broadcasts the pet's id and closes itself. The 3 s run from
 * the moment loading is requested, not from its end, so a late or absent animation doesn't hold up
 * the attack that waits for this popup.
 */
#include "core/EventManager.h"
#include "core/ResNameFix.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/events/FightEvents.h"
#include "data/popups/FightPopups.h"
#include "data/tables/ActivityTables.h"
#include "engine/motion/Skeleton.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

// The player's pet strikes, for 3 s. Whoever opened it goes on when it closes.
class AttackElfAnimationPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mElfId = ParameterOf(PopupConst::AttackElfAnimationPopup, parameter);
    }
    void Start() override { StartRoutine(Strike()); }

private:
    engine::Routine Strike() {
        LoadPet();
        co_await engine::Seconds(3);
        // Listeners hear this while the popup is still open; whoever waits for its closing goes on
        // afterwards.
        EventManager::Broadcast(EventIds::Elf_Animation_Complete, mElfId);
        ClosePopup();
    }

    void LoadPet() {
        const auto* pet = CfgData::CfgPet->Get(mElfId);
        // Without a row nothing is played, but Strike still waits and closes.
        if (!pet) return;
        const auto play = [this, pet](std::shared_ptr<const engine::SkeletonData> data) {
            if (!data) return;
            m_ElfSkeleton.skeleton->SetData(std::move(data));
            m_ElfSkeleton.skeleton->Play(pet->animElfAttack(), false);
            // The node is made active only after the data is set and playing, so it doesn't appear
            // without its animation.
            m_ElfSkeleton.node->SetActive(true);
            SoundManager::PlayFx(SoundConst::PetStrike);
        };
        ResourceManager::LoadAssetAsyncOfPath<engine::SkeletonData>(
            ResNameFix::BoxSpinePathFormat(pet->animAttackResPath()), {*this, play});
    }

    engine::Bound<engine::Skeleton> m_ElfSkeleton{*this, "ElfSkeleton"};
    int mElfId = 0;
};

COMPONENT(AttackElfAnimationPopup);

}  // namespace VX
