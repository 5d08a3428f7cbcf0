#pragma once
#include "engine/base/Signal.h"
#include "engine/touch/Touch.h"

namespace engine {

// Shows the part of its content that lies within the content's parent, the viewport. A finger moves it
// wherever it touches the viewport, and lets it glide on softly. A text as its content is as
// high as its words are in their smallest letters, or fills the view.
class ScrollRect : public Component, public IDragged {
public:
    explicit ScrollRect(Node& node);

    Node* const content;  // "Content" below it, or what the layout names ("@content"); may be null
    bool horizontal, vertical;
    bool still = false;              // for now, neither a finger nor the wheel moves it
    Signal<Vector2> onValueChanged;  // the normalised position, once a frame

    Vector2 NormalizedPosition() const;  // 0 to 1 each way, from the left and from the bottom
    void SetNormalizedPosition(Vector2 position);
    void SetContentSize(Vector2 size);  // along the ways it scrolls; the top left corner stays

    // Whether the player can get to what is below it, by scrolling if need be. A pager hides its other pages.
    virtual bool Shows(const Node& /*below*/) const { return true; }
    static bool AllShow(const Node& node);        // the scroll views that a node lies in
    virtual bool Glides() const { return true; }  // a pager settles on a page instead

    bool Drags() const override { return !still; }
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    bool Roll(Vector2 by);           // by the wheel: upwards shows what is further up; false: not its way
    void Reveal(const Node& below);  // moves it into view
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
    void GlideOn();

    Vector2 mDragStart, mLast{-1, -1};
    bool mHeld = false;
    Vector2 mBefore, mSpeed;  // of the content, while a finger holds it
    Vector2 mToGo;            // that it still glides
    float mPace = 0;          // how much of that in a second
};

}  // namespace engine
