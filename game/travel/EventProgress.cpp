#include "game/travel/EventProgress.h"

#include <fmt/core.h>

namespace VX {

COMPONENT(EventProgress);

void EventProgress::SetData(const pb::TechnologyEvent& event) {
    m_TextEventProgress.text->text = fmt::format("{}/{}", event.count(), event.maxcount());
    m_StarsNode.node->DestroyChildren();
    constexpr int kMostStars = 50;  // nobody counts more, and a million of them would hang the game
    for (int i = 1; i <= std::min(event.maxcount(), kMostStars); ++i) {
        const engine::Node* star = i <= event.count() ? m_ImgStarFull.node : m_ImgStarEmpty.node;
        engine::Node::Copy(*star, *m_StarsNode.node).SetActive(true);
    }
}

}  // namespace VX
