/*
 * Shows one pet as an egg or a figure, depending on the lock state in petData. Rest draws the
 * lasting state, and the animations that play once, in EggBoom and PlayOnce, are coroutines that
 * end by calling it. A new animation stops the running coroutine first, so the two do not compete
 * for the same skeletons.
 */
#include "game/pets/PetItem.h"

#include "core/CoroutineRunner.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/ActivityTables.h"
#include "engine/stage/Canvas.h"
#include "engine/tween/Tween.h"
#include "ui/players/PetFigure.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call, engine::Tween;

COMPONENT(PetItem);

void PetItem::Start() {
    node.Get<ExButton>()->onClick += {*this, [this] { OnClickAction(*this); }};
    m_SkBackGrass.skeleton->Play("Idle_Later", true);
    m_SkFrontGrass.skeleton->Play("Idle_Top", true);
}

void PetItem::SetData(const Record<pb::Pet>& pet) {
    petData = pet;
    // Rest is handed over as a callback and also called directly below, so an egg can show without
    // waiting for the figure.
    LoadPetFigure(*m_SkPet.skeleton, pet->id(), Call<&PetItem::Rest>(*this));
    Rest();
}

void PetItem::SetData(const Record<pb::Pet>& pet, PetAnimationType petAnim) {
    petData = pet;
    // A routine still running would call Rest at its end and cut the new animation short, for
    // instance when the pet is fed twice within 2 seconds.
    StopRoutines();
    const CfgPetItem& row = CfgData::CfgPet->Row(pet->id());
    switch (petAnim) {
        case PetAnimationType::EggBoom:
            StartRoutine(EggBoom());
            return;
        case PetAnimationType::Eat:
            CoroutineRunner::DelayCall(0.4f, {*this, [] { SoundManager::PlayFx(SoundConst::PetEat); }});
            StartRoutine(PlayOnce(row.animElfEat()));
            return;
        case PetAnimationType::LevelUp:
            SoundManager::PlayFx(SoundConst::PetLevelup);
            StartRoutine(PlayOnce(row.animElfLevelUp()));
            return;
        // The idle kinds have no case of their own: Rest picks the fitting idle animation from the
        // pet's data.
        default:
            Rest();
    }
}

void PetItem::Renew(const Record<pb::Pet>& pet) {
    // The new record is stored in any case, but Rest runs only if the lock state differs, so a
    // mere refresh does not interrupt an animation. Needs an earlier SetData, as the old record is
    // read.
    const bool wasOther = std::exchange(petData, pet)->lock() != pet->lock();
    if (wasOther) Rest();
}

PetItem::Element PetItem::ElementOf(const pb::Pet& pet) const {
    switch (PetKind(CfgData::CfgPet->Row(pet.id()).type())) {
        case PetKind::Raid:
            return {m_Soil_Idle.node, m_Soil_Open.node};
        case PetKind::Attack:
            return {m_Fire_Idle.node, m_Fire_Open.node};
        case PetKind::Protect:
            return {m_Water_Idle.node, m_Water_Open.node};
    }
    // A kind without effects gives two null nodes, which the callers check for.
    return {};
}

void PetItem::Rest() {
    if (curEffect) curEffect->SetActive(false);
    // With a lock state outside the three known ones, egg and figure stay as they are.
    if (petData->lock() < Locked || petData->lock() > Hatched) return;
    const CfgPetItem& row = CfgData::CfgPet->Row(petData->id());
    const bool isHatched = petData->lock() == Hatched, isReady = petData->lock() == CanHatch;
    m_SkEgg.node->SetActive(!isHatched);
    m_SkPet.node->SetActive(isHatched);
    // A hunger time below 1 means the pet is hungry and gets the inactive animation. The lines
    // after this one deal with eggs.
    if (isHatched) return Play(petData->hungercdtime() < 1 ? row.animElfUnactive() : row.animElfActive(), true);
    m_SkEgg.skeleton->Play(isReady ? row.animEggActiveName() : row.animEggIdleName(), true);
    // Kept even if it is not played now; the next Rest hides it before choosing again.
    curEffect = ElementOf(*petData).idle;
    if (isReady && curEffect) Tool::PlayEffect(*curEffect);
}

void PetItem::Play(const std::string& animation, bool loop) { m_SkPet.skeleton->Play(animation, loop); }

// The egg starts to break at 0 seconds, the pet pops in at 2.45 and is full size at 2.81, the
// shell disappears at 2.7, and Rest follows at 4.7, which is kHatchTime.
engine::Routine PetItem::EggBoom() {
    const CfgPetItem& row = CfgData::CfgPet->Row(petData->id());
    SoundManager::PlayFx(SoundConst::PetHatch);
    if (engine::Node* open = ElementOf(*petData).open) {
        Tool::PlayEffect(*open);
        CoroutineRunner::DelayCall(5, {*open, [open] { open->SetActive(false); }});
    }
    m_SkEgg.node->SetActive(true);
    m_SkPet.node->SetActive(false);
    m_SkEgg.skeleton->Play(row.animEggHatchName(), false);
    CoroutineRunner::DelayCall(2.45f, Call<&PetItem::PopIn>(*this));
    constexpr double kShellBreaks = 2.7;
    co_await engine::Seconds(kShellBreaks);
    m_SkEgg.node->SetActive(false);
    Play(row.animElfActive(), false);
    co_await engine::Seconds(kHatchTime - kShellBreaks);
    Rest();
}

void PetItem::PopIn() {
    m_SkPet.node->SetActive(true);
    m_SkPet.node->transform.localScale = {0.5f, 0.5f, 0.5f};
    Tween::Scale(*m_SkPet.node, {1, 1, 1}, 0.36);
    Tool::PlayEffect(*m_Birth.node);
}

// The name is taken by value, so the coroutine has its own copy for as long as it runs.
engine::Routine PetItem::PlayOnce(std::string animation) {
    m_SkEgg.node->SetActive(false);
    m_SkPet.node->SetActive(true);
    Play(animation, false);
    co_await engine::Seconds(2);
    Rest();
}

void PetItem::PlayEatEffect(const std::shared_ptr<const engine::Sprite>& food, engine::Vector3 startPos) {
    m_Food.image->sprite = food;
    m_Food.image->SetNativeSize();
    // A copy flies while the bound node stays as the pattern, so several foods can be in the air
    // at once, each destroyed on arrival.
    engine::Node& flying = engine::Node::Copy(*m_Food.node, *m_Food.node->Parent());
    Tool::ResetLocalTrans(flying);
    Tool::FixEffectDepth(flying, engine::Canvas::OrderOf(node));
    // Set after ResetLocalTrans, which would otherwise undo the starting place.
    flying.transform.SetPosition(startPos);
    Tool::PlayEffect(flying);
    Tween::WorldMove(flying, m_Mouth.node->transform.Position(), 1);
    Tween::Scale(flying, {0, 0, 0}, 1).OnComplete({*this, [this, &flying] {
                                                       flying.Destroy();
                                                       Tool::PlayEffect(*m_FoodCollect.node);
                                                   }});
}

}  // namespace VX
