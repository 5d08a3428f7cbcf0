/*
 * Scrolls a view until a chosen item is in its middle, and leads to sections of the shop. ScrollTo
 * picks an item by index and Nevigate turns its place into a normalised position, reached at once
 * or by a tween. GetShopIndex finds a section's place in the configured order, while DoScrollTo
 * only broadcasts the wish and leaves the scrolling to whoever listens.
 */
#include "ui/lists/ScrollViewNevigation.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "data/events/ShopEvents.h"
#include "engine/program/Log.h"
#include "engine/tween/Tween.h"

namespace VX {

WIDGET(ScrollViewNevigation);

using engine::Vector2;

void ScrollViewNevigation::ScrollTo(int index, float delay) {
    const auto* view = node.Get<engine::ScrollRect>();
    if (!view || !view->content) return;
    const auto items = view->content->Children();
    if (items.empty()) return;
    // An index out of range goes to the first or last item.
    size_t item = size_t(std::clamp(index, 0, int(items.size()) - 1));
    while (!items[item]->Active() && item + 1 < items.size()) ++item;  // a hidden one has no place
    Nevigate(*items[item], delay);
}

// Needs a scroll view with content on this node; ScrollTo checks that first. The delay is how long
// the move takes, not a wait before it.
void ScrollViewNevigation::Nevigate(const engine::Node& item, float delay) {
    auto& view = *node.Get<engine::ScrollRect>();
    const engine::Transform& viewport = *view.content->transform.Parent();
    const Vector2 way = viewport.LocalRect().Center() - item.transform.BoundsIn(&viewport).Center();
    const Vector2 hidden = view.content->transform.Size() - viewport.Size(), from = view.NormalizedPosition();
    const auto part = [](float from, float way, float hidden) {
        // For content of 1000 in a view of 400, 600 are hidden. An item 300 right of the middle
        // gives a way of -300, so from 0 the target is 0 + 300 / 600 = 0.5. The clamp stops at the
        // ends, where an item can't reach the middle.
        return hidden > 0 ? std::clamp(from - way / hidden, 0.0f, 1.0f) : from;  // what fits stays put
    };
    const Vector2 to{part(from.x, way.x, hidden.x), part(from.y, way.y, hidden.y)};
    const auto move = [&view, from, to](double done) { view.SetNormalizedPosition(from + (to - from) * float(done)); };
    if (delay <= 0) return move(1);
    engine::Tween::Value(0, 1, delay, {view, move}).SetEase(engine::Tween::InSine);
}

int ScrollViewNevigation::GetShopIndex(pb::ShopItemType type) {
    const auto sections = CfgData::GetParamInts(GlobalParam::ShopSections);
    const auto found = std::ranges::find(sections, int(type));
    // A type that isn't configured gives 0, the same as the first section.
    const int index = found == sections.end() ? 0 : int(found - sections.begin());
    engine::Log::Info("index-------{}   type{}", index, pb::ShopItemType_Name(type));
    return index;
}

void ScrollViewNevigation::DoScrollTo(pb::ShopItemType type) {
    EventManager::Broadcast(EventIds::SkipShopAndScrollTo, type);
}

}  // namespace VX
