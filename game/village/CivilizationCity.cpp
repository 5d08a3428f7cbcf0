/*
 * Draws a village from the player's data and plays what happens to it. Start connects the buttons
 * and, depending on enterType, brings up the holes or the aiming circles, so the parameter has to
 * be set before it. Each redraw asks Data anew which village is meant. After work on a building
 * the screen calls FixBuilding or UpdateBuilding, which play the effects and, at a new stage,
 * exchange the models.
 */
#include "game/village/CivilizationCity.h"

#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/Villages.h"
#include "data/popups/FightPopups.h"
#include "data/popups/VillagePopups.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Call, engine::Node, engine::ObjectTemplate, engine::Routine, engine::Seconds;

COMPONENT(CivilizationCity);

namespace {

constexpr const char *kHoleOpens = "Ani_StealTarget_Start", *kHoleCloses = "Ani_StealTarget_End";

// A building looks different from every fifth level on; 0: it isn't built yet.
int StageOf(int level) {
    // Building has this many models, so a higher stage would index past its array.
    constexpr int kLast = 5;
    // Levels 1 to 4 give stage 1, level 5 gives 2, and from level 20 on it stays at 5.
    return level < 1 ? 0 : std::min(level / 5 + 1, kLast);
}

}  // namespace

// Finds its parts by name below the view: "BuildingHp" also needs "AttackTarget_BuildingHp" and
// "BuildingHp/Star1" to "BuildingHp/Star5".
CivilizationCity::Building::Building(const Component& view, const std::string& name)
    : button(view, name),
      attackTarget(view, "AttackTarget_" + name),
      stars{{{view, name + "/Star1"},
             {view, name + "/Star2"},
             {view, name + "/Star3"},
             {view, name + "/Star4"},
             {view, name + "/Star5"}}} {}

void CivilizationCity::Start() {
    m_CoinRewardBtn.exButton->onClick += Call<&CivilizationCity::OnCollectCoin>(*this);
    // A building and its aiming circle report the same type, so a click on either counts.
    for (const auto& [type, building] : mBuildingItemDict)
        for (auto* button : {building.button.exButton, building.attackTarget.exButton})
            button->onClick += {*this, [this, type] { OnAttackBtnClick(type); }};
    if (enterType == EnterCivilizationType::Steal) ShowHoles();
    ShowAttackTargets();
    ShowBuildings();
}

Record<pb::Civilization> CivilizationCity::Data() const {
    const PlayerData& player = *Global::playerData;
    switch (enterType) {
        case EnterCivilizationType::Attack:
        case EnterCivilizationType::Revenge:
            return RECORD(player.AttackTarget, civilization);
        case EnterCivilizationType::Steal:
        case EnterCivilizationType::Watch:
            return player.TargetCivilizationData;
        case EnterCivilizationType::Self:
            break;
    }
    return player.CivilizationData;
}

// The type comes from the building's level row. One that has no place in this view gives null, and
// the callers skip it.
const CivilizationCity::Building* CivilizationCity::Find(const pb::Building& building) const {
    const auto found = mBuildingItemDict.find(LevelRow(building).type());
    return found == mBuildingItemDict.end() ? nullptr : &found->second;
}

void CivilizationCity::ShowAttackTargets() {
    // FixBuilding and UpdateBuilding call this in whatever village is shown, so the check has to
    // be here.
    if (enterType != EnterCivilizationType::Attack && enterType != EnterCivilizationType::Revenge) return;
    m_AttackTargetNode.node->SetActive(true);
    // What isn't built, at level 0, can't be aimed at.
    for (const auto& building : LIST(Data(), bulidings))
        if (const Building* shown = Find(*building)) shown->attackTarget.node->SetActive(building->level() > 0);
}

void CivilizationCity::ShowBuildings() {
    for (const auto& building : LIST(Data(), bulidings))
        if (const Building* shown = Find(*building))
            for (const auto& model : shown->stars) model->Show(StageOf(building->level()), false);
}

// ---- The holes of a raid ----

void CivilizationCity::SetStealTargetAnimation(const engine::AnimationClip& start, const engine::AnimationClip& end) {
    // HideHoleByIndex plays the closing clip by this name, so the clips have to be added before a
    // hole is closed.
    for (const auto& hole : mStealBtnList) {
        hole.animation->AddClip(start, kHoleOpens);
        hole.animation->AddClip(end, kHoleCloses);
    }
}

