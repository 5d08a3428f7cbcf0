/*
 * Shows a long grid with few nodes by moving them between mLive, the shown ones by index, and
 * mCache, the free ones. SetData works out the grid and frees all items; Update then frees those
 * far from the view and fills those near it through Show. Awake has to run before SetData, which
 * measures the template.
 */
#include "ui/lists/LoopScroll.h"

#include <algorithm>

namespace VX {

WIDGET(LoopScroll);

using engine::Vector2;

void LoopScroll::Awake() {
    mView = node.Get<engine::ScrollRect>();
    mTemplate = mView->content->Children().at(0);
    mTemplate->SetActive(false);
}

void LoopScroll::SetData(int count, engine::Callback<const Item&> onShow) {
    mCount = count;
    mOnShow = std::move(onShow);
    // Every item is given up, so that the next Update fills it with the new data.
    for (auto& [index, item] : std::exchange(mLive, {})) mCache.push_back(item);

    const auto along = mView->horizontal ? &Vector2::x : &Vector2::y,
               across = mView->horizontal ? &Vector2::y : &Vector2::x;
    const Vector2 view = mView->content->transform.Parent()->Size(), item = mTemplate->transform.Size();
    // A line of n items has n - 1 gaps and two margins. Counting a gap for each item needs this
    // correction: 2 * 8 - 4 = 12 by default.
    const float edges = 2 * mMargin - mPadding;
    // A view 320 across with items of 100 fits int((320 - 12) / 104) = 2. At least 1 is kept, as
    // PlaceOf divides by it.
    mInLine = std::max(1, int((view.*across - edges) / (item.*across + mPadding)));
    const int lines = (count + mInLine - 1) / mInLine;
    const float length = float(lines) * (item.*along + mPadding) + edges;
    mView->SetContentSize({length, length});  // takes the one of its way
    mView->SetEnabled(length > view.*along);
}

void LoopScroll::Update() {
    // Items leave before others are shown, so their nodes serve again in the same frame. By
    // default they leave beyond 40 but come within 20, which keeps one at the border from
    // switching back and forth.
    std::erase_if(mLive, [this](const auto& entry) {
        const bool leaves = DistanceToView(entry.first) > mRemoveBuffer;
        if (leaves) mCache.push_back(entry.second);
        return leaves;
    });
    for (int index = 0; index < mCount; ++index)
        if (!mLive.contains(index) && DistanceToView(index) <= mCreateBuffer) Show(index);
    // Only what is still unused after the refill gets hidden.
    for (auto* item : mCache) item->SetActive(false);
}

Vector2 LoopScroll::PlaceOf(int index) const {
    const int line = index / mInLine, place = index % mInLine;
    const float along = float(line), across = float(mSnake && line % 2 ? mInLine - 1 - place : place);
    return mView->horizontal ? Vector2{along, across} : Vector2{across, along};
}

Vector2 LoopScroll::PositionOf(int index) const {
    const Vector2 step = mTemplate->transform.Size() + Vector2{mPadding, mPadding};
    return PlaceOf(index) * step + Vector2{mMargin, mMargin};
}

Vector2 LoopScroll::WayTo(int index, int neighbour) const {
    return neighbour >= 0 && neighbour < mCount ? PlaceOf(neighbour) - PlaceOf(index) : Vector2();
}

float LoopScroll::DistanceToView(int index) const {
    const engine::Transform& content = mView->content->transform;
    const engine::Rect view = content.Parent()->LocalRect(), shown = content.BoundsIn(content.Parent());
    const Vector2 size = mTemplate->transform.Size(), at = PositionOf(index);
    const float left = shown.min.x + at.x, top = shown.max.y - at.y;
    // The largest of the gaps on the four sides; it is negative when the item overlaps the view.
    return std::max({view.min.x - left - size.x, left - view.max.x, top - size.y - view.max.y, view.min.y - top});
}

void LoopScroll::Show(int index) {
    engine::Node* item = mCache.empty() ? &engine::Node::Copy(*mTemplate, *mView->content) : mCache.back();
    if (!mCache.empty()) mCache.pop_back();
    mLive[index] = item;

    engine::Transform& place = item->transform;
    const Vector2 size = mTemplate->transform.Size(), at = PositionOf(index);
    place.anchorMin = place.anchorMax = {0, 1};
    place.sizeDelta = size;
    // Positions count downwards from the top left corner while y points up, hence the minus; the
    // pivot's share of the size is added.
    place.anchoredPosition = size * place.pivot + Vector2{at.x, -at.y - size.y};
    item->SetActive(true);
    mOnShow({*item, index, WayTo(index, index - 1), WayTo(index, index + 1)});
}

}  // namespace VX
