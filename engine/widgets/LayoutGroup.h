#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Puts the active children of its node in their places, at the end of a frame in which one of them came,
// went or changed its size. In between they may be moved. The content of a scroll view takes the size that
// they need together, another node only if its layout says so ("@fit").
class LayoutGroup : public Component {
public:
    explicit LayoutGroup(Node& node);

    struct Edges {
        float left = 0, right = 0, top = 0, bottom = 0;
    } padding;        // "@padding", in this order
    Vector2 spacing;  // "@spacing", across and down

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& original) override;

    static void Rebuild(const Node& node);  // all at and below it, now
    static void ArrangeAll();               // as at the end of a frame

    static constexpr float kUnsized = 100;  // the length of an item that has none

protected:
    using Items = std::vector<Node*>;
    virtual Vector2 SizeOf(const Node& item) const = 0;
    virtual Vector2 Place(const Items& items) = 0;  // answers the size that they need together
    void Put(Node& item, float Vector2::* way, float from, float length) const;  // from the left or the top

private:
    void Arrange();
    std::vector<double> Measure(const Items& items) const;

    std::vector<double> mMeasured;  // when they were placed last
};

}  // namespace engine
