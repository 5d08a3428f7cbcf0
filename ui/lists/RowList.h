#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Bound.h"
#include "ui/lists/AddCell.h"

namespace VX {

// The rows of a list: copies of the screen's hidden template, used again whenever the list is filled anew.
//     RowList<FriendsItem> mFriendItems{*this, "FriendsItem", "Content"};
//     mFriendItems.Fill(friends, &FriendsItem::SetFriendData);
template <class Row>
class RowList {
public:
    RowList(const engine::Component& screen, std::string_view row, std::string_view content)
        : mTemplate(screen, row), mContent(screen, content) {}

    // A row for each of them, in their order.
    template <class Records, class Show>
    void Fill(const Records& records, Show show) {
        Clear();
        for (const auto& record : records) std::invoke(show, Add(), record);
    }
    Row& Add() {
        if (mSize == mRows.size()) mRows.push_back(&AddCell<Row>(mTemplate->node, *mContent.node));
        Row& row = *mRows[mSize++];
        row.node.SetActive(true);
        return row;
    }
    void Clear() {
        while (mSize > 0) mRows[--mSize]->node.SetActive(false);
    }
    bool Empty() const { return mSize == 0; }

private:
    const engine::Part<Row> mTemplate;
    const engine::Bound<> mContent;
    std::vector<Row*> mRows;  // the shown ones come first
    size_t mSize = 0;
};

}  // namespace VX
