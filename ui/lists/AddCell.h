#pragma once
#include "engine/scene/Node.h"

namespace VX {

// Another cell of a list, shown: a copy of the hidden one in the layout.
//     AddCell<RewardItem>(*m_RewardItem.node, *m_Content.node).SetData(item, true, false);
template <class Cell>
Cell& AddCell(const engine::Node& original, engine::Node& list) {
    engine::Node& cell = engine::Node::Copy(original, list);
    cell.SetActive(true);
    return *cell.Get<Cell>();
}

}  // namespace VX
