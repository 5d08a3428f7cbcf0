/*
 * Turns anchors, pivot and offsets into places and sizes, and these back into the fields. Nothing
 * derived is stored: each question climbs through mParent, so a change to a parent shows at once
 * in what lies below. Points go outward by scale, rotation and shift, and inward by the reverse.
 */
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine {
namespace {

// An axis scaled to 0 has no way back, so its coordinate becomes 0 instead of infinite.
float Over(float value, float scale) { return scale != 0 ? value / scale : 0; }

Vector3 ToParent(const Transform& place, Vector3 local) {
    return place.localRotation * (place.localScale * local) + place.LocalPosition();
}

}  // namespace

Vector2 Transform::AnchorPoint(const Rect& parent) const {
    // Anchors of 0 and 1 with a pivot of 0.5 give the middle of the parent. Where both anchors are
    // the same, the pivot has no say.
    return parent.min + parent.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

Vector3 Transform::LocalPositionIn(const Rect& parent) const {
    const Vector2 place = AnchorPoint(parent) + anchoredPosition;
    return {place.x, place.y, mDepth};
}
Vector3 Transform::LocalPosition() const { return LocalPositionIn(mParent ? mParent->LocalRect() : Rect()); }

void Transform::SetLocalPosition(Vector3 position) {
    anchoredPosition = Vector2(position) - AnchorPoint(mParent ? mParent->LocalRect() : Rect());
    mDepth = position.z;
}

Vector3 Transform::Position() const { return mParent ? mParent->ToWorld(LocalPosition()) : LocalPosition(); }
void Transform::SetPosition(Vector3 position) { SetLocalPosition(mParent ? mParent->ToLocal(position) : position); }

Quaternion Transform::Rotation() const { return mParent ? mParent->Rotation() * localRotation : localRotation; }
void Transform::SetRotation(Quaternion rotation) {
    localRotation = mParent ? mParent->Rotation().Inverse() * rotation : rotation;
}

Vector3 Transform::Scale() const { return mParent ? mParent->Scale() * localScale : localScale; }

Vector2 Transform::Size() const { return mParent ? mParent->Size() * (anchorMax - anchorMin) + sizeDelta : sizeDelta; }

// The difference goes into sizeDelta, as the anchors' span stays: with a span of 100 and a
// sizeDelta of 20, asking for 150 gives 20 + 150 - 120 = 50.
void Transform::SetSize(Vector2 size) { sizeDelta = sizeDelta + size - Size(); }

void Transform::SetOwnSize(Vector2 size) {
    // Both anchors move to the point from which the pivot was placed, so the position stays while
    // the span becomes 0.
    anchorMin = anchorMax = anchorMin + (anchorMax - anchorMin) * pivot;
    sizeDelta = size;
}

void Transform::SetOffsets(Vector2 min, Vector2 max) {
    sizeDelta = max - min;
    anchoredPosition = min + sizeDelta * pivot;
}

Rect Transform::LocalRect() const {
    const Vector2 size = Size(), min = size * pivot * -1;
    return {min, min + size};
}

Rect Transform::BoundsIn(const Transform* space) const {
    const Rect rect = LocalRect();
    Rect bounds;
    const Vector2 corners[] = {rect.min, {rect.min.x, rect.max.y}, rect.max, {rect.max.x, rect.min.y}};
    for (const Vector2& corner : corners) {
        Vector3 place = ToParent(*this, Vector3(corner));
        // The corner is already in the parent's space, so the way through the world is needed just
        // for another one. Without a parent that space is the world itself.
        if (space != mParent) place = mParent ? mParent->ToWorld(place) : place;
        if (space && space != mParent) place = space->ToLocal(place);
        const Vector2 at(place);
        // The first corner sets both ends, else the empty bounds would count as a point too.
        if (&corner == corners) bounds = {at, at};
        bounds.min = {std::min(bounds.min.x, at.x), std::min(bounds.min.y, at.y)};
        bounds.max = {std::max(bounds.max.x, at.x), std::max(bounds.max.y, at.y)};
    }
    return bounds;
}

Vector3 Transform::ToWorld(Vector3 local) const {
    const Vector3 outer = ToParent(*this, local);
    return mParent ? mParent->ToWorld(outer) : outer;
}

Vector3 Transform::ToLocal(Vector3 world) const {
    const Vector3 outer = mParent ? mParent->ToLocal(world) : world;
    const Vector3 turned = localRotation.Inverse() * (outer - LocalPosition());
    return {Over(turned.x, localScale.x), Over(turned.y, localScale.y), Over(turned.z, localScale.z)};
}

}  // namespace engine
