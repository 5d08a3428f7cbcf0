#pragma once
#include <map>

#include "engine/widgets/ScrollRect.h"

namespace engine {

// What the cells of a recycling list implement.
class IListCell {
public:
    virtual void ScrollCellContent(const Payload& row) = 0;  // again whenever the cell gets another row
    virtual void SetItemClickAction(Callback<const Payload&>) {}

protected:
    ~IListCell() = default;
};

// Has cells only for the rows in view and uses them again as it scrolls. They are copies of the content's
// first child, its hidden template.
class RecyclingList : public ScrollRect {
public:
    explicit RecyclingList(Node& node);
    Signal<const Payload&> onCellClick;  // with what the cell sends

    // From a row on at the top; in a list that fills from the bottom ("@fromBottom") it counts from the last
    // row and comes to lie there.
    void Refill(std::vector<Payload> rows, int from = 0);
    void Replace(std::vector<Payload> rows);  // and keeps its place
    void Clear();
    int Count() const { return int(mRows.size()); }

    void LateUpdate() override;
    struct Slot {
        RecyclingList* recyclingList;
    };

private:
    float CellHeight() const;
    void ShowRows();
    void Show(int row);
    Node& MakeCell();

    Node* const mTemplate;
    const bool mFromBottom;
    std::vector<Payload> mRows;
    std::map<int, Ref<Node>> mCells;  // by row
    std::vector<Ref<Node>> mSpare;
};

}  // namespace engine
