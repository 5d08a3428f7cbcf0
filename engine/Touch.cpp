/*
 * Plays the part of one finger that presses, drags and lets go of nodes. Press begins a touch if
 * Obstacle finds nothing in the way, and picks the nearest nodes that can be pressed and dragged;
 * Move and Release then tell these what happens and do nothing while the finger is up. The state
 * is shared by the whole program, so there is one touch at a time.
 */
#include "engine/Touch.h"

#include <fmt/core.h>

#include "engine/Canvas.h"
#include "engine/Raycaster.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ScrollRect.h"

namespace engine::Touch {
namespace {

Pointer finger;
bool down = false, moved = false;
Ref<Node> pressed, dragged;

template <class Handler>
Handler* Handles(Component* component) {
    // A disabled component counts as no handler, so Nearest goes on to the nodes above it.
    return component->ActiveAndEnabled() ? dynamic_cast<Handler*>(component) : nullptr;
}

template <class Handler>
const Node* Nearest(const Node& node) {
    for (const Node* step = &node; step; step = step->Parent())
        for (Component* component : step->Components())
            if (Handles<Handler>(component)) return step;
    return nullptr;
}

template <class Handler>
void Tell(const Ref<Node>& node, void (Handler::*step)(const Pointer&)) {
    // Callers needn't ask whether anything was pressed or dragged: an empty reference is told
    // nothing.
    if (!node) return;
    for (Component* component : node->Components())
        if (auto* handler = Handles<Handler>(component)) (handler->*step)(finger);
}

// A touch on either node would end up at the same places. So a label on a button, though it lies
// on top, isn't in the button's way.
bool SameHandlers(const Node& one, const Node& other) {
    return Nearest<IPressed>(one) == Nearest<IPressed>(other) && Nearest<IDragged>(one) == Nearest<IDragged>(other);
}

// Each graphic is compared with the topmost cover so far, at first with the target itself. Only
// the one left on top decides, and it is no obstacle if it leads to the same handlers.
const Graphic* CoverOf(const Node& target) {
    const Graphic* top = nullptr;
    for (const Graphic* graphic : Graphic::Covers())
        if (graphic->raycastTarget && graphic->ActiveAndEnabled() &&
            Canvas::IsOver(graphic->node, top ? top->node : target) && Raycaster::Reaches(graphic->node) &&
            graphic->TakesTouch(target))
            top = graphic;
    return top && !SameHandlers(top->node, target) ? top : nullptr;
}

Vector2 PlaceOf(const Node& node) {
    const Node* canvas = &node;
    // Goes on to the top, so the outermost canvas wins. If its rectangle starts at (-360, -640), a
    // node in its middle at (0, 0) is at (360, 640).
    for (const Node* step = &node; step; step = step->Parent())
        if (step->Get<Canvas>()) canvas = step;
    return node.transform.BoundsIn(&canvas->transform).Center() - canvas->transform.LocalRect().min;
}

}  // namespace

std::string Obstacle(const Node& target) {
    if (!target.ActiveInTree() || !ScrollRect::AllShow(target)) return fmt::format("{} isn't shown", target.name);
    if (!Raycaster::Reaches(target)) return fmt::format("{} lets touches through", target.name);
    if (!Nearest<IPressed>(target) && !Nearest<IDragged>(target)) return fmt::format("{} does nothing", target.name);
    const Graphic* cover = CoverOf(target);
    if (!cover) return {};
    const Node* screen = cover->node.Parent();
    // Ends at the outermost screen above the cover, or stays with the cover's parent if there is
    // none.
    for (const Node* step = screen; step; step = step->Parent())
        if (step->IsScreen()) screen = step;
    return fmt::format("{} is covered by {} of {}", target.name, cover->node.name, screen->name);
}

std::string Press(Node& target) {
    if (down) return "the finger is down already";
    if (auto obstacle = Obstacle(target); !obstacle.empty()) return obstacle;
    // Set before anyone is told, so that handlers already get the finger from Finger() and can't
    // begin a second touch.
    down = true, moved = false;
    finger.position = finger.pressPosition = PlaceOf(target);
    finger.delta = {};
    pressed = const_cast<Node*>(Nearest<IPressed>(target));
    dragged = const_cast<Node*>(Nearest<IDragged>(target));
    Tell(pressed, &IPressed::OnPointerEnter);
    Tell(pressed, &IPressed::OnPointerDown);
    return {};
}

void Move(Vector2 by) {
    if (!down) return;
    finger.position = finger.position + by;
    finger.delta = by;
    // True for the first move only. If something can be dragged, it takes over the touch: the
    // pressed node gets its up and exit now, and is forgotten so that Release doesn't tell it
    // again.
    if (!std::exchange(moved, true) && dragged) {
        Tell(pressed, &IPressed::OnPointerUp);
        Tell(std::exchange(pressed, nullptr), &IPressed::OnPointerExit);
        Tell(dragged, &IDragged::OnBeginDrag);
    }
    Tell(dragged, &IDragged::OnDrag);
}

void Release() {
    if (!std::exchange(down, false)) return;
    finger.delta = {};
    Tell(pressed, &IPressed::OnPointerUp);
    // Asked anew, since the node may have been hidden or covered since the press, even by its own
    // OnPointerUp. After any move there is no click, also if nothing could be dragged.
    if (!moved && pressed && Obstacle(*pressed).empty()) Tell(pressed, &IPressed::OnPointerClick);
    if (moved) Tell(dragged, &IDragged::OnEndDrag);
    Tell(pressed, &IPressed::OnPointerExit);
}

const Pointer* Finger() { return down ? &finger : nullptr; }

// Clicks the target first, as a player would, and looks for the field only then, because the click
// may have changed whether it can be used.
std::string Type(Node& target, std::string_view text) {
    if (auto obstacle = Press(target); !obstacle.empty()) return obstacle;
    Release();
    auto* field = target.GetAbove<InputField>();
    if (!field || !field->Usable()) return fmt::format("{} takes no text", target.name);
    field->Type(text);
    return {};
}

}  // namespace engine::Touch
