#pragma once
#include "engine/base/Math.h"

namespace engine {

// Where a node is and how large. Every node is a rectangle tied to its parent's by two anchors, given as
// parts of the parent's size; a new one fills its parent.
class Transform {
public:
    Vector2 anchorMin{0, 0}, anchorMax{1, 1};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition;  // of the pivot, from where the anchors put it
    Vector2 sizeDelta;         // beyond the span of the anchors
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};

    Vector3 LocalPosition() const;                      // of the pivot, from the parent's
    Vector3 LocalPositionIn(const Rect& parent) const;  // likewise, in a parent of that place and size
    void SetLocalPosition(Vector3 position);
    Vector3 LocalEulerAngles() const { return localRotation.EulerAngles(); }
    void SetLocalEulerAngles(Vector3 degrees) { localRotation = Quaternion::Euler(degrees); }

    Vector3 Position() const;  // in the world
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    Vector3 Scale() const;

    Vector2 Size() const;
    void SetSize(Vector2 size);
    void SetOwnSize(Vector2 size);  // which it keeps when the parent's changes
    Vector2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vector2 OffsetMax() const { return anchoredPosition + sizeDelta * (Vector2{1, 1} - pivot); }
    void SetOffsets(Vector2 min, Vector2 max);
    Rect LocalRect() const;                       // about the pivot
    Rect BoundsIn(const Transform* space) const;  // null: the world
    Vector3 ToWorld(Vector3 local) const;
    Vector3 ToLocal(Vector3 world) const;

    const Transform* Parent() const { return mParent; }

private:
    friend class Node;
    Vector2 AnchorPoint(const Rect& parent) const;  // from the parent's pivot
    const Transform* mParent = nullptr;
    float mDepth = 0;  // local z
};

}  // namespace engine
