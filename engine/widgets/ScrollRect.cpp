/*
 * Moves a content node within its parent by changing its anchoredPosition. A drag sets the
 * position from where it began, and its end or a turn of the wheel leaves a distance in mToGo,
 * which GlideOn uses up frame by frame. LateUpdate needs its order: it fits the height of a text,
 * glides, brings the content back into view, and then reports the position if it differs from the
 * last one.
 */
#include "engine/widgets/ScrollRect.h"

#include <algorithm>
#include <cmath>

#include "engine/stage/Drawn.h"
#include "engine/stage/Stage.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

// Hides what lies outside, and takes touches between the items too.
class ViewArea : public Drawn {
public:
    using Drawn::Drawn;
    void Draw(Painter&) const override {}
    bool TakesTouches() const override { return true; }
    void Enter(Stage& stage) const override {
        stage.Add(*this);
        stage.Clip();
    }
};

}  // namespace

// vertical defaults to the opposite of horizontal, so horizontal must stay declared before it in
// the class.
ScrollRect::ScrollRect(Node& node)
    : Component(node),
      content(node.Find(node.Setting<std::string>("content", "Content"))),
      horizontal(node.Setting("horizontal", false)),
      vertical(node.Setting("vertical", !horizontal)) {
    if (content) content->Parent()->Add<ViewArea>();
}

Vector2 ScrollRect::Hidden() const {
    const Vector2 more = content->transform.BoundsIn(&Viewport()).Size() - Viewport().Size();
    return {std::max(more.x, 0.0f), std::max(more.y, 0.0f)};
}

Vector2 ScrollRect::NormalizedPosition() const {
    if (!content) return {};
    const Vector2 hidden = Hidden();
    const Vector2 before = Viewport().LocalRect().min - content->transform.BoundsIn(&Viewport()).min;
    return {hidden.x > 0 ? before.x / hidden.x : 0, hidden.y > 0 ? before.y / hidden.y : 0};
}

void ScrollRect::SetNormalizedPosition(Vector2 position) {
    if (!content) return;
    mToGo = {};
    // From 0.5 to 1 with 600 hidden, the content goes down by 300, which brings its top into view;
    // where nothing is hidden it doesn't move.
    const Vector2 by = (NormalizedPosition() - position) * Hidden();
    content->transform.anchoredPosition = content->transform.anchoredPosition + by;
}

void ScrollRect::SetContentSize(Vector2 size) {
    if (!content) return;
    Transform& transform = content->transform;
    const Vector2 old = transform.Size();
    if (!horizontal) size.x = old.x;
    if (!vertical) size.y = old.y;
    // At pivot 0.5 a growth of 100 sticks out 50 above and 50 below, so moving down by 50 brings
    // the top back.
    const Vector2 growth = size - old, left = growth * transform.pivot, up = growth - left;
    transform.sizeDelta = transform.sizeDelta + growth;
    transform.anchoredPosition = transform.anchoredPosition + Vector2{left.x, -up.y};
}

// From where the drag began, so that a step that arrives twice counts once.
void ScrollRect::OnBeginDrag(const Pointer&) {
    if (!content) return;
    mDragStart = mBefore = content->transform.anchoredPosition;
    mHeld = true;
    mSpeed = mToGo = {};
}

void ScrollRect::OnDrag(const Pointer& pointer) {
    if (!content || still) return;
    const Vector2 way = pointer.position - pointer.pressPosition;
    Vector2& position = content->transform.anchoredPosition;
    if (horizontal) position.x = mDragStart.x + way.x;
    if (vertical) position.y = mDragStart.y + way.y;
    KeepInView();
}

void ScrollRect::OnEndDrag(const Pointer&) {
    mHeld = false;
    if (!Glides()) return;
    mPace = 3;
    // GlideOn starts off at mToGo * mPace a second, so this goes on at the finger's speed: 600 a
    // second leaves 200 to go.
    mToGo = mSpeed * (1 / mPace);
}

bool ScrollRect::Roll(Vector2 by) {
    if (!content || !Glides() || still) return false;
    const Vector2 hidden = Hidden();
    // A view that scrolls just across takes the up and down of the wheel too.
    const float across = vertical ? by.x : by.x - by.y;
    const Vector2 way{horizontal && hidden.x > 0 ? -across : 0, vertical && hidden.y > 0 ? -by.y : 0};
    if (way == Vector2()) return false;
    mPace = 15;
    mToGo = mToGo + way;
    return true;
}

void ScrollRect::Reveal(const Node& below) {
    if (!content || !Glides()) return;
    const Rect view = Viewport().LocalRect();
    const Vector2 place = below.transform.BoundsIn(&Viewport()).Center();
    // The centre decides: a node whose centre shows stays put, and another is centred as far as
    // the content's ends allow.
    if (view.Contains(place)) return;
    mToGo = {};
    Vector2& position = content->transform.anchoredPosition;
    if (horizontal) position.x += view.Center().x - place.x;
    if (vertical) position.y += view.Center().y - place.y;
    KeepInView();
}

void ScrollRect::GlideOn() {
    Vector2& position = content->transform.anchoredPosition;
    const float seconds = float(Time::realDelta);
    if (still) mToGo = {};
    if (mHeld && seconds > 0) {
        const Vector2 speed = (position - mBefore) * (1 / seconds);
        // Takes on part of the new speed, a quarter at 60 frames a second, so that one uneven
        // frame doesn't decide the glide; the limit of 1 keeps a long frame from overshooting.
        mSpeed = mSpeed + (speed - mSpeed) * std::min(1.0f, 15 * seconds);
        mBefore = position;
    } else if (mToGo != Vector2()) {
        // The same share goes in the same time at whatever frame rate. The last bit under 1 goes
        // at once, as shares of it would never reach the end.
        const Vector2 step = mToGo.Length() < 1 ? mToGo : mToGo * (1 - std::exp(-mPace * seconds));
        position = position + step;
        mToGo = mToGo - step;
    }
}

// What is smaller than the viewport stays at its top left.
void ScrollRect::KeepInView() {
    const Rect view = Viewport().LocalRect(), shown = content->transform.BoundsIn(&Viewport());
    const Vector2 hidden = Hidden();
    Vector2& position = content->transform.anchoredPosition;
    // With 300 hidden and the content's top 400 above the view's, up is -400, gets clamped to
    // -300, and the content comes down by 100. With nothing hidden both limits are 0, which aligns
    // the edges.
    const float left = view.min.x - shown.min.x, up = view.max.y - shown.max.y;
    if (horizontal) position.x += left - std::clamp(left, 0.0f, hidden.x);
    if (vertical) position.y += up - std::clamp(up, -hidden.y, 0.0f);
}

bool ScrollRect::AllShow(const Node& node) {
    for (const Node* step = node.Parent(); step; step = step->Parent())
        if (auto* view = step->Get<ScrollRect>(); view && !view->Shows(node)) return false;
    return true;
}

void ScrollRect::LateUpdate() {
    if (!content) return;
    if (const auto* text = content->Get<Text>())
        SetContentSize({0, std::max(text->LeastHeight(), Viewport().Size().y)});
    GlideOn();
    KeepInView();
    const Vector2 position = NormalizedPosition();
    if (position == mLast) return;
    mLast = position;
    onValueChanged(position);
}

void ScrollRect::CopyFrom(const Component& original) {
    auto& other = static_cast<const ScrollRect&>(original);
    horizontal = other.horizontal;
    vertical = other.vertical;
}

WIDGET(ScrollRect);

}  // namespace engine
