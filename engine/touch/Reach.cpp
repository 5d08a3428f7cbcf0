/*
 * Finds which picture takes a touch at a point, and a point at which a touch would get to a given
 * node. Building a Reach arranges the lists, takes a picture of the stage and keeps what can be
 * touched; ItemAt goes through that from front to back. Search tries the points of an area with
 * ItemAt, and PlaceOn and Obstacle are built on Search. The stage isn't taken again later, so
 * after lists have scrolled or nodes have moved a new Reach is needed.
 */
#include "engine/touch/Reach.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/scene/Scene.h"
#include "engine/stage/Canvas.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Raycaster.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/LayoutGroup.h"
#include "engine/widgets/ScrollRect.h"

namespace engine {
namespace {

// Switched-off components don't count, so a search upwards passes a disabled button and goes on to
// what lies above it.
template <class Handler>
bool Has(const Node& node) {
    return std::ranges::any_of(node.Components(), [](Component* component) {
        return component->ActiveAndEnabled() && dynamic_cast<Handler*>(component);
    });
}

bool Drags(const Node& node) {
    return std::ranges::any_of(node.Components(), [](Component* component) {
        const auto* dragged = component->ActiveAndEnabled() ? dynamic_cast<IDragged*>(component) : nullptr;
        return dragged && dragged->Drags();
    });
}

template <class Handler>
const Node* Nearest(const Node& node) {
    const Node* step = &node;
    while (step && !Has<Handler>(*step)) step = step->Parent();
    return step;
}

// A node counts as below itself.
bool IsBelow(const Node& node, const Node& upper) {
    const Node* step = &node;
    while (step && step != &upper) step = step->Parent();
    return step;
}

// What a picture is a part of: the nearest thing that can be used, or its screen.
const Node& PartOf(const Node& picture) {
    const Node* step = &picture;
    while (step->Parent() && !step->IsScreen() && !Has<IPressed>(*step) && !Has<IDragged>(*step) &&
           !Has<Raycaster>(*step))
        step = step->Parent();
    return *step;
}

// A label and the button around it match, as both lead to the same taker. Two nodes that do
// nothing would match as well, which Obstacle rules out before it looks for a place.
bool SameTaker(const Node& one, const Node& other) {
    return Reach::PressedAt(one) == Reach::PressedAt(other) && Reach::DraggedAt(one) == Reach::DraggedAt(other);
}

bool Hits(const Stage::Item& item, Vector2 world) {
    if (!item.touchable || !item.drawn->TakesTouches() || !item.clip.Contains(world)) return false;
    // Tested in the item's own coordinates, so a turned picture is hit only within its real
    // outline, not in the corners of its bounds.
    const auto local = item.place.ToLocal(world);
    return local && item.place.Area().Contains(*local);
}

// The four corners stand for the whole area.
bool HitsAll(const Stage::Item& item, const Rect& area) {
    return Hits(item, area.min) && Hits(item, area.max) && Hits(item, {area.min.x, area.max.y}) &&
           Hits(item, {area.max.x, area.min.y});
}

Rect AreaOf(const Node& node) { return Placement::Of(node).Bounds(); }

// The innermost list that has to be moved before a node is in view.
const ScrollRect* HiddenBy(const Node& node) {
    // Only what is in the content moves with the list, so other children of the view aren't hidden
    // by it. The middle decides: a row that is cut off at its edge still counts as in view.
    for (const Node* step = node.Parent(); step; step = step->Parent())
        if (auto* view = step->Get<ScrollRect>(); view && view->content && IsBelow(node, *view->content))
            if (!AreaOf(*view->content->Parent()).Contains(AreaOf(node).Center())) return view;
    return nullptr;
}

std::string CoveredBy(const Node& target, const Node& cover) {
    // Names the outermost screen above the cover; if there is none, the cover's parent has to do.
    const Node* screen = cover.Parent() ? cover.Parent() : &cover;
    for (const Node* step = screen; step; step = step->Parent())
        if (step->IsScreen()) screen = step;
    return fmt::format("{} is covered by {} of {}", target.name, cover.name, screen->name);
}

// Lists may have got rows since the last frame.
const Node& Arranged() {
    LayoutGroup::ArrangeAll();
    return Scene::Root();
}

}  // namespace

// The lists are arranged before the stage is taken, or new rows would be missing from it. The
// takers point into the items of mStage, which must stay unchanged as long as they are used.
Reach::Reach() : mStage(Arranged()) {
    for (auto& item : mStage.Items())
        if (item.touchable && item.drawn->TakesTouches()) mTakers.push_back({&item, item.place.Bounds()});
}

const Node* Reach::PressedAt(const Node& node) { return Nearest<IPressed>(node); }
// Unlike Nearest<IDragged>, this asks Drags() too, so a component that declines leaves the drag to
// one further up.
const Node* Reach::DraggedAt(const Node& node) {
    const Node* step = &node;
    while (step && !Drags(*step)) step = step->Parent();
    return step;
}

const Node* Reach::At(Vector2 place) const {
    const auto* item = ItemAt(mScreen.min + place * kWorldUnit);
    return item ? &item->drawn->node : nullptr;
}

const Stage::Item* Reach::ItemAt(Vector2 world) const {
    const Taker* top = nullptr;
    // The frontmost hit leads, and one behind it takes over only if its part lies inside the
    // leader's part. A glow that belongs to the page gives way to a button of that page, but a
    // popup's background doesn't, because the button isn't below the popup. Of two pictures of the
    // same button the front one stays.
    for (auto taker = mTakers.rbegin(); taker != mTakers.rend(); ++taker) {
        if (!taker->bounds.Contains(world) || !Hits(*taker->item, world)) continue;
        // Found on the first hit and kept, since the climb is the same for each further point.
        if (!taker->part) taker->part = &PartOf(taker->item->drawn->node);
        if (top && (taker->part == top->part || !IsBelow(*taker->part, *top->part))) continue;
        top = &*taker;
        // Ends the search only when this item has taken the lead; one that was passed over above
        // doesn't shield what is behind it.
        if (taker->item->drawn->KeepsTouches()) break;
    }
    return top ? top->item : nullptr;
}

std::optional<Vector2> Reach::Search(const Node& target, const Rect& area, const Fits& fits) const {
    const Vector2 middle = area.Center();
    const auto* over = ItemAt(middle);
    if (over && fits(over->drawn->node)) return middle;
    // Something foreign covers the area up to its corners, so the grid is spared. If the target
    // lies within that part, it may still come through at another point.
    if (over && HitsAll(*over, area) && !IsBelow(target, PartOf(over->drawn->node))) return {};
    constexpr int kSteps = 8;
    std::optional<Vector2> best;
    for (int i = 1; i < kSteps; ++i)
        for (int j = 1; j < kSteps; ++j) {
            // Seven by seven points inside the area, none on its edge: a width of 80 is tried at
            // 10, 20 and so on up to 70. The one nearest to the middle wins.
            const Vector2 at = area.min + area.Size() * Vector2{float(i) / kSteps, float(j) / kSteps};
            if (best && (at - middle).Length() >= (*best - middle).Length()) continue;
            const auto* item = ItemAt(at);
            if (item && fits(item->drawn->node)) best = at;
        }
    return best;
}

std::optional<Vector2> Reach::PlaceOn(const Node& target) const {
    const auto toPlace = [this](Vector2 world) { return (world - mScreen.min) * (1 / kWorldUnit); };
    const auto fits = [&target](const Node& taker) { return SameTaker(taker, target); };
    // If the target itself offers no place, the whole button or list that acts for it is tried,
    // which may be larger.
    const Node* user = PressedAt(target) ? PressedAt(target) : DraggedAt(target);
    for (const Node* node : {&target, user}) {
        if (!node) continue;
        const Rect area = AreaOf(*node);
        if (const auto found = Search(target, area, fits)) return toPlace(*found);
        for (const Taker& taker : mTakers) {  // its pictures may stick out
            // Pictures that lie wholly inside were covered by the search above.
            const bool isIn = area.Contains(taker.bounds.min) && area.Contains(taker.bounds.max);
            if (isIn || !IsBelow(taker.item->drawn->node, *node)) continue;
            if (const auto found = Search(target, taker.bounds, fits)) return toPlace(*found);
        }
        if (node == user) break;
    }
    return {};
}

// The checks go from the plainest cause to the costliest, and the first that applies is told. An
// empty answer may also mean that the target has to be scrolled to first, so a caller still has to
// ask PlaceOn.
std::string Reach::Obstacle(const Node& target) const {
    if (!target.ActiveInTree() || !ScrollRect::AllShow(target)) return fmt::format("{} isn't shown", target.name);
    if (!Raycaster::Reaches(target)) return fmt::format("{} lets touches through", target.name);
    if (!PressedAt(target) && !DraggedAt(target)) return fmt::format("{} does nothing", target.name);
    if (PlaceOn(target)) return {};
    const ScrollRect* view = HiddenBy(target);
    const Rect area = AreaOf(view ? *view->content->Parent() : target);
    // For a target out of view it is enough that the list itself can be touched somewhere in its
    // window.
    if (view && Search(view->node, area, [view](const Node& taker) { return IsBelow(taker, view->node); })) return {};
    const auto* cover = ItemAt(area.Center());
    return cover ? CoveredBy(target, cover->drawn->node) : fmt::format("{} has no place on the screen", target.name);
}

bool Reach::Hides(const Node& shown) const {
    const ScrollRect* view = HiddenBy(shown);  // what lies over that would hide it once it is in view
    const auto* cover = ItemAt(AreaOf(view ? *view->content->Parent() : shown).Center());
    if (!cover || cover->alpha <= 0 || !Canvas::IsOver(cover->drawn->node, shown)) return false;
    // The list's own rows move away when it scrolls, so they hide nothing for good.
    if (view && IsBelow(cover->drawn->node, view->node)) return false;
    const auto* graphic = dynamic_cast<const Graphic*>(cover->drawn);
    // A label isn't hidden by the background of the button that it is in.
    return graphic && graphic->Visible() && !IsBelow(shown, PartOf(cover->drawn->node));
}

bool Reach::IsInView(const Node& shown) const {
    const Vector2 middle = AreaOf(shown).Center();
    const auto* over = ItemAt(middle);
    // Comparing raycasters lets pictures of the same screen lie over the middle.
    return mScreen.Contains(middle) &&
           (!over || over->drawn->node.GetAbove<Raycaster>() == shown.GetAbove<Raycaster>());
}

}  // namespace engine
