/*
 * Declares a village view that knows how to draw itself but not what a click leads to. A screen
 * gives it its kind of visit, listens to the two signals and calls back with the outcome, such as
 * a repaired building or a hole to close. Buildings are found by their type and holes by their
 * number.
 */
#pragma once
#include <array>
#include <map>

#include "data/CfgDataEx.h"
#include "data/popups/FightPopups.h"
#include "engine/base/Signal.h"
#include "engine/motion/Animation.h"
#include "game/village/CityBuildingItem.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A village with its five buildings, for a screen to put in. Its parameter, an EnterCivilizationType, decides whose
// it is and what can be done there: collect its coins, aim at its buildings or dig in its four holes.
class CivilizationCity : public engine::Component {
public:
    using Component::Component;
    engine::Signal<int, EnterCivilizationType> OnBuildingClickEvent;  // the BuildingType
    engine::Signal<int> OnStealPosClickEvent;                         // the hole, from 1 on

    // Takes effect in Start, which reads enterType to choose what to show. A payload of another
    // type makes std::any_cast throw.
    void SetParameter(const engine::Payload& type) override { enterType = std::any_cast<EnterCivilizationType>(type); }
    void SetStealTargetAnimation(const engine::AnimationClip& start, const engine::AnimationClip& end);
    void Start() override;
    void Update() override;

    void FixBuilding(const pb::Building& building);     // it has been repaired
    void UpdateBuilding(const pb::Building& building);  // it has risen to its level
    void OnAttackBtnClick(int type) { OnBuildingClickEvent(type, enterType); }
    void HideAttackCircle() { m_AttackTargetNode.node->SetActive(false); }
    void HideHoleByIndex(int index, bool hideAll);
    // A world position, for a screen that wants to place something of its own over the hole.
    engine::Vector3 GetHolePosition(int index) const { return Hole(index).node->transform.Position(); }

private:
    struct Building {
        Building(const Component& view, const std::string& name);
        // Stages count from 1 and the array from 0, so stage 2 is stars[1]. Stage 0 gives null,
        // which callers have to expect. There is no check above 5: StageOf keeps to that limit.
        CityBuildingItem* Model(int star) const { return star > 0 ? stars[size_t(star) - 1].component : nullptr; }
        engine::Bound<ExButton> button, attackTarget;
        std::array<engine::Part<CityBuildingItem>, 5> stars;
    };
    using StealTarget = engine::Bound<ExButton, engine::Animation>;

    Record<pb::Civilization> Data() const;
    const Building* Find(const pb::Building& building) const;
    // Holes count from 1. A number outside 1 to 4 throws std::out_of_range; 0 does too, as it
    // wraps round to a huge index.
    const StealTarget& Hole(int index) const { return mStealBtnList.at(size_t(index) - 1); }

    void ShowHoles();
    void ShowAttackTargets();
    void ShowBuildings();
    void ShowLevelUp(const CityBuildingItem* model);
    engine::Routine Rise(const Building& building, int from, int to);
    void OnCollectCoin();

    // Never changes after construction, so the pointers from Find and the reference that Rise
    // holds while it waits stay valid as long as the view.
    const std::map<int, Building> mBuildingItemDict{{BuildingType::BuildingHp, {*this, "BuildingHp"}},
                                                    {BuildingType::BuildingAttack, {*this, "BuildingAttack"}},
                                                    {BuildingType::BuildingDefender, {*this, "BuildingDefender"}},
                                                    {BuildingType::BuildingCoin, {*this, "BuildingCoin"}},
                                                    {BuildingType::BuildingLucky, {*this, "BuildingLucky"}}};
    // The order gives the holes their numbers.
    const std::array<StealTarget, 4> mStealBtnList{
        {{*this, "StealTarget1"}, {*this, "StealTarget2"}, {*this, "StealTarget3"}, {*this, "StealTarget4"}}};
    engine::Bound<> m_AttackTargetNode{*this, "AttackTargetNode"}, m_StealTargetNode{*this, "StealTargetNode"};
    engine::Bound<ExButton> m_CoinRewardBtn{*this, "CoinRewardBtn"};
    engine::Bound<engine::Text> m_CountdownText{*this, "CountdownText"};
    // Without a parameter it is the player's own village.
    EnterCivilizationType enterType = EnterCivilizationType::Self;
};

}  // namespace VX
