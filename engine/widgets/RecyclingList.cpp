/*
 * Shows a long list with few cells. Refill and Replace set the rows and the content's height, and
 * ShowRows, which also runs once a frame, works out from the scroll position which rows are in
 * view. It moves the cells of other rows to mSpare, where Show looks for one before it copies the
 * template. The payload reaches a cell last, once that is in its place and active.
 */
#include "engine/widgets/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Bound.h"
#include "engine/widgets/LayoutGroup.h"

namespace engine {
namespace {

Node* FirstBelow(const Node* content) {
    const auto children = content ? content->Children() : std::vector<Node*>();
    return children.empty() ? nullptr : children.front();
}

}  // namespace

RecyclingList::RecyclingList(Node& node)
    : ScrollRect(node), mTemplate(FirstBelow(content)), mFromBottom(node.Setting("fromBottom", false)) {
    if (!mTemplate) Missing(node, "Content", "cell template in");
}

float RecyclingList::CellHeight() const {
    const Transform& cell = mTemplate->transform;
    return cell.anchorMin.y == cell.anchorMax.y && cell.sizeDelta.y > 0 ? cell.sizeDelta.y : LayoutGroup::kUnsized;
}

void RecyclingList::Refill(std::vector<Payload> rows, int from) {
    // Takes the cells off their rows; otherwise one whose row number stays in view would go on
    // showing the old payload.
    Clear();
    mRows = std::move(rows);
    SetContentSize({0, CellHeight() * float(Count())});
    const float hidden = Hidden().y;
    // With 20 rows of 100 in a view of 500, 1500 are hidden: from 3 gives 300 / 1500 = 0.2, which
    // is position 0.8, as 1 is the top.
    const float part = hidden > 0 ? std::clamp(CellHeight() * float(from) / hidden, 0.0f, 1.0f) : 0;
    SetNormalizedPosition({0, mFromBottom ? part : 1 - part});
    ShowRows();
}

void RecyclingList::Replace(std::vector<Payload> rows) {
    Clear();
    mRows = std::move(rows);
    SetContentSize({0, CellHeight() * float(Count())});
    ShowRows();
}

void RecyclingList::Clear() {
    mRows.clear();
    ShowRows();
}

void RecyclingList::LateUpdate() {
    ScrollRect::LateUpdate();
    ShowRows();
}

// Rows that have left the view give their cells to those that have come into it. A cell may refill the list.
void RecyclingList::ShowRows() {
    const float height = CellHeight(), view = Viewport().Size().y;
    const float above = content->transform.BoundsIn(&Viewport()).max.y - Viewport().LocalRect().max.y;
    // A row of which less than a unit shows gets no cell: with height 100, view 500 and above 200,
    // rows 2 to 6 have one, but not 7.
    const int first = std::max(0, int(std::floor((above + 1) / height)));
    const int last = std::min(Count() - 1, int(std::floor((above + view - 1) / height)));
    std::erase_if(mCells, [&](auto& entry) {
        const bool leaves = entry.first < first || entry.first > last || !entry.second;
        if (leaves) mSpare.push_back(entry.second);
        return leaves;
    });
    // Count() is asked again each time, as Show may have run a cell's code that left fewer rows.
    for (int row = first; row <= last && row < Count(); ++row)
        if (!mCells.contains(row)) Show(row);
    for (auto& cell : mSpare)
        if (cell) cell->SetActive(false);
}

void RecyclingList::Show(int row) {
    // A copy, since the cell may refill the list while it reads this, which would free the row in
    // mRows.
    const Payload shown = mRows[size_t(row)];
    Ref<Node> spare;
    while (!spare && !mSpare.empty()) {
        spare = mSpare.back();
        mSpare.pop_back();
    }
    Node& cell = spare ? *spare : MakeCell();
    mCells[row] = &cell;

    const float height = CellHeight();
    Transform& place = cell.transform;
    place.anchorMin.y = place.anchorMax.y = 1;
    place.sizeDelta.y = height;
    // Row 2 at height 100 and pivot 0.5 gives -250, the middle of 200 to 300 below the top.
    place.anchoredPosition.y = height * (place.pivot.y - 1 - float(row));
    cell.SetAsLastSibling();
    const auto next = mCells.upper_bound(row);
    if (next != mCells.end() && next->second) cell.SetSiblingIndex(next->second->SiblingIndex());

    cell.SetActive(true);
    if (auto* part = cell.Get<IListCell>()) part->ScrollCellContent(shown);
}

Node& RecyclingList::MakeCell() {
    Node& cell = Node::Copy(*mTemplate, *content);
    if (auto* part = cell.Get<IListCell>())
        part->SetItemClickAction({*this, [this](const Payload& sent) { onCellClick(sent); }});
    return cell;
}

WIDGET(RecyclingList);

}  // namespace engine
