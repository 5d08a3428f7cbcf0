#pragma once
#include "engine/widgets/LayoutGroup.h"

namespace engine {

// One item after the other. One whose layout gives it no length is as long as its text was when it was placed first.
class LineLayoutGroup : public LayoutGroup {
protected:
    LineLayoutGroup(Node& node, float Vector2::* way) : LayoutGroup(node), mWay(way) {}

private:
    Vector2 SizeOf(const Node& item) const override;
    Vector2 Place(const Items& items) override;

    float Vector2::* const mWay;
};

class VerticalLayoutGroup : public LineLayoutGroup {
public:
    explicit VerticalLayoutGroup(Node& node) : LineLayoutGroup(node, &Vector2::y) {}
    struct Slot {
        VerticalLayoutGroup* verticalLayoutGroup;
    };
};

class HorizontalLayoutGroup : public LineLayoutGroup {
public:
    explicit HorizontalLayoutGroup(Node& node) : LineLayoutGroup(node, &Vector2::x) {}
    struct Slot {
        HorizontalLayoutGroup* horizontalLayoutGroup;
    };
};

}  // namespace engine