void CivilizationCity::ShowHoles() {
    m_StealTargetNode.node->SetActive(true);
    for (int index = 1; index <= int(mStealBtnList.size()); ++index) {
        const StealTarget& hole = Hole(index);
        hole.exButton->onClick += {*this, [this, index] { OnStealPosClickEvent(index); }};
        // The holes come up one by one, the first after 0.2 seconds and the fourth after 0.8.
        CoroutineRunner::DelayCall(0.2f * float(index), {*hole.node, [&hole] { hole.node->SetActive(true); }});
    }
}

void CivilizationCity::HideHoleByIndex(int index, bool hideAll) {
    // A single hole only plays its clip and its node stays active. With hideAll the index isn't
    // used and the four vanish at once, without a clip.
    if (!hideAll) return void(Hole(index).animation->Play(kHoleCloses));
    for (const auto& hole : mStealBtnList) hole.node->SetActive(false);
}

// ---- The coins that the own village has made ----

void CivilizationCity::Update() {
    constexpr int64_t kWorthCollecting = 5000;
    if (enterType != EnterCivilizationType::Self) return;
    const PlayerData& player = *Global::playerData;
    const auto maker = player.GetBuildingByType(BuildingType::BuildingCoin);
    // The button needs more than five seconds' worth of coins, a coin building of at least level 1
    // and a speed above zero.
    m_CoinRewardBtn.node->SetActive(player.CoinDurationMs > kWorthCollecting && maker && maker->level() > 0 &&
                                    player.CivilizationData->speedcoin() > 0);
    m_CountdownText.text->text = GameUtils::GetTimerString(player.CoinDurationMs, true);
}

void CivilizationCity::OnCollectCoin() {
    // Set back at once, before the server has answered the request below.
    Global::playerData->UpdateBuildingRewardTime(0);
    NetProxy::ReqBuildingRewardCollect();
}

// ---- Work on a building ----

void CivilizationCity::FixBuilding(const pb::Building& building) {
    ShowAttackTargets();
    // A repair leaves the models as they are and only adds the effect. At stage 0 there is no
    // model, and ShowLevelUp does nothing.
    if (const Building* fixed = Find(building)) ShowLevelUp(fixed->Model(StageOf(building.level())));
}

void CivilizationCity::UpdateBuilding(const pb::Building& building) {
    ShowAttackTargets();
    const Building* risen = Find(building);
    if (!risen) return;
    // The record already holds the new level, so the old stage is that of one level less. From 4
    // to 5 the stage goes from 1 to 2 and Rise runs; from 5 to 6 it stays 2 and a redraw is
    // enough.
    const int from = StageOf(building.level() - 1), to = StageOf(building.level());
    ShowLevelUp(risen->Model(to));
    if (from == to) return ShowBuildings();
    UIManager::ClosePopup(PopupConst::BuildingShopPopup);
    StartRoutine(Rise(*risen, from, to));
}

// Runs beside the effects: after two seconds the old model plays its last clip, and half a second
// later the new one takes its place. A first level comes from stage 0, which has no old model. The
// new stage is at least 1, as this starts only when the two differ.
Routine CivilizationCity::Rise(const Building& building, int from, int to) {
    co_await Seconds(2);
    if (auto* old = building.Model(from)) old->Play("Build_levelup_finish");
    co_await Seconds(0.5);
    for (const auto& model : building.stars) model->Show(to, false);
    building.Model(to)->Play("Build_levelup_start");
}

void CivilizationCity::ShowLevelUp(const CityBuildingItem* model) {
    if (!model) return;
    // The assets arrive later, so the parent node is kept rather than the model. Each effect
    // becomes a child of it, beside the model, and is destroyed after five seconds.
    const auto show = [place = model->node.Parent()](std::shared_ptr<const ObjectTemplate> asset) {
        if (!asset) return;
        Node& effect = Node::Make(asset->layout, asset->name, *place);
        Tool::ResetLocalTrans(effect);
        CoroutineRunner::DelayCall(5, Call<&Node::Destroy>(effect));
    };
    for (const char* name : {"Build_qiaoda", "Bulid_levelup"})
        ResourceManager::LoadAssetAsync<ObjectTemplate>(name, {*this, show});
}

}  // namespace VX
