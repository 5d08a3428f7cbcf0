#pragma once
#include <string>

#include "engine/scene/Node.h"

namespace engine {

// Where the player's finger is, in reference pixels from the bottom left of the screen.
struct Pointer {
    Vector2 position, pressPosition;
    Vector2 delta;  // of this step
};

// What a component implements to be pressed.
class IPressed {
public:
    virtual void OnPointerEnter(const Pointer&) {}
    virtual void OnPointerDown(const Pointer&) {}
    virtual void OnPointerUp(const Pointer&) {}
    virtual void OnPointerClick(const Pointer&) {}
    virtual void OnPointerExit(const Pointer&) {}

protected:
    ~IPressed() = default;
};

// What a component implements to be dragged.
class IDragged {
public:
    virtual bool Drags() const { return true; }  // false: a finger that slips on a button in it still presses that
    virtual void OnBeginDrag(const Pointer&) {}
    virtual void OnDrag(const Pointer&) {}
    virtual void OnEndDrag(const Pointer&) {}

protected:
    ~IDragged() = default;
};

// The player's one finger. A touch goes to the nearest node at or above what it reaches (see Reach) that can be
// pressed, and once it has moved, to the nearest that can be dragged.
namespace Touch {

void Down(Vector2 at, bool sees = true);  // false: what lies there isn't shown yet, and can't be meant
void Move(Vector2 to);
void Up();
void Wheel(Vector2 at, Vector2 by);  // moves the list there; upwards shows what is further up
const Pointer* Finger();             // null while it is up

// For those who know a node and no place: scrolls to it and aims at where nothing lies over it.
std::string Obstacle(const Node& target);  // what keeps a touch from it; empty if nothing does
std::string Press(Node& target);           // answers that
void MoveBy(Vector2 way);
std::string Type(Node& field, std::string_view text);  // into an input field, likewise

}  // namespace Touch
}  // namespace engine
