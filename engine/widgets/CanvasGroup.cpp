/*
 * Combines what enabled groups say from a node up through its parents: alphas multiply, and a
 * single group that forbids is enough to forbid. The static questions walk up anew at each call,
 * while Enter folds one group's alpha and blocking into the stage's running state.
 */
#include "engine/widgets/CanvasGroup.h"

#include "engine/motion/Clip.h"
#include "engine/stage/Stage.h"

namespace engine {
namespace {

template <class Visit>
void EachAt(const Node& node, const Visit& visit) {
    for (const Node* step = &node; step; step = step->Parent())
        if (auto* group = step->Get<CanvasGroup>(); group && group->Enabled()) visit(*group);
}

}  // namespace

float CanvasGroup::AlphaAt(const Node& node) {
    float alpha = 1;
    EachAt(node, [&](auto& group) { alpha *= group.alpha; });
    // Poses count on nodes without a group too: a group at 0.5 below a pose at 0.5 gives 0.25.
    for (const Node* step = &node; step; step = step->Parent())
        for (const Pose* pose : step->poses) alpha *= pose->alpha;
    return alpha;
}

bool CanvasGroup::InteractableAt(const Node& node) {
    bool all = true;
    EachAt(node, [&](auto& group) { all = all && group.interactable; });
    return all;
}

bool CanvasGroup::BlocksAt(const Node& node) {
    bool all = true;
    EachAt(node, [&](auto& group) { all = all && group.blocksRaycasts; });
    return all;
}

void CanvasGroup::Enter(Stage& stage) const {
    stage.state.alpha *= alpha;
    stage.state.blocks = stage.state.blocks && blocksRaycasts;
}

void CanvasGroup::CopyFrom(const Component& original) {
    auto& other = static_cast<const CanvasGroup&>(original);
    alpha = other.alpha;
    interactable = other.interactable;
    blocksRaycasts = other.blocksRaycasts;
}

WIDGET(CanvasGroup);

}  // namespace engine
