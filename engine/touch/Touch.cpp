/*
 * Leads the one finger from coming down to lifting and tells the components it meets. Down finds
 * the taker by a place and Press by a node; both go through Begin, which remembers who is pressed
 * and who may be dragged. Move turns the press into a drag once the finger has slipped far enough,
 * and Up makes it a click if the finger is still on the button. All share the state below, so a
 * second Down or Press is refused until Up.
 */
#include "engine/touch/Touch.h"

#include <fmt/core.h>

#include "engine/touch/Aim.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ScrollRect.h"

namespace engine::Touch {
namespace {

Pointer finger;
Aim aim;
bool down = false, moved = false;
Ref<Node> pressed, dragged;

// Each active component of the node that is a Handler hears of it, not just the first.
template <class Handler>
void Tell(const Ref<Node>& node, void (Handler::*step)(const Pointer&)) {
    if (!node) return;
    for (Component* component : node->Components())
        if (auto* handler = dynamic_cast<Handler*>(component); handler && component->ActiveAndEnabled())
            (handler->*step)(finger);
}

bool Rests() {
    constexpr float kSlip = 10;  // pixels that a finger moves without meaning to
    // Measured from where the finger came down, not along its way: 6 across and 8 up make 10,
    // which is a slip already.
    return (finger.position - finger.pressPosition).Length() < kSlip;
}

// Without presses the drag is still set up, so a finger that came too early for a button can
// scroll the list around it.
void Begin(const Node* taker, Vector2 at, bool presses = true) {
    down = true;
    moved = false;
    finger = {at, at, {}};
    pressed = taker && presses ? const_cast<Node*>(Reach::PressedAt(*taker)) : nullptr;
    dragged = taker ? const_cast<Node*>(Reach::DraggedAt(*taker)) : nullptr;
    // A touch anywhere but on the field being edited ends the editing, before the new button hears
    // anything.
    if (auto* edited = InputField::Focused(); edited && pressed.Get() != &edited->node) edited->End();
    for (const Node* step = taker; step; step = step->Parent())  // a touch stops the list that glides
        if (auto* view = step->Get<ScrollRect>(); view && view->Glides())
            view->SetNormalizedPosition(view->NormalizedPosition());
    Tell(pressed, &IPressed::OnPointerEnter);
    Tell(pressed, &IPressed::OnPointerDown);
}

bool StillOn(const Node& node) {
    // Asked anew, since the screen may have changed while the finger was down. A finger at rest is
    // judged by where it came down, so a small slip over the edge still clicks.
    const Reach reach;
    const Node* taker = reach.At(Rests() ? finger.pressPosition : finger.position);
    return taker && Reach::PressedAt(*taker) == &node;
}

// From the outermost list to the innermost.
void ScrollTo(const Node& target, const Node* from) {
    if (!from) return;
    ScrollTo(target, from->Parent());
    if (auto* view = from->Get<ScrollRect>()) view->Reveal(target);
}

}  // namespace

void Down(Vector2 at, bool sees) {
    if (down) return;
    const Reach reach;
    // Asked even if sees is false, so that the aim hears of this tap too.
    const bool canMean = aim.CanMean(reach, at);
    Begin(reach.At(at), at, canMean && sees);
}

void Move(Vector2 to) {
    if (!down) return;
    finger.delta = to - finger.position;
    finger.position = to;
    // With nothing to drag the press stays, and Up decides by the last position. Once the drag has
    // begun, coming back near the start doesn't end it.
    if (!dragged || (!moved && Rests())) return;
    if (!std::exchange(moved, true)) {
        aim.ForgetLast();
        // The first step makes up for the slip: from 0 by way of 6 to 12 it is 12, not 6, so the
        // list stays under the finger.
        finger.delta = to - finger.pressPosition;
        // The button is let go without a click, and forgotten so that Up can't click it.
        Tell(pressed, &IPressed::OnPointerUp);
        Tell(std::exchange(pressed, nullptr), &IPressed::OnPointerExit);
        Tell(dragged, &IDragged::OnBeginDrag);
    }
    Tell(dragged, &IDragged::OnDrag);
}

void Up() {
    // Cleared first, so Finger() is null already while the handlers below run.
    if (!std::exchange(down, false)) return;
    finger.delta = {};
    Tell(pressed, &IPressed::OnPointerUp);
    if (pressed && StillOn(*pressed)) Tell(pressed, &IPressed::OnPointerClick);
    if (moved) Tell(dragged, &IDragged::OnEndDrag);
    Tell(pressed, &IPressed::OnPointerExit);
}

void Wheel(Vector2 at, Vector2 by) {
    // A list that can't roll any further this way, or is switched off, leaves the wheel to the one
    // around it.
    for (const Node* step = Reach().At(at); step; step = step->Parent())
        if (auto* view = step->Get<ScrollRect>(); view && view->ActiveAndEnabled() && view->Roll(by)) return;
}

const Pointer* Finger() { return down ? &finger : nullptr; }

std::string Obstacle(const Node& target) { return Reach().Obstacle(target); }

std::string Press(Node& target) {
    if (down) return "the finger is down already";
    const Reach reach;
    if (auto obstacle = reach.Obstacle(target); !obstacle.empty()) return obstacle;
    auto place = reach.PlaceOn(target);
    if (!place) {
        ScrollTo(target, target.Parent());
        // Needs a new Reach, as the first one still shows the lists before they were scrolled.
        place = Reach().PlaceOn(target);
    }
    if (!place) return fmt::format("{} can't be scrolled to", target.name);
    Begin(&target, *place);
    return {};
}

void MoveBy(Vector2 way) { Move(finger.position + way); }

std::string Type(Node& target, std::string_view text) {
    if (auto obstacle = Press(target); !obstacle.empty()) return obstacle;
    Up();
    auto* field = target.GetAbove<InputField>();
    if (!field || !field->Usable()) return fmt::format("{} takes no text", target.name);
    field->Type(text);
    return {};
}

}  // namespace engine::Touch
