#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/stage/Screen.h"
#include "engine/stage/Stage.h"

namespace engine {

// What a touch gets to, on the screen as it is now. What is drawn on top at a place takes the touch there. A
// picture that does nothing leaves it to what can be used behind it in the same part of the screen: glows and
// frames are in nobody's way, but a popup shields the page below it. One whose layout says "@raycastTarget": true
// keeps it, one that says false never takes any. Places are in reference pixels from the screen's bottom left.
class Reach {
public:
    Reach();

    const Node* At(Vector2 place) const;     // null: nobody takes it
    bool Hides(const Node& shown) const;     // something that takes touches is seen over its middle
    bool IsInView(const Node& shown) const;  // its middle is on the screen, and no other screen lies over that

    std::string Obstacle(const Node& target) const;            // why a touch wouldn't get to it, scrolling if need be
    std::optional<Vector2> PlaceOn(const Node& target) const;  // without scrolling

    // What takes presses and drags for a node: itself or the nearest above it, or none
    static const Node* PressedAt(const Node& node);
    static const Node* DraggedAt(const Node& node);

private:
    using Fits = std::function<bool(const Node& taker)>;
    const Stage::Item* ItemAt(Vector2 world) const;
    std::optional<Vector2> Search(const Node& target, const Rect& area, const Fits& fits) const;

    struct Taker {
        const Stage::Item* item;
        Rect bounds;
        const Node* part = nullptr;  // that it is a picture of, once somebody asks
    };
    const Rect mScreen = Screen::Area();
    Stage mStage;
    mutable std::vector<Taker> mTakers;  // what may take touches, from back to front
};

}  // namespace engine
