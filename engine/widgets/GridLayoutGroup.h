#pragma once
#include "engine/widgets/LayoutGroup.h"

namespace engine {

// Row by row, in cells of one size.
class GridLayoutGroup : public LayoutGroup {
public:
    explicit GridLayoutGroup(Node& node);

    Vector2 cellSize;                                          // "@cellSize"
    enum class Constraint { None, Columns, Rows } constraint;  // "@columns" or "@rows"; None: as many as fit
    int constraintCount;
    int mostRows;    // "@rows" beside "@columns", else 0: what doesn't fit into them lengthens the last one
    bool centred;    // "@centred": between left and right, else at the left
    bool fromRight;  // "@fromRight": rows begin at the right

    void CopyFrom(const Component& original) override;
    struct Slot {
        GridLayoutGroup* gridLayoutGroup;
    };

private:
    Vector2 SizeOf(const Node&) const override { return cellSize; }
    Vector2 Place(const Items& items) override;
    int Columns(int count) const;
};

}  // namespace engine
