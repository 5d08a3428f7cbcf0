/*
 * Places items in equal cells, row by row, and returns the size they need with the padding. The
 * constructor turns the node's settings into one constraint, Columns derives the row length from
 * it, and Place uses that to put the items.
 */
#include "engine/widgets/GridLayoutGroup.h"

#include <algorithm>

namespace engine {

GridLayoutGroup::GridLayoutGroup(Node& node)
    : LayoutGroup(node), centred(node.Setting("centred", false)), fromRight(node.Setting("fromRight", false)) {
    const auto cell = node.Setting<std::vector<float>>("cellSize", {kUnsized, kUnsized});
    cellSize = {cell.at(0), cell.at(1)};
    const int columns = node.Setting("columns", 0), rows = node.Setting("rows", 0);
    // Columns win over rows; rows given beside them become the limit in mostRows.
    constraint = columns > 0 ? Constraint::Columns : rows > 0 ? Constraint::Rows : Constraint::None;
    constraintCount = columns > 0 ? columns : rows;
    mostRows = columns > 0 ? rows : 0;
}

void GridLayoutGroup::CopyFrom(const Component& original) {
    LayoutGroup::CopyFrom(original);
    auto& other = static_cast<const GridLayoutGroup&>(original);
    cellSize = other.cellSize;
    constraint = other.constraint;
    constraintCount = other.constraintCount;
    mostRows = other.mostRows;
    centred = other.centred;
    fromRight = other.fromRight;
}

int GridLayoutGroup::Columns(int count) const {
    const float width = node.transform.Size().x - padding.left - padding.right;
    switch (constraint) {
        case Constraint::Columns:
            return constraintCount;
        case Constraint::Rows:
            // Rounded up: 7 items in 2 rows make 4 columns.
            return (count + constraintCount - 1) / constraintCount;
        case Constraint::None:
            break;
    }
    // The last cell has no spacing after it, so one is added to the width: 320 wide, cells of 100
    // and spacing 10 give 330 / 110 = 3.
    return std::max(1, int((width + spacing.x) / (cellSize.x + spacing.x)));
}

Vector2 GridLayoutGroup::Place(const Items& items) {
    const int count = int(items.size());
    const Vector2 edges{padding.left + padding.right, padding.top + padding.bottom}, step = cellSize + spacing;
    if (count == 0) return edges;
    const int columns = Columns(count), enough = (count + columns - 1) / columns;
    const int rows = mostRows > 0 ? std::min(enough, mostRows) : enough;
    // With 10 items, 3 columns and at most 2 rows, the last row takes 10 - 3 = 7. A single row
    // counts its items, not its columns, so that centring fits what is there.
    const int longest = rows > 1 ? std::max(columns, count - (rows - 1) * columns) : count;
    const Vector2 needed = edges + step * Vector2{float(longest), float(rows)} - spacing;
    const float left = centred ? (node.transform.Size().x - needed.x) / 2 : 0;
    for (int i = 0; i < count; ++i) {
        // Held at the last row, so the place in it can run past the columns: item 9 of those 10
        // gets row 1, place 6.
        const int row = std::min(i / columns, rows - 1), place = i - row * columns;
        const int column = fromRight ? columns - 1 - place : place;
        Put(*items[size_t(i)], &Vector2::x, left + step.x * float(column), cellSize.x);
        Put(*items[size_t(i)], &Vector2::y, step.y * float(row), cellSize.y);
    }
    return needed;
}

WIDGET(GridLayoutGroup);

}  // namespace engine
