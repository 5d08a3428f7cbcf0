#pragma once
#include <algorithm>

#include "engine/widgets/Text.h"

namespace VX {

// How wide the words in a speech bubble may be. Those that would take more than `most` in one line are broken
// into lines of the width `wrapped`.
struct BubbleWidths {
    float least, most, wrapped;
};

// Puts words into a bubble, and makes both as large as they need. Answers the bubble's size.
//     constexpr BubbleWidths kWidths{.least = 50, .most = 383, .wrapped = 383};
//     FillBubble(*m_Text.text, *m_Bubble.node, message->content(), kWidths);
inline engine::Vector2 FillBubble(engine::Text& label, engine::Node& bubble, const std::string& words,
                                  const BubbleWidths& widths) {
    constexpr engine::Vector2 kEdges{50, 50};
    label.text = words;
    engine::Transform& place = label.node.transform;
    const float line = label.PreferredWidth(),
                width = line > widths.most ? widths.wrapped : std::max(line, widths.least);
    place.SetSize({width, 0});
    place.SetSize({width, label.PreferredHeight()});  // which follows from the width
    bubble.transform.SetSize(place.Size() + kEdges);
    return bubble.transform.Size();
}

}  // namespace VX
