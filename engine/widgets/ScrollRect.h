#pragma once
#include "engine/Signal.h"
#include "engine/Touch.h"

namespace engine {

// Shows the part of its content that lies within the content's parent, the viewport. A finger moves it.
class ScrollRect : public Component, public IDragged {
public:
    explicit ScrollRect(Node& node);

    Node* const content;  // "Content" below it, or what the layout names ("@content"); may be null
    bool horizontal, vertical;
    Signal<Vector2> onValueChanged;  // the normalised position, once a frame

    Vector2 NormalizedPosition() const;  // 0 to 1 each way, from the left and from the bottom
    void SetNormalizedPosition(Vector2 position);
    void SetContentSize(Vector2 size);  // along the ways it scrolls; the top left corner stays

    // Whether the player can get to what is below it, by scrolling if need be. A pager hides its other pages.
    virtual bool Shows(const Node& /*below*/) const { return true; }
    static bool AllShow(const Node& node);  // the scroll views that a node lies in

    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void LateUpdate() override;

    void CopyFrom(const Component& original) override;
    struct Slot {
        ScrollRect* scrollRect;
    };

protected:
    const Transform& Viewport() const { return *content->transform.Parent(); }
    Vector2 Hidden() const;  // how much larger than the viewport the content is

private:
    void KeepInView();

    Vector2 mDragStart, mLast{-1, -1};
};

}  // namespace engine
