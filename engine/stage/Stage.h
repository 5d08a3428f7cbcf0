#pragma once
#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Drawn;
class Node;

// Where a node lies in the world. Unlike its transform it needs nobody above it to tell.
struct Placement {
    Vector3 pivot, right{1, 0}, up{0, 1}, forward{0, 0, 1};  // in the world; a step each way
    Vector2 size, pivotPart{0.5f, 0.5f};

    static Placement Of(const Node& node);  // as it is seen, while clips play too
    Placement Below(const Node& child) const;
    Vector2 ToWorld(Vector2 local) const { return Vector2(pivot + right * local.x + up * local.y); }
    std::optional<Vector2> ToLocal(Vector2 world) const;  // none: it is seen from its edge
    Rect Area() const { return {size * pivotPart * -1, size * (Vector2{1, 1} - pivotPart)}; }
    Rect Bounds() const { return Bounds(Area()); }  // in the world
    Rect Bounds(const Rect& local) const;
};

// All that is drawn now, from back to front: by its order, then as the tree has it. Drawing walks it
// upwards, a touch walks it downwards.
class Stage {
public:
    struct Item {
        const Drawn* drawn;
        Placement place;
        Rect clip;  // of the world: nothing shows outside
        float alpha;
        Color tint;
        int order;
        bool touchable;  // its canvas takes touches and no group lets them through
    };

    explicit Stage(const Node& root);
    const std::vector<Item>& Items() const { return mItems; }

    // What components change for all that is drawn at and below their node
    struct State {
        Placement place;
        Rect clip;
        float alpha = 1;
        int order = 0;
        bool inCanvas = false, touchable = false, blocks = true;
    };
    State state;
    void Add(const Drawn& drawn) { mHere.push_back(&drawn); }
    void Clip();  // to the node that is being visited

private:
    void Visit(const Node& node);

    std::vector<Item> mItems;
    std::vector<const Drawn*> mHere;  // at the node that is being visited
};

}  // namespace engine
