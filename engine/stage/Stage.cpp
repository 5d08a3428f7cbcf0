/*
 * Flattens the node tree into a list of what is drawn, each item with its place, clip, alpha and
 * tint worked out. The walk hands one State downwards: poses and components change it for a node
 * and what lies below, and it is put back when that node is done. Placement does the geometry,
 * deriving a node's place from its parent's. A stable sort by order comes last, so tree order
 * holds among equals.
 */
#include "engine/stage/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Clip.h"
#include "engine/stage/Drawn.h"
#include "engine/stage/Screen.h"

namespace engine {
namespace {

// Rects that don't meet give a min beyond the max: 0 to 10 and 20 to 30 become 20 to 10.
Rect Common(const Rect& one, const Rect& other) {
    return {{std::max(one.min.x, other.min.x), std::max(one.min.y, other.min.y)},
            {std::min(one.max.x, other.max.x), std::min(one.max.y, other.max.y)}};
}

}  // namespace

Placement Placement::Of(const Node& node) { return (node.Parent() ? Of(*node.Parent()) : Placement()).Below(node); }

Placement Placement::Below(const Node& child) const {
    const Transform& own = child.transform;
    Placement place;
    // Anchors 0 and 1 in a parent 720 wide with a sizeDelta of -20 give 700; equal anchors leave
    // sizeDelta alone.
    place.size = size * (own.anchorMax - own.anchorMin) + own.sizeDelta;
    place.pivotPart = own.pivot;
    Vector3 at = own.LocalPositionIn(Area()), scale = own.localScale;
    Quaternion rotation = own.localRotation;
    for (const Pose* pose : child.poses) {
        if (pose->size) place.size = *pose->size;
        at = at + Vector3(pose->shift);
        scale = scale * Vector3(pose->scale.x, pose->scale.y, 1);
        if (pose->turn != 0) rotation = rotation * Quaternion::Euler({0, 0, pose->turn});
    }
    place.pivot = pivot + right * at.x + up * at.y + forward * at.z;
    const auto step = [&](Vector3 way) {
        const Vector3 turned = rotation == Quaternion() ? way : rotation * way;
        return right * turned.x + up * turned.y + forward * turned.z;
    };
    place.right = step({scale.x, 0});
    place.up = step({0, scale.y});
    place.forward = step({0, 0, scale.z});
    return place;
}

std::optional<Vector2> Placement::ToLocal(Vector2 world) const {
    const float area = right.x * up.y - right.y * up.x;
    // The area that one step right and one step up span. It is zero for a node scaled to nothing,
    // too, and the division below needs it.
    if (std::abs(area) < 1e-12f) return {};
    const Vector2 way = world - Vector2(pivot);
    return Vector2{(way.x * up.y - way.y * up.x) / area, (way.y * right.x - way.x * right.y) / area};
}

Rect Placement::Bounds(const Rect& local) const {
    Rect bounds{ToWorld(local.min), ToWorld(local.min)};
    for (const Vector2 corner : {Vector2{local.min.x, local.max.y}, local.max, Vector2{local.max.x, local.min.y}}) {
        const Vector2 at = ToWorld(corner);
        bounds.min = {std::min(bounds.min.x, at.x), std::min(bounds.min.y, at.y)};
        bounds.max = {std::max(bounds.max.x, at.x), std::max(bounds.max.y, at.y)};
    }
    return bounds;
}

Stage::Stage(const Node& root) {
    state.clip = Screen::Area();
    Visit(root);
    std::ranges::stable_sort(mItems, {}, &Item::order);
}

void Stage::Visit(const Node& node) {
    const State outer = state;
    state.place = outer.place.Below(node);
    // Unlike alpha, the tint isn't in State, so it colours this node only.
    Color tint;
    for (const Pose* pose : node.poses) {
        state.alpha *= pose->alpha;
        tint = {tint.r * pose->tint.r, tint.g * pose->tint.g, tint.b * pose->tint.b, tint.a * pose->tint.a};
    }
    for (auto& component : node.mComponents)
        if (component->ActiveAndEnabled()) component->Enter(*this);
    // Items are made after all components have entered, so a later component's change also counts
    // for what an earlier one added.
    for (const Drawn* drawn : mHere)
        mItems.push_back({drawn, state.place, state.clip, state.alpha, tint, drawn->Order(state.order),
                          state.touchable && state.blocks});
    mHere.clear();
    // An invisible branch is still walked while it can take touches.
    if (state.alpha > 0 || state.touchable)
        for (auto& child : node.mChildren)
            if (child->ActiveInTree()) Visit(*child);
    state = outer;
}

void Stage::Clip() { state.clip = Common(state.clip, state.place.Bounds()); }

}  // namespace engine
