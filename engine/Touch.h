#pragma once
#include <string>

#include "engine/Node.h"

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
    virtual void OnBeginDrag(const Pointer&) {}
    virtual void OnDrag(const Pointer&) {}
    virtual void OnEndDrag(const Pointer&) {}

protected:
    ~IDragged() = default;
};

// The player's one finger. It is aimed at a node, since layouts give sizes only where they matter, and
// goes to the nearest node at or above that one which can be pressed or dragged.
namespace Touch {

std::string Obstacle(const Node& target);  // why a touch wouldn't get there; empty if it would
std::string Press(Node& target);           // answers what kept it from there
void Move(Vector2 by);                     // from now on it is a drag and no click
void Release();
const Pointer* Finger();                               // null while it is up
std::string Type(Node& field, std::string_view text);  // into an input field, likewise

}  // namespace Touch
}  // namespace engine
