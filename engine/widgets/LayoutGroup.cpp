/*
 * Keeps the enabled groups in one list, deepest first, and arranges them when a frame ends.
 * Arrange measures the sizes and, if they differ from last time, has the subclass's Place set the
 * items and hands the needed size to the scroll view or the node. The order of the list matters:
 * an inner group that fits itself to its items has its new size before the outer one measures it.
 */
#include "engine/widgets/LayoutGroup.h"

#include <algorithm>

#include "engine/scene/Frame.h"
#include "engine/widgets/LayoutElement.h"
#include "engine/widgets/ScrollRect.h"

namespace engine {
namespace {

std::vector<LayoutGroup*> groups;  // that are on, inner ones first

int DepthOf(const Node& node) {
    int depth = 0;
    for (const Node* step = &node; (step = step->Parent());) ++depth;
    return depth;
}

bool IsPlaced(const Node& item) {
    const auto* element = item.Get<LayoutElement>();
    return !element || !element->ignoreLayout;
}

}  // namespace

LayoutGroup::LayoutGroup(Node& node) : Component(node) {
    const auto edges = node.Setting<std::vector<float>>("padding"), gaps = node.Setting<std::vector<float>>("spacing");
    if (!edges.empty()) padding = {edges.at(0), edges.at(1), edges.at(2), edges.at(3)};
    if (!gaps.empty()) spacing = {gaps.at(0), gaps.at(1)};
}

void LayoutGroup::CopyFrom(const Component& original) {
    auto& other = static_cast<const LayoutGroup&>(original);
    padding = other.padding;
    spacing = other.spacing;
}

void LayoutGroup::Awake() {
    for (const Node* item : node.Children())
        if (IsPlaced(*item) && !item->Setting<std::vector<float>>("pos").empty())
            Log::Error("{} places {}, whose \"@pos\" doesn't count", node.name, item->name);
}

void LayoutGroup::OnEnable() {
    [[maybe_unused]] static const auto& listening = Frame::OnEnd() += Callback<>(Process(), ArrangeAll);
    // An empty measure never equals a new one, which has at least six numbers, so the next Arrange
    // surely places.
    mMeasured.clear();
    const auto deeper = [depth = DepthOf(node)](auto* other) { return DepthOf(other->node) > depth; };
    // Goes in before the first that is no deeper: with depth 2, among depths 4, 3, 2 and 1, it
    // lands ahead of the 2.
    groups.insert(std::ranges::find_if_not(groups, deeper), this);
}

void LayoutGroup::OnDisable() { std::erase(groups, this); }

void LayoutGroup::ArrangeAll() {
    for (LayoutGroup* group : groups) group->Arrange();
}

void LayoutGroup::Rebuild(const Node& node) {
    const auto below = node.GetAll<LayoutGroup>(false);
    for (auto inner = below.rbegin(); inner != below.rend(); ++inner) {
        (*inner)->mMeasured.clear();
        if ((*inner)->Enabled()) (*inner)->Arrange();
    }
}

std::vector<double> LayoutGroup::Measure(const Items& items) const {
    const Vector2 size = node.transform.Size();
    std::vector<double> all{size.x, size.y, spacing.x, spacing.y, padding.left, padding.top};
    all.reserve(all.size() + items.size() * 3);
    for (const Node* item : items) {
        const Vector2 own = SizeOf(*item);
        all.insert(all.end(), {double(item->id), own.x, own.y});
    }
    return all;
}

void LayoutGroup::Arrange() {
    Items items = node.Children();
    std::erase_if(items, [](const Node* item) { return !item->Active() || !IsPlaced(*item); });
    // Positions aren't measured, so an item that was moved stays there until a size or the set of
    // items changes.
    if (Measure(items) == mMeasured) return;
    const Vector2 needed = Place(items);
    auto* view = node.Parent() ? node.Parent()->GetAbove<ScrollRect>() : nullptr;
    if (view && view->content == &node) {
        view->SetContentSize(needed);
    } else if (node.Setting("fit", false)) {
        node.transform.SetSize(needed);
    }
    // Placing may have changed the sizes; with the old measure the next frame would place
    // everything again.
    mMeasured = Measure(items);
}

// Downwards with length 40, from 10, pivot 0.5 and padding.top 5, the position is 20 - 40 - 10 - 5
// = -35: the item reaches from 15 to 55 below the top edge.
void LayoutGroup::Put(Node& item, float Vector2::* way, float from, float length) const {
    Transform& transform = item.transform;
    const bool down = way == &Vector2::y;
    const float pivot = length * (transform.pivot.*way);
    transform.anchorMin.*way = transform.anchorMax.*way = down ? 1 : 0;
    transform.sizeDelta.*way = length;
    transform.anchoredPosition.*way = down ? pivot - length - from - padding.top : pivot + from + padding.left;
}

}  // namespace engine
