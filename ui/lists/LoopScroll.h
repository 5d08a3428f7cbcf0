#pragma once
#include <map>

#include "engine/widgets/ScrollRect.h"

namespace VX {

// Fills the scroll view on its node with a grid of equal items, copies of the content's first child. It has items
// only for what is near the view and uses them again as that moves.
// No layout uses it yet.
class LoopScroll : public engine::Component {
public:
    struct Item {
        engine::Node& node;
        int index;
        engine::Vector2 previous, next;  // how many items to the right and down its neighbours are; 0, 0: none
    };
    using Component::Component;
    void SetData(int count, engine::Callback<const Item&> onShow);  // which fills an item

    void Awake() override;
    void Update() override;

private:
    engine::Vector2 PlaceOf(int index) const;     // in items, to the right and down
    engine::Vector2 PositionOf(int index) const;  // of its top left corner, likewise
    engine::Vector2 WayTo(int index, int neighbour) const;
    float DistanceToView(int index) const;
    void Show(int index);

    const float mMargin = node.Setting("margin", 8.0f), mPadding = node.Setting("padding", 4.0f);
    const float mCreateBuffer = node.Setting("createBuffer", 20.0f),
                mRemoveBuffer = node.Setting("removeBuffer", 40.0f);
    const bool mSnake = node.Setting("snake", false);  // every other line runs back

    engine::ScrollRect* mView = nullptr;
    engine::Node* mTemplate = nullptr;
    int mCount = 0, mInLine = 1;
    engine::Callback<const Item&> mOnShow;
    std::map<int, engine::Node*> mLive;  // by index
    std::vector<engine::Node*> mCache;
};

}  // namespace VX
