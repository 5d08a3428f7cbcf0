/*
 * Sets items end to end along one axis, which mWay picks, so that the same code serves rows and
 * columns.
 */
#include "engine/widgets/LineLayoutGroup.h"

#include "engine/widgets/LayoutElement.h"
#include "engine/widgets/Text.h"

namespace engine {

Vector2 LineLayoutGroup::SizeOf(const Node& item) const {
    const Transform& transform = item.transform;
    Vector2 size = transform.Size();
    // Put joins the anchors and sets sizeDelta, so an item comes this way until it is first placed
    // and keeps that length afterwards.
    if (transform.anchorMin.*mWay != transform.anchorMax.*mWay && transform.sizeDelta.*mWay == 0) {  // fills the group
        const auto* text = item.Get<Text>();
        const bool down = mWay == &Vector2::y;
        size.*mWay = !text ? kUnsized : down ? text->PreferredHeight() : text->PreferredWidth();
    }
    if (const auto* element = item.Get<LayoutElement>()) {
        if (element->minWidth >= 0) size.x = element->minWidth;
        if (element->minHeight >= 0) size.y = element->minHeight;
    }
    return size;
}

Vector2 LineLayoutGroup::Place(const Items& items) {
    float end = 0;
    for (Node* item : items) {
        const float length = SizeOf(*item).*mWay;
        Put(*item, mWay, end, length);
        end += length + spacing.*mWay;
    }
    Vector2 needed = node.transform.Size();
    const float edges = mWay == &Vector2::y ? padding.top + padding.bottom : padding.left + padding.right;
    // Lengths 30 and 50 with spacing 10 bring end to 100; the gap after the last comes off, and
    // edges of 5 and 5 make it 100 again.
    needed.*mWay = edges + (items.empty() ? 0 : end - spacing.*mWay);
    return needed;
}

WIDGET(VerticalLayoutGroup);
WIDGET(HorizontalLayoutGroup);

}  // namespace engine
